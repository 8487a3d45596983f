namespace Whale.Vision.Following;

/// <summary>A small preview of the exercise: the ball moves along its path, and the eyes of a face follow it.</summary>
sealed class BallPreview : Drawable
{
    const float RoundsPerSecond = 0.2f;

    /// <summary>Number of dots that show the path.</summary>
    const int DotCount = 48;

    // These positions have the same units as `Path`.
    readonly Vector2[] dots = new Vector2[DotCount];
    Vector2 ballPosition;

    /// <summary>Index of the corner to which the ball is moving.</summary>
    int target;

    /// <summary>Length of the path.</summary>
    float length;

    /// <summary>
    /// Corners of the ball's path, relative to the middle of the preview. A distance of 1 is half of the preview's height.
    /// </summary>
    public required Vector2[] Path { get; init; }

    /// <summary>The ball of the exercise. The ball in the preview looks the same.</summary>
    public required Ball ExerciseBall { get; init; }

    /// <summary>The face beside the preview. Its eyes follow the ball in the preview.</summary>
    public required Face WatchingFace { get; init; }

    public required Color BackgroundColor { get; init; }

    protected override void OnCreate()
    {
        for (var i = 0; i < Path.Length; i++)
        {
            var nextPoint = Path[(i + 1) % Path.Length];
            length += Vector2.Distance(Path[i], nextPoint);
        }

        // Moves the ball around once. It leaves a dot at regular distances.
        ballPosition = Path[0];
        for (var i = 0; i < DotCount; i++)
        {
            MoveBall(length / DotCount);
            dots[i] = ballPosition;
        }
    }

    void MoveBall(float distance) => ballPosition = ballPosition.MovedAlong(Path, ref target, distance);

    protected override void OnUpdate()
    {
        MoveBall(length * RoundsPerSecond * Time.Delta);
        // The face looks at the ball as if the face were in the middle of the preview.
        WatchingFace.GazeDirection = ballPosition;
    }

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius / 2, BackgroundColor);
        foreach (var dot in dots) painter.RoundedRect(SquareAt(dot, 0.025f), radius: 10, Theme.White.WithAlpha(0.4f));
        Ball.Draw(painter, SquareAt(ballPosition, 0.36f), ExerciseBall.Color, ExerciseBall.Pictures[0]);
    }

    /// <param name="size">Size of the square, as a fraction of the preview's height.</param>
    Rect SquareAt(Vector2 position, float size)
    {
        var center = Area.Center + position * Area.Size.Y / 2;
        return Rect.Around(center, new(Area.Size.Y * size));
    }
}
