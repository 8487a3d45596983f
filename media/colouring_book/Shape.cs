using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>A colouring page: dark outlines on white paper. Each outlined area is a part that can be filled.</summary>
/// <param name="emoji">Name of the emoji from which the outlines are made. Empty for a blank page.</param>
public sealed class Shape(string emoji)
{
    /// <summary>Size of the page in page units. (0, 0) is its centre.</summary>
    public static readonly Vector2 Size = new(12, 9);

    /// <summary>Distance of the picture from the edges of the page, in page units.</summary>
    static readonly Vector2 Margin = new(0.7f, 0.6f);

    /// <summary>Whether the page has no outlines to colour, so that the child can draw freely.</summary>
    public bool IsBlank => emoji == "";

    /// <summary>Name of the page, and of the file with the child's drawing.</summary>
    public string Name => IsBlank ? "FreeArea" : emoji;

    /// <summary>The areas that the child can fill, from back to front. The first one is the white paper.</summary>
    public IReadOnlyList<ShapePart> Parts => field ??= CreateParts();

    /// <summary>The visible outlines of all parts except the paper.</summary>
    IReadOnlyList<Vector2[]> VisibleOutlines => field ??= [.. Parts.Skip(1).SelectMany(part => part.VisibleOutlines())];

    /// <summary>Creates the lines of the picture's outline.</summary>
    /// <param name="width">Width of the lines in page units. Thumbnails need wider lines.</param>
    public IEnumerable<Engine.Line> Outline(float width = 0.1f)
    {
        foreach (var points in VisibleOutlines)
        {
            var line = new Engine.Line { Width = width, Colors = [Theme.Ink] };
            line.Points.AddRange(points);
            yield return line;
        }
    }

    /// <summary>Returns the frontmost part at a point, which is the paper if no other part contains the point.</summary>
    public ShapePart PartAt(Vector2 point) => Parts.Skip(1).LastOrDefault(part => part.Contains(point), Parts[0]);

    // ---- Cutting an emoji into parts ----

    ShapePart[] CreateParts()
    {
        using var paper = new SKPathBuilder();
        paper.AddRect(SKRect.Create(-Size.X / 2, -Size.Y / 2, Size.X, Size.Y));
        var picture = IsBlank ? [] : FitOnPage(Art.EmojiShapes(emoji)).SelectMany(SeparatePieces);
        SKPath[] paths = [paper.Detach(), .. picture];
        return [.. paths.Select((path, index) => new ShapePart(path, inFront: paths[(index + 1)..]))];
    }

    /// <summary>Scales the emoji to the largest size that fits on the page, and centres it.</summary>
    static IEnumerable<SKPath> FitOnPage(SKPath[] surfaces)
    {
        var bounds = surfaces.Select(surface => surface.TightBounds).Aggregate(SKRect.Union);
        var maxSize = Size - Margin * 2;
        var scale = MathF.Min(maxSize.X / bounds.Width, maxSize.Y / bounds.Height);
        var emojiToPage = SKMatrix.CreateScaleTranslation(scale, scale, -bounds.MidX * scale, -bounds.MidY * scale);
        foreach (var surface in surfaces)
        {
            using var fittedSurface = new SKPathBuilder();
            fittedSurface.AddPath(surface, in emojiToPage, SKPathAddMode.Append);
            var path = fittedSurface.Detach();
            path.FillType = surface.FillType;
            yield return path;
        }
    }

    /// <summary>Splits an area into its separate pieces. Each piece keeps its holes.</summary>
    static IEnumerable<SKPath> SeparatePieces(SKPath surface)
    {
        var contours = ContoursOf(surface);
        foreach (var outerContour in contours.Where(IsOuter))
        {
            using var piece = new SKPathBuilder();
            foreach (var contour in contours)
            {
                var isPartOfPiece = contour == outerContour || Encloses(outerContour, contour);
                if (isPartOfPiece) piece.AddPath(contour, SKPathAddMode.Append);
            }
            var path = piece.Detach();
            path.FillType = surface.FillType;
            yield return path;
        }

        bool IsOuter(SKPath contour) => contours.TrueForAll(other => other == contour || !Encloses(other, contour));

        // Checks only one point, which is enough if the contours don't cross.
        static bool Encloses(SKPath outer, SKPath inner) => outer.Contains(inner[0].X, inner[0].Y);
    }

    static List<SKPath> ContoursOf(SKPath surface)
    {
        var contours = new List<SKPath>();
        using var measure = new SKPathMeasure(surface, forceClosed: true);
        do
        {
            contours.Add(measure.GetSegment(0, measure.Length, startWithMoveTo: true));
        }
        while (measure.NextContour());
        return contours;
    }
}
