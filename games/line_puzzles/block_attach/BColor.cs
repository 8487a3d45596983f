namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// Colours of the paint. Yellow, cyan and teal are pure. If two different pure colours mix, their values add up:
/// <see cref="Yellow"/> + <see cref="Teal"/> = <see cref="Green"/>. The names don't always match the colours on the screen, see
/// <see cref="PieceBlock.ColorOf"/>.
/// </summary>
public enum BColor
{
    Yellow = 2,

    /// <summary>Shown as red.</summary>
    Cyan,

    /// <summary>Shown as blue.</summary>
    Teal,

    /// <summary>Yellow and cyan. Shown as orange.</summary>
    Red,

    /// <summary>Yellow and teal.</summary>
    Green,

    /// <summary>Cyan and teal. Shown as purple.</summary>
    Blue,

    /// <summary>All other mixtures.</summary>
    Black,
}
