namespace Whale.Tests.Kit;

public class BoardTests
{
    readonly Board<Node> board;
    readonly Play play;
    readonly List<Cell> met = [];

    public BoardTests()
    {
        var made = default(Board<Node>)!;
        play = Play.Scene(_ => made = Board<Node>(4, 3, 100));
        board = made;
        board.Pressed.Add(met.Add);
        board.Entered.Add(met.Add);
    }

    /// <summary>Fills the cells, beginning with the top row. A letter is a piece, and a dot is a free cell.</summary>
    void Lay(params string[] lines)
    {
        foreach (var cell in board.Cells)
            if (lines[2 - cell.Y][cell.X] is var name and not '.') board.Put(Piece($"{name}"), cell);
    }

    static Node Piece(string name) => Layer().Named(name);

    string[] Lines =>
        [.. board.CellsFrom(Cell.Up).Chunk(4).Select(line => string.Concat(line.Select(cell => board.PieceAt(cell)?.Name ?? ".")))];

    static Vector2 Spot(float x, float y) => Screen.Size / 2 + new Vector2(x - 1.5f, y - 1) * 100;

    [Fact]
    public void A_quick_finger_enters_every_cell_on_its_path()
    {
        play.Down(Spot(0, 0)).MoveTo(Spot(3, 0)).MoveTo(Spot(3, 2)).Up();
        Assert.Equal([new(0, 0), new(1, 0), new(2, 0), new(3, 0), new(3, 1), new(3, 2)], met);

        met.Clear();
        play.Down(Spot(0, 0)).MoveTo(Spot(2, 2)).Up().MoveTo(Spot(3, 2));
        Assert.Equal(5, met.Count);
        Assert.All(met.Zip(met.Skip(1)), pair => Assert.True(pair.First.IsBeside(pair.Second)));

        met.Clear();
        board.IsDiagonal = true;
        play.Down(Spot(0, 0)).MoveTo(Spot(2.1f, 2)).Up();
        Assert.Equal([new(0, 0), new(1, 1), new(2, 2)], met);
    }

    [Fact]
    public void Pieces_fall_into_gaps_and_new_ones_follow()
    {
        Lay("ab..", "....", "c..d");
        var waited = 0;
        board.Node.Add(new Waiter(Steps()));
        play.Wait(2);
        Assert.Equal(["NNNN", "aNNN", "cbNd"], Lines);
        Assert.Equal(1, waited);
        foreach (var cell in board.Cells)
            Assert.Equal(board.PositionOf(cell), board.PieceAt(cell)!.LocalPosition2D);

        IEnumerator<Wait> Steps()
        {
            board.DropPieces();
            yield return board.Refill(_ => Piece("N"));
            waited++;
        }
    }

    [Fact]
    public void Pieces_can_be_swapped_and_slid_to_one_side()
    {
        Lay("a.b.", "....", "c..d");
        board.Swap(new(0, 0), new(3, 0));
        board.Swap(new(0, 2), new(1, 2));
        Assert.Equal([".ab.", "....", "d..c"], Lines);
        foreach (var cell in board.CellsFrom(Cell.Right).ToArray()) board.Move(cell, board.Farthest(cell, Cell.Right));
        Assert.Equal(["..ab", "....", "..dc"], Lines);
        play.Wait(1);
        Assert.Equal(new Vector2(150, 100), board.PieceAt(new(3, 2))!.LocalPosition2D);

        board.PieceAt(new(3, 2))!.Destroy();
        Assert.True(board.IsFree(new(3, 2)));
    }

    [Fact]
    public void A_board_can_be_part_of_the_world()
    {
        var met = new List<Cell>();
        var play = Play.Scene(scene =>
        {
            var board = scene.AddChild("Board").At(2, 1).Add(new Board<Node>(4, 3, 1));
            board.Put(scene.AddChild("Piece"), new(0, 0));
            board.Pressed.Add(met.Add);
            board.Entered.Add(met.Add);
        });
        Assert.Equal(new Vector2(0.5f, 0), play.Get("Piece").Position2D);
        play.Down(play.World.Pointer.WorldToScreen(new(0.5f, 0, 0))).MoveTo(play.World.Pointer.WorldToScreen(new(2.5f, 0, 0))).Up();
        Assert.Equal([new(0, 0), new(1, 0), new(2, 0)], met);
    }

    sealed class Waiter(IEnumerator<Wait> steps) : Component
    {
        protected override void OnStart() => Run(steps);
    }
}
