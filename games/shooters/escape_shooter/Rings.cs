namespace Whale.Shooters.EscapeShooter;

/// <summary>
/// Templates of the rings, from the easiest to the hardest. A ring consists of snakes that follow each other in a circle.
/// </summary>
static class Rings
{
    /// <summary>Distance between the centre of the ring and the middle of a snake's body.</summary>
    const float Radius = 3.6f;

    const float Thickness = 0.6f;

    /// <summary>The centre of a snake's head is this far behind the front end of the snake, in degrees around the ring.</summary>
    const float HeadInset = 6;

    /// <summary>Length of each stripe on a snake's body, in degrees around the ring.</summary>
    const float StripeLength = 14;

    /// <summary>Largest angle between two neighbouring points of an arc, in degrees.</summary>
    const float PointGap = 4;

    /// <summary>
    /// Number of gaps in each ring, the width of a gap in degrees, and the colour of the snakes. A child may shoot through a gap that they
    /// saw in the previous ring. So each ring has gaps at the same angles as the previous one, and they are only a little narrower.
    /// </summary>
    static readonly (int GapCount, float GapWidth, string Color)[] Shapes =
    [
        (1, 150, "#4DD8A0"),
        (1, 135, "#45D0E8"),
        (1, 120, "#FFC531"),
        (2, 110, "#FF8A4D"),
        (2, 108, "#FF6F9F"),
        (2, 104, "#B48CFF"),
        (2, 98, "#6FA8FF"),
        (2, 90, "#5FE07A"),
        (2, 80, "#FFD94D"),
        (2, 68, "#FF5B6E"),
    ];

    public static readonly Template[] All =
        [.. Shapes.Select((shape, i) => Ring(level: i + 1, shape.GapCount, shape.GapWidth, shape.Color))];

    /// <param name="level">Level of difficulty. The higher it is, the faster the ring rotates.</param>
    /// <param name="gapWidth">Width of each gap, in degrees around the ring.</param>
    /// <param name="color">Colour of the snakes, such as "#4DD8A0".</param>
    public static Template Ring(int level, int gapCount, float gapWidth, string color) => new($"Ring {level}", node =>
    {
        for (var i = 0; i < gapCount; i++)
        {
            // A snake lies between two gaps.
            var gapCenter = i * 360f / gapCount;
            var nextGapCenter = (i + 1) * 360f / gapCount;
            var headAngle = gapCenter + gapWidth / 2;
            var tailAngle = nextGapCenter - gapWidth / 2;
            AddSnake(node, headAngle, tailAngle, color);
        }
        node.Add(new TcObstacle { difficultyLevel = level });
    });

    /// <param name="headAngle">Angle of the snake's front end around the ring, in degrees.</param>
    /// <param name="tailAngle">Angle of the snake's rear end around the ring, in degrees.</param>
    static void AddSnake(Node ring, float headAngle, float tailAngle, string color)
    {
        var headCenterAngle = headAngle + HeadInset;
        var body = new Line { Width = Thickness, Colors = Stripes(Color.Hex(color), tailAngle - headAngle) };
        ring.AddChild("Body").Add(body);
        body.Points.AddRange(Arc(Radius, headCenterAngle, tailAngle));

        var headPosition = Angles.Direction(headCenterAngle) * Radius;
        var head = ring.AddChild("Head").At(headPosition.X, headPosition.Y).AddPicture(Props.Head(color), 1.35f);
        // The head looks clockwise. At the left end of the ring (180 degrees) that is up, as in the picture.
        head.Node.LocalAngle = headCenterAngle - 180;
        head.Order = 1;

        // The collider is the outline of the body.
        var innerArc = Arc(Radius - Thickness / 2, headAngle, tailAngle);
        var outerArc = Arc(Radius + Thickness / 2, headAngle, tailAngle);
        var firstPoint = Angles.Direction(headAngle) * (Radius - Thickness / 2);
        ring.Add(new EdgeCollider { Points = [.. innerArc, .. outerArc.Reverse(), firstPoint], IsTrigger = true });
    }

    /// <summary>Returns the colours of a snake's stripes, from its head to its tail. The first and the last stripe are dark.</summary>
    static Color[] Stripes(Color color, float snakeLength)
    {
        var lightColor = Color.Lerp(color, Color.White, 0.55f);
        var oddStripeCount = (int)(snakeLength / StripeLength) | 1;
        return [.. Enumerable.Range(0, oddStripeCount).Select(i => i % 2 == 0 ? color : lightColor)];
    }

    /// <summary>Returns points on an arc around the centre of the ring. The angles are in degrees.</summary>
    static IEnumerable<Vector2> Arc(float radius, float startAngle, float endAngle)
    {
        var stepCount = (int)MathF.Ceiling((endAngle - startAngle) / PointGap);
        return
            from i in Enumerable.Range(0, stepCount + 1)
            let angle = float.Lerp(startAngle, endAngle, i / (float)stepCount)
            select Angles.Direction(angle) * radius;
    }
}
