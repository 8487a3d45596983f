namespace Whale.Kit;

/// <summary>Movement of the guide hand at its target.</summary>
public enum HandGesture
{
    /// <summary>Taps the target again and again, or drags it if a drag is set.</summary>
    Repeat,

    /// <summary>Presses the target without letting go. For buttons to hold, or when the right moment to press has come.</summary>
    Hold,

    /// <summary>Waits just below the target until the right moment to press, or beside the target if there is no space below.</summary>
    Wait,
}
