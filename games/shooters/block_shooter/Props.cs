using SkiaSharp;

namespace Whale.Shooters.BlockShooter;

static class Props
{
    /// <summary>Distance between the centres of two neighbouring dots on a block.</summary>
    const float DotDistance = 18;

    /// <summary>Pictures of the blocks with the numbers 1 to 10.</summary>
    public static readonly Art[] Blocks = [.. Enumerable.Range(1, 10).Select(Block)];

    public static readonly Art Drop = WaterDrop("#8FEBFF");
    public static readonly Art StrongDrop = WaterDrop("#FF8FB8");

    static readonly Color PowerPurple = Color.Hex("#6E4FD0");

    public static readonly Art DoubleDropPowerUp = Art.Painted(64, 30, canvas =>
    {
        Drop.Paint(canvas, 0, 0, 30);
        Drop.Paint(canvas, 34, 0, 30);
    }).InBubble(PowerPurple, widthFraction: 0.64f);

    public static readonly Art FastDropPowerUp = Art.Emoji("high-voltage").InBubble(PowerPurple);
    public static readonly Art StrongDropPowerUp = Art.Emoji("flexed-biceps").InBubble(PowerPurple, widthFraction: 0.64f);

    /// <summary>Returns a block with a number, and with the same number of dots for children who can't read.</summary>
    static Art Block(int number) => Art.Painted(200, 150, canvas =>
    {
        var color = number switch
        {
            1 => Theme.Green,
            2 => Theme.Blue,
            3 => Theme.Yellow,
            4 => Theme.Amber,
            _ => Theme.Red,
        };
        using var paint = new SKPaint { IsAntialias = true };
        PaintPlate(height: 150, Theme.DarkerShade(color));
        PaintPlate(height: 138, color);
        paint.Color = SKColors.White.WithAlpha(110);
        canvas.DrawRoundRect(24, 10, 152, 12, 6, 6, paint);
        var inkColor = color == Theme.Yellow ? Theme.Ink : Theme.White;
        Art.DrawText(canvas, $"{number}", x: 100, y: 96, size: 88, Weight.Black, inkColor);
        paint.ColorF = new(inkColor.R, inkColor.G, inkColor.B);
        var firstDotX = 100 - (number - 1) / 2f * DotDistance;
        for (var i = 0; i < number; i++) canvas.DrawCircle(firstDotX + i * DotDistance, 117, 8, paint);

        void PaintPlate(float height, Color plateColor)
        {
            paint.ColorF = new(plateColor.R, plateColor.G, plateColor.B, plateColor.A);
            canvas.DrawRoundRect(2, 2, 196, height - 4, 34, 34, paint);
        }
    });

    static Art WaterDrop(string color) => Art.Svg(100, 100, $"""
        <circle cx="50" cy="50" r="49" fill="#FFF"/>
        <circle cx="50" cy="50" r="41" fill="{color}"/>
        <circle cx="36" cy="34" r="10" fill="#FFF"/>
        """);
}
