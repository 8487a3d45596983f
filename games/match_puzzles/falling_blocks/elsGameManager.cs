namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>Moves the falling piece, handles the buttons, and counts the points.</summary>
public sealed class elsGameManager : Game
{
    /// <summary>A button that is still held moves a new piece only after this many seconds, so that the child can release it.</summary>
    const float NewPieceDelay = 1.5f;

    /// <summary>Seconds for which full rows light up before they vanish.</summary>
    const float BrightSeconds = 0.25f;

    const string HighScoreKey = "HighScore";

    // The first two pieces for a child who has never filled a row. The first one has to be moved above a gap, the second one rotated.
    const int MoveLesson = 0;
    const int RotateLesson = 1;
    static readonly Tetromino[] LessonShapes = [Tetromino.O, Tetromino.I];

    // The gap in the lowest rows. The first piece fills it exactly.
    const int GapRows = 2;
    const int GapWidth = 2;

    /// <summary>Size of the well in cells. With fewer cells, the blocks are larger.</summary>
    public (int Width, int Height) boardSize = (10, 14);

    /// <summary>The shapes of the pieces. A shape that appears several times in this list comes more often.</summary>
    public Tetromino[] tetrominoes = Enum.GetValues<Tetromino>();

    /// <summary>Seconds that the piece takes to fall by one cell.</summary>
    public float stepDelay = 1;

    /// <summary>A piece can still be moved for this many seconds after it has come to rest.</summary>
    public float lockDelay = 0.5f;

    /// <summary>While a button is held for longer than a tap, the piece moves each time this many seconds have passed.</summary>
    public float repeatDelay = 0.15f;

    /// <summary>Points for clearing several rows at once. Indexed by the number of rows.</summary>
    public int[] lineScores = [0, 100, 300, 500, 800];

    public Well well;
    public Node gameOverPanel;
    public Button leftButton, rightButton, rotateButton, downButton;
    public Label scoreText, finalScoreText;

    /// <summary>The buttons that move the piece, each with its direction.</summary>
    (Button Button, Cell Direction)[] moveButtons = [];

    Board board = null!;
    Piece? piece;

    /// <summary>Seconds until the piece falls by one cell.</summary>
    float stepTime;

    /// <summary>Seconds for which the piece has been resting on something.</summary>
    float lockTime;

    /// <summary>Seconds until the held buttons move the piece again.</summary>
    float repeatTime;

    int score;

    /// <summary>
    /// Index of the falling piece in <see cref="LessonShapes"/>. It grows with each piece. After the last lesson, the pieces are random.
    /// </summary>
    int lesson;

    int GapLeft => board.Width / 2;

    public Board Board => board;
    public Piece? Piece => piece;

    protected override void OnCreate()
    {
        rotateButton.OnPress(Turn);
        moveButtons = [(leftButton, Cell.Left), (rightButton, Cell.Right), (downButton, Cell.Down)];
        foreach (var (button, direction) in moveButtons) button.OnPress(() => MovePiece(direction, Steering.MaxTapSeconds));
    }

    protected override void ResetRound()
    {
        board = new(boardSize.Width, boardSize.Height);
        piece = null;
        well.board = board;
        well.piece = null;
        well.brightRows = [];
        score = 0;
        ShowScore();
    }

    protected override void Begin()
    {
        var isBeginner = Settings.GetInt(HighScoreKey) == 0;
        if (isBeginner)
        {
            FillRowsExceptGap();
            SpawnPiece(MoveLesson);
        }
        else
        {
            // Skips all lessons.
            SpawnPiece(LessonShapes.Length);
        }
    }

    void FillRowsExceptGap()
    {
        // The kind of tetromino only determines the colour of a block.
        for (var y = 0; y < GapRows; y++)
        {
            for (var x = 0; x < GapLeft; x++) board.Set(new(x, y), Tetromino.Z);
            for (var x = GapLeft + GapWidth; x < board.Width; x++) board.Set(new(x, y), Tetromino.J);
        }
    }

    void SpawnPiece(int nextLesson)
    {
        lesson = nextLesson;
        var isLesson = lesson < LessonShapes.Length;
        var shape = isLesson ? LessonShapes[lesson] : Random.Pick(tetrominoes);
        piece = new(board, shape);
        // The piece of the second lesson starts upright, so that the child has to rotate it.
        if (lesson == RotateLesson) piece.RotatePiece();
        well.piece = piece;
        stepTime = stepDelay;
        lockTime = 0;
        repeatTime = NewPieceDelay;
        if (!piece.HasRoom) EndGame();
    }

    protected override void OnUpdate()
    {
        if (piece == null) return;
        if (lesson < LessonShapes.Length) ShowNextMove(piece);

        repeatTime -= Time.Delta;
        if (repeatTime <= 0) RepeatHeldButtons();

        stepTime -= Time.Delta;
        if (stepTime <= 0)
        {
            stepTime += stepDelay;
            piece.Move(Cell.Down);
        }

        // The lock delay runs while the piece rests on something, even if the piece moves sideways.
        lockTime = piece.IsResting ? lockTime + Time.Delta : 0;
        if (lockTime >= lockDelay) Lock(piece);
    }

    /// <summary>Lets the guide hand move or rotate the piece until it fits, and then hold the button that brings it down.</summary>
    void ShowNextMove(Piece piece)
    {
        var left = piece.Cells.Min(cell => cell.X);
        if (lesson == MoveLesson && left < GapLeft) ShowGuideHand(rightButton);
        else if (lesson == MoveLesson && left > GapLeft) ShowGuideHand(leftButton);
        else if (lesson == RotateLesson && !piece.IsFlat) ShowGuideHand(rotateButton);
        else ShowGuideHand(downButton, HandGesture.Hold);
    }

    void RepeatHeldButtons()
    {
        foreach (var (button, direction) in moveButtons)
        {
            if (button.IsHeld) MovePiece(direction, repeatDelay);
        }
    }

    void Turn()
    {
        if (piece != null && piece.RotatePiece()) Sound.Play(Sounds.Click);
    }

    /// <param name="secondsToRepeat">If the button stays pressed, the piece moves again after this delay.</param>
    void MovePiece(Cell direction, float secondsToRepeat)
    {
        repeatTime = secondsToRepeat;
        if (piece != null && piece.Move(direction)) Sound.Play(Sounds.Click);
    }

    void Lock(Piece landedPiece)
    {
        foreach (var cell in landedPiece.Cells) board.Set(cell, landedPiece.Shape);
        piece = null;
        well.piece = null;
        Sound.Play(Sounds.Place);
        Run(ClearLines());
    }

    /// <summary>Removes the full rows, if any, and continues with the next piece.</summary>
    IEnumerator<Wait> ClearLines()
    {
        well.brightRows = board.FullRows();
        if (well.brightRows.Length > 0)
        {
            Sound.Play(Sounds.Right);
            well.Shake(8, BrightSeconds);
            yield return Wait.Seconds(BrightSeconds);
            var clearedRows = board.ClearLines();
            var points = lineScores[clearedRows];
            AddScore(points);
            well.ShowFloatingText($"+{points}");
            well.brightRows = [];
        }
        SpawnPiece(lesson + 1);
    }

    void AddScore(int points)
    {
        score += points;
        scoreText.PunchScale();
        ShowScore();
        SaveBest(HighScoreKey, score);
    }

    void ShowScore() => scoreText.Text = $"分数: {score}";

    void EndGame()
    {
        // The well still shows the piece that has no room.
        piece = null;
        well.Shake(14);
        finalScoreText.Text = $"最终得分: {score}";
        WinIfRecordElseLose(gameOverPanel);
    }
}
