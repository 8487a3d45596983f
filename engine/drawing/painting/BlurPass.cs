using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whale.Engine;

/// <summary>Blurs everything that has been drawn so far, with a separable Gaussian blur of a downscaled copy.</summary>
sealed unsafe partial class BlurPass(QuadBatch quads)
{
    /// <summary>GL_COLOR_BUFFER_BIT</summary>
    const int ColorBuffer = 0x4000;

    /// <summary>GL_DRAW_FRAMEBUFFER</summary>
    const int DrawFramebuffer = 0x8CA9;

    /// <summary>
    /// Gaussian blur in one direction. It takes five samples for seven pixels, because a sample between two pixels returns a mix of both.
    /// </summary>
    const string BlurCode = """
        in vec2 at;

        uniform sampler2D picture;
        uniform vec2 direction;

        out vec4 pixel;

        void main()
        {
            // On each side, one sample mixes the first and the second pixel, and the other one is the third pixel. The weights follow a
            // Gaussian curve, and add up to 1.
            vec2 near = direction * 1.27, far = direction * 3;
            pixel = 0.324 * texture(picture, at)
                + 0.3175 * (texture(picture, at + near) + texture(picture, at - near))
                + 0.0205 * (texture(picture, at + far) + texture(picture, at - far));
        }
        """;

    readonly ShaderProgram program = new(QuadBatch.VertexCode, BlurCode);

    /// <summary>The blurred picture.</summary>
    RenderTarget blurred;

    /// <summary>The picture between the vertical and the horizontal pass.</summary>
    RenderTarget halfBlurred;

    /// <summary>A texture that can be rendered to.</summary>
    record struct RenderTarget(uint Texture, uint Buffer, int Width, int Height);

    /// <param name="halvings">Number of times the picture is halved in size before the blur.</param>
    /// <param name="spreads">Distance between samples in each blur pass, in pixels of the downscaled copy.</param>
    /// <param name="showsPreviousBlur">Whether to show the blurred picture of the previous call again.</param>
    public void Blur(Vector2 windowSize, int halvings, ReadOnlySpan<float> spreads, Color tint, bool showsPreviousBlur)
    {
        var width = (int)windowSize.X;
        var height = (int)windowSize.Y;
        var screen = new RenderTarget(Texture: 0, Rlgl.GetActiveFramebuffer(), width, height);
        var previousMatrix = quads.ToWindow;
        quads.ToWindow = Matrix4x4.Identity;
        Rlgl.DisableColorBlend();

        if (!showsPreviousBlur) BlurCopy(width, height, halvings, spreads);
        SelectTarget(screen);
        // Without blending, an alpha below 1 wouldn't fade the blurred picture, but only be stored in the window's pixels.
        AddFullQuad(blurred, tint with { A = 1 });
        quads.Flush();

        Rlgl.EnableColorBlend();
        quads.ToWindow = previousMatrix;
    }

    void BlurCopy(int width, int height, int halvings, ReadOnlySpan<float> spreads)
    {
        Resize(ref blurred, width >> halvings, height >> halvings);
        Resize(ref halfBlurred, width >> halvings, height >> halvings);

        // Copies the window. The buffer is bound only for drawing, so pixels are still read from the window.
        Rlgl.BindFramebuffer(DrawFramebuffer, blurred.Buffer);
        CopyFramebuffer(0, 0, width, height, 0, 0, blurred.Width, blurred.Height, ColorBuffer);

        foreach (var spread in spreads)
        {
            BlurOnce(blurred, halfBlurred, new(0, spread / blurred.Height));
            BlurOnce(halfBlurred, blurred, new(spread / blurred.Width, 0));
        }
    }

    void BlurOnce(RenderTarget source, RenderTarget target, Vector2 direction)
    {
        SelectTarget(target);
        AddFullQuad(source, Color.White);
        program.Use();
        program.Set("direction", direction);
        quads.Flush(program);
    }

    static void SelectTarget(RenderTarget target)
    {
        Rlgl.EnableFramebuffer(target.Buffer);
        Rlgl.Viewport(0, 0, target.Width, target.Height);
    }

    /// <summary>Adds a quad that covers the whole target with the source. Flushing the quads draws it.</summary>
    void AddFullQuad(RenderTarget source, Color tint)
    {
        var vertices = quads.AddQuad(source.Texture);
        ReadOnlySpan<Vector2> corners = [new(0, 1), new(0, 0), new(1, 0), new(1, 1)];
        for (var i = 0; i < 4; i++)
        {
            var position = corners[i] * 2 - Vector2.One; // The edges of the target are at -1 and 1.
            vertices[i] = new(new(position, 0), corners[i], tint.PackedRgba);
        }
    }

    static void Resize(ref RenderTarget target, int width, int height)
    {
        if ((target.Width, target.Height) == (width, height)) return;
        if (target.Buffer > 0)
        {
            Rlgl.UnloadFramebuffer(target.Buffer);
            Rlgl.UnloadTexture(target.Texture);
        }
        var textureId = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        var texture = new Texture2D { Id = textureId, Width = width, Height = height, Mipmaps = 1 };
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        target = new(texture.Id, Rlgl.LoadFramebuffer(), width, height);
        Rlgl.FramebufferAttach(target.Buffer, texture.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
    }

    /// <summary>Copies pixels between framebuffers. <see cref="Rlgl"/> declares this function too, but without its parameters.</summary>
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void CopyFramebuffer(int x, int y, int width, int height, int toX, int toY, int toWidth, int toHeight, int buffers);
}
