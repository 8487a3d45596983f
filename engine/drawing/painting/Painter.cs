using System.Runtime.InteropServices;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// Draws the shapes of a <see cref="Drawable"/>, in the local space of its node. Colours are multiplied by the drawable's tint and by the
/// opacity of each <see cref="Group"/> that contains the node.
/// </summary>
public sealed class Painter
{
    /// <summary>
    /// Font sizes above this many pixels are rounded up to a multiple of <see cref="LetterStep"/>, so that growing text doesn't need new
    /// glyphs in each frame.
    /// </summary>
    const int FineLetters = 80;

    const int LetterStep = 16;

    /// <summary>Rectangles with more pixels than this are filled without a texture, which is faster for large areas.</summary>
    const float LargeArea = 30000;

    /// <summary>Length of the longer side of a model's texture, in pixels.</summary>
    const int SurfaceDetail = 512;

    readonly Atlas atlas;
    readonly Textures textures = new();
    readonly Renderer renderer = new();
    readonly StrokeGeometry pen = new();
    readonly List<LinePoint> seen = [];
    Matrix4x4 nodeToView;
    Matrix4x4 toView;
    float stretch;
    Color tint;
    Log log = new();

    internal Painter() => atlas = new Atlas(renderer.Flush);

    /// <summary>Number of frames so far.</summary>
    internal int Frame => textures.Frame;

    /// <summary>See <see cref="Textures.HasFilm"/>.</summary>
    internal bool HasFilm => textures.HasFilm;

    /// <summary>Whether shapes are drawn off-screen, only to prepare their textures.</summary>
    internal bool IsPreloading
    {
        set => textures.IsPreloading = value;
    }

    /// <summary>Window pixels per unit of the node's local space.</summary>
    public float PixelsPerUnit { get; private set; }

    /// <summary>Screen points per unit of the node's local space.</summary>
    public float PointsPerUnit { get; private set; }

    internal bool IsPerspective => View.IsPerspective;

    /// <summary>The area that the window shows, in the node's local space. The node must not be rotated.</summary>
    public Rect Window
    {
        get
        {
            Matrix4x4.Invert(toView, out var fromView);
            var (point, other) = View.WindowAt(toView.M43);
            (point, other) = (Vector3.Transform(point, fromView), Vector3.Transform(other, fromView));
            return new Rect(Vector2.Min(point.XY(), other.XY()), Vector2.Max(point.XY(), other.XY()));
        }
    }

    /// <summary>Shapes are blended normally (0), additively (1) or in between.</summary>
    public float Glow { get; set; }

    /// <summary>Sets the origin and the rotation of all shapes that are drawn after this call.</summary>
    /// <param name="point">The new origin, relative to the node.</param>
    /// <param name="angle">Counter-clockwise rotation in degrees.</param>
    public void SetOrigin(Vector2 point, float angle = 0)
    {
        var (sine, cosine) = MathF.SinCos(angle * Angles.ToRadians);
        toView = new Matrix4x4(cosine, sine, 0, 0, -sine, cosine, 0, 0, 0, 0, 1, 0, point.X, point.Y, 0, 1) * nodeToView;
    }

    /// <summary>Rotates the node's plane towards the viewer, like a billboard.</summary>
    internal void FaceViewer()
    {
        if (!View.IsPerspective) return;
        toView = nodeToView = Matrix4x4.CreateScale(stretch) * Matrix4x4.CreateTranslation(nodeToView.Translation);
    }

    /// <summary>If an area fills the logical screen, extends it to the edges of the window. Returns any other area unchanged.</summary>
    public Rect WithMargins(Rect area)
    {
        var overlap = area.Size - Screen.Size / PointsPerUnit;
        if (!IsUpright || overlap.X < -1 / PointsPerUnit || overlap.Y < -1 / PointsPerUnit) return area;
        return new Rect(Vector2.Min(area.Min, Window.Min), Vector2.Max(area.Max, Window.Max));
    }

    /// <summary>Returns whether an opaque shape that fills this area would hide everything drawn before it.</summary>
    internal bool CoversWindow(Rect area) => IsUpright && IsOpaque && area.Intersection(Window) == Window;

    /// <summary>False if shapes are faded, clipped or drawn for only one eye, because the background then stays visible.</summary>
    internal bool IsOpaque => tint.A >= 1 && renderer is { Eye: Eye.Both, Clip: null };

    bool IsUpright => toView.M12 == 0 && toView.M21 == 0 && toView.M13 == 0 && !View.IsPerspective;

    /// <summary>Whether the node is rotated in 2D. The edges of rotated pictures need antialiasing.</summary>
    bool IsTurned => !View.IsPerspective && (toView.M12 != 0 || toView.M21 != 0);

    View View => renderer.View;
    bool IsForOneEye => renderer.Eye != Eye.Both;

    // ---- Shapes ----

    /// <param name="color">Multiplied by the picture's own colours.</param>
    public void Draw(Art art, Rect area, bool isMirrored = false, Color? color = null)
    {
        if (art.IsExact && IsUpright) area = OnPixels(area);
        var pixels = MathF.Max(area.Size.X, area.Size.Y) * PixelsPerUnit;
        var (from, to) = isMirrored ? (Vector2.UnitX, Vector2.UnitY) : (Vector2.Zero, Vector2.One);
        var texture = textures.Of(art, pixels, IsForOneEye, log);
        if (IsTurned && art.IsSmooth && texture.HasEdge) SoftQuad(texture.Id, area, from, to, Tinted(color ?? Color.White));
        else Quad(texture.Id, area, from, to, Tinted(color ?? Color.White));
    }

    public void Fill(Rect area, Color color) => Gradient(area, color, color);

    /// <summary>Fills an area with a gradient from top to bottom.</summary>
    public void Gradient(Rect area, Color top, Color bottom)
    {
        var isLarge = area.Size.X * area.Size.Y * PixelsPerUnit * PixelsPerUnit > LargeArea;
        Quad(isLarge ? QuadBatch.NoTexture : atlas.Texture, area, atlas.White, atlas.White, Tinted(top), Tinted(bottom));
    }

    /// <summary>Draws a rectangle with round corners. With a large radius, it is a pill or a disc.</summary>
    public void RoundedRect(Rect area, float radius, Color color)
    {
        NineSlice(area, radius, atlas.Disc(Pixels(radius, area)), Tinted(color), isFilled: false);
        Fill(area.Grown(-Rounding(radius, area)), color);
    }

    public void Circle(Vector2 center, float width, Color color) => RoundedRect(Rect.Around(center, new(width)), width / 2, color);

    /// <summary>Draws the outline of a rounded rectangle, inside the rectangle's edge.</summary>
    public void RoundedOutline(Rect area, float radius, float width, Color color)
    {
        var thick = Math.Max(1, (int)MathF.Round(width * PixelsPerUnit));
        NineSlice(area, radius, atlas.Ring(Math.Max(thick, Pixels(radius, area)), thick), Tinted(color), isFilled: false);
    }

    /// <summary>Draws the soft shadow of a rounded rectangle.</summary>
    /// <param name="isCovered">Whether an opaque rectangle will hide the middle of the shadow.</param>
    public void Shadow(Rect area, float radius, float blur, Color color, bool isCovered = false)
    {
        var soft = Math.Max(1, (int)MathF.Round(blur * PixelsPerUnit));
        var hard = Math.Max(soft / 2, Pixels(radius, area));
        NineSlice(area.Grown(blur), radius + blur, atlas.Shadow(hard, soft), Tinted(color), isFilled: !isCovered || tint.A < 1);
    }

    /// <summary>Draws a 3D shape. Nearer shapes hide those behind them, whatever the drawing order.</summary>
    /// <param name="transform">Position, rotation and size of the shape in the node's local space.</param>
    public void Draw(Mesh mesh, Material material, Matrix4x4? transform = null, Color? color = null)
    {
        var before = transform is { } own ? own * toView : toView;
        if (renderer.SelectLod(mesh, material, before) is not { } shape) return;
        var seen = (color ?? Color.White) * material.Color * tint;
        if (IsForOneEye) seen = seen.Grey;
        var picture = material.Art is { } art ? textures.Of(art, SurfaceDetail, IsForOneEye, log).Id : 0;
        renderer.Add(shape, material, picture, before, seen);
    }

    /// <summary>Draws a straight line with round ends.</summary>
    public void Line(Vector2 from, Vector2 to, float width, Color color) =>
        Line([new(new(from, 0), width, color), new(new(to, 0), width, color)]);

    /// <summary>Draws a line through some points.</summary>
    /// <param name="isRound">Whether the line has round ends.</param>
    /// <param name="isFlat">Whether a line in 3D lies in the node's plane instead of facing the viewer.</param>
    /// <param name="texture">See <see cref="Line.Texture"/>.</param>
    public void Line(ReadOnlySpan<LinePoint> points, bool isRound = true, bool isFlat = false, Art? texture = null)
    {
        seen.Clear();
        foreach (var point in points)
        {
            var position = Vector3.Transform(point.Position, toView);
            var softEdge = texture == null ? 1 / View.PixelsAt(position.Z) : 0;
            seen.Add(new(position, point.Width * stretch + softEdge, point.Color));
        }
        var plane = View.IsPerspective ? new Vector3(toView.M31, toView.M32, toView.M33) : Vector3.UnitZ;
        var band = pen.Outline(CollectionsMarshal.AsSpan(seen), isFlat || !View.IsPerspective ? plane : null, isRound);
        if (texture != null && !pen.IsDot) Pieces(texture, points[0].Width * texture.Size.X / texture.Size.Y, isWhole: !isRound);
        else for (var i = 1; i < band.Count; i++) Piece(band[i - 1], band[i]);
    }

    void Pieces(Art texture, float length, bool isWhole)
    {
        var picture = textures.Of(texture, length * PixelsPerUnit, IsForOneEye, log).Id;
        foreach (var piece in pen.Pieces(length * stretch, isWhole))
        {
            var (nearColor, farColor) = (Tinted(piece.Near.Color).PackedRgba, Tinted(piece.Far.Color).PackedRgba);
            var vertices = renderer.Add(picture);
            vertices[0] = new(piece.Near.Left, new(piece.From, 1), nearColor);
            vertices[1] = new(piece.Near.Right, new(piece.From, 0), nearColor);
            vertices[2] = new(piece.Far.Right, new(piece.To, 0), farColor);
            vertices[3] = new(piece.Far.Left, new(piece.To, 1), farColor);
        }
    }

    void Piece(in CrossSection near, in CrossSection far)
    {
        var width = Vector3.Distance(far.Left, far.Right) * View.PixelsAt(far.Left.Z);
        var disc = atlas.Disc(1 << Math.Clamp(BitOperations.Log2((uint)width), 0, 7));
        var half = (disc.To - disc.From) / 2 + new Vector2(0.5f / Atlas.Side);
        var (nearColor, farColor) = (Tinted(near.Color).PackedRgba, Tinted(far.Color).PackedRgba);
        var vertices = renderer.Add(atlas.Texture);
        vertices[0] = new(near.Left, disc.Center + near.LeftOnDisc * half, nearColor);
        vertices[1] = new(near.Right, disc.Center + near.RightOnDisc * half, nearColor);
        vertices[2] = new(far.Right, disc.Center + far.RightOnDisc * half, farColor);
        vertices[3] = new(far.Left, disc.Center + far.LeftOnDisc * half, farColor);
    }

    /// <param name="toShader">Matrix from the node's local space to the shader's coordinates.</param>
    public void Draw(Shader shader, Rect area, Matrix3x2? toShader = null)
    {
        var program = renderer.BeginShader(shader, log);
        foreach (var (name, number) in shader.Numbers) program.Set(name, number);
        foreach (var (name, color) in shader.Colors) program.Set(name, Tinted(color));

        var vertices = Vertices(atlas.Texture, area);
        var map = toShader ?? Matrix3x2.Identity;
        vertices[0].Point = Vector2.Transform(new(area.Min.X, area.Max.Y), map);
        vertices[1].Point = Vector2.Transform(area.Min, map);
        vertices[2].Point = Vector2.Transform(new(area.Max.X, area.Min.Y), map);
        vertices[3].Point = Vector2.Transform(area.Max, map);
        renderer.EndShader(program, shader.IsOpaque && tint.A >= 1);
    }

    /// <summary>Blurs everything that has been drawn so far.</summary>
    /// <param name="halvings">Number of times the picture is halved in size before the blur.</param>
    /// <param name="spreads">Distance between samples in each blur pass, in pixels of the downscaled copy.</param>
    public void Blur(int halvings, params ReadOnlySpan<float> spreads) => renderer.Blur(halvings, spreads, tint);

    /// <summary>
    /// Shows the result of the last <see cref="Blur"/> again, which is much faster. If nothing else has to be drawn before it, also set
    /// <see cref="Drawable.HidesOthers"/>.
    /// </summary>
    public void RepeatBlur() => renderer.Blur(0, [], tint, isRepeated: true);

    internal void Draw(Label label)
    {
        var size = Math.Clamp((int)MathF.Round(label.ShownSize * PixelsPerUnit), 4, 400);
        if (size > FineLetters || View.IsPerspective) size = (size + LetterStep - 1) / LetterStep * LetterStep;
        var corner = -label.Pivot * label.Size;
        if (label.OutlineWidth > 0 && label.Outline.A > 0)
        {
            var outline = Math.Max(1, (int)MathF.Round(label.OutlineWidth * PixelsPerUnit));
            Letters(label, corner, size, outline);
        }
        Letters(label, corner, size, 0);
    }

    void Letters(Label label, Vector2 corner, int size, int outline)
    {
        var unit = label.ShownSize / size;
        foreach (var glyph in label.Glyphs)
        {
            var own = outline > 0 ? label.Outline : glyph.Color ?? tint with { A = 1 };
            var region = atlas.Glyph(glyph.Weight, glyph.Glyph, (int)MathF.Round(size * glyph.Scale), outline);
            var from = Snap(corner + glyph.At) - region.Origin * unit;
            Quad(atlas.Texture, new Rect(from, from + region.Pixels * unit), region.From, region.To, ForOutput(own with { A = own.A * tint.A }));
        }
    }

    Rect OnPixels(Rect area)
    {
        var size = area.Size * PixelsPerUnit;
        var corner = Snap(area.Min);
        return new Rect(corner, corner + new Vector2(MathF.Round(size.X), MathF.Round(size.Y)) / PixelsPerUnit);
    }

    /// <summary>Moves a point to the nearest corner of a window pixel, so that a shape that starts there has a sharp edge.</summary>
    public Vector2 Snap(Vector2 point)
    {
        if (!IsUpright) return point;
        var pixel = Vector3.Transform(new Vector3(point, 0), toView).XY();
        var off = new Vector2(MathF.Round(pixel.X), MathF.Round(pixel.Y)) - pixel;
        return point + new Vector2(off.X / toView.M11, off.Y / toView.M22);
    }

    int Pixels(float radius, Rect area) =>
        Math.Max(2, (int)MathF.Round(Rounding(radius, area) * PixelsPerUnit));

    /// <summary>Limits the radius of round corners to half of the shorter side.</summary>
    static float Rounding(float radius, Rect area) => MathF.Min(radius, MathF.Min(area.Size.X, area.Size.Y) / 2);

    /// <summary>Draws a rounded rectangle as nine slices: four corners, four edges and the middle.</summary>
    void NineSlice(Rect area, float radius, Atlas.Region region, Color color, bool isFilled)
    {
        var corner = new Vector2(Rounding(radius, area));
        ReadOnlySpan<Vector2> at = [area.Min, area.Min + corner, area.Max - corner, area.Max];
        ReadOnlySpan<Vector2> from = [new(region.From.X, region.To.Y), region.Center, region.Center, new(region.To.X, region.From.Y)];
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                if (row == 1 && column == 1 && !isFilled) continue;
                var part = new Rect(new(at[column].X, at[row].Y), new(at[column + 1].X, at[row + 1].Y));
                if (part.Size.X <= 0 || part.Size.Y <= 0) continue;
                Quad(atlas.Texture, part, new(from[column].X, from[row + 1].Y), new(from[column + 1].X, from[row].Y), color);
            }
        }
    }

    // ---- Frames, colours and vertices ----

    internal void Begin(Log log, Sky? sky, Color fog)
    {
        this.log = log;
        textures.Advance();
        renderer.Begin(sky ? sky : Sky.Plain, fog);
    }

    /// <summary>Sets the view, position, tint and clip for the shapes of the next drawable.</summary>
    internal void BeginDrawable(Drawable drawable, in Matrix4x4 toView, in View view, float alpha, Rect? clip)
    {
        (renderer.View, renderer.Eye, renderer.Clip) = (view, drawable.Eye, clip);
        this.toView = nodeToView = toView;
        stretch = new Vector3(toView.M11, toView.M12, toView.M13).Length();
        PixelsPerUnit = stretch * view.PixelsAt(toView.M43);
        PointsPerUnit = view.IsPerspective ? stretch * Screen.Size.Y / 10 : stretch / View.ScreenScale(view.Window);
        Glow = 0;
        tint = drawable.Tint with { A = drawable.Tint.A * alpha };
    }

    /// <summary>Discards cached shapes and pictures of the previous scene.</summary>
    internal void Trim()
    {
        atlas.Trim();
        textures.Trim();
    }

    /// <summary>Frees all art that hasn't been shown since the given frame.</summary>
    internal void FreeUnused(int frame) => textures.FreeUnused(frame);

    internal void End() => renderer.End();

    Color Tinted(Color color) => ForOutput(color * tint);

    Color ForOutput(Color color)
    {
        var mixed = (IsForOneEye ? color.Grey : color).Premultiplied;
        return mixed with { A = mixed.A * (1 - Glow) };
    }

    void Quad(uint texture, Rect area, Vector2 from, Vector2 to, Color color) => Quad(texture, area, from, to, color, color);

    /// <summary>Draws a rectangle of a texture, given the texture coordinates of its top left and bottom right corners.</summary>
    void Quad(uint texture, Rect area, Vector2 from, Vector2 to, Color top, Color bottom)
    {
        var (above, below) = (top.PackedRgba, bottom.PackedRgba);
        var vertices = Vertices(texture, area);
        (vertices[0].Point, vertices[0].Color) = (from, above);
        (vertices[1].Point, vertices[1].Color) = (new(from.X, to.Y), below);
        (vertices[2].Point, vertices[2].Color) = (to, below);
        (vertices[3].Point, vertices[3].Color) = (new(to.X, from.Y), above);
    }

    /// <summary>Draws a part of a texture with antialiased edges, for pictures that are rotated.</summary>
    void SoftQuad(uint texture, Rect area, Vector2 from, Vector2 to, Color color)
    {
        var half = MathF.Min(0.5f / PixelsPerUnit, MathF.Min(area.Size.X, area.Size.Y) / 2);
        var (inner, outer, bytes) = (area.Grown(-half), area.Grown(half), color.PackedRgba);
        Span<Vector2> inside = [new(inner.Min.X, inner.Max.Y), inner.Min, new(inner.Max.X, inner.Min.Y), inner.Max];
        Span<Vector2> outside = [new(outer.Min.X, outer.Max.Y), outer.Min, new(outer.Max.X, outer.Min.Y), outer.Max];
        var vertices = renderer.Add(texture);
        for (var i = 0; i < 4; i++) vertices[i] = VertexAt(inside[i], bytes);
        for (var i = 0; i < 4; i++)
        {
            var next = (i + 1) % 4;
            vertices = renderer.Add(texture);
            (vertices[0], vertices[1]) = (VertexAt(inside[i], bytes), VertexAt(outside[i], 0));
            (vertices[2], vertices[3]) = (VertexAt(outside[next], 0), VertexAt(inside[next], bytes));
        }

        QuadBatch.Vertex VertexAt(Vector2 point, uint color)
        {
            var fraction = (point - area.Min) / area.Size;
            return new(ToViewSpace(point, 1), from + (to - from) * new Vector2(fraction.X, 1 - fraction.Y), color);
        }
    }

    /// <summary>Adds a rectangle and returns its vertices, counter-clockwise from the top left.</summary>
    Span<QuadBatch.Vertex> Vertices(uint texture, Rect area)
    {
        var vertices = renderer.Add(texture);
        var (corner, right, up) = (ToViewSpace(area.Min, 1), ToViewSpace(new(area.Size.X, 0), 0), ToViewSpace(new(0, area.Size.Y), 0));
        (vertices[0].Position, vertices[1].Position, vertices[2].Position, vertices[3].Position) = (corner + up, corner, corner + right, corner + right + up);
        return vertices;
    }

    /// <summary>Converts a point (w = 1) or offset (w = 0) to view space.</summary>
    Vector3 ToViewSpace(Vector2 point, float w) => Vector4.Transform(new Vector4(point, 0, w), toView).AsVector3();
}
