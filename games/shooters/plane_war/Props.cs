using SkiaSharp;

namespace Whale.Shooters.PlaneWar;

static class Props
{
    static readonly Art Hull = Art.Svg(120, 120, """
        <path fill="#D0402B" d="M4 62Q2 50 14 50H106Q118 50 116 62L112 74L74 80H46L8 74Z"/>
        <path fill="#FF7A58" d="M7 60Q6 53 14 53H106Q114 53 113 60L110 69L72 75H48L10 69Z"/>
        <path fill="#D0402B" d="M36 108Q36 98 46 98H74Q84 98 84 108L80 114H40Z"/>
        <path fill="#D98A12" d="M60 6C76 8 82 24 82 46Q82 88 68 114H52Q38 88 38 46C38 24 44 8 60 6Z"/>
        <path fill="#FFD23F" d="M60 9C73 11 78 26 78 46Q78 86 66 110H54Q42 86 42 46C42 26 47 11 60 9Z"/>
        <circle cx="60" cy="9" r="7" fill="#D0402B"/>
        <circle cx="60" cy="52" r="25" fill="#FFF"/><circle cx="60" cy="52" r="22" fill="#A9DDFF"/>
        """);

    public static readonly Art Propeller = Art.Svg(60, 12, """
        <rect width="60" height="12" rx="6" fill="#FFF"/>
        <circle cx="30" cy="6" r="6" fill="#D0402B"/>
        """);

    public static readonly Art Plane = Art.Painted(120, 120, canvas =>
    {
        Hull.Paint(canvas, 0, 0, 120);
        Art.Emoji("cat-face").Paint(canvas, 42, 34, 36);
    });

    public static readonly Art Shot = Art.Svg(20, 44, """
        <rect width="20" height="44" rx="10" fill="#7FF3FF"/>
        <rect x="5" y="5" width="10" height="30" rx="5" fill="#FFF"/>
        """);

    public static readonly Art EnemyShot = Art.Svg(40, 40, """
        <circle cx="20" cy="20" r="20" fill="#FF8A1F"/>
        <circle cx="20" cy="20" r="13" fill="#FFD98A"/>
        """);

    public static readonly Art Powerup = Art.Emoji("high-voltage").InBubble(Theme.Teal);

    /// <summary>The queen of the beetles. The picture shows a bee with a crown, which faces left.</summary>
    public static readonly Art Queen = Art.Painted(100, 100, canvas =>
    {
        InHelmet(Art.Emoji("honeybee")).Paint(canvas, 0, 0, 100);
        Art.Emoji("crown").Paint(canvas, 12, 22, 26);
    });

    public static Art Globe(string color, string spotColor) => Art.Svg(100, 100, $"""
        <circle cx="50" cy="50" r="50" fill="{color}"/>
        <g fill="{spotColor}">
            <circle cx="34" cy="36" r="13"/><circle cx="66" cy="58" r="17"/><circle cx="34" cy="74" r="8"/><circle cx="68" cy="24" r="7"/>
        </g>
        """);

    /// <summary>Returns a character in a bubble, which serves as a space helmet.</summary>
    public static Art InHelmet(Art pilot) => Art.Painted(100, 100, canvas =>
    {
        using var glass = new SKPaint { Color = new(red: 0xD8, green: 0xF4, blue: 0xFF, alpha: 0x66), IsAntialias = true };
        canvas.DrawCircle(50, 50, 48, glass);
        pilot.Paint(canvas, 16, 16, 68);
        using var outline = new SKPaint
        {
            Color = SKColors.White,
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 4,
            StrokeCap = SKStrokeCap.Round,
        };
        canvas.DrawCircle(50, 50, 47, outline);
        canvas.DrawArc(SKRect.Create(12, 12, 76, 76), 195, 50, useCenter: false, outline);
    });
}
