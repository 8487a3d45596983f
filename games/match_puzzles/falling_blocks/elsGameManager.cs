namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>Lets the pieces fall, hears the buttons, and counts the rows.</summary>
public sealed class elsGameManager : Game
{
    const float lockDelay = 0.5f, repeatDelay = 0.15f;
    const float RowSeconds = 0.25f;
    const int EasyShapes = 2, PointsForShape = 200;

    /// <summary>Seconds for a step at first, and its share that each <see cref="PointsForShape"/> leave.</summary>
    const float SlowestStep = 1, Quicker = 0.88f;

    const string HighScoreKey = "HighScore";

    static readonly int[] lineScores = [0, 100, 300, 500, 800];

    public Well well;
    public Node gameOverPanel;
    public Button leftButton, rightButton, rotateButton, downButton;
    public Label scoreText, finalScoreText;

    (Button Button, Cell Way)[] ways = [];
    Board board = new();
    Piece? piece;
    float stepTime, lockTime, repeatTime;
    int score;

    float stepDelay => SlowestStep * MathF.Pow(Quicker, score / PointsForShape);

    public Board Board => board;
    public Piece? Piece => piece;

    protected override void OnCreate()
    {
        rotateButton.OnPress(() => Try(piece?.RotatePiece() == true));
        ways = [(leftButton, Cell.Left), (rightButton, Cell.Right), (downButton, Cell.Down)];
        foreach (var (button, way) in ways) button.OnPress(() => Push(way));
    }

    protected override void Prepare()
    {
        well.Board = board = new();
        well.Piece = piece = null;
        well.Bright = [];
        score = 0;
        AddScore(0);
    }

    protected override void Begin() => SpawnPiece();

    void SpawnPiece()
    {
        // The easy shapes come first, the others one by one.
        var kinds = Math.Min(EasyShapes + score / PointsForShape, Data.Cells.Count);
        well.Piece = piece = new(board, (Tetromino)Random.Range(0, kinds));
        (stepTime, lockTime) = (stepDelay, 0);
        if (!piece.HasRoom) EndGame();
    }

    protected override void OnUpdate()
    {
        if (piece == null) return;
        if ((repeatTime -= Time.Delta) <= 0)
            foreach (var (button, way) in ways)
                if (button.IsPressed) Push(way);
        if ((stepTime -= Time.Delta) <= 0)
        {
            stepTime += stepDelay;
            piece.Move(Cell.Down);
        }
        // However it is moved along the ground, it lands half a second after it came to rest.
        if (piece.Ghost.First() != piece.Cells.First()) lockTime = 0;
        else if ((lockTime += Time.Delta) >= lockDelay) Lock(piece);
    }

    void Push(Cell way)
    {
        repeatTime = repeatDelay;
        Try(piece?.Move(way) == true);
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
            well.Say($"+{points}");
            well.Bright = [];
        }
        SpawnPiece();
    }

    void AddScore(int points)
    {
        score += points;
        if (points > 0) scoreText.Pop();
        scoreText.Text = $"分数: {score}";
        KeepBest(HighScoreKey, score);
    }

    void EndGame()
    {
        piece = null;
        well.Shake(14);
        finalScoreText.Text = $"分数: {score}\n最高分: {Settings.GetInt(HighScoreKey)}";
        Lose(gameOverPanel);
    }
}
