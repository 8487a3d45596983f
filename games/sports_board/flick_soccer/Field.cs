namespace Whale.SportsBoard.FlickSoccer;

/// <summary>A football field from above, with its lines and goals.</summary>
/// <param name="LightStripe">The field has stripes of two similar colours.</param>
/// <param name="Surroundings">Colour outside of the field.</param>
public sealed record Field(string Name, Color LightStripe, Color DarkStripe, Color Lines, Color Surroundings)
{
    const int StripeCount = 12;
    const float LineWidth = 0.14f;

    public static readonly Field[] All =
    [
        new("草地", Color.Hex("#7ED05A"), Color.Hex("#72C44F"), Theme.White, Color.Hex("#4E9E3B")),
        new("沙滩", Color.Hex("#F7DFA0"), Color.Hex("#F1D58E"), Theme.White, Color.Hex("#4FB8DE")),
        new("雪地", Color.Hex("#E4F3FC"), Color.Hex("#D6EAF8"), Color.Hex("#5B9BD8"), Color.Hex("#8DB8DD")),
    ];

    /// <summary>The area where the ball can roll, excluding the goals.</summary>
    public static readonly Rect Room = new(new(-16.2f, -10.7f), new(16.2f, 8.7f));

    /// <summary>The left goal. The right one is its mirror image.</summary>
    public static readonly Rect LeftGoal = new(new(-19.2f, -5.2f), new(-16.2f, 3.2f));

    /// <summary>Position of the ball at the kick-off, in the centre circle but slightly above the middle of the field.</summary>
    public static readonly Vector2 KickOffPosition = new(0, -0.81f);

    /// <summary>-1 leads from the middle of the field to the left goal, and 1 to the right one.</summary>
    static readonly int[] Directions = [-1, 1];

    /// <summary>Draws the field in world units.</summary>
    public void Draw(Painter painter)
    {
        foreach (var direction in Directions) DrawGoal(painter, GoalAt(direction));
        DrawBoards(painter);
        DrawStripes(painter);
        foreach (var direction in Directions) DrawPenaltyArea(painter, direction);
        painter.RoundedOutline(Room, 0.3f, LineWidth, Lines);
        DrawMiddle(painter);
    }

    /// <param name="direction">-1 for the left goal, and 1 for the right one.</param>
    public static Vector2 GoalCenterAt(int direction)
    {
        var isLeft = direction == -1;
        var center = LeftGoal.Center;
        return isLeft ? center : new(-center.X, center.Y);
    }

    static Rect GoalAt(int direction) => Rect.Around(GoalCenterAt(direction), LeftGoal.Size);

    void DrawGoal(Painter painter, Rect goal)
    {
        painter.RoundedRect(goal.Grown(0.35f), 0.8f, Theme.White);
        painter.RoundedRect(goal, 0.5f, Theme.DarkerShade(Surroundings));
        var netColor = Theme.White.WithAlpha(0.45f);
        for (var x = goal.Min.X + 0.6f; x < goal.Max.X; x += 0.6f)
            painter.Fill(Rect.Around(new(x, goal.Center.Y), new(0.07f, goal.Size.Y)), netColor);
        for (var y = goal.Min.Y + 0.6f; y < goal.Max.Y; y += 0.6f)
            painter.Fill(Rect.Around(new(goal.Center.X, y), new(goal.Size.X, 0.07f)), netColor);
    }

    /// <summary>Draws the boards from which the ball bounces.</summary>
    void DrawBoards(Painter painter)
    {
        painter.RoundedOutline(Room.Grown(0.55f), 0.9f, 0.3f, Theme.White);
        painter.RoundedOutline(Room.Grown(0.3f), 0.7f, 0.4f, Theme.DarkerShade(Surroundings));
    }

    void DrawStripes(Painter painter)
    {
        var width = Room.Size.X / StripeCount;
        for (var i = 0; i < StripeCount; i++)
        {
            var left = Room.Min.X + i * width;
            var stripe = new Rect(new(left, Room.Min.Y), new(left + width, Room.Max.Y));
            painter.Fill(stripe, i % 2 == 0 ? LightStripe : DarkStripe);
        }
    }

    void DrawPenaltyArea(Painter painter, int direction)
    {
        var goal = GoalAt(direction);
        // The goal line is painted over the boards, so that they seem to have an opening in front of the goal.
        var goalLine = Rect.Around(new(direction * 16.5f, goal.Center.Y), new(0.62f, goal.Size.Y));
        painter.Fill(goalLine, Lines);
        var penaltyArea = Rect.Around(new(direction * 14, goal.Center.Y), new(4.4f, 12.4f));
        painter.RoundedOutline(penaltyArea, 0.3f, LineWidth, Lines);

        // This spot is only decoration. In a penalty shoot-out, the ball starts closer to the middle of the field.
        painter.Circle(new(direction * 9.6f, goal.Center.Y), width: 0.4f, Lines);
    }

    void DrawMiddle(Painter painter)
    {
        painter.Fill(Rect.Around(new(0, Room.Center.Y), new(LineWidth, Room.Size.Y)), Lines);
        painter.RoundedOutline(Rect.Around(KickOffPosition, new(6.4f)), 3.2f, LineWidth, Lines);
        painter.Circle(KickOffPosition, width: 0.5f, Lines);
    }
}
