using Raylib_cs;

namespace Whale.Engine;

/// <summary>Measures the mean colour of each <see cref="ScreenCell"/> in the window.</summary>
sealed unsafe class CellColors(QuadBatch quads)
{
    /// <summary>
    /// A window that is wider than this is halved before it is measured, which is faster. If a smaller one were halved, thin lines would
    /// get lost.
    /// </summary>
    const float LargeWidth = 1000;

    /// <summary>Calculates the mean colour of a cell in linear light.</summary>
    const string MeanColorCode = """
        in vec2 at;

        uniform sampler2D picture;
        uniform vec2 cellSize;
        uniform vec2 samples;

        out vec4 pixel;

        void main()
        {
            vec3 sum = vec3(0);
            for (float y = 0.5; y < samples.y; y++)
            {
                for (float x = 0.5; x < samples.x; x++)
                {
                    vec2 offset = (vec2(x, y) / samples - 0.5) * cellSize;
                    sum += pow(texture(picture, at + offset).rgb, vec3(2.2));
                }
            }
            pixel = vec4(sum / (samples.x * samples.y), 1);
        }
        """;

    readonly ShaderProgram program = new(QuadBatch.VertexCode, MeanColorCode);
    readonly Vector3[] colors = new Vector3[ScreenCell.Count];

    /// <summary>The window, or the same picture at half its width and height.</summary>
    readonly RenderTarget picture = new();

    /// <summary>One pixel for each cell, with its mean colour.</summary>
    readonly RenderTarget pixelPerCell = new();

    /// <summary>Returns the mean colour of each cell in linear RGB, from everything that has been drawn so far.</summary>
    public ReadOnlySpan<Vector3> Measure(Vector2 windowSize)
    {
        var window = Rlgl.GetActiveFramebuffer();
        picture.CopyWindow(windowSize, halvings: windowSize.X > LargeWidth ? 1 : 0);
        pixelPerCell.Resize(ScreenCell.Columns, ScreenCell.Rows);
        pixelPerCell.Select();
        DrawMeanColors();
        ReadColors();
        Rlgl.EnableFramebuffer(window);
        Rlgl.Viewport(0, 0, (int)windowSize.X, (int)windowSize.Y);
        return colors;
    }

    void DrawMeanColors()
    {
        // Half as many samples as pixels, because a sample between two pixels returns a mix of both.
        var samplesAcross = MathF.Ceiling(picture.Width / (ScreenCell.Columns * 2f));
        var samplesDown = MathF.Ceiling(picture.Height / (ScreenCell.Rows * 2f));
        picture.AddTo(quads, Color.White);
        program.Use();
        program.Set("samples", new Vector2(samplesAcross, samplesDown));
        program.Set("cellSize", Vector2.One / new Vector2(ScreenCell.Columns, ScreenCell.Rows));
        quads.Flush(program, isOpaque: true);
    }

    void ReadColors()
    {
        var pixels = Rlgl.ReadScreenPixels(ScreenCell.Columns, ScreenCell.Rows);
        for (var i = 0; i < colors.Length; i++)
        {
            var pixel = pixels + i * 4; // red, green, blue, opacity
            colors[i] = new Vector3(pixel[0], pixel[1], pixel[2]) / 255;
        }
        Raylib.MemFree(pixels);
    }
}
