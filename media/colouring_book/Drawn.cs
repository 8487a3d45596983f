/*
 * Holds one pen stroke as a mark and renders it in two ways: Show adds it to the scene as a line,
 * and Paint draws it on a canvas. Both run the saved positions through a Curve in Follow first.
 * Paint then cuts the result into Pieces and asks At for the colour of each, so that the stroke
 * changes colour along its length.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>A line of a pen.</summary>
/// <param name="Colors">From its beginning to its end.</param>
/// <param name="Points">Where the pen was, x and y in turn.</param>
/// <param name="Drips">Paint that ran down from it.</param>
public sealed record Drawn(float Width, bool IsRound, string[] Colors, float[] Points, PaintLine[] Drips) : Mark
{
    public override void Show(Node node, Shape shape)
    {
        var line = node.Add(new Engine.Line { Width = Width, IsRound = IsRound, Colors = [.. Colors.Select(Color.Hex)] });
        Follow(line.Points);
        foreach (var drip in Drips) drip.Show(node, line);
    }

    public override void Paint(SKCanvas canvas, Shape shape)
    {
        var way = new List<Vector2>();
        Follow(way);
        var colors = Colors.Select(Color.Hex).ToArray();
        using var paint = new SKPaint { IsAntialias = true, ColorF = At(colors, 0) };
        // A stroke with a single point yields no pieces below, so this dot is all that shows of
        // it.
        if (IsRound) canvas.DrawCircle(way[0].X, -way[0].Y, Width / 2, paint);
        // Drips get the paint while it still fills shapes in the first colour, so they must come
        // before the switch to stroking.
        foreach (var drip in Drips) drip.Paint(canvas, paint);

        (paint.Style, paint.StrokeWidth, paint.StrokeJoin) = (SKPaintStyle.Stroke, Width, SKStrokeJoin.Round);
        paint.StrokeCap = IsRound ? SKStrokeCap.Round : SKStrokeCap.Butt;
        foreach (var (from, to, share) in Pieces(way, colors.Length == 1 ? 1 : colors.Length * 12))
        {
            paint.ColorF = At(colors, share);
            using var path = Shape.PathOf(way[from..to]);
            canvas.DrawPath(path, paint);
        }
    }

    /// <summary>Cuts the way into so many pieces of about the same length, each of one colour. They overlap a little.</summary>
    static IEnumerable<(int From, int To, float Share)> Pieces(List<Vector2> way, int count)
    {
        var length = way.Zip(way.Skip(1), Vector2.Distance).Sum();
        var (first, done) = (0, 0f);
        for (var (i, reached) = (1, 0f); i < way.Count; i++)
        {
            reached += Vector2.Distance(way[i - 1], way[i]);
            // Five points at distances of 1 with a count of 2 give the ranges 0..3 and 1..5, with
            // shares 0.25 and 0.75. The last point always ends a piece, however short.
            if (i + 1 < way.Count && reached - done < length / count) continue;
            // The share is taken at the middle of the piece. The lower limit avoids dividing by
            // zero if all points coincide.
            yield return (Math.Max(0, first - 1), i + 1, (done + reached) / 2 / MathF.Max(length, 1e-6f));
            (first, done) = (i, reached);
        }
    }

    void Follow(List<Vector2> way)
    {
        var curve = new Curve(way);
        foreach (var point in MemoryMarshal.Cast<float, Vector2>(Points)) curve.Add(point);
    }

    static SKColorF At(Color[] colors, float share)
    {
        var place = share * (colors.Length - 1);
        // With three colours, a share of 0.75 gives place 1.5, halfway between the second and the
        // third. At share 1, Math.Min keeps the index in range.
        var color = Color.Lerp(colors[(int)place], colors[Math.Min((int)place + 1, colors.Length - 1)], place % 1);
        return new(color.R, color.G, color.B);
    }
}
