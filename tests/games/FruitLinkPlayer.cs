using Whale.MatchPuzzles.FruitLink;

namespace Whale.Tests.Games;

/// <summary>Finds and draws chains of three equal fruits.</summary>
sealed class FruitLinkPlayer(Play play)
{
    Board<SglFruit> Board => play.Get<SglGameManager>().board;

    public void LinkThree(SimulatedChild child)
    {
        if (FindChain() is not { } chain) return;
        // The child searches for a chain for three times the usual reaction time.
        child.Draw([.. chain.Select(ScreenPositionOf)], reactionTimesToSearch: 3);
    }

    /// <summary>Returns three cells that can be linked, or null if there are none.</summary>
    public Cell[]? FindChain()
    {
        var chains =
            from first in Board.Cells
            from second in Board.Cells
            where CanLink(first, second)
            from third in Board.Cells
            where third != first && CanLink(second, third)
            select new[] { first, second, third };
        return chains.FirstOrDefault();
    }

    bool CanLink(Cell cell, Cell other) => cell.Touches(other) && KindAt(cell) is { } kind && KindAt(other) == kind;

    /// <summary>Returns the kind of the fruit at a cell, or null if no fruit is there.</summary>
    public int? KindAt(Cell cell) => Board.PieceAt(cell)?.fruitType;

    public Vector2 ScreenPositionOf(Cell cell) => Board.Node.Get<Box>()!.LocalToScreen(Board.PositionOf(cell));
}
