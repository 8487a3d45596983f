using SkiaSharp;

namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>Pictures of the game. A cell of the board is 100 screen points wide.</summary>
static class Props
{
    /// <summary>Width of the white outline.</summary>
    const float OutlineWidth = 2.5f;

    /// <summary>
    /// Indexed by <see cref="FrFruitType"/>. To colour-blind children, apples and tangerines look alike, so their tiles differ in brightness.
    /// </summary>
    public static readonly Art[] Fruits =
    [
        Tile("red-apple", "#DDF6C8"),
        Tile("tangerine", "#6FC3D6"),
        Tile("banana", "#CDEBFF"),
        Tile("grapes", "#EBDCFF"),
        Tile("pear", "#FFF6B8"),
        Tile("strawberry", "#FFD9E6"),
    ];

    public static readonly Art Shadow = Art.Svg(100, 16, """<ellipse cx="50" cy="8" rx="50" ry="8" fill="#22385C" opacity="0.25"/>""");

    /// <summary>Returns an emoji with a white outline, so that it stands out from a background of any colour.</summary>
    public static Art Outlined(string emoji) => Art.Painted(100, 100, canvas =>
    {
        // The outline consists of white copies of the emoji, which are shifted in all directions.
        using var white = SKColorFilter.CreateBlendMode(SKColors.White, SKBlendMode.SrcIn);
        using var whiteLayer = new SKPaint { ColorFilter = white };
        canvas.SaveLayer(whiteLayer);
        for (var angle = 0; angle < 360; angle += 30) DrawEmoji(offset: Angles.Direction(angle) * OutlineWidth);
        canvas.Restore();
        DrawEmoji(offset: default);

        void DrawEmoji(Vector2 offset) =>
            Art.Emoji(emoji).Paint(canvas, OutlineWidth + offset.X, OutlineWidth + offset.Y, 100 - OutlineWidth * 2);
    });

    static Art Tile(string emoji, string color) => Art.Painted(100, 100, canvas =>
    {
        DrawPlate(canvas, SKRect.Create(3, 7, 94, 92), 24, "#33000000"); // the shadow
        DrawPlate(canvas, SKRect.Create(3, 2, 94, 92), 24, color);
        Art.Emoji(emoji).Paint(canvas, 9, 7, 82);
    });

    static void DrawPlate(SKCanvas canvas, SKRect area, float radius, string color)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = SKColor.Parse(color) };
        canvas.DrawRoundRect(area, radius, radius, paint);
    }
}
