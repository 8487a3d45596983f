namespace Whale.LinePuzzles.DotLines;

/// <summary>The board: cells in rows and columns, with the middle one at its own place.</summary>
public sealed class LiGridManager : Component
{
    const int Side = 9;

    readonly LiGridNode[,] grid = new LiGridNode[Side, Side];

    public required Template nodePrefab;

    protected override void OnCreate()
    {
        for (var row = 0; row < Side; row++)
        {
            for (var column = 0; column < Side; column++)
            {
                var node = nodePrefab.Make(Node, new(column - Side / 2, row - Side / 2, 0)).Get<LiGridNode>()!;
                (node.row, node.column) = (row, column);
                grid[row, column] = node;
            }
        }
    }

    /// <summary>The cell at a place, or the nearest one if it lies beside the board.</summary>
    public LiGridNode GetClosestNode(Vector2 place) => grid[IndexOf(place.Y), IndexOf(place.X)];

    static int IndexOf(float way) => Math.Clamp((int)MathF.Round(way) + Side / 2, 0, Side - 1);
}
