namespace Whale.Shooters.PlaneWar;

/// <summary>Some enemies who fly one behind the other along a smooth way.</summary>
/// <param name="timeToStart">Seconds after the wave before.</param>
/// <param name="timeBetween">Seconds from one enemy to the next.</param>
/// <param name="speed">Hundredths of the way in a second.</param>
/// <param name="shotChance">Of a hundred enemies so many shoot, each once.</param>
/// <param name="Loop">Whether they fly it again and again.</param>
public sealed record EnemyWave(
    float timeToStart, Template enemy, int count, float timeBetween, float speed, Vector2[] pathPoints, int shotChance = 0, bool Loop = false)
{
    public Curve Path { get; } = new(pathPoints);
}
