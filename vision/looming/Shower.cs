namespace Whale.Vision.Looming;

/// <summary>Sends out single pairs of dots without end, for an example.</summary>
sealed class Shower : Component
{
    public required Template Circle { get; init; }

    protected override void OnEnable() => Every(0.4f, () => Circle.Make(Node), first: 0);
    protected override void OnDisable() => CancelAll();
}
