namespace Whale.Jumps.SlashDots;

/// <summary>While the hand holds, the kitten is out at the fruits. It lets go before the thorn comes.</summary>
sealed class SlashExample : Example
{
    const float Ground = 505, Ring = 690, FruitSize = 110;

    static readonly Vector2 Middle = new(0, -560);
    static readonly float[] Fruits = [5, -6, -17], Thorns = [20, -32];

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#BFE9F5"));
        painter.Draw(Props.Melon, Rect.Around(Middle, new(900)));
        var kitten = 29 - 65 * Moment;
        foreach (var angle in Thorns) DrawAt(painter, Props.Thorn, angle, Ring, FruitSize);
        foreach (var angle in Fruits)
            if (PressShare == 0 || kitten > angle) DrawAt(painter, Props.Fruits[0].Whole, angle, Ring, FruitSize);
        var jump = Math.Clamp(MathF.Min(PressShare, 1 - PressShare) * 8, 0, 1);
        DrawAt(painter, Art.Icon("cat-face"), kitten, float.Lerp(Ground, Ring, jump), 130);
        painter.MoveTo(default);
        DrawHand(painter, new(300, -60));
    }

    static void DrawAt(Painter painter, Art art, float angle, float distance, float size)
    {
        painter.MoveTo(Middle, angle);
        painter.Draw(art, Rect.Around(new(0, distance), new(size)));
    }
}
