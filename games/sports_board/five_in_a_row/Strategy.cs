namespace Whale.SportsBoard.FiveInARow;

/// <summary>Chooses the moves of the computer. The higher the level, the less it overlooks and the further it looks ahead.</summary>
public sealed class Strategy(Position position, int level, Dice dice)
{
    /// <summary>How many moves it thinks through at each step.</summary>
    const int SearchWidth = 12;

    /// <summary>Moves that it looks ahead. With three it would play worse, since the last word would always be its own.</summary>
    const int Depth = 2;

    const int Win = 10_000_000;

    /// <summary>By how much it misjudges a move on the lower levels.</summary>
    const int Noise = 2000;

    /// <summary>
    /// Among how many of the best moves chance decides, on average, on each of the lower levels. The steps are small, so that a child
    /// who wins one level has a chance on the next. On higher ones it looks ahead.
    /// </summary>
    static readonly float[] Choices = [5, 4, 3.3f, 2.9f, 2.6f, 2.5f, 2.2f, 1.8f, 1.4f, 1];

    public int BestMove()
    {
        int[] candidates = [.. position.Candidates.OrderBy(Position.DistanceToCentre).ThenBy(_ => dice.Range(0, 1f))];
        if (FindFive(candidates, Player.White) is { } win) return win;
        if (SeesThreat() && FindFive(candidates, Player.Black) is { } threat) return threat;
        return level <= Choices.Length ? ChooseLoosely(candidates) : Search(candidates);
    }

    /// <summary>From level 6 on it never overlooks that the child can win.</summary>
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

    /// <summary>What a move is worth at first sight: for its own rows, against those of the child, and for its place.</summary>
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

    /// <summary>What a move leads to, seen by the side that makes it, when both sides go on as well as they can.</summary>
    /// <param name="low">What this side can have anyway, so that less needn't be told apart.</param>
    /// <param name="high">What the other side won't let it pass.</param>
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
        if (moves.Length == 0) return position.Worth(player) * 3 / 2 - position.Worth(Position.Other(player)); // its rows grow first
        var best = -Win;
        foreach (var spot in moves)
        {
            best = Math.Max(best, WorthOfMove(spot, player, depth, Math.Max(low, best), high));
            if (best >= high) break;
        }
        return best;
    }
}
