namespace Whale.Jumps.SlashDots;

/// <summary>Generates the fruits, the thorns and the rotation of a level from its number.</summary>
public sealed class Level(int number)
{
    public const int maxLevel = 1200;

    /// <summary>Radius of the ring.</summary>
    public const float Radius = 10;

    /// <summary>Smallest size of a fruit or thorn. It is large enough for children with poor eyesight.</summary>
    const float DotSize = 1.8f;

    /// <summary>Largest size of a fruit or thorn.</summary>
    const float MaxDot = 2.6f;

    /// <summary>Distance from the middle of the ring to the head of the kitten, which runs inside the ring.</summary>
    const float WalkwayRadius = 5.5f;

    /// <summary>Smallest distance of a fruit or thorn from the middle of the ring, as a fraction of the ring's radius.</summary>
    const float NearestFraction = 0.64f;

    /// <summary>Smallest distance between a thorn and a fruit, so that slow players can hit the fruit without touching the thorn.</summary>
    const float ThornRoom = 3.2f;

    const int ThornsOfAClump = 5;

    /// <summary>
    /// Easing curves for the rotation of the ring, in the order of the levels. None of them bounces, because players couldn't predict that.
    /// </summary>
    static readonly Func<float, float>[] Eases =
    [
        Ease.Out, Ease.Linear, .. All(Ease.InSine), .. All(Ease.In), .. All(Ease.InCubic), .. All(Ease.InQuartic),
        .. All(Ease.InQuintic), .. All(Ease.InExponential), .. All(Ease.InCircle), Ease.InBack, Ease.InBack, Ease.InBack,
        .. All(Ease.InBack), .. All(Ease.In), Ease.Flash, .. All(t => Ease.Flash(Ease.In(t))), Ease.Out, Ease.Out,
    ];

    public int levelNumber => number;

    public int numberDotsOnCircle { get; } = number switch { 1 => 1, 2 => 2, < 12 => 5, _ => 10 + number % 35 };

    /// <summary>Seconds that the ring takes for one rotation.</summary>
    public float rotateDelay { get; } = 20 - number % 10;

    public Func<float, float> rotateEaseType { get; } = Calm(Eases[number % Eases.Length]);

    /// <summary>Returns the fruits and thorns of the ring. Thorns are in groups, at some distance from the fruits.</summary>
    public List<Dot> Dots(Dice random, int failures)
    {
        var positions = new List<Vector2>();
        foreach (var position in Positions())
            if (positions.TrueForAll(other => Vector2.Distance(other, position) >= DotSize)) positions.Add(position);
        positions.Sort((point, other) => MathF.Atan2(point.Y, point.X).CompareTo(MathF.Atan2(other.Y, other.X)));

        var deadly = DeadlyDots(positions.Count, failures);
        var clumps = (deadly + ThornsOfAClump - 1) / ThornsOfAClump;
        var first = random.Range(0, positions.Count);
        var thorns = Enumerable.Range(0, deadly).Select(i => positions[(first + i % clumps * positions.Count / clumps + i / clumps) % positions.Count]).ToHashSet();
        positions.RemoveAll(position => !thorns.Contains(position) && thorns.Any(thorn => Vector2.Distance(thorn, position) < ThornRoom));
        return positions.ConvertAll(position => new Dot(position, Room(position), thorns.Contains(position)));

        float Room(Vector2 position) => positions.Where(other => other != position).Select(other => Vector2.Distance(other, position))
            .Append(2 * (position.Length() - WalkwayRadius)).Append(MaxDot).Min();
    }

    /// <summary>Returns the possible positions of fruits and thorns. Some may overlap.</summary>
    Vector2[] Positions()
    {
        var n = numberDotsOnCircle;
        var (step, twoSteps) = (360f / n, 720f / n);
        return (number % 6) switch
        {
            0 => Lay(n, i => (i * step, Wave(i))),
            1 => Lay(n, i => (i * step, Wave(i) * 3 / (3 + 2 * i % 3))),
            2 => Lay(n, i => (i * step, (100 - i) / 100f)),
            3 => Lay(n, i => (i * step, 5f / (9 - Math.Abs(i % 6 - 3)))),
            4 => Lay(n + n % 2, i => (i / 2 * twoSteps, i % 2 == 0 ? 1 : 0.7f)),
            _ => Lay(n, i => (20 * (i % 4) + i * twoSteps + Shift(i), 1 - 0.15f * (i % 4))),
        };

        float Wave(int i) => number % 5 == 4 ? (i % 2 == 0 ? 0.8f : 1) - number % 2 * 0.1f : 1;

        // Rotates the second half of the spiral a little, so that it doesn't overlap the first half.
        float Shift(int i) => n % 8 == 0 && i >= n / 2 ? step : 0;
    }

    /// <summary>Returns the number of thorns. After several failures in a row, there are fewer.</summary>
    int DeadlyDots(int dots, int failures) => dots == 1 ? 0 : dots / (6 - number % 4 + failures) + 1;

    /// <param name="polarAt">
    /// Returns the angle of a fruit or thorn, clockwise from straight down, and its distance from the centre as a fraction of the radius.
    /// </param>
    static Vector2[] Lay(int count, Func<int, (float Angle, float Fraction)> polarAt) => [.. Enumerable.Range(0, count).Select(i =>
    {
        var (angle, fraction) = polarAt(i);
        return Angles.Direction(-90 - angle) * MathF.Max(fraction, NearestFraction) * Radius;
    })];

    /// <summary>Limits the steepness of an easing curve, so that the ring never rotates fast enough to flicker.</summary>
    static Func<float, float> Calm(Func<float, float> curve)
    {
        const int steps = 100;
        const float steepest = 2;
        var steepness = Enumerable.Range(0, steps).Max(i => MathF.Abs(curve((i + 1f) / steps) - curve((float)i / steps)) * steps);
        var fraction = (steepest - 1) / (MathF.Max(steepest, steepness) - 1);
        return t => float.Lerp(t, curve(t), fraction);
    }

    static Func<float, float>[] All(Func<float, float> curve) => [curve, Ease.Reversed(curve), Ease.Both(curve)];
}
