namespace Whale.Vision.TrueSize;

/// <summary>Calls when a button has been held for so long that it was meant. It is a grown-up's: a child lets go too early.</summary>
sealed class LongPress : Component
{
    const float Seconds = 3;

    public required Action Call { get; init; }

    float held;

    protected override void OnUpdate()
    {
        var before = held;
        held = Node.Get<Button>()!.IsPressed ? held + Time.Delta : 0;
        if (before < Seconds && held >= Seconds) Call();
    }
}
