namespace Whale.SportsBoard.FiveInARow;

/// <summary>
/// The stones on the board. The arrays include an empty rim, so that loops over neighbouring intersections stay inside the arrays. A "spot"
/// is an array index, and so an intersection of the board's lines or a point of the rim.
/// </summary>
public sealed class BoardState
{
    public const int BOARD_SIZE = 13;
    public const int WIN_COUNT = 5;

    /// <summary>Width of the rim. <see cref="stonesNearby"/> counts stones up to this distance.</summary>
    const int RimWidth = 2;

    /// <summary>Width of the board with its rim, and so the index offset to the next intersection above.</summary>
    const int Stride = BOARD_SIZE + RimWidth * 2;

    /// <summary>Value of a row of five or more stones.</summary>
    const int FiveWorth = 1_000_000;

    /// <summary>Values of rows of up to four stones, indexed by their length and their number of free ends.</summary>
    static readonly int[][] RowWorth = [[0, 0, 0], [0, 10, 10], [0, 200, 1000], [0, 1500, 8000], [0, 30_000, 100_000]];

    /// <summary>Index offsets to the next intersection in four directions: right, up, and along both diagonals.</summary>
    static readonly int[] Directions = [1, Stride, Stride + 1, 1 - Stride];

    // Each of these arrays is computed from the ones above it, so their order matters.
    static readonly int[] AllSpots = [.. Enumerable.Range(0, Stride * Stride)];
    static readonly bool[] IsOnBoard = Array.ConvertAll(AllSpots, spot => IsInside(spot % Stride - RimWidth, spot / Stride - RimWidth));
    static readonly int[] SpotsFromCentre = [.. AllSpots.Where(spot => IsOnBoard[spot]).OrderBy(DistanceToCentre)];

    readonly Player[] stones = new Player[Stride * Stride];

    /// <summary>For each intersection, the number of stones that are at most two lines away.</summary>
    readonly int[] stonesNearby = new int[Stride * Stride];

    int blackWorth;
    int whiteWorth;

    public BoardState() { }

    public BoardState(BoardState other)
    {
        blackWorth = other.blackWorth;
        whiteWorth = other.whiteWorth;
        other.stones.CopyTo(stones, 0);
        other.stonesNearby.CopyTo(stonesNearby, 0);
    }

    // ---- Intersections of the board's lines ----

    /// <summary>
    /// Returns the array index for the board coordinates x and y. The lower left corner of the board is at x = 0 and y = 0.
    /// </summary>
    public static int SpotAt(int x, int y) => (y + RimWidth) * Stride + x + RimWidth;

    /// <summary>
    /// Returns the intersection nearest to a position, or null if the position is outside the board. The middle of the board is (0, 0), and
    /// its lines are one unit apart.
    /// </summary>
    public static int? SpotNear(Vector2 position)
    {
        var x = (int)MathF.Round(position.X) + BOARD_SIZE / 2;
        var y = (int)MathF.Round(position.Y) + BOARD_SIZE / 2;
        return IsInside(x, y) ? SpotAt(x, y) : null;
    }

    public static Vector2 PositionOf(int spot) => new(spot % Stride - Stride / 2, spot / Stride - Stride / 2);

    public static int DistanceToCentre(int spot) =>
        Math.Abs(spot % Stride - Stride / 2) + Math.Abs(spot / Stride - Stride / 2);

    static bool IsInside(int x, int y) => x is >= 0 and < BOARD_SIZE && y is >= 0 and < BOARD_SIZE;

    // ---- Stones ----

    public bool IsFree(int spot) => IsOnBoard[spot] && stones[spot] == Player.None;
    public bool IsFull => !SpotsFromCentre.Any(IsFree);

    /// <summary>The free intersections near a stone, in order of their distance from the middle of the board.</summary>
    public IEnumerable<int> Candidates => SpotsFromCentre.Where(spot => stonesNearby[spot] > 0 && IsFree(spot));

    public void Place(int spot, Player player)
    {
        UpdateCounts(spot, player, change: 1);
        stones[spot] = player;
    }

    public void Remove(int spot)
    {
        var player = stones[spot];
        stones[spot] = Player.None;
        UpdateCounts(spot, player, change: -1);
    }

    /// <summary>
    /// Updates the values of the rows and <see cref="stonesNearby"/> for a stone that is added or removed. Call this method while the
    /// intersection is free, because <see cref="Gain"/> and <see cref="Harm"/> calculate what a stone there changes.
    /// </summary>
    /// <param name="change">1 for a new stone, -1 for a removed one.</param>
    void UpdateCounts(int spot, Player player, int change)
    {
        for (var up = -RimWidth; up <= RimWidth; up++)
        {
            for (var right = -RimWidth; right <= RimWidth; right++)
                stonesNearby[spot + up * Stride + right] += change;
        }

        var gain = change * Gain(spot, player);
        var harm = change * Harm(spot, Other(player));
        if (player == Player.Black)
        {
            blackWorth += gain;
            whiteWorth -= harm;
        }
        else
        {
            whiteWorth += gain;
            blackWorth -= harm;
        }
    }

    public static Player Other(Player player) => player == Player.Black ? Player.White : Player.Black;

    // ---- Rows ----

    /// <summary>Returns the total value of a player's rows.</summary>
    public int Worth(Player player) => player == Player.Black ? blackWorth : whiteWorth;

    public bool CompletesFive(int spot, Player player)
    {
        foreach (var direction in Directions)
        {
            var length = Row(spot, -direction, player).Length + 1 + Row(spot, direction, player).Length;
            if (length >= WIN_COUNT) return true;
        }
        return false;
    }

    /// <summary>Returns the stones of a row of five or more that includes the given stone, or an empty sequence.</summary>
    public IEnumerable<int> FiveThrough(int spot)
    {
        var player = stones[spot];
        foreach (var direction in Directions)
        {
            var stonesBefore = Row(spot, -direction, player).Length;
            var stonesAfter = Row(spot, direction, player).Length;
            var length = stonesBefore + 1 + stonesAfter;
            if (length >= WIN_COUNT)
                return Enumerable.Range(-stonesBefore, length).Select(step => spot + step * direction);
        }
        return [];
    }

    /// <summary>Returns how much value a player's rows would gain from a stone on a free intersection.</summary>
    public int Gain(int spot, Player player)
    {
        var gain = 0;
        foreach (var direction in Directions)
        {
            // The stone joins the rows on both sides of it, which had a free end here.
            var before = Row(spot, -direction, player);
            var after = Row(spot, direction, player);
            gain += WorthOfRow(before.Length + 1 + after.Length, before.FreeEnds + after.FreeEnds);
            gain -= WorthOfRow(before.Length, before.FreeEnds + 1);
            gain -= WorthOfRow(after.Length, after.FreeEnds + 1);
        }
        return gain;
    }

    /// <summary>Returns how much less a player's rows of stones are worth if the opponent blocks them at the given intersection.</summary>
    int Harm(int spot, Player player)
    {
        var harm = 0;
        foreach (var direction in Directions)
            harm += HarmToRow(Row(spot, -direction, player)) + HarmToRow(Row(spot, direction, player));
        return harm;

        static int HarmToRow((int Length, int FreeEnds) row) =>
            WorthOfRow(row.Length, row.FreeEnds + 1) - WorthOfRow(row.Length, row.FreeEnds);
    }

    static int WorthOfRow(int length, int freeEnds) => length < WIN_COUNT ? RowWorth[length][freeEnds] : FiveWorth;

    /// <summary>
    /// Returns the length of the player's row that begins beside an intersection and leads away from it. <c>FreeEnds</c> is 1 if the far
    /// end is free. The near end is the intersection itself, which the caller takes into account.
    /// </summary>
    (int Length, int FreeEnds) Row(int spot, int direction, Player player)
    {
        var length = 0;
        var end = spot + direction;
        while (stones[end] == player)
        {
            length++;
            end += direction;
        }
        return (length, IsFree(end) ? 1 : 0);
    }
}
