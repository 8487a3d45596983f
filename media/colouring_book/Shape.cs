using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>A colouring page: dark outlines on white paper. Each outlined area is a part that can be filled.</summary>
/// <param name="emoji">Name of the emoji from which the outlines are made. Empty for a blank page.</param>
public sealed class Shape(string emoji)
{
    /// <summary>Size of the page in page units. (0, 0) is its centre.</summary>
    public static readonly Vector2 Size = new(12, 9);

    static readonly Vector2 Margin = new(0.7f, 0.6f);

    public bool IsBlank => emoji == "";
    public string Name => IsBlank ? "FreeArea" : emoji;

    /// <summary>The areas that the child can fill, from back to front. The first one is the white paper.</summary>
    public IReadOnlyList<ShapePart> Parts => field ??= Cut();

    /// <summary>The visible outlines of all parts except the paper.</summary>
    IReadOnlyList<Vector2[]> Rims => field ??= [.. Parts.Skip(1).SelectMany(part => part.SeenRims())];

    /// <summary>Creates the lines of the picture's outline.</summary>
    /// <param name="width">Width of the lines in page units. Thumbnails need wider lines.</param>
    public IEnumerable<Engine.Line> Outline(float width = 0.1f)
    {
        foreach (var rim in Rims)
        {
            var line = new Engine.Line { Width = width, Colors = [Theme.Ink] };
            line.Points.AddRange(rim);
            yield return line;
        }
    }

    public ShapePart PartAt(Vector2 point) => Parts.Last(part => part == Parts[0] || part.Contains(point));

    ShapePart[] Cut()
    {
        using var paper = new SKPathBuilder();
        paper.AddRect(SKRect.Create(-Size.X / 2, -Size.Y / 2, Size.X, Size.Y));
        SKPath[] paths = [paper.Detach(), .. IsBlank ? [] : Fit(Art.EmojiShapes(emoji)).SelectMany(Pieces)];
        return [.. paths.Select((path, index) => new ShapePart(path, paths[(index + 1)..]))];
    }

    /// <summary>Scales the emoji to the largest size that fits on the page, and centres it.</summary>
    static IEnumerable<SKPath> Fit(SKPath[] surfaces)
    {
        var bounds = surfaces.Select(surface => surface.TightBounds).Aggregate(SKRect.Union);
        var room = Size - Margin * 2;
        var scale = MathF.Min(room.X / bounds.Width, room.Y / bounds.Height);
        var matrix = SKMatrix.CreateScaleTranslation(scale, scale, -bounds.MidX * scale, -bounds.MidY * scale);
        foreach (var surface in surfaces)
        {
            using var fitted = new SKPathBuilder();
            fitted.AddPath(surface, in matrix, SKPathAddMode.Append);
            var path = fitted.Detach();
            path.FillType = surface.FillType;
            yield return path;
        }
    }

    /// <summary>Splits an area into its separate pieces. Each piece keeps its holes.</summary>
    static IEnumerable<SKPath> Pieces(SKPath surface)
    {
        var rims = RimsOf(surface);
        foreach (var outer in rims.Where(rim => !rims.Any(other => other != rim && Encloses(other, rim))))
        {
            using var piece = new SKPathBuilder();
            foreach (var rim in rims)
                if (rim == outer || Encloses(outer, rim)) piece.AddPath(rim, SKPathAddMode.Append);
            var path = piece.Detach();
            path.FillType = surface.FillType;
            yield return path;
        }

        static bool Encloses(SKPath outer, SKPath inner) => outer.Contains(inner[0].X, inner[0].Y);
    }

    static List<SKPath> RimsOf(SKPath surface)
    {
        var rims = new List<SKPath>();
        using var measure = new SKPathMeasure(surface, forceClosed: true);
        do rims.Add(measure.GetSegment(0, measure.Length, startWithMoveTo: true));
        while (measure.NextContour());
        return rims;
    }
}
