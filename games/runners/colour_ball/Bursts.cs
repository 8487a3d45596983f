namespace Whale.Runners.ColourBall;

static class Bursts
{
    /// <summary>Shows an effect in a colour. Its pieces go on with the ball, to stay in sight.</summary>
    public static void Burst(this Template effect, World world, Vector3 place, Color color)
    {
        var node = effect.Make(world.SceneRoot, place);
        foreach (var shards in node.GetAll<Shards>())
        {
            shards.Tint = color;
            if (JsGameManager.Instance is { } game) shards.Drift = Vector3.UnitZ * game.currentSpeed * 0.8f;
        }
        node.DestroyAfter(Shards.Seconds);
    }
}
