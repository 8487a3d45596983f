namespace Whale.Runners.HillBike;

/// <summary>Measures how far the bike has come.</summary>
public sealed class phScoreTracker : Component
{
    public Label distanceText;

    float startXPos;

    /// <summary>Farthest distance that the bike has reached in this ride, in units.</summary>
    public float maxPassedDistance { get; private set; }

    public void ResetScore() => (startXPos, maxPassedDistance) = (Node.Position.X, 0);

    protected override void OnUpdate()
    {
        maxPassedDistance = MathF.Max(maxPassedDistance, Node.Position.X - startXPos);
        distanceText.Text = $"{MathF.Round(maxPassedDistance)}";
    }
}
