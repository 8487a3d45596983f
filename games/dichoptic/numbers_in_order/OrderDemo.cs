namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>The hand pops three bubbles, one after the other.</summary>
sealed class OrderDemo : Demo
{
    /// <summary>Positions of the bubbles, in the order in which the hand pops them.</summary>
    static readonly Vector2[] Positions = [new(60, 70), new(-270, -30), new(250, -60)];

    static readonly Art[] Digits =
    [
        Digit("M38 36L54 24V76"),
        Digit("M34 38Q36 24 50 24Q66 24 66 39Q66 52 34 76H68"),
        Digit("M35 28Q64 18 64 36Q64 48 47 48Q67 48 67 62Q67 82 34 72"),
    ];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        for (var i = 1; i < Positions.Length; i++) DrawPath(painter, Positions[i - 1], Positions[i]);

        // The hand pops one bubble in each repetition of the demo.
        var tappedBubble = Repetition % Positions.Length;
        var firstVisibleBubble = PressProgress < 1 ? tappedBubble : tappedBubble + 1;
        for (var i = firstVisibleBubble; i < Positions.Length; i++)
        {
            var area = Rect.Around(Positions[i], new(150));
            painter.Draw(Props.Bubble, area, color: Theme.Blue);
            painter.Draw(Digits[i], area);
        }
        DrawHand(painter, Positions[tappedBubble]);
    }

    /// <summary>Draws a path from one bubble to the next, as dots that get larger.</summary>
    static void DrawPath(Painter painter, Vector2 from, Vector2 to)
    {
        const int dotSpacings = 14;
        for (var dot = 1; dot < dotSpacings; dot++)
        {
            var position = Vector2.Lerp(from, to, dot / (float)dotSpacings);
            painter.Circle(position, width: 8 + dot, Theme.White.WithAlpha(0.7f));
        }
    }

    /// <param name="path">SVG path of the digit.</param>
    static Art Digit(string path) => Art.Svg(100, 100, $"""
        <path fill="none" stroke="#FFF" stroke-width="11" stroke-linecap="round" stroke-linejoin="round" d="{path}"/>
        """);
}
