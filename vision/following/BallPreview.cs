namespace Whale.Vision.Following;

/// <summary>A small preview of the exercise: the ball moves along its path, and the eyes of a face follow it.</summary>
sealed class BallPreview : Drawable
{
    const float RoundsPerSecond = 0.2f;
    const int Dots = 48;

    readonly Vector2[] dots = new Vector2[Dots];
    Vector2 ball;
    int target;
    float length;

    /// <summary>
    /// Corners of the ball's path, relative to the middle of the preview. A distance of 1 is half of the preview's height.
    /// </summary>
    public required Vector2[] Path { get; init; }

    public required Ball Ball { get; init; }
    public required Face Face { get; init; }
    public required Color Ground { get; init; }

    protected override void OnCreate()
    {
        ball = Path[0];
        for (var i = 0; i < Path.Length; i++) length += Vector2.Distance(Path[i], Path[(i + 1) % Path.Length]);
        for (var i = 0; i < Dots; i++) dots[i] = ball = Path.Walk(ball, ref target, length / Dots);
    }

    protected override void OnUpdate()
    {
        ball = Path.Walk(ball, ref target, length * RoundsPerSecond * Time.Delta);
        Face.Look = ball;
    }

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius / 2, Ground);
        foreach (var dot in dots) painter.RoundedRect(SquareAt(dot, 0.025f), 10, Theme.White.WithAlpha(0.4f));
        Ball.Draw(painter, SquareAt(ball, 0.36f), Ball.Color, Ball.Passengers[0]);
    }

    Rect SquareAt(Vector2 at, float size) => Rect.Around(Area.Center + at * Area.Size.Y / 2, new(Area.Size.Y * size));
}
