namespace Whale.MatchPuzzles.FruitLink;

/// <summary>A fruit that sleeps until the child selects it.</summary>
public sealed class SglFruit : Drawable
{
    /// <summary>
    /// Pictures of the fruits. <c>FaceOffset</c> is the vertical offset of the face from the middle of the picture, as a fraction of the
    /// picture's height.
    /// </summary>
    static readonly (Art Picture, float FaceOffset)[] Looks =
    [
        (Art.Emoji("cherries"), -0.14f),
        (Art.Emoji("tangerine"), -0.06f),
        (Art.Emoji("pear"), -0.16f),
        (Art.Emoji("strawberry"), -0.02f),
        (Art.Emoji("grapes"), 0),
        (Art.Emoji("kiwi-fruit"), 0),
    ];

    /// <summary>Number of different fruits.</summary>
    public static int KindCount => Looks.Length;

    public required int fruitType;

    /// <summary>Whether the child has linked the fruit, so that it is awake.</summary>
    public bool isSelected;

    protected override void Draw(Painter painter)
    {
        if (isSelected) painter.RoundedRect(Area, Area.Size.X * 0.3f, Theme.Yellow);
        Draw(painter, Area.Grown(-6), fruitType, isAwake: isSelected);
    }

    public static void Draw(Painter painter, Rect area, int kind, bool isAwake)
    {
        var (picture, faceOffset) = Looks[kind];
        painter.Draw(picture, area);

        var size = area.Size.X;
        var face = area.Center + new Vector2(0, faceOffset * area.Size.Y);
        var eyeOffset = new Vector2(size * 0.15f, 0);
        DrawEye(painter, face - eyeOffset, size, isAwake);
        DrawEye(painter, face + eyeOffset, size, isAwake);

        var mouthSize = isAwake ? new Vector2(size * 0.14f, size * 0.1f) : new Vector2(size * 0.07f, size * 0.04f);
        var mouthPosition = face - new Vector2(0, size * 0.16f);
        DrawPill(painter, mouthPosition, mouthSize);
    }

    static void DrawEye(Painter painter, Vector2 position, float fruitSize, bool isOpen)
    {
        if (isOpen)
        {
            painter.Circle(position, fruitSize * 0.2f, Theme.White);
            painter.Circle(position, fruitSize * 0.12f, Theme.Ink);
        }
        else
        {
            DrawPill(painter, position, new(fruitSize * 0.15f, fruitSize * 0.045f));
        }
    }

    /// <summary>Draws a dark rectangle whose ends are as round as possible.</summary>
    static void DrawPill(Painter painter, Vector2 center, Vector2 size) =>
        painter.RoundedRect(Rect.Around(center, size), radius: size.X, Theme.Ink);
}
