namespace Whale.Shooters.PlanetDefence;

public enum bwxxEnemyType
{
    /// <summary>A ship without special abilities.</summary>
    Red,

    /// <summary>A ship with rotating shields that stop bullets.</summary>
    Yellow,

    /// <summary>A ship that splits into three small ones when it is destroyed.</summary>
    Blue,
}
