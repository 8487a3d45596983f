namespace Whale.Tests.Kit;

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

    /// <summary>The centre of a cell on the screen. Fractions lie between two cells.</summary>
    static Vector2 PositionOnScreen(float column, float row)
    {
        var offsetInCells = new Vector2(column - (Columns - 1) / 2f, row - (Rows - 1) / 2f);
        return Screen.Size / 2 + offsetInCells * CellSize;
    }

    [Fact]
    public void A_quick_finger_enters_every_cell_on_its_path()
    {
        play.Down(PositionOnScreen(0, 0));
        play.MoveTo(PositionOnScreen(3, 0));
        play.MoveTo(PositionOnScreen(3, 2));
        play.Up();
        Assert.Equal([new(0, 0), new(1, 0), new(2, 0), new(3, 0), new(3, 1), new(3, 2)], touchedCells);
    }

    [Fact]
    public void A_finger_that_moves_diagonally_enters_neighbouring_cells_until_it_is_lifted()
    {
        play.Down(PositionOnScreen(0, 0));
        play.MoveTo(PositionOnScreen(2, 2));
        play.Up();
        play.MoveTo(PositionOnScreen(3, 2));

        Assert.Equal(5, touchedCells.Count);
        var steps = touchedCells.Zip(touchedCells.Skip(1));
        Assert.All(steps, step => Assert.True(step.First.IsBeside(step.Second)));
    }

    [Fact]
    public void On_a_diagonal_board_a_finger_can_go_from_corner_to_corner()
    {
        board.AllowsDiagonalDrag = true;
        play.Down(PositionOnScreen(0, 0));
        play.MoveTo(PositionOnScreen(2.1f, 2)); // The finger doesn't follow the diagonal exactly.
        play.Up();
        Assert.Equal([new(0, 0), new(1, 1), new(2, 2)], touchedCells);
    }

    [Fact]
    public void Pieces_fall_into_gaps_and_new_ones_follow()
    {
        PutPieces(
            "ab..",
            "....",
            "c..d");
        var hasRefilled = false;
        board.Node.Add(new Runner(DropAndRefill()));
        play.Wait(2);

        Assert.True(hasRefilled);
        Assert.Equal(
            [
                "NNNN",
                "aNNN",
                "cbNd",
            ],
            Pieces);
        foreach (var cell in board.Cells)
            Assert.Equal(board.PositionOf(cell), board.PieceAt(cell)!.LocalPosition2D);

        IEnumerator<Wait> DropAndRefill()
        {
            board.DropPieces();
            yield return board.Refill(_ => Piece("N"));
            hasRefilled = true;
        }
    }

    [Fact]
    public void Pieces_can_be_swapped_and_slid_to_one_side()
    {
        PutPieces(
            "a.b.",
            "....",
            "c..d");
        board.Swap(new(0, 0), new(3, 0));
        board.Swap(new(0, 2), new(1, 2));
        Assert.Equal([".ab.", "....", "d..c"], Pieces);

        var cellsFromRight = board.CellsFrom(Cell.Right).ToArray();
        foreach (var cell in cellsFromRight)
        {
            if (!board.IsFree(cell)) board.Move(cell, board.Farthest(cell, Cell.Right));
        }
        Assert.Equal(["..ab", "....", "..dc"], Pieces);

        play.Wait(1);
        var topRight = new Cell(3, 2);
        // The cell's centre, relative to the centre of the board.
        Assert.Equal(new Vector2(150, 100), board.PieceAt(topRight)!.LocalPosition2D);

        board.PieceAt(topRight)!.Destroy();
        Assert.True(board.IsFree(topRight));
    }

    [Fact]
    public void A_finger_that_comes_back_to_the_board_can_only_swap_neighbours()
    {
        PutPieces(
            "abcd",
            "efgh",
            "ijkl");
        var requestedSwaps = new List<(Cell, Cell)>();
        var swaps = board.Node.Add(new Swaps<Node>(board, canChoose: () => true));
        swaps.SwapRequested.Add(requestedSwaps.Add);

        // Leaves the board at the lower left corner, and comes back at the upper left one.
        play.Down(PositionOnScreen(0, 0));
        play.MoveTo(PositionOnScreen(-1, 0));
        play.MoveTo(PositionOnScreen(-1, 2));
        play.MoveTo(PositionOnScreen(0, 2));
        Assert.Empty(requestedSwaps);

        // The finger still drags the piece that it has pressed, in the lower left corner.
        play.MoveTo(PositionOnScreen(0, 1));
        Assert.Equal([(new(0, 0), new(0, 1))], requestedSwaps);
    }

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
        // The centre of the lower left cell is 1.5 units to the left of the board's centre, and 1 unit below it.
        Assert.Equal(new Vector2(0.5f, 0), otherPlay.Get("Piece").Position2D);

        otherPlay.Down(otherPlay.World.Pointer.WorldToScreen(new(0.5f, 0, 0)));
        otherPlay.MoveTo(otherPlay.World.Pointer.WorldToScreen(new(2.5f, 0, 0)));
        otherPlay.Up();
        Assert.Equal([new(0, 0), new(1, 0), new(2, 0)], touchedCellsInWorld);
    }

    /// <summary>Runs a coroutine from its first frame.</summary>
    sealed class Runner(IEnumerator<Wait> steps) : Component
    {
        protected override void OnStart() => Run(steps);
    }
}
