namespace Whale.TapGames.CattleDisc;

/// <summary>The guide hand taps, and a cow jumps into the gap between the others.</summary>
sealed class CowDemo : Demo
{
    const float Jump = 0.5f, Landing = 0.65f, Radius = 150;

    static readonly Art Cow = Art.Emoji("cow");
    static readonly Vector2 Center = new(0, -25);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#2A2060"));
        painter.Draw(Props.Planets[0], Rect.Around(Center, new(240)));
        var turn = (Landing - LoopProgress) * 80;
        for (var i = 1; i < 4; i++) Draw(painter, turn + 90 * i, Radius);
        if (LoopProgress > Jump) Draw(painter, MathF.Min(0, turn), Radius * MathF.Min(1, (LoopProgress - Jump) / (Landing - Jump)));
        painter.SetOrigin(default);
        DrawHand(painter, new(290, -60));
    }

    static void Draw(Painter painter, float angle, float distance)
    {
        painter.SetOrigin(Center, angle);
        painter.Draw(Cow, Rect.Around(new(0, distance), new(74)), isMirrored: true);
    }
}
