namespace Whale.LinePuzzles.DotLines;

static class Props
{
    /// <summary>White and grey, so that it can be tinted in the colour of its pair.</summary>
    public static readonly Art Dot = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="49" fill="#C4C4C4"/><circle cx="50" cy="46" r="45" fill="#FFF"/>
        """);

    /// <summary>
    /// A face without pupils, which are drawn separately because they move. The white outline stands out from the dark board.
    /// </summary>
    public static readonly Art Face = Art.Svg(100, 100, """
        <circle cx="32" cy="40" r="15" fill="#FFF"/><circle cx="68" cy="40" r="15" fill="#FFF"/>
        <path fill="#14213D" d="M32 60A18 20 0 0 0 68 60Z"/><path fill="#FFF" d="M37 58.5A13 16.5 0 0 0 63 58.5Z"/>
        <circle cx="50" cy="50" r="47" fill="none" stroke="#FFF" stroke-width="5"/>
        """);

    /// <summary>The same face with one large eye in the middle.</summary>
    public static readonly Art OneEyedFace = Art.Svg(100, 100, """
        <circle cx="50" cy="37" r="22" fill="#FFF"/>
        <path fill="#14213D" d="M32 64A18 18 0 0 0 68 64Z"/><path fill="#FFF" d="M37 62.5A13 14.5 0 0 0 63 62.5Z"/>
        <circle cx="50" cy="50" r="47" fill="none" stroke="#FFF" stroke-width="5"/>
        """);
}
