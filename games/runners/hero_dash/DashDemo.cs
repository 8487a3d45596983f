namespace Whale.Runners.HeroDash;

/// <summary>Shows which button to press for each kind of obstacle: a rock, a buoy and a wall of ice.</summary>
sealed class DashDemo : Demo
{
    static readonly (Art Obstacle, Vector2 Size, float Height, Art Icon, Color Color, float Rise)[] Rounds =
    [
        (Props.Rock, new(110, 229), -85, Icons.Up, Theme.Green, 130),
        (Props.Buoy, new(81, 238), 100, Icons.Down, Theme.Purple, -85),
        (Props.Ice, new(90, 393), 0, Props.Dash, Theme.Coral, 0),
    ];

    /// <summary>Position of the button, chosen so that the button covers no obstacle.</summary>
    static readonly Vector2 Button = new(-440, -60);

    /// <summary>The demo doesn't appear during a round, because the guide hand already shows which button to press.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        var (obstacle, size, height, icon, color, rise) = Rounds[Repetition % Rounds.Length];
        DrawSea(painter, Area);
        var jump = Math.Clamp((LoopProgress - 0.47f) / 0.36f, 0, 1);
        var offset = 560 - 1150 * LoopProgress;
        if (rise != 0 || offset > -90) painter.Draw(obstacle, Rect.Around(new(offset, height), size));
        painter.SetOrigin(new(-190, rise * 4 * jump * (1 - jump)), rise * 0.2f * (1 - 2 * jump) * (jump > 0 ? 1 : 0));
        painter.Draw(Props.Hero, Rect.Around(default, new(170, 98)));
        painter.SetOrigin(default);
        if (rise == 0 && offset is <= -90 and > -260) painter.Draw(Art.Emoji("collision"), Rect.Around(new(-60, 0), new(220)));
        DrawButton(painter, Button, icon, color, IsTapping);
        DrawHand(painter, Button);
    }

    internal static void DrawSea(Painter painter, Rect area)
    {
        painter.RoundedRect(area, Theme.Radius, Color.Hex("#C9F0FF"));
        painter.RoundedRect(new Rect(area.Min, new(area.Max.X, 0)), Theme.Radius, Color.Hex("#2F97D1"));
    }
}
