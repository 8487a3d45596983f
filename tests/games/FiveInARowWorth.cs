using Whale.SportsBoard.FiveInARow;

namespace Whale.Tests.Games;

/// <summary>
/// Calculates the value of a board for a player by looking at each row of stones. The game itself only updates the value with each move.
/// </summary>
static class FiveInARowWorth
{
    /// <param name="stones">All stones on the board.</param>
    public static int Calculate(Dictionary<(int X, int Y), Player> stones, Player player)
    {
        (int X, int Y)[] directions = [(1, 0), (0, 1), (1, 1), (1, -1)];
        var worth = 0;
        foreach (var (x, y) in stones.Keys)
        {
            foreach (var (stepX, stepY) in directions)
            {
                var isStartOfRow = PlayerAt(x, y) == player && PlayerAt(x - stepX, y - stepY) != player;
                if (!isStartOfRow) continue;

                var length = 1;
                while (PlayerAt(x + stepX * length, y + stepY * length) == player) length++;
                var isStartFree = PlayerAt(x - stepX, y - stepY) == Player.None;
                var isEndFree = PlayerAt(x + stepX * length, y + stepY * length) == Player.None;
                var freeEnds = (isStartFree ? 1 : 0) + (isEndFree ? 1 : 0);
                worth += WorthOfRow(length, freeEnds);
            }
        }
        return worth;

        // Returns whose stone is here, or null outside the board.
        Player? PlayerAt(int x, int y)
        {
            var isOutside = x is < 0 or > 12 || y is < 0 or > 12;
            return isOutside ? null : stones.GetValueOrDefault((x, y));
        }
    }

    static int WorthOfRow(int length, int freeEnds) => (length, freeEnds) switch
    {
        ( >= 5, _) => 1_000_000,
        (_, 0) => 0,
        (4, 1) => 30_000,
        (4, 2) => 100_000,
        (3, 1) => 1500,
        (3, 2) => 8000,
        (2, 1) => 200,
        (2, 2) => 1000,
        _ => 10,
    };
}
