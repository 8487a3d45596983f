namespace Whale.Kit;

/// <summary>Three stars, of which only those shine that the player has earned.</summary>
public sealed class Stars : Component
{
    public required Picture[] All { get; init; }

    /// <summary>Number of shining stars.</summary>
    public int Count
    {
        get;
        set
        {
            field = value;
            for (var i = 0; i < All.Length; i++) All[i].Tint = i < value ? Color.White : Theme.Night.WithAlpha(0.15f);
        }
    }

    /// <summary>Sets the stars by the number of wrong taps, so that a player who looks gets more than one who tries everything.</summary>
    public void Reward(int wrongTaps) => Count = wrongTaps switch { 0 => 3, <= 3 => 2, _ => 1 };
}
