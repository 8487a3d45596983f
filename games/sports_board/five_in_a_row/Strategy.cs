namespace Whale.SportsBoard.FiveInARow;

/// <summary>Chooses the computer's moves. On higher levels it makes fewer mistakes, and on the highest ones it looks ahead.</summary>
public sealed class Strategy(BoardState board, int level, Dice dice)
{
    /// <summary>Value of a won game.</summary>
    const int WinWorth = 10_000_000;

    /// <summary>Largest random error that is added to the value of a move on the lower levels.</summary>
    const int MaxError = 2000;

    /// <summary>On levels 1 to 10, the computer picks one of this many good moves at random. For example, 3.3 means 3 or 4 moves.</summary>
    static readonly float[] ChoiceCounts = [5, 4, 3.3f, 2.9f, 2.6f, 2.5f, 2.2f, 1.8f, 1.4f, 1];

    /// <summary>Whether the computer makes mistakes on the lower levels.</summary>
    public bool IsFriendly { get; init; } = true;

    /// <summary>Number of moves to look ahead.</summary>
    public int SearchDepth { get; init; } = 2;

    /// <summary>Number of moves that the search examines in each position.</summary>
    public int SearchWidth { get; init; } = 12;

    public int BestMove()
    {
        int[] candidates = [.. board.Candidates.OrderBy(BoardState.DistanceToCentre).ThenBy(_ => dice.Range(0, 1f))];
        if (FindFive(candidates, Player.White) is { } winningSpot) return winningSpot;
        if (NoticesThreat() && FindFive(candidates, Player.Black) is { } threatenedSpot) return threatenedSpot;
        if (level > ChoiceCounts.Length) return Search(candidates);
        return IsFriendly ? ChooseGoodMove(candidates) : candidates.MaxBy(Appeal);
    }

    /// <summary>
    /// Returns whether the computer notices that the child could win with the next move. Up to level 5 it may overlook this.
    /// </summary>
    bool NoticesThreat() => level > 5 || !IsFriendly || dice.Chance(0.2f + 0.15f * (level - 1));

    int? FindFive(int[] candidates, Player player)
    {
        foreach (var spot in candidates)
        {
            if (board.CompletesFive(spot, player)) return spot;
        }
        return null;
    }

    /// <summary>Picks one of the best moves. On lower levels, random errors have more influence on which moves seem best.</summary>
    int ChooseGoodMove(int[] candidates)
    {
        var appealWeight = 0.35f + 0.1f * level;
        var bestFirst = candidates.OrderByDescending(AppealWithError);
        var choiceCount = (int)(ChoiceCounts[level - 1] + dice.Range(0, 1f));
        return dice.Pick([.. bestFirst.Take(choiceCount)]);

        // The values of moves are whole numbers, so the weighted appeal is rounded.
        float AppealWithError(int spot)
        {
            var roundedAppeal = MathF.Round(appealWeight * Appeal(spot));
            var error = dice.Range(-MaxError, MaxError + 1);
            return roundedAppeal + error;
        }
    }

    /// <summary>
    /// Returns the value of a move without looking ahead. It depends on what the rows of each side would be worth with a new stone here, and
    /// on the distance from the middle of the board.
    /// </summary>
    int Appeal(int spot)
    {
        var whiteWorthAfterMove = board.Worth(Player.White) + board.Gain(spot, Player.White);
        // A spot is also good for the computer if the child would gain much there, because the computer's stone prevents that.
        var blackWorthIfChildMovedHere = board.Worth(Player.Black) + board.Gain(spot, Player.Black);
        var nearness = Math.Max(0, 8 - BoardState.DistanceToCentre(spot));
        return whiteWorthAfterMove + blackWorthIfChildMovedHere / 2 + 2 * nearness;
    }

    // ---- Looking ahead ----

    int Search(int[] candidates)
    {
        var bestSpot = candidates[0];
        var bestWorth = -WinWorth;
        foreach (var spot in candidates)
        {
            var worth = WorthOfMove(spot, Player.White, SearchDepth, bestWorth, WinWorth);
            if (worth <= bestWorth) continue;
            bestSpot = spot;
            bestWorth = worth;
        }
        return bestSpot;
    }

    /// <summary>Returns the value of a move by alpha-beta search.</summary>
    /// <param name="low">Alpha: the best value so far.</param>
    /// <param name="high">Beta: the value at which the search stops.</param>
    int WorthOfMove(int spot, Player player, int depth, int low, int high)
    {
        if (board.CompletesFive(spot, player)) return WinWorth;
        board.Place(spot, player);
        var worth = -WorthOfAnswer(BoardState.Other(player), depth - 1, -high, -low);
        board.Remove(spot);
        return worth;
    }

    int WorthOfAnswer(Player player, int depth, int low, int high)
    {
        if (depth == 0) return WorthBeforeTurnOf(player);

        // Appeal rates moves for the computer, but its order is good enough for the child's moves, because blocking a row counts too.
        var moves = board.Candidates.OrderByDescending(Appeal).Take(SearchWidth).ToArray();
        var isBoardFull = moves.Length == 0;
        if (isBoardFull) return WorthBeforeTurnOf(player);

        var bestWorth = -WinWorth;
        foreach (var spot in moves)
        {
            var worth = WorthOfMove(spot, player, depth, Math.Max(low, bestWorth), high);
            bestWorth = Math.Max(bestWorth, worth);
            if (bestWorth >= high) break;
        }
        return bestWorth;
    }

    /// <summary>
    /// Returns the value of the board for the player whose turn it is. This player's rows count 1.5 times as much, because this player can
    /// extend them first.
    /// </summary>
    int WorthBeforeTurnOf(Player player) => board.Worth(player) * 3 / 2 - board.Worth(BoardState.Other(player));
}
