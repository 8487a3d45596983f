namespace Whale.Engine;

/// <summary>A control whose value the player sets by dragging to the left or right.</summary>
public sealed class Slider : Control
{
    /// <summary>The value that was last set. The range may have changed since then.</summary>
    float storedValue;

    /// <summary>Whether <see cref="Grabbed"/> was raised, so that <see cref="Dropped"/> has to follow.</summary>
    bool isGrabbed;

    public float Min { get; set; }
    public float Max { get; set; } = 1;

    /// <summary>The slider's value. Setting a different one raises <see cref="Changed"/>.</summary>
    public float Value
    {
        get => Limit(storedValue);
        set
        {
            var newValue = Limit(value);
            if (newValue == Value) return;
            storedValue = newValue;
            Changed.Raise(newValue);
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
        MoveThumbToFinger();
    }

    protected internal override void OnPointerDrag() => MoveThumbToFinger();

    protected internal override void OnPointerRelease()
    {
        base.OnPointerRelease();
        if (!isGrabbed) return;
        isGrabbed = false;
        Dropped.Raise();
    }

    void MoveThumbToFinger()
    {
        if (!IsUsable || FingerPoint is not { } finger || Node.Get<Box>() is not { } box) return;
        var thumbOffset = box.ScreenToLocal(finger).X - box.Corner.X - Margin;
        var trackLength = box.Size.X - Margin * 2;
        Fraction = thumbOffset / trackLength;
    }

    /// <summary>Limits a number to the slider's range. If the range is empty, returns <see cref="Min"/>.</summary>
    float Limit(float number) => MathF.Max(Min, MathF.Min(Max, number));
}
