namespace Whale.Vision.TrueSize;

/// <summary>Calls an action once a button has been held for a few seconds, so that children can't start the action with a tap.</summary>
sealed class LongPress : Component
{
    public const float Seconds = 3;

    readonly Ring ring = new() { Size = new(190) };

    float held;

    public required Action Call { get; init; }

    /// <summary>Called when the button is pressed while it is disabled.</summary>
    public Action TooEarly { get; init; } = () => { };

    protected override void OnCreate() => Node.AddChild("Ring").Add(ring);

    protected override void OnPointerPress()
    {
        if (!Node.Get<Button>()!.IsUsable) TooEarly();
    }

    protected override void OnUpdate()
    {
        var before = held;
        held = Node.Get<Button>()!.IsPressed ? held + Time.Delta : 0;
        ring.EndFraction = held < Seconds ? held / Seconds : 0;
        ring.Node.LocalPosition2D = Node.Get<Box>()!.ScreenToLocal(Input.PointerPosition);
        if (before < Seconds && held >= Seconds) Call();
    }
}
