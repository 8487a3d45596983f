namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>Counts the points of a game, which ends when no tile can move any more.</summary>
public sealed class TtGameManager : Single<TtGameManager>
{
    const string Best = "hiscore";
    const float GameOverDelay = 1.2f;

    public TileBoard board;
    public Node startPanel, gamePanel, gameOverPanel;
    public Button startButton, restartButton, againButton;
    public Button upButton, downButton, leftButton, rightButton;
    public Label scoreText, hiscoreText, resultText;

    /// <summary>The greatest animal of this game, beside the board and on the last panel.</summary>
    public Tile greatest, result;

    public int score { get; private set; }
    public bool gameOver { get; private set; }

    protected override void OnStart()
    {
        upButton.OnPress(() => board.HandleMove(Cell.Up));
        downButton.OnPress(() => board.HandleMove(Cell.Down));
        leftButton.OnPress(() => board.HandleMove(Cell.Left));
        rightButton.OnPress(() => board.HandleMove(Cell.Right));
        startButton.OnClick(NewGame);
        restartButton.OnClick(NewGame);
        againButton.OnClick(NewGame);
    }

    void ShowStart() => startPanel.Open();

    void NewGame()
    {
        StopRoutines();
        gamePanel.Open(back: ShowStart);
        gameOver = false;
        board.ClearBoard();
        board.CreateTile();
        board.CreateTile();
        greatest.SetState(board.tileStates[0]);
        SetScore(0);
    }

    public void IncreaseScore(Tile merged)
    {
        SetScore(score + merged.state.number);
        if (merged.state.number <= greatest.state.number) return;
        greatest.SetState(merged.state);
        greatest.Pop();
        merged.Burst();
    }

    void SetScore(int points)
    {
        score = points;
        if (score > Settings.GetInt(Best)) Settings.Set(Best, score);
        scoreText.SetText($"{score}");
        hiscoreText.SetText($"{Settings.GetInt(Best)}");
    }

    public void GameOver()
    {
        gameOver = true;
        Run(ShowGameOver());
    }

    /// <summary>The full board is seen before the panel covers it.</summary>
    IEnumerator<Wait> ShowGameOver()
    {
        Sound.Play(Sounds.Lose);
        board.Shake(14);
        yield return Wait.Seconds(GameOverDelay);
        result.SetState(greatest.state);
        resultText.SetText($"{score} 分！");
        gameOverPanel.Open(back: ShowStart);
    }
}
