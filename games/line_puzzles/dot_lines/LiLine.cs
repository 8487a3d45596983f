namespace Whale.LinePuzzles.DotLines;

/// <summary>A line that grows cell by cell from a dot to the other one of its colour.</summary>
public sealed class LiLine : Component
{
    readonly List<LiGridNode> pathNodes = [];

    public required Line stroke;
    public LiDot startDot = null!;

    public Color lineColor => startDot.dotColor;

    /// <summary>Whether it has reached the other dot.</summary>
    public bool isConnected => pathNodes.Count > 1 && pathNodes[^1].dot;

    protected override void OnCreate()
    {
        stroke.Colors = [lineColor];
        Add(startDot.gridNode);
    }

    /// <summary>Goes on to a cell beside its last one, if nothing is in the way. Back on a cell of its own, it goes on from there.</summary>
    public bool ExtendPath(LiGridNode node)
    {
        if (node.line == this) KeepOnly(pathNodes.IndexOf(node) + 1);
        var isFree = !node.line && (!node.dot || node.dot.dotColor == lineColor);
        if (isConnected || !isFree || !node.IsNextTo(pathNodes[^1])) return false;
        Add(node);
        return true;
    }

    void Add(LiGridNode node)
    {
        pathNodes.Add(node);
        node.SetOccupied(this);
        stroke.Points.Add(node.Node.LocalPosition2D);
        if (node.dot) node.dot.Pop();
    }

    /// <summary>Leaves its first cells and frees the others.</summary>
    void KeepOnly(int count)
    {
        foreach (var node in pathNodes.Skip(count)) node.SetOccupied(null);
        pathNodes.RemoveRange(count, pathNodes.Count - count);
        stroke.Points.RemoveRange(count, stroke.Points.Count - count);
    }

    /// <summary>Takes the line off the board.</summary>
    public void Disconnect()
    {
        KeepOnly(0);
        Node.Destroy();
    }
}
