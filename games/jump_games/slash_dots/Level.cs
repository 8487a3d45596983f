namespace Whale.Jumps.SlashDots;

/// <summary>Generates the fruits, the thorns and the rotation of a level from its number, which starts at 1.</summary>
public sealed class Level(int number)
{
    public const int maxLevel = 1200;

    /// <summary>The fruits and thorns are within this distance of the middle of the melon. The kitten jumps this far.</summary>
    public const float RingRadius = 10;

    /// <summary>Smallest diameter of a fruit or thorn. It is large enough for children with poor eyesight.</summary>
    const float MinDotSize = 1.8f;

    /// <summary>Largest diameter of a fruit or thorn.</summary>
    const float MaxDotSize = 2.6f;

    /// <summary>Distance from the middle of the ring to the head of the kitten, which runs inside the ring.</summary>
    const float WalkwayRadius = 5.5f;

    /// <summary>Smallest distance of a fruit or thorn from the middle of the ring, as a fraction of the ring's radius.</summary>
    const float NearestFraction = 0.64f;

    /// <summary>Smallest distance between a thorn and a fruit, so that slow players can hit the fruit without touching the thorn.</summary>
    const float MinThornDistance = 3.2f;

    /// <summary>The thorns are in the smallest groups that leave room for this many fruits.</summary>
    const int EnoughFruits = 4;

    const int MaxThornsPerGroup = 5;

    /// <summary>
    /// Easing curves for the rotation of the ring, which the levels use in turn. Players couldn't predict a curve that bounces, so another
    /// curve is repeated in its place. The others keep their positions, which decide the levels that use them.
    /// </summary>
    static readonly Func<float, float>[] Eases =
    [
        Ease.Out, Ease.Linear,
        .. InOutAndBoth(Ease.InSine), .. InOutAndBoth(Ease.In), .. InOutAndBoth(Ease.InCubic), .. InOutAndBoth(Ease.InQuartic),
        .. InOutAndBoth(Ease.InQuintic), .. InOutAndBoth(Ease.InExponential), .. InOutAndBoth(Ease.InCircle),
        Ease.InBack, Ease.InBack, Ease.InBack, // in place of three curves that would bounce
        .. InOutAndBoth(Ease.InBack),
        .. InOutAndBoth(Ease.In), // in place of three curves that would bounce
        // These turn the ring, turn it halfway back, and turn it forwards again.
        Ease.ReachTwice, .. InOutAndBoth(t => Ease.ReachTwice(Ease.In(t))),
        Ease.Out, Ease.Out, // the first curve again, in place of two others
    ];

    public int levelNumber => number;

    /// <summary>Number of fruits and thorns before those that are too close to others are left out.</summary>
    public int numberDotsOnCircle { get; } = number switch
    {
        1 => 1,
        2 => 2,
        < 12 => 5,
        _ => 10 + number % 35,
    };

    /// <summary>A duration, not a pause: the ring takes this many seconds for one rotation.</summary>
    public float rotateDelay { get; } = 20 - number % 10;

    public Func<float, float> rotateEaseType { get; } = Calm(Eases[number % Eases.Length]);

    /// <summary>Returns the fruits and thorns of the ring. Thorns are in groups, at some distance from the fruits.</summary>
    /// <param name="failures">Number of failures in a row. After several failures, there are fewer thorns.</param>
    public List<Dot> Dots(Dice random, int failures)
    {
        var positions = new List<Vector2>();
        foreach (var position in Positions())
        {
            var overlaps = positions.Exists(other => Vector2.Distance(other, position) < MinDotSize);
            if (!overlaps) positions.Add(position);
        }
        // Sorted around the ring, so that neighbours in the list are neighbours in the ring.
        positions.Sort((first, second) => MathF.Atan2(first.Y, first.X).CompareTo(MathF.Atan2(second.Y, second.X)));

        var thornCount = ThornCount(positions.Count, failures);
        var firstIndex = random.Range(0, positions.Count);
        var minFruitCount = Math.Min(EnoughFruits, positions.Count - thornCount);
        // Tries small groups first. Large ones leave a long part of the ring without thorns, where a player needn't look before a jump.
        for (var thornsPerGroup = 1; thornsPerGroup < MaxThornsPerGroup; thornsPerGroup++)
        {
            var dots = DotsWithGroupsOf(thornsPerGroup);
            var fruitCount = dots.Count(dot => !dot.isBlack);
            if (fruitCount >= minFruitCount) return dots;
        }
        return DotsWithGroupsOf(MaxThornsPerGroup);

        List<Dot> DotsWithGroupsOf(int thornsPerGroup)
        {
            var thorns = ChooseThorns(positions, thornCount, firstIndex, thornsPerGroup);
            var usedPositions = positions.FindAll(position => thorns.Contains(position) || IsFarFrom(thorns, position));
            return usedPositions.ConvertAll(position =>
            {
                var maxSize = MaxSizeAt(position, usedPositions);
                return new Dot(position, maxSize, thorns.Contains(position));
            });
        }
    }

    static bool IsFarFrom(HashSet<Vector2> thorns, Vector2 position) =>
        thorns.All(thorn => Vector2.Distance(thorn, position) >= MinThornDistance);

    /// <summary>Chooses the positions of the thorns: groups of neighbours, spread evenly around the ring.</summary>
    /// <param name="firstIndex">Index of the position at which the first group begins.</param>
    static HashSet<Vector2> ChooseThorns(List<Vector2> positions, int thornCount, int firstIndex, int thornsPerGroup)
    {
        var groupCount = (thornCount + thornsPerGroup - 1) / thornsPerGroup;
        var thorns = new HashSet<Vector2>();
        // Each group gets its first thorn, then each group its second one, and so on.
        for (var i = 0; i < thornCount; i++)
        {
            var group = i % groupCount;
            var indexInGroup = i / groupCount;
            var groupStart = firstIndex + group * positions.Count / groupCount;
            thorns.Add(positions[(groupStart + indexInGroup) % positions.Count]);
        }
        return thorns;
    }

    int ThornCount(int dotCount, int failures)
    {
        if (dotCount == 1) return 0;
        var dotsPerThorn = 6 - number % 4 + failures;
        return dotCount / dotsPerThorn + 1;
    }

    /// <summary>Returns the largest diameter at which a fruit or thorn touches neither another one nor the running kitten.</summary>
    static float MaxSizeAt(Vector2 position, List<Vector2> positions)
    {
        var distanceToWalkway = position.Length() - WalkwayRadius;
        var size = MathF.Min(MaxDotSize, 2 * distanceToWalkway);
        foreach (var other in positions)
        {
            if (other == position) continue;
            // Two dots with this diameter just touch.
            var distance = Vector2.Distance(other, position);
            size = MathF.Min(size, distance);
        }
        return size;
    }

    /// <summary>Returns the possible positions of fruits and thorns. Some may overlap.</summary>
    Vector2[] Positions()
    {
        var count = numberDotsOnCircle;
        // Angles between neighbours if the dots go once around the ring, and if they go around twice.
        var step = 360f / count;
        var doubleStep = 720f / count;
        var pattern = number % 6;
        var hasThreeCircles = pattern == 1;
        return pattern switch
        {
            0 => Lay(count, Circle),
            1 => Lay(count, ThreeCircles),
            2 => Lay(count, Spiral),
            3 => Lay(count, Waves),
            4 => Lay(count + count % 2, Pairs), // an even number
            _ => Lay(count, SlantedRows),
        };

        // Each pattern returns the angle and the distance from the centre, as described at Lay. If a dot is too close to the centre, Lay
        // moves it further out.
        (float, float) Circle(int i) => (i * step, Zigzag(i));
        (float, float) Spiral(int i) => (i * step, (100 - i) / 100f);
        (float, float) Pairs(int i) => (i / 2 * doubleStep, i % 2 == 0 ? 1 : 0.7f);

        (float, float) ThreeCircles(int i)
        {
            // The circles are at 3/3, 3/5 and 3/4 of the radius.
            var divisor = (i % 3) switch { 0 => 3, 1 => 5, _ => 4 };
            return (i * step, Zigzag(i) * 3 / divisor);
        }

        (float, float) Waves(int i)
        {
            // Each wave has six dots, which lead in three steps from 5/6 of the radius to 5/9, and in three steps out again.
            var stepsInwards = 3 - Math.Abs(i % 6 - 3);
            return (i * step, 5f / (6 + stepsInwards));
        }

        (float, float) SlantedRows(int i)
        {
            // The rows go twice around the ring. Each row slants, because each dot is closer to the centre and further around the ring than
            // the one before.
            const int dotsPerRow = 4;
            var indexInRow = i % dotsPerRow;
            var slantAngle = 20 * indexInRow;
            var fraction = 1 - 0.15f * indexInRow;
            // If the first time around ends with a whole row, the second time would put its dots on the first ones. So it is shifted.
            var hasWholeRows = count % (2 * dotsPerRow) == 0;
            var isSecondTime = i >= count / 2;
            var shift = hasWholeRows && isSecondTime ? step : 0;
            return (slantAngle + i * doubleStep + shift, fraction);
        }

        // In every fifth level, every second fruit or thorn is closer to the centre. In three circles, all of them are a little closer
        // still.
        float Zigzag(int i)
        {
            if (number % 5 != 4) return 1;
            var fraction = i % 2 == 0 ? 0.8f : 1;
            return hasThreeCircles ? fraction - 0.1f : fraction;
        }
    }

    /// <param name="polarAt">
    /// Returns the angle of a fruit or thorn, clockwise from straight down, and its distance from the centre as a fraction of the radius.
    /// </param>
    static Vector2[] Lay(int count, Func<int, (float Angle, float Fraction)> polarAt)
    {
        var positions = new Vector2[count];
        for (var i = 0; i < count; i++)
        {
            var (angle, fraction) = polarAt(i);
            positions[i] = Angles.Direction(-90 - angle) * MathF.Max(fraction, NearestFraction) * RingRadius;
        }
        return positions;
    }

    /// <summary>Limits the steepness of an easing curve, so that the ring never rotates fast enough to flicker.</summary>
    static Func<float, float> Calm(Func<float, float> curve)
    {
        const int steps = 100;
        const float maxSteepness = 2;
        var steepness = 0f;
        for (var i = 0; i < steps; i++)
        {
            var rise = curve((i + 1f) / steps) - curve((float)i / steps);
            steepness = MathF.Max(steepness, MathF.Abs(rise) * steps);
        }

        if (steepness <= maxSteepness) return curve;

        // Blends the curve with a straight line, whose steepness is 1, so that the result is as steep as allowed.
        var curveFraction = (maxSteepness - 1) / (steepness - 1);
        return t => float.Lerp(t, curve(t), curveFraction);
    }

    /// <summary>Returns a curve that starts slowly, one that ends slowly, and one that does both.</summary>
    static Func<float, float>[] InOutAndBoth(Func<float, float> curve) => [curve, Ease.ToEaseOut(curve), Ease.ToEaseInOut(curve)];
}
