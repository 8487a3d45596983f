namespace Whale.Runners.HillBike;

/// <summary>Measures how far the bike has come.</summary>
public sealed class phScoreTracker : Component
{
    const float DISTANCE_REPORT_THRESHOLD = 1;

    float startXPos;
    float lastReportedDistance;

    public event Action<float>? OnReachNewDistanceEvent;

    /// <summary>The farthest of this ride, in units to the right of where it began.</summary>
    public float maxPassedDistance { get; private set; }

    public void ResetScore()
    {
        (startXPos, maxPassedDistance) = (Node.Position.X, 0);
        Report();
    }

    public void ForceUpdateScore()
    {
        maxPassedDistance = MathF.Max(maxPassedDistance, Node.Position.X - startXPos);
        Report();
    }

    protected override void OnUpdate()
    {
        if (Node.Position.X - startXPos >= lastReportedDistance + DISTANCE_REPORT_THRESHOLD) ForceUpdateScore();
    }

    void Report()
    {
        lastReportedDistance = maxPassedDistance;
        OnReachNewDistanceEvent?.Invoke(maxPassedDistance);
    }
}
