using Whale.MatchPuzzles.MatchBattle;

namespace Whale.Tests.Games;

/// <summary>Finds icons that can be linked, and draws a line through them.</summary>
sealed class MatchBattlePlayer(Play play)
{
    const int MinChainLength = 3;
    const int MaxChainLength = 4;

    Board<GyIcon> Board => play.Get<GyGameManager>().matchingSystem.board;

    /// <summary>Lets the child link matching icons. The child searches for them for three times the usual reaction time.</summary>
    public void LinkIcons(SimulatedChild child)
    {
        var chain = FindChain();
        if (chain.Count == 0) return;
        var path = chain.ConvertAll(ScreenPositionOf);
        child.Draw(path, reactionTimesToSearch: 3);
    }

    public void LinkIconsAtOnce() => DragAcross(FindChain());

    /// <summary>Returns three or four neighbouring cells with matching icons, or an empty list if there are none.</summary>
    public List<Cell> FindChain()
    {
        // Begins at another cell in each frame, so that the hero doesn't always use the same skill.
        var cells = Board.Cells.ToArray();
        var start = play.World.Time.Frame % cells.Length;
        var cellsFromStart = cells[start..].Concat(cells[..start]);
        var chains = cellsFromStart.Where(cell => Board.PieceAt(cell)).Select(ChainFrom);
        return chains.FirstOrDefault(chain => chain.Count >= MinChainLength) ?? [];
    }

    List<Cell> ChainFrom(Cell start)
    {
        var chain = new List<Cell> { start };
        while (chain.Count < MaxChainLength && FindNextCell(chain) is { } next) chain.Add(next);
        return chain;
    }

    /// <summary>Returns a cell with a matching icon beside the end of the chain, or null if there is none.</summary>
    Cell? FindNextCell(List<Cell> chain)
    {
        var skillType = Board.PieceAt(chain[0])!.skillType;
        foreach (var cell in Board.Cells)
        {
            var isFree = cell.Touches(chain[^1]) && !chain.Contains(cell);
            if (isFree && Board.PieceAt(cell)?.skillType == skillType) return cell;
        }
        return null;
    }

    public void DragAcross(List<Cell> chain)
    {
        play.Down(ScreenPositionOf(chain[0]));
        foreach (var cell in chain) play.MoveTo(ScreenPositionOf(cell));
        play.Up();
    }

    public Vector2 ScreenPositionOf(Cell cell) => Board.Node.Get<Box>()!.LocalToScreen(Board.PositionOf(cell));
}
