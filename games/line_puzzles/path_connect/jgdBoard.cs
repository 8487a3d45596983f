namespace Whale.LinePuzzles.PathConnect;

/// <summary>The grid with its lamps and cables. Subclasses decide what the child may draw.</summary>
public abstract class jgdBoard : Component
{
    /// <summary>Width and height of the board, in points. The screen is 1080 points high.</summary>
    public float width = 960;

    /// <summary>The cells of the board. Their pieces are the lamps.</summary>
    Board<jgdGridTile>? board;

    /// <summary>The finished cables.</summary>
    protected List<jgdPath> Paths { get; } = [];

    /// <summary>The cable that the child is drawing.</summary>
    protected jgdPath? CurrentPath { get; set; }

    /// <summary>Number of cells on each side of the board.</summary>
    protected int GridSize { get; private set; }

    protected IEnumerable<jgdGridTile> Lamps => board ? board.Pieces : [];

    float CellSize => width / GridSize;

    protected abstract void OnDragStart(Cell cell);

    /// <summary>Called when the finger enters another cell, with or without a lamp.</summary>
    protected abstract void OnDragChangedGridTile(Cell cell);

    protected abstract void OnDragEnd();

    public void SetUp(int gridSize)
    {
        Clear();
        GridSize = gridSize;
        board = Node.AddElement(Board<jgdGridTile>(gridSize, gridSize, CellSize));
        board.Color = Color.Hex("#2B3A6B");
        board.Node.Add(new Cables
        {
            Paths = Paths,
            Current = () => CurrentPath,
            PositionOf = board.PositionOf,
            Width = CellSize * 0.36f,
        });
        board.Pressed.Add(OnDragStart);
        board.Entered.Add(OnDragChangedGridTile);
        board.Released.Add(OnDragEnd);
    }

    public virtual void Clear()
    {
        if (board) board.Node.Destroy();
        Paths.Clear();
        CurrentPath = null;
    }

    /// <summary>Returns the lamp on a cell, or null.</summary>
    public jgdGridTile? LampAt(Cell cell) => board!.PieceAt(cell);

    public Vector2 PositionOf(Cell cell) => board!.PositionOf(cell);

    protected void AddLamp(Cell cell, int color)
    {
        var size = CellSize * 0.7f;
        var lamp = Drawing(new jgdGridTile { color = color }, size, size);
        board!.Put(lamp, cell);
    }

    protected void RemoveLamp(Cell cell) => board!.RemovePiece(cell)?.Node.Destroy();

    /// <summary>Highlights the cells that no cable covers yet.</summary>
    public void ShowFreeCells()
    {
        Sound.Play(Sounds.Tick);
        var size = CellSize * 0.8f;
        var coveredCells = Paths.SelectMany(path => path.Cells);
        foreach (var cell in board!.Cells.Except(coveredCells))
        {
            var highlight = new RoundedPanel { Color = Theme.Yellow, Radius = size * 0.2f };
            ShowMark(cell, Drawing(highlight, size, size));
        }
    }

    /// <summary>Shows a pair of scissors where a cable was cut.</summary>
    protected void ShowCut(Cell cell)
    {
        Sound.Play(Sounds.Whoosh);
        ShowMark(cell, Picture(Art.Emoji("scissors"), CellSize * 0.8f));
    }

    /// <summary>Shows a picture on a cell for a moment.</summary>
    void ShowMark(Cell cell, Drawable mark)
    {
        var position = PositionOf(cell);
        var node = board!.AddElement(mark).At(position.X, position.Y).Node;
        node.PunchScale();
        node.FadeTo(0, 0.6f).Delay(0.6f).Then(node.Destroy);
    }

    /// <summary>Draws the cables above the cells and below the lamps.</summary>
    sealed class Cables : Drawable
    {
        public required List<jgdPath> Paths;
        public required Func<jgdPath?> Current;
        public required Func<Cell, Vector2> PositionOf;
        public required float Width;

        protected override void Draw(Painter painter)
        {
            foreach (var path in Paths) Draw(painter, path);
            if (Current() is { } current) Draw(painter, current);
        }

        void Draw(Painter painter, jgdPath path)
        {
            if (path.Cells.Count < 2) return;
            var color = jgdGridTile.ColorOf(path.color);
            painter.Line([.. path.Cells.Select(cell => new LinePoint(new Vector3(PositionOf(cell), 0), Width, color))]);
        }
    }
}
