namespace Whale.Vision.TrueSize;

/// <summary>A hand that holds what it lies on until a ring is full.</summary>
sealed class HoldHint : Example
{
    readonly Ring ring = new() { Size = new(190) };

    protected override float PressSeconds => LongPress.Seconds;

    /// <summary>The hand is larger than what it lies on.</summary>
    protected override void OnCreate() => Node.Add(ring);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        ring.To = IsTapping ? PressShare : 0;
    }

    protected override void Draw(Painter painter) => DrawHand(painter, Area.Middle);
}
