namespace Whale.SportsBoard.Basketball;

/// <summary>Draws a dotted line that shows how the ball would fly.</summary>
public sealed class tlTrajectoryLine : Component
{
    public Line line;

    /// <summary>Vertical position of a ball that lies on the floor. The dotted line ends there.</summary>
    public float floor;

    public void ShowTrajectory(Vector2 from, Vector2 velocity)
    {
        line.Points.Clear();
        line.Points.AddRange(ThrowPhysics.Path(from, velocity, World.Physics2D.Gravity, floor));
        line.Node.Show();
    }

    public void HideTrajectory() => line.Node.Hide();
}
