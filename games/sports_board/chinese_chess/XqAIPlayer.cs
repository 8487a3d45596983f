namespace Whale.SportsBoard.ChineseChess;

/// <summary>Plays the black pieces. It thinks on a thread of its own, and gets better when the child has won.</summary>
public sealed class XqAIPlayer : Component
{
    const string PLAYER_WIN_COUNT_KEY = "PlayerWinCount";
    const string AI_DIFFICULTY_KEY = "AIDifficulty";
    const int WinsToIncreaseDifficulty = 2;

    static readonly string[] Names = ["简单", "中等", "困难"];

    /// <summary>Seconds from the child's move to its own.</summary>
    public float thinkingTime = 1;

    int Difficulty => Math.Clamp(Settings.GetInt(AI_DIFFICULTY_KEY), 1, Names.Length);

    public string GetDifficultyName() => Names[Difficulty - 1];

    public void OnTurnChanged(XqPieceColor turn)
    {
        Stop();
        if (turn == XqPieceColor.Black) Run(Think(XqGameManager.Instance!));
    }

    public void Stop() => StopRoutines();

    IEnumerator<Wait> Think(XqGameManager game)
    {
        var strategy = new Strategy(game.Position, Difficulty, new Dice(Random.Range(0, int.MaxValue)));
        var move = Log.Watch(Task.Run(strategy.GetBestMove));
        yield return Wait.Seconds(thinkingTime);
        game.MakeMove(move.Result);
    }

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
