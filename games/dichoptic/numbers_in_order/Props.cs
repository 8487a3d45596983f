namespace Whale.Dichoptic.NumbersInOrder;

static class Props
{
    /// <summary>The bubble is white and light grey, so that it looks bright through the red and blue glasses.</summary>
    public static readonly Art Bubble = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="50" fill="#DDD"/><circle cx="50" cy="47" r="46" fill="#FFF"/>
        <ellipse cx="30" cy="21" rx="12" ry="6" transform="rotate(-38 30 21)" fill="#FFF"/>
        """);
}
