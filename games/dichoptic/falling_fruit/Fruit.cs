namespace Whale.Dichoptic.FallingFruit;

static class Fruit
{
    /// <summary>Drawn in pale colours, so that it looks bright through the red and the blue lens.</summary>
    static readonly Art Watermelon = Art.Svg(100, 100, """
        <g transform="rotate(40 50 50)">
            <path fill="#2FA866" d="M2 32A48 48 0 0 0 98 32Z"/><path fill="#FFF" d="M8 32A42 42 0 0 0 92 32Z"/><path fill="#FFB0B8" d="M13 32A37 37 0 0 0 87 32Z"/>
            <path stroke="#5A2530" stroke-width="5" stroke-linecap="round" d="M32 40.5V43.5M50 40.5V43.5M68 40.5V43.5M41 52.5V55.5M59 52.5V55.5"/>
        </g>
        """);

    /// <summary>The picture of each kind of fruit. All other code refers to a kind by its index in this array.</summary>
    public static readonly Art[] Kinds = [Watermelon, Art.Emoji("shortcake"), Art.Emoji("soft-ice-cream"), Art.Emoji("red-apple")];
}
