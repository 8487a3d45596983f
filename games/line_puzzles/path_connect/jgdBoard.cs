namespace Whale.LinePuzzles.PathConnect;

/// <summary>The grid with its lamps and cables. Subclasses decide what the child may draw.</summary>
public abstract class jgdBoard : Component
{
    const float Side = 960;

    Board<jgdGridTile>? board;

    protected List<jgdPath> Paths { get; } = [];
    protected jgdPath? CurrentPath { get; set; }
    protected int GridSize { get; private set; }

    protected abstract void OnDragStart(Cell cell);
    protected abstract void OnDragChangedGridTile(Cell cell);
    protected abstract void OnDragEnd();

    public void SetUp(int count)
    {
        Clear();
        GridSize = count;
        board = Node.AddElement(Board<jgdGridTile>(count, count, Side / count));
        board.Color = Color.Hex("#2B3A6B");
        board.Node.Add(new Cables { Paths = Paths, Current = () => CurrentPath, PositionOf = board.PositionOf, Width = Side / count * 0.36f });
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

    public jgdGridTile? TileAt(Cell cell) => board!.PieceAt(cell);
    public Vector2 PositionOf(Cell cell) => board!.PositionOf(cell);

    /// <summary>Highlights the cells that no cable covers yet.</summary>
    protected void ShowFreeCells()
    {
        Sound.Play(Sounds.Tick);
        var size = Side / GridSize * 0.8f;
        foreach (var cell in board!.Cells.Except(Paths.SelectMany(path => path.Tiles)))
            Mark(cell, Drawing(new RoundedPanel { Color = Theme.Yellow, Radius = size * 0.2f }, size, size));
    }

    /// <summary>Shows a pair of scissors where a cable was cut.</summary>
    protected void ShowCut(Cell cell)
    {
        Sound.Play(Sounds.Whoosh);
        Mark(cell, Picture(Art.Emoji("scissors"), Side / GridSize * 0.8f));
    }

    void Mark(Cell cell, Drawable mark)
    {
        var node = board!.AddElement(mark).At(PositionOf(cell).X, PositionOf(cell).Y).Node;
        node.PunchScale();
        node.FadeTo(0, 0.6f).Delay(0.6f).Then(node.Destroy);
    }

    protected IEnumerable<jgdGridTile> Lamps => board ? board.Pieces : [];

    protected void AddLamp(Cell cell, int color)
    {
        var size = Side / GridSize * 0.7f;
        board!.Put(Drawing(new jgdGridTile { color = color }, size, size), cell);
    }

    protected void RemoveLamp(Cell cell) => board!.RemovePiece(cell)?.Node.Destroy();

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
            if (path.Tiles.Count > 1) painter.Line([.. path.Tiles.Select(cell => new LinePoint(new(PositionOf(cell), 0), Width, jgdGridTile.Of(path.color)))]);
        }
    }
}
