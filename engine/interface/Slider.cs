namespace Whale.Engine;

/// <summary>A value that is set by dragging from left to right along the box.</summary>
public sealed class Slider : Control
{
    float value;

    public float Min { get; set; }
    public float Max { get; set; } = 1;
    public bool IsWhole { get; set; }

    /// <summary>Changing it from code tells the listeners too.</summary>
    public float Value
    {
        get => Within(value);
        set
        {
            var next = Within(IsWhole ? MathF.Round(value) : value);
            if (next == Value) return;
            this.value = next;
            Changed.Raise(next);
        }
    }

    /// <summary>The value as a share of the way from the least to the most.</summary>
    public float Share
    {
        get => Max > Min ? (Value - Min) / (Max - Min) : 0;
        set => Value = Min + (Max - Min) * value;
    }

    public Signal<float> Changed { get; } = new();

    /// <summary>A press that moves on; a mere click on the slider begins no drag.</summary>
    public Signal DragStarted { get; } = new();

    public Signal DragEnded { get; } = new();

    /// <summary>How far the knob keeps from either end of the box.</summary>
    public float Margin { get; set; }

    protected internal override void OnPointerPress()
    {
        base.OnPointerPress();
        Follow();
    }

    protected internal override void OnPointerDragStart()
    {
        if (IsUsable) DragStarted.Raise();
    }

    protected internal override void OnPointerDrag() => Follow();

    protected internal override void OnPointerDragEnd()
    {
        if (IsUsable) DragEnded.Raise();
    }

    float Within(float number) => MathF.Max(Min, MathF.Min(Max, number));

    void Follow()
    {
        if (!IsUsable || Node.Get<Box>() is not { } box) return;
        Share = (box.FromScreen(Input.Pointer).X - box.Corner.X - Margin) / (box.Size.X - Margin * 2);
    }
}
