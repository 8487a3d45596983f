namespace Whale.Shooters.PlanetDefence;

public enum bwxxEnemyType
{
    /// <summary>A ship without special abilities.</summary>
    Red,

    /// <summary>Has rotating shields that stop bullets.</summary>
    Yellow,

    /// <summary>Splits into three small ships when it is destroyed.</summary>
    Blue,
}
