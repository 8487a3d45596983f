using Whale.LinePuzzles.PathConnect;

namespace Whale.Tests.Puzzles;

/// <summary>
/// Finds the cells to which a child can draw the cable next. Leaves out moves after which the level can't be solved. The level is solved
/// when cables join all pairs of lamps and fill the board.
/// </summary>
sealed class CableMoves
{
    /// <summary>Number of cells on each side of the board.</summary>
    readonly int size;

    /// <summary>The two lamps of each cable. The child begins with those that are close together.</summary>
    readonly (Cell Start, Cell Goal)[] cables;

    // Sets of cells, with one bit for each.
    readonly UInt128 allCells;
    readonly UInt128 firstColumn;
    readonly UInt128 lastColumn;

    public CableMoves(Level level)
    {
        size = level.grid;
        allCells = (UInt128.One << (size * size)) - 1;
        for (var y = 0; y < size; y++) firstColumn |= Bit(new(0, y));
        lastColumn = firstColumn << (size - 1);

        var lampPairs = level.paths.Select(path => (Start: path.points[0], Goal: path.points[^1]));
        cables = [.. lampPairs.OrderBy(pair => PathConnectLevels.Distance(pair.Start, pair.Goal))];
        var lamps = UInt128.Zero;
        foreach (var (start, goal) in cables) lamps |= Bit(start) | Bit(goal);
        Start = new(Filled: lamps, Cable: 0, Head: cables[0].Start);
    }

    public CableProgress Start { get; }

    public bool IsWon(CableProgress state) => state.Cable == cables.Length && state.Filled == allCells;

    public IEnumerable<(CableProgress Next, float Appeal)> From(CableProgress state)
    {
        if (state.Cable == cables.Length) yield break;
        var goal = cables[state.Cable].Goal;
        foreach (var cell in NeighboursOf(state.Head))
        {
            if (cell != goal && IsFilled(cell, state)) continue;
            var next = StateAfter(state, cell);
            var canStillWin = !LeavesDeadEnd(before: state, cell, after: next) && CanJoinRemainingLamps(next);
            if (!canStillWin) continue;

            // The child prefers to approach the goal, and to stay beside filled cells and the edge of the board.
            var isCloser = PathConnectLevels.Distance(cell, goal) < PathConnectLevels.Distance(state.Head, goal);
            var freeSides = NeighboursOf(cell).Count(neighbour => !IsFilled(neighbour, next));
            var closedSides = PathConnectLevels.Sides.Length - freeSides;
            var directionAppeal = isCloser ? 3 : 1;
            yield return (next, directionAppeal * closedSides * closedSides);
        }
    }

    /// <summary>Returns the state after the current cable has been extended to a cell.</summary>
    CableProgress StateAfter(CableProgress state, Cell cell)
    {
        var filled = state.Filled | Bit(cell);
        var hasJoinedLamps = cell == cables[state.Cable].Goal;
        if (!hasJoinedLamps) return new(filled, state.Cable, Head: cell);

        // The next cable begins at its first lamp. After the last cable, the head no longer matters.
        var nextCable = state.Cable + 1;
        var nextHead = nextCable < cables.Length ? cables[nextCable].Start : cell;
        return new(filled, nextCable, nextHead);
    }

    /// <summary>Returns whether the step to a cell has left a free cell that no cable can cross.</summary>
    bool LeavesDeadEnd(CableProgress before, Cell cell, CableProgress after)
    {
        // The cable can no longer enter the cells beside its old head from there, so they may have become dead ends.
        var cellsToCheck = NeighboursOf(before.Head);
        // If the cable has reached its second lamp, it can't go on from there either.
        var hasJoinedLamps = after.Cable > before.Cable;
        if (hasJoinedLamps) cellsToCheck = cellsToCheck.Concat(NeighboursOf(cell));
        return cellsToCheck.Any(neighbour => !IsFilled(neighbour, after) && IsDeadEnd(neighbour, after));
    }

    /// <summary>Returns whether cables can reach a free cell from less than two sides.</summary>
    bool IsDeadEnd(Cell cell, CableProgress state)
    {
        return NeighboursOf(cell).Count(IsAccess) < 2;

        bool IsAccess(Cell neighbour)
        {
            if (!IsFilled(neighbour, state) || neighbour == state.Head) return true;
            for (var cable = state.Cable; cable < cables.Length; cable++)
            {
                // The current cable goes on from its head, and no longer from its start.
                var isOpenStart = cable != state.Cable && cables[cable].Start == neighbour;
                var isOpenGoal = cables[cable].Goal == neighbour;
                if (isOpenStart || isOpenGoal) return true;
            }
            return false;
        }
    }

    bool CanJoinRemainingLamps(CableProgress state)
    {
        for (var cable = state.Cable; cable < cables.Length; cable++)
        {
            var start = cable == state.Cable ? state.Head : cables[cable].Start;
            if (!CanJoin(start, cables[cable].Goal, state.Filled)) return false;
        }
        return true;
    }

    /// <summary>Returns whether free cells connect two cells, by filling the area around the first one.</summary>
    bool CanJoin(Cell from, Cell to, UInt128 filled)
    {
        var enterable = allCells & (~filled | Bit(to));
        var reached = Bit(from);
        var reachedBefore = UInt128.Zero;
        while (reached != reachedBefore && (reached & Bit(to)) == 0)
        {
            reachedBefore = reached;
            // Moves all cells by one. A cell that leaves one side of the board would appear on the other, so that column is left out.
            var above = reached << size;
            var below = reached >> size;
            var right = (reached << 1) & ~firstColumn;
            var left = (reached >> 1) & ~lastColumn;
            reached |= (above | below | right | left) & enterable;
        }
        return (reached & Bit(to)) != 0;
    }

    IEnumerable<Cell> NeighboursOf(Cell cell) => PathConnectLevels.Sides.Select(side => cell + side).Where(IsOnBoard);
    bool IsOnBoard(Cell cell) => cell.X >= 0 && cell.Y >= 0 && cell.X < size && cell.Y < size;
    bool IsFilled(Cell cell, CableProgress state) => (state.Filled & Bit(cell)) != 0;
    UInt128 Bit(Cell cell) => UInt128.One << (cell.Y * size + cell.X);
}
