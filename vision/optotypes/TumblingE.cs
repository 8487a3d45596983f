namespace Whale.Vision.Optotypes;

/// <summary>An E of five by five equal squares that is open to the top, the right, the bottom or the left.</summary>
static class TumblingE
{
    static readonly Art[] Turned = [.. Enumerable.Range(0, 4).Select(Draw)];

    /// <param name="side">Counted clockwise from the top.</param>
    public static Art OpenTo(int side) => Turned[side];

    static Art Draw(int side) => Art.Pixels(5, 5, (column, row) =>
    {
        var (x, y) = (column - 2, row - 2);
        for (var turn = 0; turn < side; turn++) (x, y) = (y, -x);
        return Math.Abs(x) == 2 || y == 2 || x == 0 && y >= 0 ? Color.Black : Color.Clear;
    });
}
