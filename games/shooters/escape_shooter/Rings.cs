namespace Whale.Shooters.EscapeShooter;

/// <summary>The rings, from the easiest to the hardest.</summary>
static class Rings
{
    const float Radius = 3.6f;
    const float Thickness = 0.5f;

    /// <summary>Degrees from one corner of a wall to the next.</summary>
    const float Step = 4;

    static readonly (int Openings, float Width, string Color)[] Shapes =
    [
        (1, 150, "#4DD8A0"),
        (1, 125, "#45D0E8"),
        (2, 95, "#FFC531"),
        (1, 105, "#FF8A4D"),
        (2, 85, "#FF6F9F"),
        (1, 92, "#B48CFF"),
        (3, 70, "#6FA8FF"),
        (2, 74, "#5FE07A"),
        (1, 80, "#FFD94D"),
        (3, 62, "#FF5B6E"),
    ];

    public static readonly Template[] All = [.. Shapes.Select((shape, i) => Ring(i + 1, shape.Openings, shape.Width, Color.Hex(shape.Color)))];

    static Template Ring(int level, int openings, float width, Color color) => new($"Ring {level}", node =>
    {
        for (var i = 0; i < openings; i++)
        {
            var (from, to) = (i * 360f / openings + width / 2, (i + 1) * 360f / openings - width / 2);
            var wall = Arc(Radius, from, to);
            foreach (var (size, tint) in new[] { (Thickness, color), (Thickness * 0.3f, Color.Lerp(color, Color.White, 0.6f)) })
            {
                var line = node.AddChild("Wall").Add(new Line { Width = size, Colors = [tint] });
                line.Points.AddRange(wall);
            }
            node.Add(new EdgeCollider
            {
                Points = [.. Arc(Radius - Thickness / 2, from, to), .. Arc(Radius + Thickness / 2, from, to).Reverse(), Angles.Direction(from) * (Radius - Thickness / 2)],
                IsTrigger = true,
            });
        }
        node.Add(new TcObstacle { difficultyLevel = level });
    });

    static IEnumerable<Vector2> Arc(float radius, float from, float to)
    {
        var steps = (int)MathF.Ceiling((to - from) / Step);
        return Enumerable.Range(0, steps + 1).Select(i => Angles.Direction(float.Lerp(from, to, i / (float)steps)) * radius);
    }
}
