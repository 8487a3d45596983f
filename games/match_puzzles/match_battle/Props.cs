namespace Whale.MatchPuzzles.MatchBattle;

static class Props
{
    /// <summary>The hero's shield, a bubble around the hero.</summary>
    public static readonly Art Bubble = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="46" fill="#7FD8FF" fill-opacity="0.28" stroke="#FFF" stroke-width="4"/>
        <path fill="none" stroke="#FFF" stroke-width="5" stroke-linecap="round" opacity="0.9" d="M20 34Q28 20 42 15"/>
        """);
}
