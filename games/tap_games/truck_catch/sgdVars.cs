namespace Whale.TapGames.TruckCatch;

/// <summary>The counters of a round: balls, points, level and combo.</summary>
/// <param name="ballCount">Number of balls at the start of the round.</param>
public sealed class sgdVars(int ballCount)
{
    /// <summary>The combo multiplier grows each time this many balls have been caught without losing one.</summary>
    const int CatchesPerCombo = 50;

    /// <summary>A level ends after this many catches.</summary>
    const int CatchesPerLevel = 150;

    /// <summary>Number of remaining balls.</summary>
    public int numberOfBalls { get; private set; } = ballCount;

    /// <summary>Number of catches in this round. Caught balls fall back into the funnel, so the same ball can be caught again.</summary>
    public int ballsInTheTrucks { get; private set; }

    /// <summary>Number of balls caught since the last lost ball.</summary>
    public int combo { get; private set; }

    public int comboMultiplier { get; private set; } = 1;
    public int score { get; private set; }
    public int level { get; private set; } = 1;

    /// <summary>Progress towards the next combo multiplier, from 0 to 1.</summary>
    public float ComboProgress
    {
        get
        {
            // When the multiplier grows, combo isn't reset, so it still includes the catches that made the multiplier grow earlier.
            var finishedCombos = comboMultiplier - 1;
            return (float)combo / CatchesPerCombo - finishedCombos;
        }
    }

    /// <summary>Counts a ball that fell into a truck, and returns its points.</summary>
    /// <param name="multiplier">The number on the truck.</param>
    public int Catch(int multiplier)
    {
        var points = multiplier * comboMultiplier;
        score += points;
        ballsInTheTrucks++;
        combo++;
        if (ballsInTheTrucks >= CatchesPerLevel * level) level++;
        if (combo >= CatchesPerCombo * comboMultiplier) comboMultiplier++;
        return points;
    }

    /// <summary>Counts a ball that missed the trucks.</summary>
    public void Lose()
    {
        numberOfBalls--;
        combo = 0;
        comboMultiplier = 1;
    }
}
