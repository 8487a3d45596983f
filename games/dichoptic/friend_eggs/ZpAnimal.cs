namespace Whale.Dichoptic.FriendEggs;

/// <summary>The animal that is looking for its egg. It glances at one egg after another.</summary>
public sealed class ZpAnimal : Component
{
    const float LeanDistance = 0.5f;
    const float GlanceSeconds = 1.4f;

    /// <summary>Picture of the animal, which faces left unless it is mirrored.</summary>
    public Picture look;

    public Vector2[] eggPositions = [];

    protected override void OnStart() => Run(LookAround());

    public void SetAnimal(Art animal)
    {
        look.Art = animal;
        Node.PunchScale();
    }

    public void PlayHighlightAnimation() => Node.MoveBy(new(0, 0.6f), 0.15f).PingPong().Repeat(2);

    IEnumerator<Wait> LookAround()
    {
        while (true)
        {
            foreach (var position in eggPositions)
            {
                look.IsMirrored = position.X > 0;
                look.MoveToLocal(Vector2.Normalize(position - Node.Position2D) * LeanDistance, 0.4f).Ease(Ease.InOut);
                look.ScaleTo(new Vector3(1, 0.9f, 1), 0.1f).PingPong().Repeat(3);
                yield return Wait.Seconds(GlanceSeconds);
            }
        }
    }
}
