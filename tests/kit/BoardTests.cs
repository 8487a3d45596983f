namespace Whale.Tests.Kit;

/// <summary>Tests a board with four columns and three rows. Cell (0, 0) is at the lower left.</summary>
public class BoardTests
{
    const int Columns = 4;
    const int Rows = 3;
    const float CellSize = 100;

    readonly Board<Node> board;
    readonly Play play;

    /// <summary>The cells that the finger has pressed or entered.</summary>
    readonly List<Cell> touchedCells = [];

    public BoardTests()
    {
        Board<Node>? newBoard = null;
        play = Play.Scene(_ => newBoard = Widgets.Board<Node>(Columns, Rows, CellSize));
        board = newBoard!;
        board.Pressed.Add(touchedCells.Add);
        board.Entered.Add(touchedCells.Add);
    }

    // ---- Touches ----

    [Fact]
    public void A_quick_finger_enters_every_cell_on_its_path()
    {
        play.Down(OnScreen(0, 0));
        play.MoveTo(OnScreen(3, 0));
        play.MoveTo(OnScreen(3, 2));
        Assert.Equal([new(0, 0), new(1, 0), new(2, 0), new(3, 0), new(3, 1), new(3, 2)], touchedCells);
    }

    [Fact]
    public void A_finger_that_moves_diagonally_enters_neighbouring_cells()
    {
        play.Down(OnScreen(0, 0));
        play.MoveTo(OnScreen(2, 2));
        Assert.Equal(5, touchedCells.Count);
        var steps = touchedCells.Zip(touchedCells.Skip(1));
        Assert.All(steps, step => Assert.True(step.First.IsBeside(step.Second)));
    }

    [Fact]
    public void A_finger_that_slides_off_the_board_enters_the_nearest_cells()
    {
        play.Down(OnScreen(0, 0));
        play.MoveTo(OnScreen(-1, 0));
        play.MoveTo(OnScreen(-1, 2));
        Assert.Equal([new(0, 0), new(0, 1), new(0, 2)], touchedCells);
    }

    [Fact]
    public void A_lifted_finger_enters_no_cells()
    {
        play.Down(OnScreen(0, 0)).Up();
        play.MoveTo(OnScreen(3, 2));
        Assert.Equal([new(0, 0)], touchedCells);
    }

    [Fact]
    public void On_a_diagonal_board_a_finger_can_go_from_corner_to_corner()
    {
        board.AllowsDiagonalDrag = true;
        play.Down(OnScreen(0, 0));
        play.MoveTo(OnScreen(2.1f, 2)); // The finger doesn't follow the diagonal exactly.
        Assert.Equal([new(0, 0), new(1, 1), new(2, 2)], touchedCells);
    }

    // ---- Pieces ----

    [Fact]
    public void Pieces_fall_into_gaps_and_new_ones_follow()
    {
        PutPieces(
            "ab..",
            "....",
            "c..d");
        var hasRefilled = false;
        board.Node.Add(new CoroutineRunner(DropAndRefill()));
        play.Wait(2);
        Assert.True(hasRefilled);
        Assert.Equal(
            [
                "NNNN",
                "aNNN",
                "cbNd",
            ],
            Pieces);
        // Each piece has come to rest in the middle of its cell.
        foreach (var cell in board.Cells) Assert.Equal(board.PositionOf(cell), board.PieceAt(cell)!.LocalPosition2D);

        IEnumerator<Wait> DropAndRefill()
        {
            board.DropPieces();
            yield return board.Refill(_ => Piece("N"));
            hasRefilled = true;
        }
    }

    [Fact]
    public void Two_cells_can_be_swapped_even_if_one_is_free()
    {
        PutPieces(
            "a.b.",
            "....",
            "c..d");
        board.Swap(new(0, 0), new(3, 0)); // c and d
        board.Swap(new(0, 2), new(1, 2)); // a and the free cell beside it
        Assert.Equal(
            [
                ".ab.",
                "....",
                "d..c",
            ],
            Pieces);
    }

    [Fact]
    public void Pieces_can_be_slid_to_one_side()
    {
        PutPieces(
            ".ab.",
            "....",
            "d..c");
        // The pieces on the right move first, so that they aren't in the way of the others.
        var cellsFromRight = board.CellsFrom(Cell.Right).ToArray();
        foreach (var cell in cellsFromRight)
        {
            if (!board.IsFree(cell)) board.Move(cell, board.Farthest(cell, Cell.Right));
        }
        Assert.Equal(
            [
                "..ab",
                "....",
                "..dc",
            ],
            Pieces);

        play.Wait(1);
        var topRight = new Cell(3, 2);
        var positionOfCorner = new Vector2(1.5f, 1) * CellSize; // 1.5 columns and 1 row from the board's centre
        Assert.Equal(positionOfCorner, board.PieceAt(topRight)!.LocalPosition2D);
    }

    [Fact]
    public void A_destroyed_piece_frees_its_cell()
    {
        var cell = new Cell(1, 1);
        board.Put(Piece("a"), cell);
        Assert.False(board.IsFree(cell));

        board.PieceAt(cell)!.Destroy();
        Assert.True(board.IsFree(cell));
    }

    [Fact]
    public void Only_neighbours_are_swapped_even_if_the_finger_has_moved_on_before_the_player_can_choose_again()
    {
        PutPieces(
            "abcd",
            "efgh",
            "ijkl");
        var canChoose = true;
        var requestedSwaps = new List<(Cell, Cell)>();
        var swaps = board.Node.Add(new Swaps<Node>(board, () => canChoose));
        swaps.SwapRequested.Add(requestedSwaps.Add);

        play.Down(OnScreen(0, 0));
        canChoose = false;
        play.MoveTo(OnScreen(0, 1));
        canChoose = true;
        play.MoveTo(OnScreen(0, 2));
        Assert.Empty(requestedSwaps);

        // The finger still drags the piece that it has pressed, in the lower left corner.
        play.MoveTo(OnScreen(0, 1));
        Assert.Equal([(new(0, 0), new(0, 1))], requestedSwaps);
    }

    [Fact]
    public void A_player_who_taps_each_piece_twice_can_swap_two_pieces()
    {
        PutPieces(
            "abcd",
            "efgh",
            "ijkl");
        var requestedSwaps = new List<(Cell, Cell)>();
        var swaps = board.Node.Add(new Swaps<Node>(board, () => true));
        swaps.SwapRequested.Add(requestedSwaps.Add);

        play.Tap(OnScreen(0, 0)).Wait(0.2f).Tap(OnScreen(0, 0)).Wait(0.5f);
        play.Tap(OnScreen(0, 1));
        Assert.Equal([(new(0, 0), new(0, 1))], requestedSwaps);
    }

    // ---- A board in the world ----

    [Fact]
    public void A_board_can_be_part_of_the_world()
    {
        var touchedCellsInWorld = new List<Cell>();
        var otherPlay = Play.Scene(scene =>
        {
            var boardInWorld = scene.AddChild("Board").At(2, 1).Add(new Board<Node>(Columns, Rows, cellSize: 1));
            boardInWorld.Put(scene.AddChild("Piece"), new(0, 0));
            boardInWorld.Pressed.Add(touchedCellsInWorld.Add);
            boardInWorld.Entered.Add(touchedCellsInWorld.Add);
        });
        // The lower left cell is 1.5 units to the left of the board's centre, and 1 unit below it.
        var lowerLeft = new Vector3(0.5f, 0, 0);
        var twoCellsFurther = lowerLeft + new Vector3(2, 0, 0);
        Assert.Equal(lowerLeft, otherPlay.Get("Piece").Position);

        var viewport = otherPlay.World.Viewport;
        otherPlay.Down(viewport.WorldToScreen(lowerLeft));
        otherPlay.MoveTo(viewport.WorldToScreen(twoCellsFurther));
        Assert.Equal([new(0, 0), new(1, 0), new(2, 0)], touchedCellsInWorld);
    }

    // ---- Helpers ----

    /// <summary>The pieces on the board, written as in <see cref="PutPieces"/>.</summary>
    string[] Pieces
    {
        get
        {
            var cellsFromTop = board.CellsFrom(Cell.Up);
            var letters = cellsFromTop.Select(cell => board.PieceAt(cell)?.Name ?? ".");
            return [.. letters.Chunk(Columns).Select(row => string.Concat(row))];
        }
    }

    /// <summary>Fills the cells, beginning with the top row. A letter is a piece, and a dot is a free cell.</summary>
    void PutPieces(params string[] rows)
    {
        foreach (var cell in board.Cells)
        {
            var rowFromTop = Rows - 1 - cell.Y;
            var letter = rows[rowFromTop][cell.X];
            if (letter != '.') board.Put(Piece($"{letter}"), cell);
        }
    }

    static Node Piece(string name) => Layer().Named(name); // Any node can be a piece.

    /// <summary>Returns the centre of a cell on the screen. Fractions lie between two cells.</summary>
    static Vector2 OnScreen(float column, float row)
    {
        var middleColumn = (Columns - 1) / 2f;
        var middleRow = (Rows - 1) / 2f;
        var cellsFromMiddle = new Vector2(column - middleColumn, row - middleRow);
        return Screen.Size / 2 + cellsFromMiddle * CellSize;
    }
}
