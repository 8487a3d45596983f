namespace Whale.Runners.HillBike;

/// <summary>The picture of the bike without its wheels. The fork and the swing arm stretch to the wheels, which move on springs.</summary>
public sealed class BikeFrame : Drawable
{
    static readonly Color Steel = Color.Hex("#C9D6E4");
    static readonly Color Iron = Color.Hex("#4B5A73");

    /// <summary>Point at which the swing arm of the back wheel is fixed to the frame.</summary>
    static readonly Vector2 SwingArmStart = new(-0.1f, 0.12f);

    /// <summary>Point at which the fork of the front wheel is fixed to the frame.</summary>
    static readonly Vector2 ForkStart = new(0.46f, 0.92f);

    /// <summary>The frame of the bike. One world unit is 100 SVG units, and the axles are at y = 120.</summary>
    static readonly Art Frame = Art.Svg(200, 130, """
        <path id="engine" fill="#4B5A73" d="M66 104Q62 74 84 70L128 66Q136 92 120 108Q94 118 66 104Z"/>
        <path stroke="#7C8DA8" stroke-width="4" stroke-linecap="round" d="M78 86H118M80 95H116M82 104H110"/>
        <path id="seat" fill="#2B3650" d="M6 48L58 40L92 46L88 58L40 60Z"/>
        <path id="tail" fill="#FF7A58" d="M2 52Q22 62 50 60L80 84L66 92L40 70L8 62Z"/>
        <path id="tank" fill="#FF7A58" d="M78 44Q108 26 142 34L134 64Q104 80 82 66Z"/>
        <path fill="#FFD23F" d="M96 50Q112 40 130 42L127 54Q110 62 97 58Z"/>
        <path stroke="#4B5A73" stroke-width="9" stroke-linecap="round" d="M140 24L146 52"/>
        <path id="fender" fill="#FF7A58" d="M150 70Q178 58 196 78Q174 72 152 80Z"/>
        <path stroke="#2B3650" stroke-width="8" stroke-linecap="round" d="M138 26L152 18"/>
        """);

    public static readonly Art Wheel = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="46" fill="#2B3650"/>
        <circle cx="50" cy="50" r="47" fill="none" stroke="#2B3650" stroke-width="6" stroke-dasharray="12 6.457" stroke-dashoffset="6"/>
        <circle cx="50" cy="50" r="30" fill="#EAF1F8"/><circle cx="50" cy="50" r="25" fill="#9FD3F2"/>
        <path stroke="#EAF1F8" stroke-width="4" d="M50 22V78M22 50H78M30.2 30.2L69.8 69.8M69.8 30.2L30.2 69.8"/>
        <circle cx="50" cy="50" r="10" fill="#FFB02E"/>
        """);

    public required Node backWheel, forwardWheel;

    protected override void Draw(Painter painter)
    {
        painter.Line(SwingArmStart, backWheel.LocalPosition2D, 0.13f, Iron);

        // The lower half of the fork slides into the upper one, which is thicker.
        var forkEnd = forwardWheel.LocalPosition2D;
        painter.Line(ForkStart, forkEnd, 0.09f, Steel);
        painter.Line(ForkStart, Vector2.Lerp(ForkStart, forkEnd, 0.5f), 0.14f, Iron);

        painter.Draw(Frame, new Rect(new(-1, -0.1f), new(1, 1.2f)));
    }
}
