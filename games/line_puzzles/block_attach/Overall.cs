namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// Runs the whole game: lets the child put paint on the cells of a board, and clears lines of one colour. A cell with too much paint
/// bursts. If the child waits too long, an empty cell disappears.
/// </summary>
public sealed class Overall : Game
{
    const float MinSecondsPerPiece = 5;
    const float SecondsPerPieceFactor = 0.9f;

    /// <summary>During the last seconds before a cell disappears, it shrinks, and the bar turns red and ticks.</summary>
    const float WarningSeconds = 5;

    /// <summary>
    /// Speed at which the piece follows the finger, in multiples of the distance between them per second. It is low, so that fast movements
    /// don't make the piece flicker.
    /// </summary>
    const float FollowSpeed = 6;

    /// <summary>Shortest time between two drops, in seconds, so that quick taps don't make a cell flicker.</summary>
    const float SettleSeconds = 0.35f;

    /// <summary>Size of the screenshot on the result page, in screen points. It shows the board and what is beside it.</summary>
    static readonly Vector2 ScreenshotSize = new(1900, 900);

    /// <summary>Seconds that the child has to drop a piece, at the start of a round. Each level shortens them by 10 %, down to 5 s.</summary>
    public float secondsPerPiece = 15;

    public Board board;

    /// <summary>Shows the paint on the board.</summary>
    public PieceRender main_piece_render;

    /// <summary>Shows the piece that follows the finger.</summary>
    public PieceRender mouse_piece;

    /// <summary>The box in which the next piece waits.</summary>
    public PieceBox cur_piece_render;

    public MixingChart chart;

    /// <summary>Shows how much time is left to drop the piece.</summary>
    public Bar bar;

    public Label scoreText, resultText;
    public Camera camera;

    /// <summary>The result page.</summary>
    public Node cg_gameover;

    Piece cur_piece = new();

    /// <summary>All paint on the board.</summary>
    Piece main_piece = new();

    PieceLib pieceLib = null!;

    /// <summary>Number of drops in this level that have completed a line.</summary>
    int match_count;

    int level;
    int score;

    /// <summary>Seconds left to drop the piece.</summary>
    float time;

    /// <summary>Seconds to drop each piece in this level.</summary>
    float time_max;

    /// <summary>The bar ticks when <see cref="time"/> falls below this number of seconds. Each tick lowers the number by one.</summary>
    float beepped_time;

    /// <summary>
    /// Position to which the guide hand points, to show where to drop the piece. The hand appears only if <see cref="isLinePossible"/> is
    /// true.
    /// </summary>
    Node guideTarget = null!;

    /// <summary>Whether the last <see cref="BestCellSearch"/> has found a cell.</summary>
    bool isLinePossible;

    /// <summary>Whether the dropped piece is still clearing lines or bursting cells.</summary>
    bool busy;

    /// <summary>Position of the pointer when the piece returned to its box.</summary>
    Vector2 pointerAtReturn;

    public Piece Paint => main_piece;

    /// <summary>The piece that the child drops next.</summary>
    public Piece NextPiece => cur_piece;

    bool CanDrop => IsPlaying && !busy;

    /// <summary>Position of the pointer in the world.</summary>
    Vector2 PointerPosition => World.Pointer.PositionInWorld;

    /// <summary>The cell under the pointer, where the first cell of the piece would land.</summary>
    Cell CellUnderPointer
    {
        get
        {
            var position = PointerPosition / Board.CELL;
            return new((int)MathF.Round(position.X), (int)MathF.Round(position.Y));
        }
    }

    protected override void OnCreate() => guideTarget = board.Node.AddChild("Aim");

    protected override void ResetRound()
    {
        ReturnToBox();
        board.Init();
        board.Node.Hide();
        main_piece = new();
        main_piece_render.Render(main_piece);
        camera.StopTweens(); // The camera may still be zooming to the board of the previous round.
        UpdateCamera(isAnimated: false);
        match_count = 0;
        level = 0;
        score = 0;
        busy = false;
    }

    protected override void Begin()
    {
        board.Node.Show();
        pieceLib = new(Random);
        chart.Colors = pieceLib.Colors;
        time_max = secondsPerPiece;
        GetNewPiece();
        GuideToBestCell();
        ShowScore();
    }

    protected override void SwitchLevel(int level)
    {
        Play();
        var levelIndex = level - 1;
        while (this.level < levelIndex) LevelUp();
        GetNewPiece(); // The waiting piece has a shape and colours of the first level.
        GuideToBestCell();
    }

    void ShowScore() => scoreText.Text = $"分数: {score}";

    void GetNewPiece()
    {
        RestartTime();
        ExpectLateTaps(UsualReaction);
        board.ShrinkingCell = null;
        ReturnToBox();
        cur_piece = pieceLib.GenNewPiece();
        cur_piece_render.Piece = cur_piece;
        cur_piece_render.PunchScale(1.08f);
        mouse_piece.Render(cur_piece);
    }

    void RestartTime()
    {
        time = time_max;
        beepped_time = WarningSeconds;
    }

    /// <summary>Moves the guide hand to the best cell for the piece. The search is too slow for every frame.</summary>
    void GuideToBestCell()
    {
        var bestCell = new BestCellSearch(board.Cells, main_piece, cur_piece).Find();
        isLinePossible = bestCell != null;
        if (bestCell is { } cell) guideTarget.LocalPosition2D = Board.PositionOf(cell);
    }

    // ---- Moving the piece ----

    public void TurnPiece() => Turn(cur_piece.Rotate);

    void Turn(Action rotate)
    {
        if (!CanDrop) return;
        rotate();
        GuideToBestCell();
        Sound.Play(Sounds.Click);
        mouse_piece.Render(cur_piece);
    }

    protected override void OnUpdate()
    {
        if (Input.WasPressedByAuthor(Key.Digit0)) GameOver();
        if (Input.Wheel != 0) Turn(Input.Wheel > 0 ? cur_piece.Rotate : cur_piece.RotateBack);
        if (!CanDrop) return;
        if (isLinePossible) ShowGuideHand(guideTarget);
        if (World.Pointer.IsOverUI) ReturnToBox();
        else if (Input.WasPointerReleased && !Input.IsInterrupted) TryToPlace();
        else Carry();
        CountDown();
    }

    /// <summary>Moves the piece towards the finger. The piece leaves its box as soon as the finger moves.</summary>
    void Carry()
    {
        if (!cur_piece_render.IsCarried)
        {
            var hasFingerMoved = Input.PointerPosition != pointerAtReturn;
            if (!hasFingerMoved) return;
            cur_piece_render.IsCarried = true;
            var boxPosition = World.Viewport.ScreenPositionOf(cur_piece_render.Node);
            mouse_piece.Node.Position2D = World.Viewport.ScreenToWorld(boxPosition);
            mouse_piece.Node.Show();
        }
        var coveredFraction = Smoothing.Fraction(FollowSpeed, Time.Delta);
        mouse_piece.Node.Position2D = Vector2.Lerp(mouse_piece.Node.Position2D, PointerPosition, coveredFraction);
        var anchor = CellUnderPointer;
        var cells = cur_piece.blocks.Keys.Select(cell => cell + anchor).ToArray();
        board.HighlightedCells = cells.All(board.Cells.Contains) ? cells : [];
    }

    /// <summary>Shows the piece in its box, not under the finger.</summary>
    void ReturnToBox()
    {
        pointerAtReturn = Input.PointerPosition;
        cur_piece_render.IsCarried = false;
        mouse_piece.Node.Hide();
        board.HighlightedCells = [];
    }

    // ---- The time to drop a piece ----

    void CountDown()
    {
        time = MathF.Max(0, time - Time.Delta);
        if (time < beepped_time)
        {
            beepped_time--;
            bar.PunchScale();
            Sound.Play(Sounds.Tick);
        }
        if (time == 0) LoseCell();

        // LoseCell may have restarted the time.
        var isWarning = time < WarningSeconds;
        board.ShrinkingCell = null;
        if (isWarning && board.FindEmpty(main_piece) is { } cell) board.ShrinkingCell = (cell, time / WarningSeconds);
        bar.Fraction = time / time_max;
        bar.Color = isWarning ? Theme.Red : Theme.Green;
    }

    void LoseCell()
    {
        RestartTime();
        if (board.FindEmpty(main_piece) is not { } cell) return;
        Burst.ShowAt(board.Node, new(Board.PositionOf(cell), 0), BurstLook.Puff);
        Sound.Play(Sounds.Pop);
        ShakeScreen(10);
        board.Remove(cell);
        GuideToBestCell();
        if (board.FindEmpty(main_piece) == null) GameOver();
    }

    // ---- Dropping the piece ----

    /// <summary>Drops the piece, unless it has only just appeared, or a part of it is beside the board or on black paint.</summary>
    void TryToPlace()
    {
        ReturnToBox();
        if (IsTapLate) return;
        var anchor = CellUnderPointer;
        foreach (var cell in cur_piece.blocks.Keys)
        {
            var target = cell + anchor;
            if (!board.Cells.Contains(target)) return;
            var isBlack = main_piece.blocks.TryGetValue(target, out var paint) && paint.bColor == BColor.Black;
            if (!isBlack) continue;
            main_piece_render[target].MarkWrong();
            return;
        }

        main_piece.MergeWith(cur_piece, anchor);
        main_piece_render.Render(main_piece);
        foreach (var cell in cur_piece.blocks.Keys) main_piece_render[cell + anchor].PunchScale();
        Sound.Play(Sounds.Place);
        GetNewPiece();
        Run(AfterPlaceCheck());
    }

    /// <summary>Clears all lines, and then bursts the cells that are full of paint.</summary>
    IEnumerator<Wait> AfterPlaceCheck()
    {
        busy = true;
        var lineCells = main_piece.Lines().ToArray();
        yield return Wait.Seconds(SettleSeconds);
        if (lineCells.Length > 0)
        {
            foreach (var cell in lineCells)
            {
                Clear(cell);
                Sound.Play(Sounds.Right);
                yield return Wait.Seconds(0.1f);
            }
            score += CalculateScore(lineCells.Length);
            ShowScore();
            yield return Wait.Seconds(0.4f);
            match_count++;
            // Each level takes one drop more than the previous one.
            if (match_count > level) LevelUp();
        }

        var fullCells = main_piece.blocks.Keys.Where(cell => main_piece.blocks[cell].times >= Block.MaxDrops).ToArray();
        foreach (var cell in fullCells)
        {
            const float shakeSeconds = 0.5f;
            main_piece_render[cell].Shake(0.1f, shakeSeconds);
            yield return Wait.Seconds(shakeSeconds);
            ShakeScreen(10);
            Sound.Play(Sounds.Explosion);
            Clear(cell);
            board.Remove(cell);
        }

        busy = false;
        GuideToBestCell();
        if (board.FindEmpty(main_piece) == null) GameOver();
    }

    /// <summary>Removes the paint on a cell.</summary>
    void Clear(Cell cell)
    {
        var paint = main_piece_render[cell];
        Burst.ShowAt(board.Node, paint.Node.Position, BurstLook.Drops, PieceBlock.ColorOf(paint.Block.bColor));
        paint.ScaleTo(0, 0.15f).Ease(Ease.InBack);
        main_piece.blocks.Remove(cell);
    }

    /// <summary>Returns the points for clearing this many cells at once. Every fifth level raises all points.</summary>
    int CalculateScore(int cellCount)
    {
        var bonus = cellCount switch
        {
            < 3 => 0,
            3 => 6,
            4 => 12,
            _ => 5 * cellCount,
        };
        var levelFactor = level / 5 + 1;
        return (10 * cellCount + bonus) * levelFactor;
    }

    void LevelUp()
    {
        match_count = 0;
        level++;
        pieceLib.AddToLevel(level); // adds new shapes and colours
        time_max = MathF.Max(MinSecondsPerPiece, SecondsPerPieceFactor * time_max);
        var newCell = board.Grow();
        Burst.ShowAt(board.Node, new(Board.PositionOf(newCell), 0), BurstLook.Stars);
        Sound.Play(Sounds.LevelUp);
        UpdateCamera(isAnimated: true);
    }

    /// <summary>Shows the whole board.</summary>
    void UpdateCamera(bool isAnimated)
    {
        const float seconds = 0.5f;
        var center = (Board.PositionOf(board.min) + Board.PositionOf(board.max)) / 2;
        var boardSpan = Math.Max(board.max.X - board.min.X, board.max.Y - board.min.Y);
        // The span ends in the middle of the outermost cells, so this adds two half cells and the edge of the table.
        var halfHeight = (boardSpan + 2.3f) * Board.CELL / 2;
        if (isAnimated)
        {
            camera.MoveToLocal(center, seconds);
            camera.Animate(camera.HalfHeight, halfHeight, seconds, height => camera.HalfHeight = height);
        }
        else
        {
            camera.Node.Position2D = center;
            camera.HalfHeight = halfHeight;
        }
    }

    /// <summary>Ends the round. All paint turns black, cell by cell, before the result page opens.</summary>
    void GameOver()
    {
        const float secondsPerCell = 0.08f;
        if (!IsPlaying) return;
        var resultDelay = main_piece.blocks.Count * secondsPerCell + 0.6f;
        Lose(cg_gameover, after: resultDelay, closeUpOf: gamePanel, closeUpSize: ScreenshotSize);
        ReturnToBox();
        resultText.Text = $"{score}";
        // The end of the round has stopped all coroutines, so this one begins only now.
        Run(Blacken());

        IEnumerator<Wait> Blacken()
        {
            foreach (var cell in main_piece.blocks.Keys)
            {
                var paint = main_piece_render[cell];
                paint.Block = new(BColor.Black);
                paint.Shake(0.08f);
                yield return Wait.Seconds(secondsPerCell);
            }
        }
    }
}
