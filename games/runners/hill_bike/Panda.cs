namespace Whale.Runners.HillBike;

/// <summary>Draws the parts of the panda, both on the bike and after a fall.</summary>
static class Panda
{
    public static readonly Color Fur = Color.Hex("#2B2F45");
    public static readonly Color Shirt = Color.Hex("#4D96FF");

    static readonly Art Face = Art.Emoji("panda");

    static readonly Art Helmet = Art.Svg(120, 80, """
        <path fill="#FF3B5C" d="M8 66Q4 6 58 4Q108 4 110 58Q60 44 8 66Z"/>
        <path fill="#FFF" d="M44 6Q58 2 72 6L76 51Q56 50 40 55Z"/>
        <path fill="#C9214A" d="M100 44Q118 48 120 62Q88 52 66 53Q84 44 100 44Z"/>
        """);

    public static void DrawHead(Painter painter, Vector2 at)
    {
        painter.Draw(Face, Rect.Around(at, new(0.95f)));
        painter.Draw(Helmet, Rect.Around(at + new Vector2(0.03f, 0.24f), new(1.08f, 0.72f)));
    }

    /// <summary>Draws an arm or a leg. The panda's body is drawn as a short, thick limb.</summary>
    /// <param name="joints">Points through which the limb leads, such as shoulder, elbow and hand.</param>
    public static void DrawLimb(Painter painter, Color color, float width, params ReadOnlySpan<Vector2> joints)
    {
        Span<LinePoint> line = stackalloc LinePoint[joints.Length];
        for (var i = 0; i < joints.Length; i++)
        {
            var position = new Vector3(joints[i], 0);
            line[i] = new(position, width, color);
        }
        painter.Line(line);
    }
}
