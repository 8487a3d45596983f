namespace Whale.SportsBoard.FiveInARow;

/// <summary>
/// The stones on the board. The arrays include an empty rim, so that loops over neighbouring intersections stay inside the arrays.
/// </summary>
public sealed class Position
{
    public const int BOARD_SIZE = 13;
    public const int WIN_COUNT = 5;
    const int Rim = 2;
    const int Up = BOARD_SIZE + Rim * 2;

    /// <summary>Value of a row of five or more stones.</summary>
    const int FiveWorth = 1_000_000;

    /// <summary>Values of rows of up to four stones, indexed by their length and their number of free ends.</summary>
    static readonly int[][] RowWorth = [[0, 0, 0], [0, 10, 10], [0, 200, 1000], [0, 1500, 8000], [0, 30_000, 100_000]];

    /// <summary>Index offsets to the next intersection in four directions: right, up, and along both diagonals.</summary>
    static readonly int[] Directions = [1, Up, Up + 1, 1 - Up];

    static readonly bool[] IsOnBoard = [.. Enumerable.Range(0, Up * Up).Select(spot => IsInside(spot % Up - Rim, spot / Up - Rim))];
    static readonly int[] FromCentre = [.. Enumerable.Range(0, Up * Up).Where(spot => IsOnBoard[spot]).OrderBy(DistanceToCentre)];

    readonly Player[] stones = new Player[Up * Up];

    /// <summary>For each intersection, the number of stones that are at most two lines away.</summary>
    readonly int[] stonesNearby = new int[Up * Up];

    int blackWorth, whiteWorth;

    public Position() { }

    public Position(Position other)
    {
        (blackWorth, whiteWorth) = (other.blackWorth, other.whiteWorth);
        other.stones.CopyTo(stones, 0);
        other.stonesNearby.CopyTo(stonesNearby, 0);
    }

    // ---- Intersections of the board's lines ----

    /// <summary>
    /// Returns the array index for the board coordinates x and y. The lower left corner of the board is at x = 0 and y = 0.
    /// </summary>
    public static int SpotAt(int x, int y) => (y + Rim) * Up + x + Rim;

    /// <summary>
    /// Returns the intersection nearest to a position, or null if the position is outside the board. The middle of the board is (0, 0), and
    /// its lines are one unit apart.
    /// </summary>
    public static int? SpotNear(Vector2 position)
    {
        var (x, y) = ((int)MathF.Round(position.X) + BOARD_SIZE / 2, (int)MathF.Round(position.Y) + BOARD_SIZE / 2);
        return IsInside(x, y) ? SpotAt(x, y) : null;
    }

    public static Vector2 PositionOf(int spot) => new(spot % Up - Up / 2, spot / Up - Up / 2);
    public static int DistanceToCentre(int spot) => Math.Abs(spot % Up - Up / 2) + Math.Abs(spot / Up - Up / 2);
    static bool IsInside(int x, int y) => x is >= 0 and < BOARD_SIZE && y is >= 0 and < BOARD_SIZE;

    // ---- Stones ----

    public bool IsFree(int spot) => IsOnBoard[spot] && stones[spot] == Player.None;
    public bool IsFull => !FromCentre.Any(IsFree);

    /// <summary>The free intersections near a stone, in order of their distance from the middle of the board.</summary>
    public IEnumerable<int> Candidates => FromCentre.Where(spot => stonesNearby[spot] > 0 && IsFree(spot));

    public void Place(int spot, Player player)
    {
        Count(spot, player, 1);
        stones[spot] = player;
    }

    public void Remove(int spot)
    {
        var player = stones[spot];
        stones[spot] = Player.None;
        Count(spot, player, -1);
    }

    /// <summary>
    /// Updates the values of the rows. Call this method with 1 before a stone is added, or with -1 after a stone has been removed.
    /// </summary>
    void Count(int spot, Player player, int change)
    {
        for (var up = -Rim; up <= Rim; up++)
            for (var right = -Rim; right <= Rim; right++) stonesNearby[spot + up * Up + right] += change;
        WorthOf(player) += change * Gain(spot, player);
        WorthOf(Other(player)) -= change * Harm(spot, Other(player));
    }

    public static Player Other(Player player) => (Player)(-(int)player);

    // ---- Rows ----

    /// <summary>Returns the total value of a player's rows.</summary>
    public int Worth(Player player) => WorthOf(player);

    ref int WorthOf(Player player) => ref player == Player.Black ? ref blackWorth : ref whiteWorth;

    public bool CompletesFive(int spot, Player player)
    {
        foreach (var direction in Directions)
            if (Row(spot, -direction, player).Length + 1 + Row(spot, direction, player).Length >= WIN_COUNT) return true;
        return false;
    }

    /// <summary>Returns the stones of a row of five or more that includes the given stone, or an empty sequence.</summary>
    public IEnumerable<int> FiveThrough(int spot)
    {
        var player = stones[spot];
        foreach (var direction in Directions)
        {
            var (before, after) = (Row(spot, -direction, player).Length, Row(spot, direction, player).Length);
            if (before + 1 + after >= WIN_COUNT) return Enumerable.Range(-before, before + 1 + after).Select(step => spot + step * direction);
        }
        return [];
    }

    /// <summary>Returns how much value a player's rows would gain from a stone on a free intersection.</summary>
    public int Gain(int spot, Player player)
    {
        var gain = 0;
        foreach (var direction in Directions)
        {
            var (before, after) = (Row(spot, -direction, player), Row(spot, direction, player));
            gain += WorthOfRow(before.Length + 1 + after.Length, before.FreeEnds + after.FreeEnds)
                - WorthOfRow(before.Length, before.FreeEnds + 1) - WorthOfRow(after.Length, after.FreeEnds + 1);
        }
        return gain;
    }

    /// <summary>Returns how much less a player's rows of stones are worth if the opponent blocks them at the given intersection.</summary>
    int Harm(int spot, Player player)
    {
        var harm = 0;
        foreach (var direction in Directions)
            foreach (var row in (ReadOnlySpan<(int Length, int FreeEnds)>)[Row(spot, -direction, player), Row(spot, direction, player)])
                harm += WorthOfRow(row.Length, row.FreeEnds + 1) - WorthOfRow(row.Length, row.FreeEnds);
        return harm;
    }

    static int WorthOfRow(int length, int freeEnds) => length < WIN_COUNT ? RowWorth[length][freeEnds] : FiveWorth;

    (int Length, int FreeEnds) Row(int spot, int direction, Player player)
    {
        var length = 0;
        for (spot += direction; stones[spot] == player; spot += direction) length++;
        return (length, IsFree(spot) ? 1 : 0);
    }
}
