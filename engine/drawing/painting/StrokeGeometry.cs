namespace Whale.Engine;

/// <summary>Computes the outline of a line. Sharp bends get round joins.</summary>
sealed class StrokeGeometry
{
    /// <summary>Cosine of the largest angle by which a line can change its direction without a round join.</summary>
    const float Gentle = 0.9f;

    /// <summary>A round join is drawn in steps of at most this many radians.</summary>
    const float Step = 0.35f;

    readonly List<LinePoint> line = [];
    readonly List<CrossSection> band = [];

    /// <summary>Whether the line that was last passed to <see cref="Outline"/> is a single point.</summary>
    public bool IsDot => line.Count == 1;

    /// <summary>Returns the cross sections of a line.</summary>
    /// <param name="points">Points in view space, with widths that include the soft edge.</param>
    /// <param name="up">Normal of the line's plane, or null if the line faces the viewer.</param>
    public List<CrossSection> Outline(ReadOnlySpan<LinePoint> points, Vector3? up, bool isRound)
    {
        line.Clear();
        band.Clear();
        foreach (var point in points)
        {
            var isNew = line.Count == 0 || Vector3.Distance(point.Position, line[^1].Position) > MathF.Max(point.Width / 20, 0.003f);
            if (isNew) line.Add(point);
        }
        if (line.Count == 0) return band;

        var (forward, aside) = (Vector3.UnitX, Vector3.UnitY);
        for (var i = 0; i < line.Count; i++)
        {
            var (came, cameAside) = (forward, aside);
            if (i + 1 < line.Count)
            {
                forward = Vector3.Normalize(line[i + 1].Position - line[i].Position);
                var across = Vector3.Cross(forward, up ?? line[i].Position);
                if (across.LengthSquared() > 1e-12f) aside = Vector3.Normalize(across);
            }
            if (i == 0 && isRound) AddSection(line[0], aside, -forward * line[0].Width / 2);
            if (i == 0 || i + 1 == line.Count) AddSection(line[i], aside);
            else AddTurn(i, came, forward, cameAside, aside);
            if (i + 1 == line.Count && isRound) AddSection(line[i], aside, forward * line[i].Width / 2);
        }
        return band;
    }

    /// <summary>Cuts the line that was last passed to <see cref="Outline"/> into pieces for a repeated texture.</summary>
    /// <param name="length">Length of one repetition in view space.</param>
    /// <param name="isWhole">Whether the line stops after the last complete repetition.</param>
    public IEnumerable<Piece> Pieces(float length, bool isWhole)
    {
        var from = 0f;
        var left = isWhole ? (int)(Enumerable.Range(1, Math.Max(0, band.Count - 1)).Sum(LengthOf) + 0.01f) : int.MaxValue;
        for (var i = 1; i < band.Count && left > 0; i++)
        {
            var (near, far, distance) = (band[i - 1], band[i], LengthOf(i));
            for (var done = 0f; done < distance && left > 0;)
            {
                var to = MathF.Min(1, from + distance - done);
                var end = to < 1 ? distance : done + 1 - from;
                yield return new(Between(near, far, done / distance), Between(near, far, end / distance), from, to);
                (done, from) = (end, to < 1 ? to : 0);
                if (from == 0) left--;
            }
        }

        float LengthOf(int i) => Vector3.Distance(band[i - 1].Left + band[i - 1].Right, band[i].Left + band[i].Right) / 2 / length;

        static CrossSection Between(in CrossSection near, in CrossSection far, float fraction) => near with
        {
            Left = Vector3.Lerp(near.Left, far.Left, fraction),
            Right = Vector3.Lerp(near.Right, far.Right, fraction),
            Color = Color.Lerp(near.Color, far.Color, fraction),
        };
    }

    /// <summary>
    /// A piece of a line with a texture. The piece shows the texture from <c>From</c> to <c>To</c>, where 0 is the start of the texture and
    /// 1 its end.
    /// </summary>
    public readonly record struct Piece(CrossSection Near, CrossSection Far, float From, float To);

    void AddTurn(int i, Vector3 came, Vector3 goes, Vector3 from, Vector3 to)
    {
        var at = line[i];
        var half = at.Width / 2;
        var bend = Vector3.Dot(from, to);
        var corner = (from + to) / MathF.Max(1 + bend, 0.01f) * half;
        if (bend > Gentle)
        {
            // In a tight bend, repeat the last point of the inner edge, so that the edge doesn't go backwards.
            var (left, right, last) = (at.Position - corner, at.Position + corner, band[^1]);
            if (Vector3.Dot(left - last.Left, came) < 0) left = last.Left;
            if (Vector3.Dot(right - last.Right, came) < 0) right = last.Right;
            band.Add(new(left, right, -Vector2.UnitX, Vector2.UnitX, at.Color));
            return;
        }

        var inward = Vector3.Dot(from, goes) > 0 ? 1 : -1;
        var isSharp = !Reaches(i, -1, corner.Length()) || !Reaches(i, 1, corner.Length());
        var (inner, innerShade) = isSharp ? (at.Position, Vector2.Zero) : (at.Position + corner * inward, Vector2.UnitX * inward);
        var angle = MathF.Acos(Math.Clamp(bend, -1, 1));
        var steps = MathF.Ceiling(angle / Step);

        if (isSharp) AddSection(at, from);
        else LimitInnerEdge(at.Position, inner, inward);
        for (var step = 0; step <= steps; step++)
        {
            var (sine, cosine) = MathF.SinCos(angle * step / steps);
            var outer = at.Position + (came * sine - from * inward * cosine) * half;
            var outerShade = Vector2.UnitX * -inward;
            band.Add(inward > 0
                ? new(outer, inner, outerShade, innerShade, at.Color)
                : new(inner, outer, innerShade, outerShade, at.Color));
        }
        if (isSharp) AddSection(at, to);
    }

    /// <summary>
    /// Follows the line from one of its points, forwards (step 1) or backwards (step -1). Returns whether the line gets this far away from
    /// the point.
    /// </summary>
    bool Reaches(int from, int step, float distance)
    {
        for (var i = from + step; i >= 0 && i < line.Count; i += step)
            if (Vector3.Distance(line[i].Position, line[from].Position) >= distance) return true;
        return false;
    }

    /// <summary>Keeps the inner edge of a bend from crossing itself.</summary>
    void LimitInnerEdge(Vector3 turn, Vector3 corner, int inward)
    {
        var reach = Vector3.Distance(turn, corner);
        for (var i = band.Count - 1; i > 0; i--)
        {
            if (Vector3.Distance(turn, inward > 0 ? band[i].Right : band[i].Left) >= reach) return;
            band[i] = inward > 0 ? band[i] with { Right = corner } : band[i] with { Left = corner };
        }
    }

    /// <param name="beyond">Offset from the line's end point. Used only for the tip of a round end.</param>
    void AddSection(LinePoint at, Vector3 aside, Vector3 beyond = default)
    {
        var (half, end) = (aside * at.Width / 2, beyond == default ? Vector2.Zero : Vector2.UnitY);
        band.Add(new(at.Position + beyond - half, at.Position + beyond + half, end - Vector2.UnitX, end + Vector2.UnitX, at.Color));
    }
}
