namespace Whale.Engine;

/// <summary>
/// The world's random number generator. A seed gives the same numbers on any version of .NET, so that puzzles always generate the same
/// levels. The algorithm is Knuth's subtractive method, which <see cref="System.Random"/> used when the seeds were chosen.
/// </summary>
public sealed class Dice
{
    const int Limit = int.MaxValue;

    /// <summary>Knuth's method begins with these digits of the golden ratio.</summary>
    const int GoldenRatioDigits = 161803398;

    /// <summary>The last 55 random numbers, each at least 0 and less than <see cref="Limit"/>.</summary>
    readonly int[] numbers = new int[55];

    int nextIndex;

    public Dice(int seed)
    {
        // Math.Abs fails for the smallest int, so this seed counts as the next one.
        var positiveSeed = Math.Abs(Math.Max(seed, -Limit));

        // Fills the list with differences, like a Fibonacci sequence backwards. They are stored in an order that mixes them.
        var number = GoldenRatioDigits - positiveSeed;
        var following = 1;
        numbers[^1] = number;
        for (var i = 1; i < numbers.Length; i++)
        {
            // Reaches each index except the last one exactly once, because 21 and 55 have no common divisor.
            var mixedIndex = 21 * i % numbers.Length - 1;
            numbers[mixedIndex] = following;
            var difference = Difference(number, following);
            number = following;
            following = difference;
        }

        // The first numbers aren't random enough, so they are dropped. System.Random used another distance for them than for the rest.
        for (var i = 0; i < 4 * numbers.Length; i++) Draw(distance: 31);
    }

    /// <summary>Calculates the next random number from two stored numbers.</summary>
    /// <param name="distance">Number of positions between the two stored numbers.</param>
    int Draw(int distance)
    {
        ref var number = ref numbers[nextIndex];
        number = Difference(number, numbers[(nextIndex + distance) % numbers.Length]);
        nextIndex = (nextIndex + 1) % numbers.Length;
        return number;
    }

    /// <summary>Returns the difference of two numbers. If it is negative, adds <see cref="Limit"/>.</summary>
    static int Difference(int a, int b)
    {
        var difference = a - b;
        return difference < 0 ? difference + Limit : difference;
    }

    /// <summary>Returns a random number from 0 (inclusive) to 1 (exclusive).</summary>
    double Fraction() => Draw(distance: 21) * (1.0 / Limit);

    /// <summary>Returns a random whole number from <paramref name="from"/> (inclusive) to <paramref name="below"/> (exclusive).</summary>
    public int Range(int from, int below)
    {
        if (below <= from) return from;
        var count = (long)below - from;
        return from + (int)(Fraction() * count);
    }

    /// <summary>Returns a random number from the lower to the upper bound, both included.</summary>
    public float Range(float from, float to)
    {
        // A float can hold every whole number below this one.
        const int count = 1 << 24;
        var fraction = Range(0, count) / (float)(count - 1);
        return from + (to - from) * fraction;
    }

    /// <summary>Returns a normally distributed number with a mean of 0 and this standard deviation.</summary>
    public float Normal(float deviation)
    {
        // The Box-Muller transform. Its first random number must not be 0, because 0 has no logarithm.
        var radius = MathF.Sqrt(-2 * MathF.Log(Range(from: 0.0001f, to: 1)));
        var angle = MathF.Tau * Range(from: 0f, to: 1f);
        return deviation * radius * MathF.Sin(angle);
    }

    public bool Chance(float likelihood) => Fraction() < likelihood;

    public T Pick<T>(IReadOnlyList<T> items) => items[Range(0, items.Count)];

    /// <summary>
    /// Returns a pseudorandom number from 0 to 1 that depends only on the coordinates. Use it for scenery that has to look the same when
    /// the player comes back.
    /// </summary>
    // The usual hash function of shaders. The large factor leaves only the last digits of the sine, which look random.
    public static float Hash(float x, float y) => MathF.Abs(MathF.Sin(x * 12.9898f + y * 78.233f + 1) * 43758.547f) % 1;

    public void Shuffle<T>(IList<T> items)
    {
        for (var i = items.Count - 1; i > 0; i--)
        {
            var j = Range(0, i + 1);
            (items[i], items[j]) = (items[j], items[i]);
        }
    }

    /// <summary>
    /// Returns random positions in an area, at least <paramref name="gap"/> apart from each other. If there isn't enough room, they are
    /// closer together.
    /// </summary>
    public Vector2[] Scatter(int count, Rect area, float gap)
    {
        const int maxAttempts = 50;
        var positions = new Vector2[count];
        for (var i = 0; i < count; i++)
        {
            var earlierPositions = positions.AsSpan(0, i);
            // Keeps the attempt that is farthest from the other positions.
            var widestGap = -1f;
            for (var attempt = 0; attempt < maxAttempts && widestGap < gap; attempt++)
            {
                var position = new Vector2(Range(area.Min.X, area.Max.X), Range(area.Min.Y, area.Max.Y));
                var nearestDistance = NearestDistance(position, earlierPositions);
                if (nearestDistance <= widestGap) continue;
                positions[i] = position;
                widestGap = nearestDistance;
            }
        }
        return positions;
    }

    static float NearestDistance(Vector2 position, ReadOnlySpan<Vector2> others)
    {
        var nearest = float.PositiveInfinity;
        foreach (var other in others) nearest = MathF.Min(nearest, Vector2.Distance(position, other));
        return nearest;
    }

    public Vector2 InCircle()
    {
        while (true)
        {
            var point = new Vector2(Range(-1f, 1f), Range(-1f, 1f));
            if (point.LengthSquared() <= 1) return point;
        }
    }

    public Vector3 InSphere()
    {
        while (true)
        {
            var point = new Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f));
            if (point.LengthSquared() <= 1) return point;
        }
    }
}
