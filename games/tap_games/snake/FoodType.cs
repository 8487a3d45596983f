namespace Whale.TapGames.Snake;

public enum FoodType
{
    Normal,
    Golden,

    /// <summary>Makes the snake quick for a while.</summary>
    Speed,

    /// <summary>Makes it shorter.</summary>
    Short,
}
