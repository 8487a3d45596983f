namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// Lets the child put paint on the cells of a board, and clears lines of one colour. A cell with too much paint bursts. If the child waits
/// too long, an empty cell disappears.
/// </summary>
public sealed class Overall : Game
{
    const float FirstTime = 15, ShortestTime = 5, TimeFactor = 0.9f, Warning = 5;

    /// <summary>
    /// In each frame, the piece moves by this fraction of its distance to the finger. The fraction is small, so that fast movements don't
    /// make the piece flicker.
    /// </summary>
    const float FollowFraction = 0.1f;

    /// <summary>Shortest time between two drops, in seconds, so that quick taps don't make a cell flicker.</summary>
    const float SettleTime = 0.35f;

    /// <summary>Size of the screenshot on the result page, in screen points. It shows the board and what is beside it.</summary>
    static readonly Vector2 ViewSize = new(1900, 900);

    public Board board;
    public PieceRender main_piece_render, mouse_piece;
    public HandPiece cur_piece_render;
    public MixingChart chart;
    public Bar bar;
    public Label scoreText, resultText;
    public Node cg_gameover;
    public Camera camera;

    Piece cur_piece = new(), main_piece = new();
    PieceLib lib = null!;
    int match_count, level, score;
    float time, time_max, beepped_time;

    /// <summary>
    /// Position to which the guide hand points, to show where to drop the piece. The hand appears only if <see cref="canMakeLine"/> is
    /// true.
    /// </summary>
    Node aim = null!;
    bool canMakeLine;

    /// <summary>Whether the dropped piece is still clearing lines or bursting cells.</summary>
    bool busy;

    /// <summary>Position of the pointer when the last piece was put down.</summary>
    Vector2 putDownAt;

    public Piece Paint => main_piece;
    public Piece Hand => cur_piece;

    bool CanDrop => IsPlaying && !busy;

    protected override void OnCreate() => aim = board.Node.AddChild("Aim");

    protected override void ResetRound()
    {
        PutDown();
        board.Init();
        board.Node.Hide();
        main_piece_render.Render(main_piece = new());
        camera.StopTweens(); // The camera may still be zooming to the board of the previous round.
        UpdateCamera(0);
        (match_count, level, score, busy, time_max) = (0, 0, 0, false, FirstTime);
    }

    protected override void Begin()
    {
        board.Node.Show();
        lib = new(Random);
        chart.Colors = lib.Colors;
        GetNewPiece();
        Aim();
        scoreText.SetText($"分数: {score}");
    }

    void GetNewPiece()
    {
        (time, beepped_time, board.Sinking) = (time_max, Warning, null);
        PutDown();
        cur_piece_render.Piece = cur_piece = lib.GenNewPiece();
        cur_piece_render.PunchScale(1.08f);
        mouse_piece.Render(cur_piece);
    }

    /// <summary>Moves the guide hand to the best cell for the piece. The search is too slow for every frame.</summary>
    void Aim()
    {
        var color = cur_piece.blocks[default].bColor;
        var best = board.Cells.Where(cell => cur_piece.blocks.Keys.All(part => IsFree(cell + part)))
            .Select(cell => (Cell: cell, Matches: Lines(cell).Max(Count), Others: Lines(cell).Sum(line => line.Count(IsOther))))
            .OrderByDescending(item => item.Matches).ThenBy(item => item.Others).FirstOrDefault();
        aim.LocalPosition2D = Board.PositionOf(best.Cell);
        canMakeLine = best.Matches > 0;

        bool IsFree(Cell cell) => board.Cells.Contains(cell) && !main_piece.blocks.ContainsKey(cell);
        bool IsOther(Cell cell) => main_piece.blocks.TryGetValue(cell, out var paint) && paint.bColor != color;
        Cell[][] Lines(Cell cell) => [[.. board.Cells.Where(other => other.X == cell.X)], [.. board.Cells.Where(other => other.Y == cell.Y)]];

        // Returns how many cells of a line would match after the drop. A line that is too short or has other colours counts as 0.
        int Count(Cell[] line) => line.Length < Piece.Run || line.Any(IsOther) ? 0 : 1 + line.Count(main_piece.blocks.ContainsKey);
    }

    public void TurnPiece() => Turn(cur_piece.Rotate);

    void Turn(Action turn)
    {
        if (!CanDrop) return;
        turn();
        Aim();
        Sound.Play(Sounds.Click);
        mouse_piece.Render(cur_piece);
    }

    protected override void OnUpdate()
    {
        if (Input.Wheel != 0) Turn(Input.Wheel > 0 ? cur_piece.Rotate : cur_piece.RotateBack);
        if (!CanDrop) return;
        ShowGuideHand(canMakeLine ? aim : null);
        if (World.Pointer.IsOverUI) PutDown();
        else if (Input.WasPointerReleased) TryToPlace();
        else Carry();
        time = MathF.Max(0, time - Time.Delta);
        if (time < beepped_time)
        {
            beepped_time--;
            bar.PunchScale();
            Sound.Play(Sounds.Tick);
        }
        if (time == 0) LoseCell();
        board.Sinking = time < Warning && board.FindEmpty(main_piece) is { } cell ? (cell, time / Warning) : null;
        (bar.Fraction, bar.Color) = (time / time_max, time < Warning ? Theme.Red : Theme.Green);
    }

    /// <summary>The cell under the pointer.</summary>
    Cell Anchor
    {
        get
        {
            var position = Finger / Board.CELL;
            return new((int)MathF.Round(position.X), (int)MathF.Round(position.Y));
        }
    }

    Vector2 Finger => World.Pointer.ScreenToWorld(Input.PointerPosition);

    /// <summary>Moves the piece towards the finger. The piece leaves its box as soon as the finger moves.</summary>
    void Carry()
    {
        if (!cur_piece_render.IsCarried)
        {
            if (Input.PointerPosition == putDownAt) return;
            cur_piece_render.IsCarried = true;
            mouse_piece.Node.Position2D = World.Pointer.ScreenToWorld(World.Pointer.ScreenPositionOf(cur_piece_render.Node));
            mouse_piece.Node.Show();
        }
        mouse_piece.Node.Position2D = Vector2.Lerp(mouse_piece.Node.Position2D, Finger, FollowFraction);
        var anchor = Anchor;
        var cells = cur_piece.blocks.Keys.Select(cell => cell + anchor).ToArray();
        board.Aimed = cells.All(board.Cells.Contains) ? cells : [];
    }

    void PutDown()
    {
        putDownAt = Input.PointerPosition;
        cur_piece_render.IsCarried = false;
        mouse_piece.Node.Hide();
        board.Aimed = [];
    }

    void LoseCell()
    {
        (time, beepped_time) = (time_max, Warning);
        if (board.FindEmpty(main_piece) is not { } cell) return;
        Burst.ShowAt(board.Node, new(Board.PositionOf(cell), 0), BurstLook.Puff);
        Sound.Play(Sounds.Pop);
        ShakeScreen(10);
        board.Remove(cell);
        Aim();
        if (board.FindEmpty(main_piece) == null) GameOver();
    }

    void TryToPlace()
    {
        PutDown();
        var anchor = Anchor;
        foreach (var cell in cur_piece.blocks.Keys.Select(cell => cell + anchor))
        {
            if (!board.Cells.Contains(cell)) return;
            if (!main_piece.blocks.TryGetValue(cell, out var below) || below.bColor != BColor.Black) continue;
            main_piece_render[cell].MarkWrong();
            return;
        }
        main_piece.MergeWith(cur_piece, anchor);
        main_piece_render.Render(main_piece);
        foreach (var cell in cur_piece.blocks.Keys) main_piece_render[cell + anchor].PunchScale();
        Sound.Play(Sounds.Place);
        GetNewPiece();
        Run(AfterPlaceCheck());
    }

    IEnumerator<Wait> AfterPlaceCheck()
    {
        var lines = main_piece.Lines().ToArray();
        busy = true;
        yield return Wait.Seconds(SettleTime);
        if (lines.Length > 0)
        {
            foreach (var cell in lines)
            {
                Clear(cell);
                Sound.Play(Sounds.Right);
                yield return Wait.Seconds(0.1f);
            }
            scoreText.SetText($"分数: {score += CalculateScore(lines.Length)}");
            yield return Wait.Seconds(0.4f);
            if (++match_count > level) LevelUp();
        }
        foreach (var cell in main_piece.blocks.Keys.Where(cell => main_piece.blocks[cell].times >= Block.MaxTimes).ToArray())
        {
            main_piece_render[cell].Shake(0.1f, 0.5f);
            yield return Wait.Seconds(0.5f);
            ShakeScreen(10);
            Sound.Play(Sounds.Explosion);
            Clear(cell);
            board.Remove(cell);
        }
        busy = false;
        Aim();
        if (board.FindEmpty(main_piece) == null) GameOver();
    }

    void Clear(Cell cell)
    {
        var paint = main_piece_render[cell];
        Burst.ShowAt(board.Node, paint.Node.Position, BurstLook.Drops, PieceBlock.Of(paint.Block.bColor));
        paint.ScaleTo(0, 0.15f).Ease(Ease.InBack);
        main_piece.blocks.Remove(cell);
    }

    int CalculateScore(int cells) => (10 * cells + (cells switch { < 3 => 0, 3 => 6, 4 => 12, _ => 5 * cells })) * (level / 5 + 1);

    void LevelUp()
    {
        match_count = 0;
        lib.AddToLevel(++level);
        time_max = MathF.Max(ShortestTime, TimeFactor * time_max);
        Burst.ShowAt(board.Node, new(Board.PositionOf(board.Grow()), 0), BurstLook.Stars);
        Sound.Play(Sounds.LevelUp);
        UpdateCamera(0.5f);
    }

    /// <summary>Ends the round. All paint turns black, cell by cell, before the result page opens.</summary>
    void GameOver()
    {
        const float pause = 0.08f;
        if (!IsPlaying) return;
        LoseUnlessRecord(cg_gameover, after: main_piece.blocks.Count * pause + 0.6f, victim: gamePanel, viewSize: ViewSize);
        PutDown();
        resultText.SetText($"{score}");
        Run(Blacken());

        IEnumerator<Wait> Blacken()
        {
            foreach (var cell in main_piece.blocks.Keys)
            {
                main_piece_render[cell].Block = new(BColor.Black);
                main_piece_render[cell].Shake(0.08f);
                yield return Wait.Seconds(pause);
            }
        }
    }

    void UpdateCamera(float seconds)
    {
        var center = (Board.PositionOf(board.min) + Board.PositionOf(board.max)) / 2;
        var halfHeight = (Math.Max(board.max.X - board.min.X, board.max.Y - board.min.Y) + 2.3f) * Board.CELL / 2;
        if (seconds == 0) (camera.Node.Position2D, camera.HalfHeight) = (center, halfHeight);
        else
        {
            camera.MoveToLocal(center, seconds);
            camera.Animate(camera.HalfHeight, halfHeight, seconds, height => camera.HalfHeight = height);
        }
    }
}
