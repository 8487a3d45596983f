namespace Whale.Kit;

/// <summary>Updates the animations of a scene, in the order in which they were created.</summary>
sealed class Tweens : Component
{
    readonly List<Tween> running = [];

    public void Add(Tween tween) => running.Add(tween);

    public void Stop(Node node)
    {
        foreach (var tween in running)
        {
            if (tween.HasTarget(node)) tween.Stop();
        }
    }

    protected override void OnUpdate()
    {
        // An animation that ends may start others, which are added to the list.
        for (var i = 0; i < running.Count; i++)
        {
            var tween = running[i];
            try
            {
                tween.Advance(Time);
            }
            catch (Exception error)
            {
                tween.Stop();
                Log.Error($"[Tween] {error}");
            }
        }
        running.RemoveAll(static tween => tween.IsOver);
    }
}
