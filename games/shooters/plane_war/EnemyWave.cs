namespace Whale.Shooters.PlaneWar;

/// <summary>Enemies that follow one another along the same path.</summary>
/// <param name="timeToStart">Seconds after the start of the previous wave.</param>
/// <param name="timeBetween">Seconds between two enemies.</param>
/// <param name="speed">Percentage of the path that an enemy flies per second.</param>
/// <param name="shotChance">Percentage of enemies that fire a shot.</param>
/// <param name="Loop">Whether the enemies repeat the path until they are destroyed.</param>
public sealed record EnemyWave(
    float timeToStart,
    Template enemy,
    int count,
    float timeBetween,
    float speed,
    Vector2[] pathPoints,
    int shotChance = 0,
    bool Loop = false)
{
    public Curve Path { get; } = new(pathPoints);
}
