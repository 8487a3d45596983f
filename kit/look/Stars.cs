namespace Whale.Kit;

/// <summary>Three stars on a result page. Only the earned ones are bright.</summary>
public sealed class Stars : Component
{
    public required Picture[] All { get; init; }

    /// <summary>Number of earned stars.</summary>
    public int Count
    {
        get;
        set
        {
            field = value;
            for (var i = 0; i < All.Length; i++)
            {
                var isEarned = i < value;
                All[i].Tint = isEarned ? Color.White : Theme.Night.WithAlpha(0.15f);
            }
        }
    }

    /// <summary>
    /// Sets the number of stars from the number of wrong taps. A player who looks carefully gets more stars than one who guesses.
    /// </summary>
    public void SetByWrongTaps(int wrongTaps)
    {
        Count = wrongTaps switch
        {
            0 => 3,
            <= 3 => 2,
            _ => 1,
        };
    }
}
