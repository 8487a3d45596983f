namespace Whale.TapGames.Snake;

public enum FoodType
{
    Normal,
    Golden,

    /// <summary>Makes the snake faster for a while.</summary>
    Speed,

    /// <summary>Makes the snake shorter.</summary>
    Short,
}
