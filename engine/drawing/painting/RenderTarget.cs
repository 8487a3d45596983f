using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whale.Engine;

/// <summary>A texture that can be rendered to, for example a copy of the window.</summary>
sealed unsafe partial class RenderTarget
{
    /// <summary>GL_COLOR_BUFFER_BIT</summary>
    const int ColorBuffer = 0x4000;

    /// <summary>GL_DRAW_FRAMEBUFFER</summary>
    const int DrawFramebuffer = 0x8CA9;

    uint texture;
    uint buffer;

    public int Width { get; private set; }
    public int Height { get; private set; }

    public void Resize(int width, int height)
    {
        if ((Width, Height) == (width, height)) return;
        if (buffer > 0)
        {
            Rlgl.UnloadFramebuffer(buffer);
            Rlgl.UnloadTexture(texture);
        }
        Width = width;
        Height = height;
        texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        var settings = new Texture2D { Id = texture, Width = width, Height = height, Mipmaps = 1 };
        Raylib.SetTextureFilter(settings, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(settings, TextureWrap.Clamp);
        buffer = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(buffer, texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
    }

    /// <summary>Copies what has been drawn in the window so far.</summary>
    /// <param name="halvings">Number of times the copy is halved in size.</param>
    public void CopyWindow(Vector2 windowSize, int halvings = 0)
    {
        var windowWidth = (int)windowSize.X;
        var windowHeight = (int)windowSize.Y;
        Resize(windowWidth >> halvings, windowHeight >> halvings);

        var window = Rlgl.GetActiveFramebuffer();
        // The buffer is bound only for drawing, so pixels are still read from the window.
        Rlgl.BindFramebuffer(DrawFramebuffer, buffer);
        CopyFramebuffer(0, 0, windowWidth, windowHeight, 0, 0, Width, Height, ColorBuffer);
        Rlgl.BindFramebuffer(DrawFramebuffer, window);
    }

    /// <summary>Draws everything into this target instead of the window from now on.</summary>
    public void Select()
    {
        Rlgl.EnableFramebuffer(buffer);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    /// <summary>
    /// Adds a quad that covers the window, or the selected target, with this picture. <see cref="QuadBatch.ToWindow"/> has to be the
    /// identity matrix.
    /// </summary>
    public void AddTo(QuadBatch quads, Color tint) => AddTo(quads, tint, part: new(Vector2.Zero, Vector2.One));

    /// <summary>Like the method above, but covers only a part of the window, with the same part of this picture.</summary>
    /// <param name="part">The lower left corner of the picture is (0, 0), and the upper right one is (1, 1).</param>
    public void AddTo(QuadBatch quads, Color tint, Rect part)
    {
        var vertices = quads.AddQuad(texture);
        ReadOnlySpan<Vector2> corners = [new(part.Min.X, part.Max.Y), part.Min, new(part.Max.X, part.Min.Y), part.Max];
        for (var i = 0; i < 4; i++)
        {
            var position = corners[i] * 2 - Vector2.One; // The edges of the window are at -1 and 1.
            vertices[i] = new(new(position, 0), corners[i], tint.PackedRgba);
        }
    }

    /// <summary>Copies pixels between framebuffers. <see cref="Rlgl"/> declares this function too, but without its parameters.</summary>
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void CopyFramebuffer(int x, int y, int width, int height, int toX, int toY, int toWidth, int toHeight, int buffers);
}
