namespace Whale.Engine;

/// <summary>A control whose value the player sets by dragging to the left or right.</summary>
public sealed class Slider : Control
{
    float value;
    bool isGrabbed;

    public float Min { get; set; }
    public float Max { get; set; } = 1;

    /// <summary>The slider's value. Setting a different one raises <see cref="Changed"/>.</summary>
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

    /// <summary>The value as a fraction of the range, from 0 at <see cref="Min"/> to 1 at <see cref="Max"/>.</summary>
    public float Fraction
    {
        get => Max > Min ? (Value - Min) / (Max - Min) : 0;
        set => Value = Min + (Max - Min) * value;
    }

    public Signal<float> Changed { get; } = new();

    /// <summary>Raised when the player starts to press or drag the slider, before the value changes.</summary>
    public Signal Grabbed { get; } = new();

    /// <summary>Raised when the player releases the slider.</summary>
    public Signal Dropped { get; } = new();

    /// <summary>Distance that the thumb keeps from both ends of the box.</summary>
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
        Fraction = (box.ScreenToLocal(finger).X - box.Corner.X - Margin) / (box.Size.X - Margin * 2);
    }
}
