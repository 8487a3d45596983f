namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>Keeps score. The round ends when no tile can move.</summary>
public sealed class TtGameManager : Game
{
    const string BestScoreKey = "hiscore";

    /// <summary>Moves and merges the tiles.</summary>
    public TileBoard board;

    public Node gameOverPanel;
    public Button upButton, downButton, leftButton, rightButton;
    public Label scoreText, hiscoreText, resultText;

    /// <summary>The biggest animal of this round, beside the board.</summary>
    public Tile greatest;

    /// <summary>The biggest animal of this round, on the result page.</summary>
    public Tile result;

    public int score { get; private set; }

    protected override void OnCreate()
    {
        upButton.OnPress(() => board.HandleMove(Cell.Up));
        downButton.OnPress(() => board.HandleMove(Cell.Down));
        leftButton.OnPress(() => board.HandleMove(Cell.Left));
        rightButton.OnPress(() => board.HandleMove(Cell.Right));
    }

    protected override void Begin()
    {
        board.ClearBoard();
        board.CreateTile();
        board.CreateTile();
        greatest.SetState(board.tileStates[0]);
        score = 0;
        ShowScore();
    }

    /// <summary>Adds the number of a merged tile to the score.</summary>
    public void IncreaseScore(Tile merged)
    {
        score += merged.state.number;
        SaveBest(BestScoreKey, score);
        ShowScore();

        var isGreatest = merged.state.number > greatest.state.number;
        if (!isGreatest) return;
        greatest.SetState(merged.state);
        greatest.PunchScale();
        merged.ShowBurst();
    }

    void ShowScore()
    {
        scoreText.Text = $"{score}";
        hiscoreText.Text = $"{Settings.GetInt(BestScoreKey)}";
    }

    public void GameOver()
    {
        result.SetState(greatest.state);
        resultText.Text = $"{score} 分！";
        board.Shake(14);
        WinIfRecordElseLose(gameOverPanel);
    }
}
