namespace Whale.Jumps.LoopJumper;

/// <summary>
/// Lets a widget slide in whenever it is shown. Only its picture moves, so a button can be tapped in its final place from the start.
/// </summary>
sealed class SlideIn : Component
{
    const float SlideSeconds = 0.5f;

    /// <summary>Offset at which the slide begins, in points.</summary>
    public required Vector2 Offset { get; init; }

    /// <summary>Seconds until the slide begins.</summary>
    public float Delay { get; init; }

    Vector2 currentOffset;

    protected override void OnEnable()
    {
        MoveTo(Offset);
        this.StopTweens();
        this.Animate(from: 1, to: 0, SlideSeconds, distance => MoveTo(Offset * distance)).Delay(Delay);
    }

    void MoveTo(Vector2 newOffset)
    {
        // Other effects may move the widget, too.
        Node.EffectOffset += newOffset - currentOffset;
        currentOffset = newOffset;
    }
}
