namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// Colours of the paint. Yellow, cyan and teal are pure. If two different pure colours mix, their values add up: <see cref="Yellow"/> +
/// <see cref="Teal"/> = <see cref="Green"/>. Real paints don't mix like that, so the screen shows other colours than the names say, see
/// <see cref="PieceBlock.ColorOf"/>: for example, red and yellow make orange.
/// </summary>
public enum BColor
{
    Yellow = 2,

    /// <summary>Shown as red.</summary>
    Cyan = 3,

    /// <summary>Shown as blue.</summary>
    Teal = 4,

    /// <summary>Yellow and cyan. Shown as orange.</summary>
    Red = 5,

    /// <summary>Yellow and teal.</summary>
    Green = 6,

    /// <summary>Cyan and teal. Shown as purple.</summary>
    Blue = 7,

    /// <summary>All other mixtures.</summary>
    Black = 8,
}
