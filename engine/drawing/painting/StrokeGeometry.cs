namespace Whale.Engine;

/// <summary>Computes the outline of a line. Sharp bends get round joins.</summary>
sealed class StrokeGeometry
{
    /// <summary>Cosine of the largest angle by which a line can change its direction without a round join.</summary>
    const float MinCosineWithoutJoin = 0.9f;

    /// <summary>A round join is drawn in steps of at most this many radians.</summary>
    const float MaxJoinStep = 0.35f;

    /// <summary>The points of the line, without those that are too close to the previous one.</summary>
    readonly List<LinePoint> points = [];

    readonly List<CrossSection> sections = [];

    /// <summary>
    /// Whether the line that was last passed to <see cref="Outline"/> is a single point. Such a line has no length along which a texture
    /// could repeat.
    /// </summary>
    public bool IsDot => points.Count == 1;

    /// <summary>Returns the cross sections of a line.</summary>
    /// <param name="line">Points in view space, with widths that include the soft edge.</param>
    /// <param name="normal">Normal of the line's plane, or null if the line faces the viewer.</param>
    public List<CrossSection> Outline(ReadOnlySpan<LinePoint> line, Vector3? normal, bool isRound)
    {
        sections.Clear();
        KeepDistinctPoints(line);
        if (points.Count == 0) return sections;

        // The direction of the line, and the direction from its left edge to the right one.
        var forward = Vector3.UnitX;
        var aside = Vector3.UnitY;
        for (var i = 0; i < points.Count; i++)
        {
            var point = points[i];
            var isFirst = i == 0;
            var isLast = i == points.Count - 1;
            var previousForward = forward;
            var previousAside = aside;
            if (!isLast)
            {
                forward = Vector3.Normalize(points[i + 1].Position - point.Position);
                // In view space, the viewer is at (0, 0, 0). So the position is also the direction in which the viewer sees the point.
                var pointNormal = normal ?? point.Position;
                var across = Vector3.Cross(forward, pointNormal);
                var isVisible = across.LengthSquared() > 1e-12f; // A line towards the viewer has no direction on the screen.
                if (isVisible) aside = Vector3.Normalize(across);
            }

            if (isFirst && isRound) AddTip(point, aside, -forward * point.Width / 2);
            if (isFirst || isLast) AddSection(point, aside);
            else AddBend(i, previousForward, forward, previousAside, aside);
            if (isLast && isRound) AddTip(point, aside, forward * point.Width / 2);
        }
        return sections;
    }

    void KeepDistinctPoints(ReadOnlySpan<LinePoint> line)
    {
        points.Clear();
        foreach (var point in line)
        {
            var minDistance = MathF.Max(point.Width / 20, 0.003f);
            var isDistinct = points.Count == 0 || Vector3.Distance(point.Position, points[^1].Position) > minDistance;
            if (isDistinct) points.Add(point);
        }
    }

    /// <summary>
    /// Adds the two edges of the line at a point. They show the left and the right end of the disc that serves as a texture. See
    /// <see cref="CrossSection"/>.
    /// </summary>
    void AddSection(LinePoint point, Vector3 aside)
    {
        var toRightEdge = aside * point.Width / 2;
        var left = point.Position - toRightEdge;
        var right = point.Position + toRightEdge;
        sections.Add(new(left, right, LeftOnDisc: -Vector2.UnitX, RightOnDisc: Vector2.UnitX, point.Color));
    }

    /// <summary>Adds the outer edge of a round end.</summary>
    /// <param name="offset">Offset from the line's end point to the tip.</param>
    void AddTip(LinePoint point, Vector3 aside, Vector3 offset)
    {
        var toRightEdge = aside * point.Width / 2;
        var tip = point.Position + offset;
        // Both ends of the line show the same half of the disc, the one with a positive y, because the other half looks the same.
        sections.Add(new(tip - toRightEdge, tip + toRightEdge, LeftOnDisc: new(-1, 1), RightOnDisc: new(1, 1), point.Color));
    }

    /// <summary>
    /// Adds the cross sections of a bend. In this example, the line turns right, so its right edge is the inner one:
    /// <code>
    ///     left edge   _____________________
    ///                                      `-.      The round join turns around the point.
    ///     forwardBefore -->         point +   \     All its cross sections end in the inner
    ///                                         |     corner.
    ///     right edge  ________________        |
    ///                    inner corner |   |   |
    ///                                 |   V   |
    ///                               forwardAfter
    /// </code>
    /// </summary>
    /// <param name="index">Index of the point at which the line changes its direction.</param>
    void AddBend(int index, Vector3 forwardBefore, Vector3 forwardAfter, Vector3 asideBefore, Vector3 asideAfter)
    {
        var point = points[index];
        var halfWidth = point.Width / 2;
        var cosine = Vector3.Dot(asideBefore, asideAfter);

        // The edges of both segments meet in a corner, halfway between their directions. As in any mitre joint, the corner is
        // halfWidth / cos(angle / 2) away from the point. Divided by 1 + cosine, the sum of the directions is 1 / cos(angle / 2) long.
        var divisor = MathF.Max(1 + cosine, 0.01f); // It would be 0 if the line turned back.
        var cornerOffset = (asideBefore + asideAfter) / divisor * halfWidth;
        if (cosine > MinCosineWithoutJoin)
        {
            AddGentleBend(point, forwardBefore, cornerOffset);
            return;
        }

        // 1 if the line turns right, so that the right edge is the inner one. Otherwise -1.
        var innerSide = Vector3.Dot(asideBefore, forwardAfter) > 0 ? 1 : -1;

        // A segment that ends before the inner corner has no edge there. Without this corner, the join turns around the point itself.
        var hasInnerCorner = ReachesDistance(index, step: -1, cornerOffset.Length())
            && ReachesDistance(index, step: 1, cornerOffset.Length());
        var innerPosition = hasInnerCorner ? point.Position + cornerOffset * innerSide : point.Position;
        var innerOnDisc = hasInnerCorner ? Vector2.UnitX * innerSide : Vector2.Zero;

        if (hasInnerCorner)
        {
            LimitInnerEdge(point.Position, innerPosition, innerSide);
            AddRoundJoin();
        }
        else
        {
            // The first segment ends and the second one starts with its full width. The join fills the gap between them.
            AddSection(point, asideBefore);
            AddRoundJoin();
            AddSection(point, asideAfter);
        }

        void AddRoundJoin()
        {
            var angle = MathF.Acos(Math.Clamp(cosine, -1, 1));
            var steps = MathF.Ceiling(angle / MaxJoinStep);
            var outerOnDisc = Vector2.UnitX * -innerSide;
            var outwardBefore = -asideBefore * innerSide;
            for (var step = 0; step <= steps; step++)
            {
                var (sineOfStep, cosineOfStep) = MathF.SinCos(angle * step / steps);
                // Turns from the outer side of the segment before the bend towards its forward direction.
                var outward = forwardBefore * sineOfStep + outwardBefore * cosineOfStep;
                var outerPosition = point.Position + outward * halfWidth;
                sections.Add(innerSide > 0
                    ? new(outerPosition, innerPosition, outerOnDisc, innerOnDisc, point.Color)
                    : new(innerPosition, outerPosition, innerOnDisc, outerOnDisc, point.Color));
            }
        }
    }

    void AddGentleBend(LinePoint point, Vector3 forwardBefore, Vector3 cornerOffset)
    {
        var left = point.Position - cornerOffset;
        var right = point.Position + cornerOffset;

        // Many gentle bends in a row can form a narrow curve. If the inner edge would go backwards there, it stays at its last point.
        var previous = sections[^1];
        if (Vector3.Dot(left - previous.Left, forwardBefore) < 0) left = previous.Left;
        if (Vector3.Dot(right - previous.Right, forwardBefore) < 0) right = previous.Right;
        sections.Add(new(left, right, LeftOnDisc: -Vector2.UnitX, RightOnDisc: Vector2.UnitX, point.Color));
    }

    /// <summary>
    /// Follows the line from one of its points, forwards (step 1) or backwards (step -1). Returns whether the line gets this far away from
    /// the point.
    /// </summary>
    bool ReachesDistance(int start, int step, float distance)
    {
        for (var i = start + step; i >= 0 && i < points.Count; i += step)
        {
            if (Vector3.Distance(points[i].Position, points[start].Position) >= distance) return true;
        }
        return false;
    }

    /// <summary>
    /// Keeps the inner edge of a bend from crossing itself. Here, the points c and d are closer to the bend than the inner corner X, so they
    /// move there:
    /// <code>
    ///     a----b----X--c--d         a----b----X
    ///               |          ->             |
    ///               |                         |
    /// </code>
    /// </summary>
    void LimitInnerEdge(Vector3 bend, Vector3 innerCorner, int innerSide)
    {
        // Only the first section stays, because the line has to begin there.
        var cornerDistance = Vector3.Distance(bend, innerCorner);
        for (var i = sections.Count - 1; i > 0; i--)
        {
            var inner = innerSide > 0 ? sections[i].Right : sections[i].Left;
            if (Vector3.Distance(bend, inner) >= cornerDistance) return;
            sections[i] = innerSide > 0 ? sections[i] with { Right = innerCorner } : sections[i] with { Left = innerCorner };
        }
    }

    /// <summary>
    /// A piece of a line with a texture. The piece shows the part of the texture between two positions, where 0 is the start of the texture
    /// and 1 its end.
    /// </summary>
    public readonly record struct Piece(CrossSection Start, CrossSection End, float TextureStart, float TextureEnd);

    /// <summary>Cuts the line that was last passed to <see cref="Outline"/> into pieces for a repeated texture.</summary>
    /// <param name="textureLength">Length of one repetition in view space.</param>
    /// <param name="onlyWholeRepetitions">Whether the line stops after the last complete repetition.</param>
    public IEnumerable<Piece> Pieces(float textureLength, bool onlyWholeRepetitions)
    {
        // Distances along the line are measured in repetitions of the texture, like positions in the texture, which ends at 1.
        var textureStart = 0f;
        var repetitionsLeft = onlyWholeRepetitions ? CountWholeRepetitions() : int.MaxValue;
        for (var i = 1; i < sections.Count && repetitionsLeft > 0; i++)
        {
            var section = sections[i - 1];
            var nextSection = sections[i];
            var distanceToNext = DistanceTo(i);
            var pieceStart = 0f;
            while (pieceStart < distanceToNext && repetitionsLeft > 0)
            {
                // The piece ends with the texture or at the next section, whichever comes first.
                var pieceEnd = distanceToNext;
                var textureEnd = textureStart + distanceToNext - pieceStart;
                var endsWithTexture = textureEnd >= 1;
                if (endsWithTexture)
                {
                    pieceEnd = pieceStart + 1 - textureStart;
                    textureEnd = 1;
                }
                var startSection = Between(section, nextSection, pieceStart / distanceToNext);
                var endSection = Between(section, nextSection, pieceEnd / distanceToNext);
                yield return new(startSection, endSection, textureStart, textureEnd);

                pieceStart = pieceEnd;
                textureStart = endsWithTexture ? 0 : textureEnd;
                if (endsWithTexture) repetitionsLeft--;
            }
        }

        int CountWholeRepetitions()
        {
            var total = Enumerable.Range(1, Math.Max(0, sections.Count - 1)).Sum(DistanceTo);
            const float tolerance = 0.01f; // for rounding errors
            return (int)(total + tolerance);
        }

        // Returns the distance between the centre of a section and that of the previous one.
        float DistanceTo(int i) => Vector3.Distance(CenterOf(sections[i - 1]), CenterOf(sections[i])) / textureLength;

        static Vector3 CenterOf(in CrossSection section) => (section.Left + section.Right) / 2;

        static CrossSection Between(in CrossSection section, in CrossSection next, float fraction) => section with
        {
            Left = Vector3.Lerp(section.Left, next.Left, fraction),
            Right = Vector3.Lerp(section.Right, next.Right, fraction),
            Color = Color.Lerp(section.Color, next.Color, fraction),
        };
    }
}
