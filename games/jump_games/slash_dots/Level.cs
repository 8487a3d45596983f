namespace Whale.Jumps.SlashDots;

/// <summary>What a level is like. All of it follows from its number.</summary>
public sealed class Level(int number)
{
    public const int maxLevel = 1200;

    /// <summary>How far out the ring reaches.</summary>
    public const float Radius = 10;

    /// <summary>How large fruits and thorns are at least, so that weak eyes see them, and where there is room.</summary>
    const float DotSize = 1.8f, LargestDot = 2.6f;

    /// <summary>So far from the middle the kitten's head is when it runs, and from which share of the radius on there are dots.</summary>
    const float WalkwayRadius = 5.5f;
    const float NearestFraction = 0.64f;

    /// <summary>From a thorn to a fruit: slow hands have to get out in time.</summary>
    const float ThornRoom = 3.2f;

    const int ThornsOfAClump = 5;

    /// <summary>How the ring turns. Each level has the next of these. None bounces, which nobody could foresee.</summary>
    static readonly Func<float, float>[] Eases =
    [
        Ease.Out, Ease.Linear, .. All(Ease.InSine), .. All(Ease.In), .. All(Ease.InCubic), .. All(Ease.InQuartic),
        .. All(Ease.InQuintic), .. All(Ease.InExponential), .. All(Ease.InCircle), Ease.InBack, Ease.InBack, Ease.InBack,
        .. All(Ease.InBack), .. All(Ease.In), Ease.Flash, .. All(t => Ease.Flash(Ease.In(t))), Ease.Out, Ease.Out,
    ];

    public int levelNumber => number;

    public int numberDotsOnCircle { get; } = number switch { 1 => 1, 2 => 2, < 12 => 5, _ => 10 + number % 35 };

    /// <summary>Seconds that one turn of the ring takes.</summary>
    public float rotateDelay { get; } = 20 - number % 10;

    public Func<float, float> rotateEaseType { get; } = Calm(Eases[number % Eases.Length]);

    /// <summary>What hangs in the ring. Thorns grow in clumps, and no fruit hangs right beside one or over another fruit.</summary>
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
            .Append(2 * (position.Length() - WalkwayRadius)).Append(LargestDot).Min();
    }

    /// <summary>Where there may be dots.</summary>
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

        // These stairs go around twice. Where the second round would lie on the first one, it comes between.
        float Shift(int i) => n % 8 == 0 && i >= n / 2 ? step : 0;
    }

    /// <summary>How many of the dots may not be touched. Failures in a row make them fewer.</summary>
    int DeadlyDots(int dots, int failures) => dots == 1 ? 0 : dots / (6 - number % 4 + failures) + 1;

    /// <param name="polarAt">An angle from straight down, clockwise, and a share of the radius.</param>
    static Vector2[] Lay(int count, Func<int, (float Angle, float Fraction)> polarAt) => [.. Enumerable.Range(0, count).Select(i =>
    {
        var (angle, fraction) = polarAt(i);
        return Angles.Direction(-90 - angle) * MathF.Max(fraction, NearestFraction) * Radius;
    })];

    /// <summary>The same curve, but never more than twice as steep as a straight one: strings and thorns would flicker past.</summary>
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
