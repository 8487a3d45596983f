namespace Whale.TapGames.CattleDisc;

static class Props
{
    /// <summary>Grass all around, and a burrow in the middle.</summary>
    public static readonly Art Planet = Art.Svg(400, 400, """
        <clipPath id="globe"><circle cx="200" cy="200" r="186"/></clipPath>
        <circle cx="200" cy="200" r="198" fill="#4E9A3A"/><circle cx="200" cy="200" r="186" fill="#83D65E"/>
        <g clip-path="url(#globe)"><path fill="#6DC24C" d="M300 -10Q360 200 250 410H410V-10Z"/>
        <g fill="#A5E883"><circle cx="90" cy="120" r="34"/><circle cx="130" cy="300" r="26"/><circle cx="300" cy="90" r="20"/></g></g>
        <g fill="#FFF"><circle cx="96" cy="196" r="9"/><circle cx="282" cy="300" r="9"/><circle cx="190" cy="62" r="9"/><circle cx="328" cy="186" r="9"/></g>
        <g fill="#FFD23F"><circle cx="96" cy="196" r="4"/><circle cx="282" cy="300" r="4"/><circle cx="190" cy="62" r="4"/><circle cx="328" cy="186" r="4"/></g>
        <circle cx="200" cy="200" r="70" fill="#9A6B42"/><circle cx="200" cy="200" r="56" fill="#5B3A22"/>
        """);
}
