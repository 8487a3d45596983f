namespace Whale.TapGames.FrogTongue;

/// <summary>The frog turns to an insect, the hand taps, and the tongue fetches it.</summary>
sealed class FrogExample : Example
{
    const float Reach = 265;

    static readonly Vector2 Frog = new(-230, 0);
    static readonly Art Insect = Art.Icon("lady-beetle");

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#49BDC4"));
        painter.Draw(Props.Leaf, Rect.Around(Frog, new(310)));
        var length = MathF.Max(0, 1 - MathF.Abs(Moment - 0.6f) / 0.12f) * Reach;
        var tip = Frog + new Vector2(75 + length, 0);
        if (length > 0) painter.Line(Frog, tip, 26, Theme.Pink);
        if (Moment < 0.72f) painter.Draw(Insect, Rect.Around(Moment < 0.6f ? Frog + new Vector2(75 + Reach, 0) : tip, new(110)));
        painter.MoveTo(Frog, MathF.Min(0, (Moment - 0.45f) * 200) - 90);
        painter.Draw(Props.Frog, Rect.Around(default, new(220)));
        painter.MoveTo(default);
        DrawHand(painter, new(230, -70));
    }
}
