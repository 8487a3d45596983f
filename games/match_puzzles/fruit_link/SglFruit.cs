namespace Whale.MatchPuzzles.FruitLink;

/// <summary>A fruit that sleeps until the child selects it.</summary>
public sealed class SglFruit : Drawable
{
    public const int Kinds = 6;

    /// <summary>
    /// Pictures of the fruits. <c>Face</c> is the vertical offset of the face from the middle of the picture, as a fraction of the
    /// picture's height.
    /// </summary>
    static readonly (Art Look, float Face)[] Looks =
        [.. new[] { ("red-apple", -0.06f), ("tangerine", -0.06f), ("pear", -0.16f), ("strawberry", -0.02f), ("grapes", 0f), ("kiwi-fruit", 0f) }
            .Select(look => (Art.Emoji(look.Item1), look.Item2))];

    public required int fruitType;
    public bool isSelected;

    protected override void Draw(Painter painter)
    {
        if (isSelected) painter.RoundedRect(Area, Area.Size.X * 0.3f, Theme.Yellow);
        Draw(painter, Area.Grown(-6), fruitType, isSelected);
    }

    public static void Draw(Painter painter, Rect area, int kind, bool isAwake)
    {
        var (look, rise) = Looks[kind];
        painter.Draw(look, area);
        var (size, face) = (area.Size.X, area.Center + new Vector2(0, rise * area.Size.Y));
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            var eye = face + new Vector2(side * size * 0.15f, 0);
            if (!isAwake) painter.RoundedRect(Rect.Around(eye, new(size * 0.15f, size * 0.045f)), size, Theme.Ink);
            else
            {
                painter.Circle(eye, size * 0.2f, Theme.White);
                painter.Circle(eye, size * 0.12f, Theme.Ink);
            }
        }
        painter.RoundedRect(Rect.Around(face - new Vector2(0, size * 0.16f), isAwake ? new(size * 0.14f, size * 0.1f) : new(size * 0.07f, size * 0.04f)), size, Theme.Ink);
    }
}
