namespace Whale.Runners.HillBike;

/// <summary>Measures how far the bike has come.</summary>
public sealed class phScoreTracker : Component
{
    public Label distanceText;

    /// <summary>Position of the bike at the start of the ride.</summary>
    float startXPos;

    /// <summary>Farthest distance that the bike has reached in this ride, in units.</summary>
    public float maxPassedDistance { get; private set; }

    public void ResetScore()
    {
        startXPos = Node.Position.X;
        maxPassedDistance = 0;
    }

    protected override void OnUpdate()
    {
        var distance = Node.Position.X - startXPos;
        maxPassedDistance = MathF.Max(maxPassedDistance, distance);
        distanceText.Text = $"{MathF.Round(maxPassedDistance)}";
    }
}
