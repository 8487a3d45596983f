namespace Whale.Jumps.SlashDots;

/// <summary>Drifts around the place where it began.</summary>
public sealed class MoveRandom : Component
{
    Vector2 home;

    protected override void OnStart()
    {
        home = Node.LocalPosition2D;
        MoveOn();
    }

    void MoveOn() =>
        Node.MoveTo(home * new Vector2(Random.Range(0.9f, 1.1f), Random.Range(0.9f, 1.1f)), Random.Range(3, 10)).Ease(Ease.InOut).Then(MoveOn);
}
