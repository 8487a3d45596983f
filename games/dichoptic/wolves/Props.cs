namespace Whale.Dichoptic.Wolves;

static class Props
{
    /// <summary>Height of a sheep, as a fraction of its width.</summary>
    public const float SheepHeight = 0.84f;

    /// <summary>A sheep that faces right, with room for stripes on its wool.</summary>
    public static readonly Art Sheep = Art.Svg(100, 84, """
        <g fill="#4A4658"><rect x="22" y="60" width="8" height="23" rx="4"/><rect x="33" y="62" width="8" height="22" rx="4"/>
            <rect x="50" y="62" width="8" height="22" rx="4"/><rect x="61" y="60" width="8" height="23" rx="4"/></g>
        <path fill="#FFF" stroke="#B9C6D8" stroke-width="2" d="M14 24Q18 8 33 9Q43 -1 55 7Q70 5 74 19Q86 27 79 41Q80 56 66 59
            Q57 70 44 64Q30 70 22 60Q7 59 8 44Q0 32 14 24Z"/>
        <ellipse cx="72" cy="22" rx="9" ry="5" transform="rotate(-28 72 22)" fill="#4A4658"/>
        <path fill="#5B566B" d="M76 16Q90 12 97 26Q101 38 92 41Q80 42 75 31Q72 22 76 16Z"/>
        <path fill="#FFF" stroke="#B9C6D8" stroke-width="1.5" d="M73 19Q70 10 79 9Q86 4 90 12Q93 19 84 19Q78 24 73 19Z"/>
        <circle cx="87" cy="26" r="3" fill="#FFF"/><circle cx="88" cy="26" r="1.6" fill="#22385C"/>
        """);

    /// <summary>Returns the same stripes in four directions, 45 degrees apart.</summary>
    /// <param name="stripes">Number of dark stripes in each pattern.</param>
    public static Art[] Patterns(int stripes)
    {
        int[] angles = [0, 45, 90, 135];
        return [.. angles.Select(angle => Stripes(stripes, angle))];
    }

    /// <summary>Creates a round patch of stripes with a dark rim. The stripe in the middle is dark.</summary>
    /// <param name="count">Number of dark stripes.</param>
    /// <param name="angle">Degrees by which the stripes are rotated counter-clockwise. At 0, they are vertical.</param>
    static Art Stripes(int count, float angle)
    {
        const float side = 100;
        const float radius = side / 2 - 1;
        const float rimWidth = 2.5f;

        var directionAcrossStripes = Angles.Direction(angle); // At 0 degrees, this is the direction to the right.
        return Art.Formula(side, side, ColorAt);

        // The brightness of the stripes follows a cosine, so their edges are soft.
        Color ColorAt(float x, float y)
        {
            var position = new Vector2(x - side / 2, side / 2 - y);
            var isRim = position.Length() > radius - rimWidth;
            var distanceAcrossStripes = Vector2.Dot(position, directionAcrossStripes);
            var stripesFromMiddle = distanceAcrossStripes / side * count;
            var darkness = isRim ? 1 : 0.5f + 0.5f * MathF.Cos(stripesFromMiddle * MathF.Tau);
            var distanceFromEdge = radius - position.Length();
            var opacity = Math.Clamp(distanceFromEdge, 0, 1);
            return Color.Lerp(Theme.White, Theme.Night, darkness).WithAlpha(opacity);
        }
    }
}
