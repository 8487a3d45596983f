namespace Whale.TapGames.BallGap;

/// <summary>The guide hand taps when there is a gap between the caterpillars, and the ball flies into the goal.</summary>
sealed class GapDemo : Demo
{
    const float Shot = 0.5f;
    const float Goal = 0.72f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDE9B0"));
        painter.Draw(Art.Emoji("goal-net"), Rect.Around(new(-370, 10), new(230)));
        var gap = 150 - 140 * MathF.Cos((LoopProgress - Shot - 0.1f) * MathF.Tau + MathF.PI);
        Caterpillar(new(-110, gap), Props.Purple, 180);
        Caterpillar(new(30, -gap), Props.Green, 0);
        var progress = Progress(Shot, Goal);
        painter.Draw(Art.Emoji("soccer-ball"), Rect.Around(new(float.Lerp(190, -370, progress), 0), new(90)));
        DrawButton(painter, new(370, -110), Art.Emoji("soccer-ball"), Theme.Coral, IsTapping);
        DrawHand(painter, new(370, -110));

        void Caterpillar(Vector2 position, Art look, float angle)
        {
            var size = Props.Caterpillar * 0.42f;
            painter.SetOrigin(position, angle);
            painter.Draw(look, Rect.Around(new(0, 153 - size.Y / 2), size));
            painter.SetOrigin(default);
            painter.Draw(Props.Face, Rect.Around(position + new Vector2(0, angle == 0 ? 112 : -112), new(68)));
        }
    }
}
