namespace Whale.Runners.HeroDash;

/// <summary>Shows which button to press for each kind of obstacle: a rock, a buoy and a wall of ice.</summary>
sealed class DashDemo : Demo
{
    const float HeroX = -190;

    /// <summary>Position at which an obstacle touches the dolphin.</summary>
    const float ContactX = -90;

    /// <summary>The explosion of a broken obstacle disappears when the obstacle would have reached this position.</summary>
    const float ExplosionEndX = -260;

    static readonly Lesson[] Lessons =
    [
        new(Props.Rock, ObstacleSize: new(110, 229), ObstacleY: -85, Icons.Up, Theme.Green, JumpOffset: 130),
        new(Props.Buoy, ObstacleSize: new(81, 238), ObstacleY: 100, Icons.Down, Theme.Purple, JumpOffset: -85),
        new(Props.Ice, ObstacleSize: new(90, 393), ObstacleY: 0, Props.Dash, Theme.Coral, JumpOffset: 0, IsDash: true),
    ];

    /// <summary>The button covers no obstacle at this position.</summary>
    static readonly Vector2 ButtonPosition = new(-440, -60);

    /// <summary>An obstacle, and the button that gets the dolphin past it.</summary>
    /// <param name="JumpOffset">Largest vertical offset of the dolphin. Negative if the dolphin dives.</param>
    /// <param name="IsDash">Whether the dolphin breaks the obstacle, instead of jumping over it or diving under it.</param>
    sealed record Lesson(
        Art Obstacle, Vector2 ObstacleSize, float ObstacleY, Art ButtonIcon, Color ButtonColor, float JumpOffset, bool IsDash = false);

    /// <summary>The demo doesn't appear during a round, because the guide hand already shows which button to press.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        var lesson = Lessons[Repetition % Lessons.Length];
        DrawSea(painter, Area);

        // The obstacle passes the dolphin after 68 % of the demo, in the middle of the jump. It is still far away when the hand presses,
        // because a child who copies the hand reacts late.
        var obstacleX = 730 - 1350 * LoopProgress;
        var isBroken = lesson.IsDash && obstacleX <= ContactX;
        if (!isBroken) painter.Draw(lesson.Obstacle, Rect.Around(new(obstacleX, lesson.ObstacleY), lesson.ObstacleSize));

        // The dolphin moves along a parabola, with its peak or its lowest point at the jump offset.
        var jump = Progress(from: 0.5f, to: 0.86f);
        var y = lesson.JumpOffset * 4 * jump * (1 - jump);
        // The dolphin points upwards when a jump begins, and downwards when it ends. In a dive it is the other way round, because the
        // offset is negative.
        var startAngle = lesson.JumpOffset * 0.2f;
        var isInJump = jump is > 0 and < 1;
        var angle = isInJump ? startAngle * (1 - 2 * jump) : 0;
        painter.SetOrigin(new(HeroX, y), angle);
        painter.Draw(Props.Hero, Rect.Around(default, new(170, 98)));
        painter.SetOrigin(default);

        var isExplosionVisible = isBroken && obstacleX > ExplosionEndX;
        if (isExplosionVisible) painter.Draw(Art.Emoji("collision"), Rect.Around(new(-60, 0), new(220)));
        DrawButton(painter, ButtonPosition, lesson.ButtonIcon, lesson.ButtonColor, IsPressing);
        DrawHand(painter, ButtonPosition);
    }

    internal static void DrawSea(Painter painter, Rect area)
    {
        painter.RoundedRect(area, Theme.Radius, Color.Hex("#C9F0FF"));
        painter.RoundedRect(new Rect(area.Min, new(area.Max.X, 0)), Theme.Radius, Color.Hex("#2F97D1"));
    }
}
