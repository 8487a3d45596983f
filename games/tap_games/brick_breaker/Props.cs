using SkiaSharp;

namespace Whale.TapGames.BrickBreaker;

/// <summary>Pictures of the bricks, the paddle and the ball.</summary>
static class Props
{
    /// <summary>A brick that is almost white, so that it can be tinted in any colour.</summary>
    public static readonly Art Brick = Art.Svg(68, 40, """
        <rect width="68" height="40" rx="9" fill="#B3B3B3"/><rect width="68" height="34" rx="9" fill="#F2F2F2"/>
        <rect x="7" y="5" width="54" height="6" rx="3" fill="#FFF"/>
        """);

    public static readonly Art Paddle = Art.Svg(400, 50, """
        <rect width="400" height="50" rx="25" fill="#C8D8EA"/><rect width="400" height="42" rx="21" fill="#FFF"/>
        <rect x="10" y="8" width="380" height="26" rx="13" fill="#2EC4B6"/><rect x="24" y="12" width="352" height="6" rx="3" fill="#8CE8DE"/>
        """);

    public static readonly Art Ball = Art.Svg(100, 100, """
        <radialGradient id="light" gradientUnits="userSpaceOnUse" cx="38" cy="32" r="66">
        <stop stop-color="#FFF"/><stop offset="1" stop-color="#BFE6FF"/></radialGradient>
        <circle cx="50" cy="50" r="50" fill="url(#light)"/>
        """);

    /// <summary>Draws a picture made of bricks on a dark background.</summary>
    public static Art Preview(BrickPicture picture)
    {
        const int brickWidth = 5;
        const int brickHeight = 3;
        const int margin = 5;
        const float gap = 0.2f;
        var width = picture.Columns * brickWidth + margin * 2;
        var height = picture.Rows * brickHeight + margin * 2;
        return Art.Painted(width, height, canvas =>
        {
            DrawRoundedRect(canvas, new(0, 0, width, height), 5, Theme.Night);
            for (var row = 0; row < picture.Rows; row++)
            {
                for (var column = 0; column < picture.Columns; column++)
                {
                    if (picture.KindAt(row, column) == 0) continue;
                    var x = margin + column * brickWidth;
                    var y = margin + row * brickHeight;
                    var brick = SKRect.Create(x, y, brickWidth - gap, brickHeight - gap);
                    DrawRoundedRect(canvas, brick, 0.6f, picture.ColorAt(row, column));
                }
            }
        });
    }

    static void DrawRoundedRect(SKCanvas canvas, SKRect area, float radius, Color color)
    {
        using var paint = new SKPaint { ColorF = new(color.R, color.G, color.B), IsAntialias = true };
        canvas.DrawRoundRect(area, radius, radius, paint);
    }
}
