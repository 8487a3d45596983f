namespace Whale.SportsBoard.ChineseChess;

/// <summary>Plays the black pieces. The difficulty rises each time the child has won two games.</summary>
public sealed class XqAIPlayer : BoardGameOpponent
{
    const string PLAYER_WIN_COUNT_KEY = "PlayerWinCount";
    const string AI_DIFFICULTY_KEY = "AIDifficulty";
    const int WinsToIncreaseDifficulty = 2;

    static readonly string[] Names = ["简单", "中等", "困难"];

    int Difficulty => Math.Clamp(Settings.GetInt(AI_DIFFICULTY_KEY), 1, Names.Length);

    public string GetDifficultyName() => Names[Difficulty - 1];

    public void Answer(XqGameManager game) =>
        Answer(new Strategy(game.Position, Difficulty, new Dice(Random.Range(0, int.MaxValue))).GetBestMove, game.MakeMove);

    public void CountWinOfChild()
    {
        var wins = Settings.GetInt(PLAYER_WIN_COUNT_KEY) + 1;
        if (wins >= WinsToIncreaseDifficulty && Difficulty < Names.Length)
        {
            Settings.Set(AI_DIFFICULTY_KEY, Difficulty + 1);
            wins = 0;
        }
        Settings.Set(PLAYER_WIN_COUNT_KEY, wins);
        Settings.Save();
    }
}
