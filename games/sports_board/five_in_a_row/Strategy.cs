namespace Whale.SportsBoard.FiveInARow;

/// <summary>Chooses the computer's moves. On higher levels it makes fewer mistakes, and on the highest ones it looks ahead.</summary>
public sealed class Strategy(Position position, int level, Dice dice)
{
    /// <summary>Number of moves that the search examines in each position.</summary>
    const int SearchWidth = 12;

    /// <summary>Number of moves to look ahead. It has to be even, so that the search ends with a move of the child.</summary>
    const int Depth = 2;

    const int Win = 10_000_000;

    /// <summary>Largest random error that is added to the value of a move on the lower levels.</summary>
    const int Noise = 2000;

    /// <summary>On levels 1 to 10, the computer picks one of this many good moves at random. For example, 3.3 means 3 or 4 moves.</summary>
    static readonly float[] Choices = [5, 4, 3.3f, 2.9f, 2.6f, 2.5f, 2.2f, 1.8f, 1.4f, 1];

    public int BestMove()
    {
        int[] candidates = [.. position.Candidates.OrderBy(Position.DistanceToCentre).ThenBy(_ => dice.Range(0, 1f))];
        if (FindFive(candidates, Player.White) is { } win) return win;
        if (SeesThreat() && FindFive(candidates, Player.Black) is { } threat) return threat;
        return level <= Choices.Length ? ChooseLoosely(candidates) : Search(candidates);
    }

    /// <summary>
    /// Returns whether the computer notices that the child could win with the next move. Up to level 5 it may overlook this.
    /// </summary>
    bool SeesThreat() => level > 5 || dice.Chance(0.2f + 0.15f * (level - 1));

    int? FindFive(int[] candidates, Player player)
    {
        foreach (var spot in candidates)
            if (position.CompletesFive(spot, player)) return spot;
        return null;
    }

    int ChooseLoosely(int[] candidates)
    {
        var fraction = 0.35f + 0.1f * level;
        var best = candidates.OrderByDescending(spot => MathF.Round(fraction * Appeal(spot)) + dice.Range(-Noise, Noise + 1));
        return dice.Pick([.. best.Take((int)(Choices[level - 1] + dice.Range(0, 1f)))]);
    }

    /// <summary>
    /// Returns the value of a move without looking ahead. The value depends on the rows of both sides and on the distance from the middle
    /// of the board.
    /// </summary>
    int Appeal(int spot) =>
        position.Worth(Player.White) + position.Gain(spot, Player.White)
        + (position.Worth(Player.Black) + position.Gain(spot, Player.Black)) / 2
        + 2 * Math.Max(0, 8 - Position.DistanceToCentre(spot));

    // ---- Looking ahead ----

    int Search(int[] candidates)
    {
        var (best, bestWorth) = (candidates[0], -Win);
        foreach (var spot in candidates)
        {
            var worth = WorthOfMove(spot, Player.White, Depth, bestWorth, Win);
            if (worth > bestWorth) (best, bestWorth) = (spot, worth);
        }
        return best;
    }

    /// <summary>Returns the value of a move by alpha-beta search.</summary>
    /// <param name="low">Alpha: the best value so far.</param>
    /// <param name="high">Beta: the value at which the search stops.</param>
    int WorthOfMove(int spot, Player player, int depth, int low, int high)
    {
        if (position.CompletesFive(spot, player)) return Win;
        position.Place(spot, player);
        var worth = -WorthOfAnswer(Position.Other(player), depth - 1, -high, -low);
        position.Remove(spot);
        return worth;
    }

    int WorthOfAnswer(Player player, int depth, int low, int high)
    {
        var moves = depth == 0 ? [] : position.Candidates.OrderByDescending(Appeal).Take(SearchWidth).ToArray();
        // Rows count 1.5 times as much for the player whose turn it is, because this player can extend them first.
        if (moves.Length == 0) return position.Worth(player) * 3 / 2 - position.Worth(Position.Other(player));
        var best = -Win;
        foreach (var spot in moves)
        {
            best = Math.Max(best, WorthOfMove(spot, player, depth, Math.Max(low, best), high));
            if (best >= high) break;
        }
        return best;
    }
}
