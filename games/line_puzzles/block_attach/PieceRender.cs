namespace Whale.LinePuzzles.BlockAttach;

/// <summary>Shows a piece in the world, with a node for each of its cells.</summary>
public sealed class PieceRender : Component
{
    readonly Dictionary<Cell, PieceBlock> pieces = [];

    public int Order { get; init; }

    public PieceBlock this[Cell cell] => pieces[cell];

    public void Render(Piece data)
    {
        foreach (var oldBlock in pieces.Values) oldBlock.Node.Destroy();
        pieces.Clear();
        foreach (var (cell, block) in data.blocks)
        {
            var position = Board.PositionOf(cell);
            var node = Node.AddChild("Paint").At(position.X, position.Y);
            pieces[cell] = node.Add(new PieceBlock { Block = block, Size = new(Board.CELL * 0.92f), Order = Order });
        }
    }
}
