namespace Whale.SportsBoard.FlickSoccer;

/// <summary>A football field from above, with its lines and goals.</summary>
/// <param name="Around">Colour outside of the field.</param>
public sealed record Field(string Name, Color Light, Color Dark, Color Lines, Color Around)
{
    const int Stripes = 12;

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

    static float Middle => Room.Center.Y;

    /// <summary>Draws the field in world units.</summary>
    public void Draw(Painter painter)
    {
        foreach (var side in new[] { -1, 1 }) DrawGoal(painter, Mirrored(LeftGoal, side));
        painter.RoundedOutline(Room.Grown(0.55f), 0.9f, 0.3f, Theme.White);
        painter.RoundedOutline(Room.Grown(0.3f), 0.7f, 0.4f, Theme.Edge(Around));
        var width = Room.Size.X / Stripes;
        for (var i = 0; i < Stripes; i++)
        {
            var left = Room.Min.X + i * width;
            painter.Fill(new(new(left, Room.Min.Y), new(left + width, Room.Max.Y)), i % 2 == 0 ? Light : Dark);
        }
        foreach (var side in new[] { -1, 1 })
        {
            var mouth = Mirrored(LeftGoal, side);
            painter.Fill(Rect.Around(new(side * 16.5f, mouth.Center.Y), new(0.62f, mouth.Size.Y)), Lines);
            painter.RoundedOutline(Rect.Around(new(side * 14, mouth.Center.Y), new(4.4f, 12.4f)), 0.3f, 0.14f, Lines);
            painter.Circle(new(side * 9.6f, mouth.Center.Y), 0.4f, Lines);
        }
        painter.RoundedOutline(Room, 0.3f, 0.14f, Lines);
        painter.Fill(Rect.Around(new(0, Middle), new(0.14f, Room.Size.Y)), Lines);
        painter.RoundedOutline(Rect.Around(new(0, Middle + 0.19f), new(6.4f)), 3.2f, 0.14f, Lines);
        painter.Circle(new(0, Middle + 0.19f), 0.5f, Lines);
    }

    void DrawGoal(Painter painter, Rect goal)
    {
        painter.RoundedRect(goal.Grown(0.35f), 0.8f, Theme.White);
        painter.RoundedRect(goal, 0.5f, Theme.Edge(Around));
        var net = Theme.White.WithAlpha(0.45f);
        for (var x = goal.Min.X + 0.6f; x < goal.Max.X; x += 0.6f) painter.Fill(Rect.Around(new(x, goal.Center.Y), new(0.07f, goal.Size.Y)), net);
        for (var y = goal.Min.Y + 0.6f; y < goal.Max.Y; y += 0.6f) painter.Fill(Rect.Around(new(goal.Center.X, y), new(goal.Size.X, 0.07f)), net);
    }

    static Rect Mirrored(Rect area, int side) => Rect.Around(area.Center * new Vector2(-side, 1), area.Size);
}
