using System.Runtime.InteropServices;

namespace Whale.Runners.HillBike;

/// <summary>Smooth hills through a row of points. Only the part near the bike has colliders.</summary>
public sealed class Ground : Drawable
{
    /// <summary>Horizontal distance between two vertices of the ground, both for its colliders and for rendering.</summary>
    const float Step = 0.25f;

    /// <summary>
    /// Only ground within this distance of the bike has colliders, so that the physics doesn't get slower as the ground gets longer.
    /// </summary>
    const float ColliderDistance = 40;

    /// <summary>Average horizontal distance between two plants.</summary>
    const float PlantSpacing = 2.4f;

    static readonly Color DarkSoil = Color.Hex("#B57A48");
    static readonly Color LightSoil = Color.Hex("#C58C58");
    static readonly Color DarkGrass = Color.Hex("#4E9E3C");
    static readonly Color Grass = Color.Hex("#7CCB4E");
    static readonly Color LightGrass = Color.Hex("#A8E36F");

    static readonly (Art Art, float Size)[] Plants =
    [
        (Art.Emoji("deciduous-tree"), 3.4f),
        (Art.Emoji("evergreen-tree"), 3),
        (Art.Emoji("evergreen-tree"), 2.2f),
        (Art.Emoji("sunflower"), 1.3f),
        (Art.Emoji("tulip"), 0.9f),
        (Art.Emoji("blossom"), 0.9f),
        (Art.Emoji("mushroom"), 0.8f),
        (Art.Emoji("rock"), 0.8f),
        (Art.Emoji("sheaf-of-rice"), 1),
    ];

    readonly List<Vector2> points = [];

    /// <summary>The visible part of the surface, from left to right.</summary>
    readonly List<Vector2> visibleSurface = [];

    /// <summary>Points of the coloured band that is being drawn. The list is reused for all bands.</summary>
    readonly List<LinePoint> bandPoints = [];

    /// <summary>Collider of each piece of ground between two neighbouring points. The key is the index of the left point.</summary>
    readonly Dictionary<int, EdgeCollider> pieces = [];

    /// <summary>Indices of the first and the last piece of ground that have a collider. At first, none has one.</summary>
    (int First, int Last) solidPieces = (0, -1);

    /// <summary>Points on the surface, from left to right. Between them, the ground is a smooth curve.</summary>
    public IReadOnlyList<Vector2> Points => points;

    /// <summary>Adds surface points at the right end of the ground.</summary>
    public void AddPoints(params ReadOnlySpan<Vector2> newPoints) => points.AddRange(newPoints);

    /// <summary>Extends the ground to the right, through the given points.</summary>
    /// <param name="width">Horizontal length of the new section.</param>
    /// <param name="shape">
    /// Points relative to the old end of the ground. Each section ends at the height of its start. The first point of the next section
    /// replaces that end, so that the ground doesn't always return to the same height.
    /// </param>
    public void Lengthen(float width, Vector2[] shape)
    {
        var oldEnd = points[^1];
        points[^1] = oldEnd + shape[0]; // moves the old end instead of adding a point
        points.AddRange(shape.Skip(1).Select(point => oldEnd + point));
        AddPoints(oldEnd + new Vector2(width, 0));
    }

    // ---- The shape of the ground ----

    public float HeightAt(float x) => HeightAt(x, PieceAt(x));

    /// <summary>Returns the index of the piece of ground at this position, with a binary search.</summary>
    int PieceAt(float x)
    {
        var first = 0;
        var last = points.Count - 2;
        while (first < last)
        {
            var middle = (first + last + 1) / 2;
            if (points[middle].X <= x) first = middle;
            else last = middle - 1;
        }
        return first;
    }

    /// <summary>Returns the height of a smooth curve between two neighbouring points: a cubic Hermite spline.</summary>
    float HeightAt(float x, int piece)
    {
        var left = points[piece];
        var right = points[piece + 1];
        var width = right.X - left.X;
        var progress = Math.Clamp((x - left.X) / width, 0, 1);
        var remaining = 1 - progress;

        // The usual formula of the spline, in two parts: a curve that is level at both points, and the effect of the slopes. Rising ground
        // lifts the curve behind the left point, and lowers it in front of the right one.
        var levelCurve = float.Lerp(left.Y, right.Y, progress * progress * (3 - 2 * progress));
        var leftSlope = remaining * SlopeAt(piece);
        var rightSlope = progress * SlopeAt(piece + 1);
        return levelCurve + width * progress * remaining * (leftSlope - rightSlope);
    }

    /// <summary>
    /// Returns the slope of the curve at a point. It is 0 on hilltops and in valleys, so that the curve doesn't overshoot its points.
    /// </summary>
    float SlopeAt(int point)
    {
        if (point == 0 || point == points.Count - 1) return 0;
        var before = SlopeOfPiece(point - 1);
        var after = SlopeOfPiece(point);
        var isTopOrValley = before * after <= 0;
        // The harmonic mean of both slopes
        return isTopOrValley ? 0 : 2 * before * after / (before + after);
    }

    float SlopeOfPiece(int piece)
    {
        var left = points[piece];
        var right = points[piece + 1];
        return (right.Y - left.Y) / (right.X - left.X);
    }

    // ---- Colliders ----

    /// <summary>Adds colliders around a position and removes those farther away.</summary>
    public void UpdateColliders(float x)
    {
        var first = PieceAt(x - ColliderDistance);
        var last = PieceAt(x + ColliderDistance);
        if ((first, last) == solidPieces) return;
        solidPieces = (first, last);

        foreach (var distantPiece in pieces.Keys.Where(piece => piece < first || piece > last).ToArray())
        {
            pieces.Remove(distantPiece, out var collider);
            collider!.Destroy();
        }
        for (var piece = first; piece <= last; piece++)
        {
            if (pieces.ContainsKey(piece)) continue;
            pieces[piece] = Node.Add(new EdgeCollider { Friction = 1, Points = SurfaceOfPiece(piece) });
        }
    }

    Vector2[] SurfaceOfPiece(int piece)
    {
        var startX = points[piece].X;
        var endX = points[piece + 1].X;
        var steps = (int)MathF.Ceiling((endX - startX) / Step);
        var surface = new Vector2[steps + 1];
        for (var i = 0; i <= steps; i++)
        {
            var x = float.Lerp(startX, endX, i / (float)steps);
            surface[i] = new(x, HeightAt(x, piece));
        }
        return surface;
    }

    // ---- Drawing ----

    protected override void Draw(Painter painter)
    {
        FindVisibleSurface(painter.Window);
        DrawPlants(painter);
        DrawSoil(painter);
        DrawBand(painter, depth: 1.7f, width: 0.5f, LightSoil);
        DrawBand(painter, depth: 3.1f, width: 0.3f, LightSoil);
        DrawBand(painter, depth: 0.4f, width: 0.8f, DarkGrass);
        DrawBand(painter, depth: 0.21f, width: 0.42f, Grass);
        DrawBand(painter, depth: 0.06f, width: 0.12f, LightGrass);
    }

    void FindVisibleSurface(Rect window)
    {
        visibleSurface.Clear();
        // Whole steps keep the vertices in place while the camera moves.
        var firstStep = (int)MathF.Floor(window.Min.X / Step);
        var lastStep = (int)MathF.Ceiling(window.Max.X / Step);
        for (var i = firstStep; i <= lastStep; i++) visibleSurface.Add(new(i * Step, HeightAt(i * Step)));
    }

    void DrawPlants(Painter painter)
    {
        var window = painter.Window;
        // Plants just outside the window may still reach into it.
        var firstPlant = (int)MathF.Floor(window.Min.X / PlantSpacing) - 1;
        for (var number = firstPlant; number * PlantSpacing < window.Max.X + PlantSpacing; number++) DrawPlant(painter, number);
    }

    /// <summary>Draws a plant. Its kind, size and position depend only on its number.</summary>
    void DrawPlant(Painter painter, int number)
    {
        var kind = (int)(PseudoRandom(number, 1) * Plants.Length);
        var (art, size) = Plants[kind];
        var x = (number + PseudoRandom(number, 2) * 0.8f) * PlantSpacing;
        var width = size * (0.8f + 0.4f * PseudoRandom(number, 3));
        var y = HeightAt(x) + width / 2 - 0.15f;
        painter.Draw(art, Rect.Around(new(x, y), new(width)));
    }

    /// <summary>Returns a number from 0 to 1. The same plant and property always have the same number.</summary>
    static float PseudoRandom(int plant, int property) =>
        MathF.Abs(MathF.Sin(plant * 12.9898f + property * 78.233f) * 43758.547f) % 1;

    /// <summary>Fills everything below the surface. The bands cover the upper edge, which has steps.</summary>
    void DrawSoil(Painter painter)
    {
        var bottom = painter.Window.Min.Y;
        for (var i = 1; i < visibleSurface.Count; i++)
        {
            var left = visibleSurface[i - 1];
            var right = visibleSurface[i];
            var top = MathF.Min(left.Y, right.Y) - 0.1f;
            if (top > bottom) painter.Fill(new Rect(new(left.X, bottom), new(right.X, top)), DarkSoil);
        }
    }

    /// <summary>Draws a line that follows the surface.</summary>
    /// <param name="depth">Depth of the band's middle below the surface of the ground.</param>
    void DrawBand(Painter painter, float depth, float width, Color color)
    {
        bandPoints.Clear();
        foreach (var point in visibleSurface) bandPoints.Add(new(new Vector3(point.X, point.Y - depth, 0), width, color));
        painter.Line(CollectionsMarshal.AsSpan(bandPoints), isRound: false);
    }
}
