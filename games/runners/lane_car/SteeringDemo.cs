namespace Whale.Runners.LaneCar;

/// <summary>Shows how to avoid another car by tapping an arrow button.</summary>
sealed class SteeringDemo : Demo
{
    static readonly Vector2 Arrow = new(320, -90), CarSize = new(80, 152);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#8FD466"));
        painter.Fill(Rect.Around(default, new(420, Area.Size.Y)), Color.Hex("#6C7A94"));
        foreach (var x in (ReadOnlySpan<float>)[-70, 70])
            for (var y = Area.Max.Y - LoopProgress * 600 % 110; y > Area.Min.Y; y -= 110) painter.RoundedRect(Rect.Around(new Vector2(x, y - 30), new(10, 50)), 5, Theme.White);
        painter.Draw(Props.Others[0], Rect.Around(new Vector2(0, 360 - LoopProgress * 620), CarSize));
        painter.Draw(Art.Emoji("coin"), Rect.Around(new Vector2(140, 420 - LoopProgress * 520), new(70)));
        var aside = Ease.InOut(Math.Clamp((LoopProgress - 0.46f) / 0.12f, 0, 1));
        painter.Draw(Props.Own, Rect.Around(new Vector2(140 * aside, -100), CarSize));
        DrawButton(painter, Arrow, Icons.Right, Theme.Blue, IsTapping);
        DrawHand(painter, Arrow);
    }
}
