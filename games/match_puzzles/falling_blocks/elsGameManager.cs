namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>Moves the falling piece, handles the buttons, and counts the points.</summary>
public sealed class elsGameManager : Game
{
    const float stepDelay = 1, lockDelay = 0.5f, repeatDelay = 0.15f;
    const float RowSeconds = 0.25f;

    const string HighScoreKey = "HighScore";

    /// <summary>The first pieces for a child who has never filled a row.</summary>
    static readonly Tetromino[] firstShapes = [Tetromino.O, Tetromino.I];

    const int GapRows = 2, GapLeft = Board.Width / 2, GapWidth = 2;

    static readonly int[] lineScores = [0, 100, 300, 500, 800];

    public Well well;
    public Node gameOverPanel;
    public Button leftButton, rightButton, rotateButton, downButton;
    public Label scoreText, finalScoreText;

    (Button Button, Cell Direction)[] directions = [];
    Board board = new();
    Piece? piece;
    float stepTime, lockTime, repeatTime;
    int score;

    /// <summary>Index of the falling piece in <see cref="firstShapes"/>.</summary>
    int lesson;

    public Board Board => board;
    public Piece? Piece => piece;

    protected override void OnCreate()
    {
        rotateButton.OnPress(Turn);
        directions = [(leftButton, Cell.Left), (rightButton, Cell.Right), (downButton, Cell.Down)];
        foreach (var (button, direction) in directions) button.OnPress(() => Push(direction));
    }

    protected override void ResetRound()
    {
        well.Board = board = new();
        well.Piece = piece = null;
        well.Bright = [];
        score = 0;
        AddScore(0);
    }

    protected override void Begin()
    {
        lesson = firstShapes.Length;
        if (Settings.GetInt(HighScoreKey) == 0) LayGap();
        SpawnPiece();
    }

    void LayGap()
    {
        lesson = -1;
        for (var y = 0; y < GapRows; y++)
            for (var x = 0; x < Board.Width; x++)
                if (x is < GapLeft or >= GapLeft + GapWidth) board.Set(new(x, y), x < GapLeft ? Tetromino.Z : Tetromino.J);
    }

    void SpawnPiece()
    {
        lesson++;
        well.Piece = piece = new(board, lesson < firstShapes.Length ? firstShapes[lesson] : (Tetromino)Random.Range(0, Data.Cells.Count));
        if (lesson == 1) piece.RotatePiece();
        (stepTime, lockTime) = (stepDelay, 0);
        if (!piece.HasRoom) EndGame();
    }

    protected override void OnUpdate()
    {
        if (piece == null) return;
        ShowHow(piece);
        if ((repeatTime -= Time.Delta) <= 0)
            foreach (var (button, direction) in directions)
                if (button.IsPressed) Push(direction);
        if ((stepTime -= Time.Delta) <= 0)
        {
            stepTime += stepDelay;
            piece.Move(Cell.Down);
        }
        // The lock delay runs while the piece rests on something, even if the piece moves sideways.
        if (piece.Ghost.First() != piece.Cells.First()) lockTime = 0;
        else if ((lockTime += Time.Delta) >= lockDelay) Lock(piece);
    }

    /// <summary>Points the guide hand at the button that helps: left or right for the first piece, and rotate for the second one.</summary>
    void ShowHow(Piece piece) => ShowGuideHand(lesson switch
    {
        0 => piece.Cells.Min(cell => cell.X) switch { < GapLeft => rightButton, > GapLeft => leftButton, _ => null },
        1 when !piece.IsFlat => rotateButton,
        _ => null,
    });

    void Turn() => Try(piece?.RotatePiece() == true);

    void Push(Cell direction)
    {
        repeatTime = repeatDelay;
        Try(piece?.Move(direction) == true);
    }

    void Try(bool hasMoved)
    {
        if (hasMoved) Sound.Play(Sounds.Click);
    }

    void Lock(Piece landed)
    {
        foreach (var cell in landed.Cells) board.Set(cell, landed.Shape);
        well.Piece = piece = null;
        Sound.Play(Sounds.Place);
        Run(ClearLines());
    }

    IEnumerator<Wait> ClearLines()
    {
        well.Bright = board.FullRows();
        if (well.Bright.Length > 0)
        {
            Sound.Play(Sounds.Right);
            well.Shake(8, RowSeconds);
            yield return Wait.Seconds(RowSeconds);
            var points = lineScores[board.ClearLines()];
            AddScore(points);
            well.ShowFloatingText($"+{points}");
            well.Bright = [];
        }
        SpawnPiece();
    }

    void AddScore(int points)
    {
        score += points;
        if (points > 0) scoreText.PunchScale();
        scoreText.Text = $"分数: {score}";
        SaveBest(HighScoreKey, score);
    }

    void EndGame()
    {
        piece = null;
        well.Shake(14);
        finalScoreText.Text = $"最终得分: {score}";
        LoseUnlessRecord(gameOverPanel);
    }
}
