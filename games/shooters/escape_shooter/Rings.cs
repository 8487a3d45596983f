namespace Whale.Shooters.EscapeShooter;

/// <summary>
/// Templates of the rings, from the easiest to the hardest. A ring consists of snakes that follow each other in a circle.
/// </summary>
static class Rings
{
    const float Radius = 3.6f;
    const float Thickness = 0.6f;

    /// <summary>Angle between the front end of a snake's collider and the centre of the snake's head, in degrees around the ring.</summary>
    const float HeadInset = 6;

    /// <summary>Length of each stripe on a snake's body, in degrees around the ring.</summary>
    const float StripeLength = 14;

    /// <summary>Angle between two neighbouring points of an arc, in degrees.</summary>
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

    public static readonly Template[] All = [.. Shapes.Select((shape, i) => Ring(i + 1, shape.Openings, shape.Width, shape.Color))];

    static Template Ring(int level, int openings, float width, string skin) => new($"Ring {level}", node =>
    {
        var color = Color.Hex(skin);
        for (var i = 0; i < openings; i++)
        {
            var (from, to) = (i * 360f / openings + width / 2, (i + 1) * 360f / openings - width / 2);
            var stripes = Enumerable.Range(0, (int)((to - from) / StripeLength) | 1).Select(stripe => stripe % 2 == 0 ? color : Color.Lerp(color, Color.White, 0.55f));
            node.AddChild("Body").Add(new Line { Width = Thickness, Colors = [.. stripes] }).Points.AddRange(Arc(Radius, from + HeadInset, to));
            var position = Angles.Direction(from + HeadInset) * Radius;
            var head = node.AddChild("Head").At(position.X, position.Y).AddPicture(Props.Head(skin), 1.35f);
            (head.Node.LocalAngle, head.Order) = (from + HeadInset + 180, 1);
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
