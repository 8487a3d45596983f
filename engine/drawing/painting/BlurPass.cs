using Raylib_cs;

namespace Whale.Engine;

/// <summary>Blurs everything that has been drawn so far, with a separable Gaussian blur of a downscaled copy.</summary>
sealed class BlurPass(QuadBatch quads)
{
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
    readonly RenderTarget blurred = new();

    /// <summary>The picture between the vertical and the horizontal pass.</summary>
    readonly RenderTarget halfBlurred = new();

    /// <param name="halvings">Number of times the picture is halved in size before the blur.</param>
    /// <param name="spreads">Distance between samples in each blur pass, in pixels of the downscaled copy.</param>
    /// <param name="showsPreviousBlur">Whether to show the blurred picture of the previous call again.</param>
    public void Blur(Vector2 windowSize, int halvings, ReadOnlySpan<float> spreads, Color tint, bool showsPreviousBlur)
    {
        var window = Rlgl.GetActiveFramebuffer();
        var previousMatrix = quads.ToWindow;
        quads.ToWindow = Matrix4x4.Identity;
        Rlgl.DisableColorBlend();

        if (!showsPreviousBlur) BlurCopy(windowSize, halvings, spreads);
        Rlgl.EnableFramebuffer(window);
        Rlgl.Viewport(0, 0, (int)windowSize.X, (int)windowSize.Y);
        // Without blending, an alpha below 1 wouldn't fade the blurred picture, but only be stored in the window's pixels.
        blurred.AddTo(quads, tint with { A = 1 });
        quads.Flush();

        Rlgl.EnableColorBlend();
        quads.ToWindow = previousMatrix;
    }

    void BlurCopy(Vector2 windowSize, int halvings, ReadOnlySpan<float> spreads)
    {
        blurred.CopyWindow(windowSize, halvings);
        halfBlurred.Resize(blurred.Width, blurred.Height);
        foreach (var spread in spreads)
        {
            BlurOnce(blurred, halfBlurred, new(0, spread / blurred.Height));
            BlurOnce(halfBlurred, blurred, new(spread / blurred.Width, 0));
        }
    }

    void BlurOnce(RenderTarget source, RenderTarget target, Vector2 direction)
    {
        target.Select();
        source.AddTo(quads, Color.White);
        program.Use();
        program.Set("direction", direction);
        quads.Flush(program);
    }
}
