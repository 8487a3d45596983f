namespace Whale.Shooters.PlanetDefence;

public enum bwxxEnemyType
{
    /// <summary>Plain.</summary>
    Red,

    /// <summary>Bullets don't pass the shields that turn around it.</summary>
    Yellow,

    /// <summary>Becomes three small ones.</summary>
    Blue,
}
