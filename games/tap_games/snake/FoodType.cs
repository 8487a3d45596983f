namespace Whale.TapGames.Snake;

public enum FoodType
{
    Normal,

    /// <summary>Has the same effect as a normal fruit.</summary>
    Golden,

    /// <summary>Makes the snake faster for a while.</summary>
    Speed,

    /// <summary>Makes the snake shorter.</summary>
    Short,
}
