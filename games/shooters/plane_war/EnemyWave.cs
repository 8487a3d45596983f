namespace Whale.Shooters.PlaneWar;

/// <summary>Enemies that follow one another along the same path.</summary>
/// <param name="timeToStart">Seconds after the start of the previous wave.</param>
/// <param name="timeBetween">Seconds between two enemies.</param>
/// <param name="speed">Percentage of the path that an enemy flies per second.</param>
/// <param name="rotationByPath">Whether the enemies face the direction in which they fly. Otherwise they stay upright.</param>
/// <param name="shotChance">Percentage of enemies that fire a shot.</param>
/// <param name="shotTimeMin">Shortest time between an enemy's appearance and its shot, in seconds.</param>
/// <param name="shotTimeMax">Longest time between an enemy's appearance and its shot, in seconds.</param>
/// <param name="Loop">Whether the enemies repeat the path until they are destroyed.</param>
public sealed record EnemyWave(
    float timeToStart,
    Template enemy,
    int count,
    float timeBetween,
    float speed,
    Vector2[] pathPoints,
    bool rotationByPath = true,
    int shotChance = 0,
    float shotTimeMin = 2,
    float shotTimeMax = 6,
    bool Loop = false);
