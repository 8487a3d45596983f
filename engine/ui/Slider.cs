namespace Whale.Engine;

/// <summary>A value that is set by dragging from left to right along the box.</summary>
public sealed class Slider : Control
{
    float value;
    bool isGrabbed;

    public float Min { get; set; }
    public float Max { get; set; } = 1;

    /// <summary>Changing it from code tells the listeners too.</summary>
    public float Value
    {
        get => Within(value);
        set
        {
            var next = Within(value);
            if (next == Value) return;
            this.value = next;
            Changed.Raise(next);
        }
    }

    /// <summary>The value as a share of the way from the least to the most.</summary>
    public float Fraction
    {
        get => Max > Min ? (Value - Min) / (Max - Min) : 0;
        set => Value = Min + (Max - Min) * value;
    }

    public Signal<float> Changed { get; } = new();

    /// <summary>The player takes hold of it, for a drag or a mere tap; told before it moves.</summary>
    public Signal Grabbed { get; } = new();

    /// <summary>The player has left it where it is now.</summary>
    public Signal Dropped { get; } = new();

    /// <summary>How far the knob keeps from either end of the box.</summary>
    public float Margin { get; set; }

    protected internal override void OnPointerPress()
    {
        base.OnPointerPress();
        if (!IsUsable) return;
        isGrabbed = true;
        Grabbed.Raise();
        Follow();
    }

    protected internal override void OnPointerDrag() => Follow();

    protected internal override void OnPointerRelease()
    {
        base.OnPointerRelease();
        if (!isGrabbed) return;
        isGrabbed = false;
        Dropped.Raise();
    }

    float Within(float number) => MathF.Max(Min, MathF.Min(Max, number));

    void Follow()
    {
        if (!IsUsable || FingerPoint is not { } finger || Node.Get<Box>() is not { } box) return;
        Fraction = (box.FromScreen(finger).X - box.Corner.X - Margin) / (box.Size.X - Margin * 2);
    }
}
