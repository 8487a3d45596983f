using System.Runtime.InteropServices;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// Draws the shapes of a <see cref="Drawable"/>, in the local space of its node. Colours are multiplied by the drawable's tint and by the
/// opacity of each <see cref="FadeGroup"/> that contains the node.
/// </summary>
public sealed class Painter
{
    /// <summary>
    /// Font sizes above this many pixels are rounded up to a multiple of <see cref="FontSizeStep"/>, so that growing text doesn't need new
    /// glyphs in each frame.
    /// </summary>
    const int MaxExactFontSize = 80;

    const int FontSizeStep = 16;

    /// <summary>Rectangles with more pixels than this are filled without a texture, which is faster for large areas.</summary>
    const float LargeArea = 30000;

    /// <summary>Length of the longer side of a model's texture, in pixels.</summary>
    const int ModelTextureLength = 512;

    readonly Atlas atlas;
    readonly Textures textures = new();
    readonly Renderer renderer = new();
    readonly StrokeGeometry strokeGeometry = new();
    readonly List<LinePoint> pointsInView = [];

    /// <summary>Matrix from the node's local space to view space.</summary>
    Matrix4x4 nodeToView;

    /// <summary>
    /// Matrix to view space from the coordinates in which shapes are drawn. It differs from <see cref="nodeToView"/> only after a call of
    /// <see cref="SetOrigin"/>.
    /// </summary>
    Matrix4x4 toView;

    /// <summary>Length of a unit of the node's local space in view space.</summary>
    float scaleToView;

    Color tint;
    Log log = new();

    internal Painter() => atlas = new Atlas(beforeClearing: renderer.Flush);

    /// <summary>Number of frames so far.</summary>
    internal int Frame => textures.Frame;

    /// <summary>Whether a film is playing, or other <see cref="LiveArt"/> is changing.</summary>
    internal bool ShowsFilm => textures.HasChangingArt;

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
            var depth = toView.M43;
            var (cornerInView, oppositeCornerInView) = View.WindowAt(depth);
            Matrix4x4.Invert(toView, out var fromView);
            var corner = Vector3.Transform(cornerInView, fromView).XY();
            var oppositeCorner = Vector3.Transform(oppositeCornerInView, fromView).XY();
            return new Rect(Vector2.Min(corner, oppositeCorner), Vector2.Max(corner, oppositeCorner));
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
        var toNode = new Matrix4x4(
            cosine, sine, 0, 0,
            -sine, cosine, 0, 0,
            0, 0, 1, 0,
            point.X, point.Y, 0, 1);
        toView = toNode * nodeToView;
    }

    /// <summary>Rotates the node's plane towards the viewer, like a billboard.</summary>
    internal void FaceViewer()
    {
        if (!View.IsPerspective) return;
        nodeToView = Matrix4x4.CreateScale(scaleToView) * Matrix4x4.CreateTranslation(nodeToView.Translation);
        toView = nodeToView;
    }

    /// <summary>If an area fills the logical screen, extends it to the edges of the window. Returns any other area unchanged.</summary>
    public Rect WithMargins(Rect area)
    {
        // An area also counts if it is up to one screen point smaller than the screen.
        var excess = area.Size - Screen.Size / PointsPerUnit;
        var fillsScreen = excess.X >= -1 / PointsPerUnit && excess.Y >= -1 / PointsPerUnit;
        if (!IsUpright || !fillsScreen) return area;
        return new Rect(Vector2.Min(area.Min, Window.Min), Vector2.Max(area.Max, Window.Max));
    }

    /// <summary>Returns whether an opaque shape that fills this area would hide everything drawn before it.</summary>
    internal bool CoversWindow(Rect area) => IsUpright && IsOpaque && area.Intersection(Window) == Window;

    /// <summary>False if shapes are faded, clipped or drawn for only one eye, because the background then stays visible.</summary>
    internal bool IsOpaque => tint.A >= 1 && renderer is { Eye: Eye.Both, Clip: null };

    /// <summary>Whether the sides of the node's rectangles are parallel to those of the window.</summary>
    bool IsUpright => toView.M12 == 0 && toView.M21 == 0 && toView.M13 == 0 && !View.IsPerspective;

    /// <summary>Whether the node is rotated in 2D. The edges of rotated pictures need antialiasing.</summary>
    bool IsRotated => !View.IsPerspective && (toView.M12 != 0 || toView.M21 != 0);

    View View => renderer.View;

    /// <summary>
    /// Whether only one eye sees the shapes, through red and blue glasses. They are then drawn in grey, because this eye sees only one
    /// colour channel.
    /// </summary>
    bool IsForOneEye => renderer.Eye != Eye.Both;

    // ---- Shapes ----

    /// <param name="color">Multiplied by the picture's own colours.</param>
    public void Draw(Art art, Rect area, bool isMirrored = false, Color? color = null)
    {
        if (art.IsPixelExact && IsUpright) area = RoundToPixels(area);
        var lengthInPixels = MathF.Max(area.Size.X, area.Size.Y) * PixelsPerUnit;
        var texture = textures.Of(art, lengthInPixels, IsForOneEye, log);
        var topLeft = isMirrored ? new Vector2(1, 0) : new Vector2(0, 0);
        var bottomRight = isMirrored ? new Vector2(0, 1) : new Vector2(1, 1);
        var finalColor = Tinted(color ?? Color.White);

        var needsAntialiasing = IsRotated && art.IsSmooth && texture.HasOpaqueEdge;
        if (needsAntialiasing) SoftQuad(texture.Id, area, topLeft, bottomRight, finalColor);
        else Quad(texture.Id, area, topLeft, bottomRight, finalColor);
    }

    public void Fill(Rect area, Color color) => Gradient(area, color, color);

    /// <summary>Fills an area with a gradient from top to bottom.</summary>
    public void Gradient(Rect area, Color top, Color bottom)
    {
        var pixelCount = area.Size.X * area.Size.Y * PixelsPerUnit * PixelsPerUnit;
        var texture = pixelCount > LargeArea ? QuadBatch.NoTexture : atlas.Texture;
        Quad(texture, area, atlas.WhitePoint, atlas.WhitePoint, Tinted(top), Tinted(bottom));
    }

    /// <summary>Draws a rectangle with round corners. With a large radius, it is a pill or a disc.</summary>
    public void RoundedRect(Rect area, float radius, Color color)
    {
        var disc = atlas.Disc(RadiusInPixels(radius, area));
        NineSlice(area, radius, disc, Tinted(color), isFilled: false);
        // The middle is filled separately, because a large area is faster without a texture.
        Fill(area.Grown(-LimitRadius(radius, area)), color);
    }

    public void Circle(Vector2 center, float width, Color color) => RoundedRect(Rect.Around(center, new(width)), width / 2, color);

    /// <summary>Draws the outline of a rounded rectangle, inside the rectangle's edge.</summary>
    public void RoundedOutline(Rect area, float radius, float width, Color color)
    {
        var pixelWidth = Math.Max(1, (int)MathF.Round(width * PixelsPerUnit));
        var pixelRadius = Math.Max(pixelWidth, RadiusInPixels(radius, area));
        NineSlice(area, radius, atlas.Ring(pixelRadius, pixelWidth), Tinted(color), isFilled: false);
    }

    /// <summary>Draws the soft shadow of a rounded rectangle.</summary>
    /// <param name="isCovered">Whether an opaque rectangle will hide the middle of the shadow.</param>
    public void Shadow(Rect area, float radius, float blur, Color color, bool isCovered = false)
    {
        var pixelBlur = Math.Max(1, (int)MathF.Round(blur * PixelsPerUnit));
        // If the disc were smaller than half the blur, even its middle would be faint, and with it the middle of the whole shadow.
        var pixelRadius = Math.Max(pixelBlur / 2, RadiusInPixels(radius, area));
        var isMiddleVisible = !isCovered || tint.A < 1;
        NineSlice(area.Grown(blur), radius + blur, atlas.Shadow(pixelRadius, pixelBlur), Tinted(color), isFilled: isMiddleVisible);
    }

    /// <summary>Draws a 3D shape. Nearer shapes hide those behind them, whatever the drawing order.</summary>
    /// <param name="transform">Position, rotation and size of the shape in the node's local space.</param>
    public void Draw(Mesh mesh, Material material, Matrix4x4? transform = null, Color? color = null)
    {
        var meshToView = transform is { } meshToNode ? meshToNode * toView : toView;
        var visibleMesh = renderer.SelectVisibleLod(mesh, material, meshToView);
        if (visibleMesh == null) return;

        var finalColor = (color ?? Color.White) * material.Color * tint;
        if (IsForOneEye) finalColor = finalColor.Grey;
        var texture = material.Art == null ? QuadBatch.NoTexture : textures.Of(material.Art, ModelTextureLength, IsForOneEye, log).Id;
        renderer.Add(visibleMesh, material, texture, meshToView, finalColor);
    }

    /// <summary>Draws a straight line with round ends.</summary>
    public void Line(Vector2 from, Vector2 to, float width, Color color) =>
        Line([new(new(from, 0), width, color), new(new(to, 0), width, color)]);

    /// <summary>Draws a line through some points.</summary>
    /// <param name="isRound">
    /// Whether the line has round ends. If not, a texture is a row of separate pictures, and the line stops after the last complete one.
    /// </param>
    /// <param name="isFlat">Whether a line in 3D lies in the node's plane instead of facing the viewer.</param>
    /// <param name="texture">See <see cref="Line.Texture"/>.</param>
    public void Line(ReadOnlySpan<LinePoint> points, bool isRound = true, bool isFlat = false, Art? texture = null)
    {
        pointsInView.Clear();
        foreach (var point in points)
        {
            var position = Vector3.Transform(point.Position, toView);
            // The edges of a plain line fade out over one pixel. Half of it lies outside the line's own width, on each side.
            var addedWidth = texture == null ? 1 / View.PixelsAt(position.Z) : 0;
            pointsInView.Add(new(position, point.Width * scaleToView + addedWidth, point.Color));
        }

        var nodeNormal = View.IsPerspective ? new Vector3(toView.M31, toView.M32, toView.M33) : Vector3.UnitZ;
        var facesViewer = View.IsPerspective && !isFlat;
        var sections = strokeGeometry.Outline(CollectionsMarshal.AsSpan(pointsInView), facesViewer ? null : nodeNormal, isRound);
        if (texture != null && !strokeGeometry.IsDot)
        {
            var textureLength = points[0].Width * texture.Size.X / texture.Size.Y;
            DrawTexturedLine(texture, textureLength, onlyWholeRepetitions: !isRound);
            return;
        }
        for (var i = 1; i < sections.Count; i++) DrawPlainPiece(sections[i - 1], sections[i]);
    }

    /// <summary>Draws the line that was last passed to <see cref="strokeGeometry"/> with a repeated texture.</summary>
    /// <param name="length">Length of one repetition in the node's local space.</param>
    /// <param name="onlyWholeRepetitions">Whether the line stops after the last complete repetition.</param>
    void DrawTexturedLine(Art texture, float length, bool onlyWholeRepetitions)
    {
        var textureId = textures.Of(texture, length * PixelsPerUnit, IsForOneEye, log).Id;
        foreach (var piece in strokeGeometry.Pieces(length * scaleToView, onlyWholeRepetitions))
        {
            var startColor = Tinted(piece.Start.Color).PackedRgba;
            var endColor = Tinted(piece.End.Color).PackedRgba;
            var vertices = renderer.AddQuad(textureId);
            vertices[0] = new(piece.Start.Left, new(piece.TextureStart, 1), startColor);
            vertices[1] = new(piece.Start.Right, new(piece.TextureStart, 0), startColor);
            vertices[2] = new(piece.End.Right, new(piece.TextureEnd, 0), endColor);
            vertices[3] = new(piece.End.Left, new(piece.TextureEnd, 1), endColor);
        }
    }

    /// <summary>Draws a piece of a line with a white disc as its texture, whose soft rim antialiases the edges of the line.</summary>
    void DrawPlainPiece(in CrossSection start, in CrossSection end)
    {
        // The radius of the disc is a power of two, so that lines of all widths share a few discs.
        var pixelWidth = Vector3.Distance(end.Left, end.Right) * View.PixelsAt(end.Left.Z);
        var radiusExponent = Math.Clamp(BitOperations.Log2((uint)pixelWidth), 0, 7);
        var disc = atlas.Disc(1 << radiusExponent);
        // Includes half a pixel of the transparent border that the disc has in the atlas, so that the rim fades out completely.
        const float halfPixelOfAtlas = 0.5f / Atlas.Side;
        var halfSize = (disc.To - disc.From) / 2 + new Vector2(halfPixelOfAtlas);

        var startColor = Tinted(start.Color).PackedRgba;
        var endColor = Tinted(end.Color).PackedRgba;
        var vertices = renderer.AddQuad(atlas.Texture);
        vertices[0] = new(start.Left, disc.Center + start.LeftOnDisc * halfSize, startColor);
        vertices[1] = new(start.Right, disc.Center + start.RightOnDisc * halfSize, startColor);
        vertices[2] = new(end.Right, disc.Center + end.RightOnDisc * halfSize, endColor);
        vertices[3] = new(end.Left, disc.Center + end.LeftOnDisc * halfSize, endColor);
    }

    /// <param name="toShader">Matrix from the node's local space to the shader's coordinates.</param>
    public void Draw(Shader shader, Rect area, Matrix3x2? toShader = null)
    {
        var program = renderer.BeginShader(shader, log);
        foreach (var (name, number) in shader.Numbers) program.Set(name, number);
        foreach (var (name, color) in shader.Colors) program.Set(name, Tinted(color));

        var vertices = AddQuad(QuadBatch.NoTexture, area);
        var matrix = toShader ?? Matrix3x2.Identity;
        vertices[0].TexturePoint = Vector2.Transform(new(area.Min.X, area.Max.Y), matrix);
        vertices[1].TexturePoint = Vector2.Transform(area.Min, matrix);
        vertices[2].TexturePoint = Vector2.Transform(new(area.Max.X, area.Min.Y), matrix);
        vertices[3].TexturePoint = Vector2.Transform(area.Max, matrix);
        renderer.EndShader(program, shader.IsOpaque && tint.A >= 1);
    }

    /// <summary>Blurs everything that has been drawn so far. The <see cref="Engine.Blur"/> component explains the parameters.</summary>
    internal void Blur(int halvings, ReadOnlySpan<float> spreads) => renderer.Blur(halvings, spreads, tint);

    /// <summary>Shows the result of the last <see cref="Blur"/> again.</summary>
    internal void RepeatBlur() => renderer.Blur(halvings: 0, spreads: [], tint, showsPreviousBlur: true);

    internal void Draw(Label label)
    {
        // Smaller and larger text is scaled from letters of these sizes.
        const int minFontSize = 4;
        const int maxFontSize = 400;
        var fontSize = Math.Clamp((int)MathF.Round(label.ShownSize * PixelsPerUnit), minFontSize, maxFontSize);
        var isRounded = fontSize > MaxExactFontSize || View.IsPerspective;
        if (isRounded) fontSize = (fontSize + FontSizeStep - 1) / FontSizeStep * FontSizeStep;

        var hasOutline = label.OutlineWidth > 0 && label.Outline.A > 0;
        if (hasOutline)
        {
            var outlineWidth = Math.Max(1, (int)MathF.Round(label.OutlineWidth * PixelsPerUnit));
            DrawLetters(label, fontSize, outlineWidth);
        }
        DrawLetters(label, fontSize, outlineWidth: 0);
    }

    /// <param name="fontSize">Size of the letters in the atlas, in pixels.</param>
    /// <param name="outlineWidth">Width of the outline in pixels. If it is 0, the letters themselves are drawn.</param>
    void DrawLetters(Label label, int fontSize, int outlineWidth)
    {
        var corner = -label.Pivot * label.Size;
        var unitsPerPixel = label.ShownSize / fontSize;
        foreach (var glyph in label.Glyphs)
        {
            // The hue of the tint is only for letters without a colour of their own. Its opacity applies to everything.
            var tintHue = tint with { A = 1 };
            var letterColor = glyph.Color ?? tintHue;
            var color = outlineWidth > 0 ? label.Outline : letterColor;
            var letterBottomColor = label.BottomColor ?? letterColor;
            var bottomColor = outlineWidth > 0 ? label.Outline : letterBottomColor;
            var glyphSize = (int)MathF.Round(fontSize * glyph.Scale);
            var region = atlas.Glyph(glyph.Weight, glyph.GlyphId, glyphSize, outlineWidth);
            var glyphCorner = Snap(corner + glyph.At) - region.Origin * unitsPerPixel;
            var glyphArea = new Rect(glyphCorner, glyphCorner + region.Pixels * unitsPerPixel);
            Quad(atlas.Texture, glyphArea, region.From, region.To, ToOutput(color), ToOutput(bottomColor));
        }

        Color ToOutput(Color color) => ForOutput(color with { A = color.A * tint.A });
    }

    /// <summary>Moves an area and its edges to the nearest corners of window pixels.</summary>
    Rect RoundToPixels(Rect area)
    {
        var pixelSize = area.Size * PixelsPerUnit;
        var corner = Snap(area.Min);
        var roundedSize = new Vector2(MathF.Round(pixelSize.X), MathF.Round(pixelSize.Y)) / PixelsPerUnit;
        return new Rect(corner, corner + roundedSize);
    }

    /// <summary>Moves a point to the nearest corner of a window pixel, so that a shape that starts there has a sharp edge.</summary>
    public Vector2 Snap(Vector2 point)
    {
        if (!IsUpright) return point;
        // In 2D, view space is measured in pixels.
        var pixel = Vector3.Transform(new Vector3(point, 0), toView).XY();
        var pixelOffset = new Vector2(MathF.Round(pixel.X), MathF.Round(pixel.Y)) - pixel;
        return point + new Vector2(pixelOffset.X / toView.M11, pixelOffset.Y / toView.M22);
    }

    int RadiusInPixels(float radius, Rect area) =>
        Math.Max(2, (int)MathF.Round(LimitRadius(radius, area) * PixelsPerUnit));

    /// <summary>Limits the radius of round corners to half of the shorter side.</summary>
    static float LimitRadius(float radius, Rect area) => MathF.Min(radius, MathF.Min(area.Size.X, area.Size.Y) / 2);

    /// <summary>Draws a rounded rectangle as nine slices: four corners, four edges and the middle.</summary>
    /// <param name="region">A round shape, whose quarters are the corners.</param>
    void NineSlice(Rect area, float radius, Atlas.Region region, Color color, bool isFilled)
    {
        var corner = new Vector2(LimitRadius(radius, area));

        // In a texture, y points down.
        var textureBottomLeft = new Vector2(region.From.X, region.To.Y);
        var textureTopRight = new Vector2(region.To.X, region.From.Y);

        // The lines between the slices, from the bottom left to the top right. The edges and the middle repeat the centre of the texture.
        ReadOnlySpan<Vector2> positions = [area.Min, area.Min + corner, area.Max - corner, area.Max];
        ReadOnlySpan<Vector2> texturePoints = [textureBottomLeft, region.Center, region.Center, textureTopRight];
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var isMiddle = row == 1 && column == 1;
                if (isMiddle && !isFilled) continue;

                var slice = new Rect(new(positions[column].X, positions[row].Y), new(positions[column + 1].X, positions[row + 1].Y));
                if (slice.Size.X <= 0 || slice.Size.Y <= 0) continue;

                var topLeft = new Vector2(texturePoints[column].X, texturePoints[row + 1].Y);
                var bottomRight = new Vector2(texturePoints[column + 1].X, texturePoints[row].Y);
                Quad(atlas.Texture, slice, topLeft, bottomRight, color);
            }
        }
    }

    // ---- Frames, colours and vertices ----

    internal void Begin(Log log, Sky? sky, Color fog)
    {
        this.log = log;
        textures.Advance();
        renderer.Begin(sky ? sky : Sky.None, fog); // A destroyed sky counts as none.
    }

    /// <summary>Sets the view, position, tint and clip for the shapes of the next drawable.</summary>
    internal void BeginDrawable(Drawable drawable, in Matrix4x4 toView, in View view, float alpha, Rect? clip)
    {
        renderer.View = view;
        renderer.Eye = drawable.Eye;
        renderer.Clip = clip;
        nodeToView = toView;
        this.toView = toView;
        scaleToView = new Vector3(toView.M11, toView.M12, toView.M13).Length();
        PixelsPerUnit = scaleToView * view.PixelsAt(toView.M43);
        // In perspective, the real number depends on the distance. Instead, this is the number in a scene without a camera, which shows
        // Camera.DefaultHeight units from the bottom to the top of the screen.
        PointsPerUnit = view.IsPerspective
            ? scaleToView * Screen.Size.Y / Camera.DefaultHeight
            : scaleToView / View.ScreenScale(view.WindowSize);
        Glow = 0;
        tint = drawable.Tint with { A = drawable.Tint.A * alpha };
    }

    /// <summary>
    /// Discards what only the previous scene needed: small shapes, if they fill half of the atlas, and pictures that were still being
    /// painted.
    /// </summary>
    internal void DiscardPreviousScene()
    {
        atlas.Trim();
        textures.DiscardPaintingTasks();
    }

    /// <summary>Frees all art that hasn't been shown since the given frame.</summary>
    internal void FreeUnused(int frame) => textures.FreeUnused(frame);

    internal void End() => renderer.End();

    Color Tinted(Color color) => ForOutput(color * tint);

    /// <summary>Converts a colour for the blend mode, in which an alpha of 0 adds the colour to what is behind it.</summary>
    Color ForOutput(Color color)
    {
        var shownColor = IsForOneEye ? color.Grey * Color.BalancedWhite : color;
        var premultiplied = shownColor.Premultiplied;
        return premultiplied with { A = premultiplied.A * (1 - Glow) };
    }

    void Quad(uint texture, Rect area, Vector2 topLeft, Vector2 bottomRight, Color color) =>
        Quad(texture, area, topLeft, bottomRight, color, color);

    /// <summary>Draws a rectangle of a texture, given the texture coordinates of its top left and bottom right corners.</summary>
    void Quad(uint texture, Rect area, Vector2 topLeft, Vector2 bottomRight, Color topColor, Color bottomColor)
    {
        var top = topColor.PackedRgba;
        var bottom = bottomColor.PackedRgba;
        var vertices = AddQuad(texture, area);
        vertices[0].TexturePoint = topLeft;
        vertices[0].Color = top;
        vertices[1].TexturePoint = new(topLeft.X, bottomRight.Y);
        vertices[1].Color = bottom;
        vertices[2].TexturePoint = bottomRight;
        vertices[2].Color = bottom;
        vertices[3].TexturePoint = new(bottomRight.X, topLeft.Y);
        vertices[3].Color = top;
    }

    /// <summary>
    /// Draws a part of a texture with antialiased edges, for pictures that are rotated. Around the opaque rectangle, four strips of one
    /// pixel fade out.
    /// </summary>
    void SoftQuad(uint texture, Rect area, Vector2 topLeft, Vector2 bottomRight, Color color)
    {
        const uint transparent = 0;
        var opaque = color.PackedRgba;
        var halfPixel = MathF.Min(0.5f / PixelsPerUnit, MathF.Min(area.Size.X, area.Size.Y) / 2);
        var innerArea = area.Grown(-halfPixel);
        var outerArea = area.Grown(halfPixel);
        Span<Vector2> innerCorners = [new(innerArea.Min.X, innerArea.Max.Y), innerArea.Min, new(innerArea.Max.X, innerArea.Min.Y), innerArea.Max];
        Span<Vector2> outerCorners = [new(outerArea.Min.X, outerArea.Max.Y), outerArea.Min, new(outerArea.Max.X, outerArea.Min.Y), outerArea.Max];

        var middle = renderer.AddQuad(texture);
        for (var i = 0; i < 4; i++) middle[i] = VertexAt(innerCorners[i], opaque);

        for (var i = 0; i < 4; i++)
        {
            var next = (i + 1) % 4;
            var strip = renderer.AddQuad(texture);
            strip[0] = VertexAt(innerCorners[i], opaque);
            strip[1] = VertexAt(outerCorners[i], transparent);
            strip[2] = VertexAt(outerCorners[next], transparent);
            strip[3] = VertexAt(innerCorners[next], opaque);
        }

        QuadBatch.Vertex VertexAt(Vector2 point, uint color)
        {
            var fraction = (point - area.Min) / area.Size;
            var texturePoint = topLeft + (bottomRight - topLeft) * new Vector2(fraction.X, 1 - fraction.Y);
            return new(ToViewSpace(point, 1), texturePoint, color);
        }
    }

    /// <summary>Adds a rectangle and returns its vertices, counter-clockwise from the top left.</summary>
    Span<QuadBatch.Vertex> AddQuad(uint texture, Rect area)
    {
        var bottomLeft = ToViewSpace(area.Min, 1);
        var right = ToViewSpace(new(area.Size.X, 0), 0);
        var up = ToViewSpace(new(0, area.Size.Y), 0);
        var vertices = renderer.AddQuad(texture);
        vertices[0].Position = bottomLeft + up;
        vertices[1].Position = bottomLeft;
        vertices[2].Position = bottomLeft + right;
        vertices[3].Position = bottomLeft + right + up;
        return vertices;
    }

    /// <summary>Converts a point (w = 1) or offset (w = 0) to view space.</summary>
    Vector3 ToViewSpace(Vector2 point, float w) => Vector4.Transform(new Vector4(point, 0, w), toView).AsVector3();
}
