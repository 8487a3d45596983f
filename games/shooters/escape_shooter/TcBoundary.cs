namespace Whale.Shooters.EscapeShooter;

/// <summary>A frame just inside the edges of the screen. A star that reaches it has escaped.</summary>
public sealed class TcBoundary : Component
{
    /// <summary>Distance between the frame and the edges of the screen.</summary>
    const float Inset = 0.6f;

    /// <summary>Whether the child sees the frame.</summary>
    public bool showBoundary;

    public Color boundaryColor = Color.White;

    protected override void OnCreate()
    {
        // The middle of the screen is at (0, 0).
        var upperRight = World.Viewport.ScreenToWorld(Screen.Size) - new Vector2(Inset);
        var upperLeft = upperRight with { X = -upperRight.X };
        var lowerLeft = -upperRight;
        var lowerRight = upperRight with { Y = -upperRight.Y };
        Vector2[] corners = [upperRight, upperLeft, lowerLeft, lowerRight, upperRight];
        Node.Add(new EdgeCollider { Points = corners, IsTrigger = true });
        if (!showBoundary) return;
        var line = Node.Add(new Line { Width = 0.05f, Colors = [boundaryColor], Order = -10 });
        line.Points.AddRange(corners);
    }
}
