namespace Whale.SportsBoard.Basketball;

/// <summary>Draws a dotted line that shows how the ball would fly.</summary>
public sealed class tlTrajectoryLine : Component
{
    public Line line;

    /// <summary>The y of a ball that lies on the floor. The dotted line ends there.</summary>
    public float lowestBallY;

    /// <param name="drag">See <see cref="tlInputManager.drag"/>.</param>
    public void ShowTrajectory(Vector2 start, Vector2 velocity, float drag)
    {
        line.Points.Clear();
        line.Points.AddRange(ThrowPhysics.Path(start, velocity, World.Physics2D.Gravity, drag, lowestBallY));
        line.Node.Show();
    }

    public void HideTrajectory() => line.Node.Hide();
}
