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
    const float ColliderReach = 40;

    const float PlantRoom = 2.4f;

    static readonly Color Soil = Color.Hex("#B57A48");
    static readonly Color Clay = Color.Hex("#C58C58");
    static readonly Color Shade = Color.Hex("#4E9E3C");
    static readonly Color Grass = Color.Hex("#7CCB4E");
    static readonly Color Light = Color.Hex("#A8E36F");

    static readonly (Art Art, float Size)[] Plants =
    [
        (Art.Emoji("deciduous-tree"), 3.4f), (Art.Emoji("evergreen-tree"), 3), (Art.Emoji("evergreen-tree"), 2.2f),
        (Art.Emoji("sunflower"), 1.3f), (Art.Emoji("tulip"), 0.9f), (Art.Emoji("blossom"), 0.9f), (Art.Emoji("mushroom"), 0.8f),
        (Art.Emoji("rock"), 0.8f), (Art.Emoji("sheaf-of-rice"), 1),
    ];

    readonly List<Vector2> crest = [];
    readonly List<LinePoint> band = [];
    readonly List<Vector2> points = [];

    /// <summary>Collider of each piece of ground between two neighbouring points. The key is the index of the left point.</summary>
    readonly Dictionary<int, EdgeCollider> pieces = [];

    /// <summary>Indices of the first and the last piece of ground that have a collider.</summary>
    (int First, int Last) solid = (0, -1);

    public IReadOnlyList<Vector2> Points => points;

    /// <summary>Adds surface points at the right end of the ground.</summary>
    public void Add(params ReadOnlySpan<Vector2> more) => points.AddRange(more);

    /// <summary>Extends the ground to the right, through the given points.</summary>
    /// <param name="shape">Points relative to the previous end of the ground.</param>
    public void Lengthen(float width, Vector2[] shape)
    {
        var end = points[^1];
        points[^1] = end + shape[0];
        points.AddRange(shape.Skip(1).Select(point => end + point));
        Add(end + new Vector2(width, 0));
    }

    public float HeightAt(float x) => HeightAt(x, PieceAt(x));

    int PieceAt(float x)
    {
        var (first, last) = (0, points.Count - 2);
        while (first < last)
        {
            var middle = (first + last + 1) / 2;
            if (points[middle].X <= x) first = middle;
            else last = middle - 1;
        }
        return first;
    }

    float HeightAt(float x, int piece)
    {
        var (from, to) = (points[piece], points[piece + 1]);
        var width = to.X - from.X;
        var t = Math.Clamp((x - from.X) / width, 0, 1);
        var (rise, left) = (t * t * (3 - 2 * t), 1 - t);
        return float.Lerp(from.Y, to.Y, rise) + width * t * left * (left * SlopeAt(piece) - t * SlopeAt(piece + 1));
    }

    /// <summary>
    /// Returns the slope of the curve at a point. It is 0 on hilltops and in valleys, so that the curve doesn't overshoot its points.
    /// </summary>
    float SlopeAt(int point)
    {
        if (point == 0 || point == points.Count - 1) return 0;
        var (before, after) = (Slope(point - 1), Slope(point));
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }

    float Slope(int piece) => (points[piece + 1].Y - points[piece].Y) / (points[piece + 1].X - points[piece].X);

    /// <summary>Adds colliders around a position and removes those farther away.</summary>
    public void UpdateColliders(float x)
    {
        var (first, last) = (PieceAt(x - ColliderReach), PieceAt(x + ColliderReach));
        if ((first, last) == solid) return;
        solid = (first, last);
        foreach (var piece in pieces.Keys.Where(piece => piece < first || piece > last).ToArray())
        {
            pieces.Remove(piece, out var collider);
            collider!.Destroy();
        }
        for (var piece = first; piece <= last; piece++)
            if (!pieces.ContainsKey(piece)) pieces[piece] = Node.Add(new EdgeCollider { Friction = 1, Points = Surface(piece) });
    }

    Vector2[] Surface(int piece)
    {
        var (from, to) = (points[piece].X, points[piece + 1].X);
        var steps = (int)MathF.Ceiling((to - from) / Step);
        return [.. Enumerable.Range(0, steps + 1)
            .Select(step => float.Lerp(from, to, step / (float)steps))
            .Select(x => new Vector2(x, HeightAt(x, piece)))];
    }

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        var (from, to) = (MathF.Floor(window.Min.X / Step), MathF.Ceiling(window.Max.X / Step));
        crest.Clear();
        for (var i = from; i <= to; i++) crest.Add(new(i * Step, HeightAt(i * Step)));

        for (var i = MathF.Floor(window.Min.X / PlantRoom) - 1; i * PlantRoom < window.Max.X + PlantRoom; i++) DrawPlant(painter, (int)i);
        for (var i = 1; i < crest.Count; i++)
        {
            var top = MathF.Min(crest[i - 1].Y, crest[i].Y) - 0.1f;
            if (top > window.Min.Y) painter.Fill(new Rect(new(crest[i - 1].X, window.Min.Y), new(crest[i].X, top)), Soil);
        }
        DrawBand(painter, 1.7f, 0.5f, Clay);
        DrawBand(painter, 3.1f, 0.3f, Clay);
        DrawBand(painter, 0.4f, 0.8f, Shade);
        DrawBand(painter, 0.21f, 0.42f, Grass);
        DrawBand(painter, 0.06f, 0.12f, Light);
    }

    /// <param name="depth">Depth of the band's middle below the surface of the ground.</param>
    void DrawBand(Painter painter, float depth, float width, Color color)
    {
        band.Clear();
        foreach (var point in crest) band.Add(new(new Vector3(point.X, point.Y - depth, 0), width, color));
        painter.Line(CollectionsMarshal.AsSpan(band), isRound: false);
    }

    /// <summary>Draws a plant. Its kind, size and position depend only on its number.</summary>
    void DrawPlant(Painter painter, int number)
    {
        var (kind, size) = Plants[(int)(Chance(number, 1) * Plants.Length)];
        var x = (number + Chance(number, 2) * 0.8f) * PlantRoom;
        var width = size * (0.8f + 0.4f * Chance(number, 3));
        painter.Draw(kind, Rect.Around(new(x, HeightAt(x) + width / 2 - 0.15f), new(width)));
    }

    static float Chance(int number, int kind) => MathF.Abs(MathF.Sin(number * 12.9898f + kind * 78.233f) * 43758.547f) % 1;
}
