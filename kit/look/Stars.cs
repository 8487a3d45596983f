namespace Whale.Kit;

/// <summary>Three stars, of which those shine that the player has earned.</summary>
public sealed class Stars : Component
{
    public required Picture[] All { get; init; }

    /// <summary>How many shine.</summary>
    public int Count
    {
        get;
        set
        {
            field = value;
            for (var i = 0; i < All.Length; i++) All[i].Tint = i < value ? Color.White : Theme.Night.WithAlpha(0.15f);
        }
    }

    /// <summary>For what was found after so many wrong taps: who looks gets more than who tries all.</summary>
    public void Reward(int wrongTaps) => Count = wrongTaps switch { 0 => 3, <= 3 => 2, _ => 1 };
}
