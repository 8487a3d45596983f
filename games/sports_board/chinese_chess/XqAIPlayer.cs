namespace Whale.SportsBoard.ChineseChess;

/// <summary>The computer player. If it is disabled, two people can play against each other.</summary>
public sealed class XqAIPlayer : BoardGameOpponent
{
    const string PLAYER_WIN_COUNT_KEY = "PlayerWinCount";
    const string AI_DIFFICULTY_KEY = "AIDifficulty";
    const int HighestDifficulty = 3;

    /// <summary>Whether the difficulty rises after some won games.</summary>
    public bool autoDifficultyAdjust = true;

    /// <summary>The difficulty rises each time the child has won this many games.</summary>
    public int winsToIncreaseDifficulty = 2;

    /// <summary>Colour of the computer's pieces.</summary>
    public required XqPieceColor AIColor { get; init; }

    public int Difficulty
    {
        get => Math.Clamp(Settings.GetInt(AI_DIFFICULTY_KEY), 1, HighestDifficulty);
        set => Settings.Set(AI_DIFFICULTY_KEY, value);
    }

    public void Answer(XqGameManager game)
    {
        // The strategy has its own dice, because it runs on another thread.
        var dice = new Dice(Random.Range(0, int.MaxValue));
        var strategy = new Strategy(game.BoardState, AIColor, Difficulty, dice);
        ThinkAndMove(game, strategy.GetBestMove, game.MakeMove);
    }

    public void CountWinOfChild()
    {
        if (!autoDifficultyAdjust) return;
        var wins = Settings.GetInt(PLAYER_WIN_COUNT_KEY) + 1;
        if (wins >= winsToIncreaseDifficulty && Difficulty < HighestDifficulty)
        {
            Difficulty++;
            wins = 0;
        }
        Settings.Set(PLAYER_WIN_COUNT_KEY, wins);
        Settings.Save();
    }
}
