namespace Whale.Tests;

/// <summary>
/// Counts the flashes all over the window. They are a danger where more than a quarter of a field flashes that an eye sees within ten
/// degrees.
/// </summary>
sealed class Flicker
{
    /// <summary>Places from top to bottom, and along a field, as a child sees it who sits half a metre before 24 inches.</summary>
    const int Rows = 27, Field = 8;

    readonly Dictionary<(int X, int Y), Flashes> places = [];

    /// <summary>The largest share of a field that flashes too often at this time.</summary>
    public float Share { get; private set; }

    /// <summary>The largest share until now.</summary>
    public float Most { get; private set; }

    public void See(Photo photo, double now)
    {
        var gap = photo.Height / Rows;
        var columns = photo.Width / gap;
        var flashing = new int[columns + 1, Rows + 1]; // how many above and to the left
        for (var x = 0; x < columns; x++)
        {
            for (var y = 0; y < Rows; y++)
            {
                if (!places.TryGetValue((x, y), out var place)) places[(x, y)] = place = new();
                place.See(photo[x * gap + gap / 2, y * gap + gap / 2], now);
                flashing[x + 1, y + 1] = flashing[x, y + 1] + flashing[x + 1, y] - flashing[x, y] + (place.Now > 3 ? 1 : 0);
            }
        }
        Share = 0;
        for (var x = Field; x <= columns; x++)
        {
            for (var y = Field; y <= Rows; y++)
            {
                var count = flashing[x, y] - flashing[x - Field, y] - flashing[x, y - Field] + flashing[x - Field, y - Field];
                Share = MathF.Max(Share, count / (float)(Field * Field));
            }
        }
        Most = MathF.Max(Most, Share);
    }
}
