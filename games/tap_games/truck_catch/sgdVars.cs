namespace Whale.TapGames.TruckCatch;

/// <summary>Counts the balls, points and levels of a round.</summary>
public sealed class sgdVars
{
    public const int BallsAtFirst = 100;
    public const int CatchesPerCombo = 50;

    const int CatchesPerLevel = 150;

    /// <summary>Number of remaining balls.</summary>
    public int numberOfBalls { get; private set; } = BallsAtFirst;

    public int ballsInTheTrucks { get; private set; }

    /// <summary>Number of balls caught since the last lost ball.</summary>
    public int combo { get; private set; }

    public int comboMultiplier { get; private set; } = 1;
    public int score { get; private set; }
    public int level { get; private set; } = 1;

    /// <summary>Progress towards the next combo multiplier, from 0 to 1.</summary>
    public float ComboProgress => (float)combo / CatchesPerCombo - comboMultiplier + 1;

    /// <summary>Counts a ball that fell into a truck, and returns its points. The multiplier is the number on the truck.</summary>
    public int Catch(int multiplier)
    {
        var points = multiplier * comboMultiplier;
        score += points;
        if (++ballsInTheTrucks >= CatchesPerLevel * level) level++;
        if (++combo >= CatchesPerCombo * comboMultiplier) comboMultiplier++;
        return points;
    }

    public void Lose()
    {
        numberOfBalls--;
        (combo, comboMultiplier) = (0, 1);
    }
}
