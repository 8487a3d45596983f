namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>
/// Keeps score. The round ends when no tile can move. Each tile shows a number and an animal, which gets bigger with the number.
/// </summary>
public sealed class TtGameManager : Game
{
    const string BestScoreKey = "hiscore";

    /// <summary>Moves and merges the tiles.</summary>
    public TileBoard board;

    public Node gameOverPanel;
    public Button upButton, downButton, leftButton, rightButton;
    public Label scoreText, hiscoreText, resultText;

    /// <summary>Tile with the biggest animal of this round, beside the board.</summary>
    public Tile greatest;

    public Tile greatestOnResultPage;

    public int score { get; private set; }

    protected override void OnCreate()
    {
        upButton.OnPress(() => board.HandleMove(direction: Cell.Up));
        downButton.OnPress(() => board.HandleMove(direction: Cell.Down));
        leftButton.OnPress(() => board.HandleMove(direction: Cell.Left));
        rightButton.OnPress(() => board.HandleMove(direction: Cell.Right));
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
        greatestOnResultPage.SetState(greatest.state);
        resultText.Text = $"{score} 分！";
        board.Shake(14);
        WinIfRecordElseLose(gameOverPanel);
    }
}
