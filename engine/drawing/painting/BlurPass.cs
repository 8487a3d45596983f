using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whale.Engine;

/// <summary>Blurs everything that has been drawn so far, with a separable Gaussian blur of a downscaled copy.</summary>
sealed unsafe partial class BlurPass(QuadBatch quads)
{
    /// <summary>Values of GL_COLOR_BUFFER_BIT and GL_DRAW_FRAMEBUFFER.</summary>
    const int ColorBuffer = 0x4000, DrawFramebuffer = 0x8CA9;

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
            vec2 near = direction * 1.27, far = direction * 3;
            pixel = 0.324 * texture(picture, at)
                + 0.3175 * (texture(picture, at + near) + texture(picture, at - near))
                + 0.0205 * (texture(picture, at + far) + texture(picture, at - far));
        }
        """;

    readonly ShaderProgram program = new(QuadBatch.VertexCode, BlurCode);
    RenderTarget target, other;

    /// <summary>A texture that can be rendered to.</summary>
    record struct RenderTarget(uint Texture, uint Buffer, int Width, int Height);

    /// <param name="spreads">Distance between samples in each blur pass, in pixels of the downscaled copy.</param>
    /// <param name="isRepeated">Whether to show the blurred picture of the previous call again.</param>
    public void Blur(Vector2 window, int halvings, ReadOnlySpan<float> spreads, Color tint, bool isRepeated)
    {
        var (width, height) = ((int)window.X, (int)window.Y);
        var shown = Rlgl.GetActiveFramebuffer();
        var toWindow = quads.ToWindow;
        quads.ToWindow = Matrix4x4.Identity;
        Rlgl.DisableColorBlend();
        if (!isRepeated) BlurCopy(width, height, halvings, spreads);
        Cover(new(0, shown, width, height), target, tint with { A = 1 });
        quads.Flush();
        Rlgl.EnableColorBlend();
        quads.ToWindow = toWindow;
    }

    void BlurCopy(int width, int height, int halvings, ReadOnlySpan<float> spreads)
    {
        Fit(ref target, width >> halvings, height >> halvings);
        Fit(ref other, width >> halvings, height >> halvings);
        Rlgl.BindFramebuffer(DrawFramebuffer, target.Buffer);
        CopyFramebuffer(0, 0, width, height, 0, 0, target.Width, target.Height, ColorBuffer);
        foreach (var spread in spreads)
        {
            BlurOnce(target, other, new(0, spread / target.Height));
            BlurOnce(other, target, new(spread / target.Width, 0));
        }
    }

    void BlurOnce(RenderTarget from, RenderTarget to, Vector2 direction)
    {
        Cover(to, from, Color.White);
        program.Use();
        program.Set("direction", direction);
        quads.Flush(program);
    }

    void Cover(RenderTarget target, RenderTarget source, Color tint)
    {
        Rlgl.EnableFramebuffer(target.Buffer);
        Rlgl.Viewport(0, 0, target.Width, target.Height);
        var vertices = quads.Add(source.Texture);
        ReadOnlySpan<Vector2> corners = [new(0, 1), new(0, 0), new(1, 0), new(1, 1)];
        for (var i = 0; i < 4; i++) vertices[i] = new(new(corners[i] * 2 - Vector2.One, 0), corners[i], tint.PackedRgba);
    }

    static void Fit(ref RenderTarget target, int width, int height)
    {
        if ((target.Width, target.Height) == (width, height)) return;
        if (target.Buffer > 0)
        {
            Rlgl.UnloadFramebuffer(target.Buffer);
            Rlgl.UnloadTexture(target.Texture);
        }
        var texture = new Texture2D { Id = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1), Width = width, Height = height, Mipmaps = 1 };
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        target = new(texture.Id, Rlgl.LoadFramebuffer(), width, height);
        Rlgl.FramebufferAttach(target.Buffer, texture.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
    }

    /// <summary>Copies pixels between framebuffers. <see cref="Rlgl"/> declares this function too, but without its parameters.</summary>
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void CopyFramebuffer(int x, int y, int width, int height, int toX, int toY, int toWidth, int toHeight, int buffers);
}
