namespace Whale.Dichoptic.NumbersInOrder;

static class Props
{
    /// <summary>White and light grey, to be bright for the one eye that sees the bubble.</summary>
    public static readonly Art Bubble = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="50" fill="#DDD"/><circle cx="50" cy="47" r="46" fill="#FFF"/>
        <ellipse cx="30" cy="21" rx="12" ry="6" transform="rotate(-38 30 21)" fill="#FFF"/>
        """);
}
