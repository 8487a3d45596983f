using Raylib_cs;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// Draws quads and meshes in the order in which they are added. Consecutive shapes with the same view, eye, clip and texture are drawn in
/// one batch.
/// </summary>
sealed class Renderer
{
    readonly QuadBatch quads = new();
    readonly MeshBatch meshes = new();
    readonly Dictionary<string, ShaderProgram> programs = [];
    BlurPass? blurPass;

    public View View
    {
        get;
        set
        {
            if (field == value) return;
            Flush();
            field = value;
            meshes.View = value;
            quads.ToWindow = value.ToWindow;
            if (value.IsPerspective) Rlgl.EnableDepthTest();
            else Rlgl.DisableDepthTest();
        }
    }

    /// <summary>
    /// The eye that sees the shapes drawn from now on. It selects the colour channels: blue for the left eye, red for the right one, all
    /// for both.
    /// </summary>
    public Eye Eye
    {
        get;
        set
        {
            if (field == value) return;
            Flush();
            field = value;
            var hasRed = value != Eye.Left;
            var hasBlue = value != Eye.Right;
            var hasGreenAndAlpha = value == Eye.Both;
            Rlgl.ColorMask(hasRed, hasGreenAndAlpha, hasBlue, hasGreenAndAlpha);
            meshes.LightestColor = value == Eye.Both ? Color.White : Color.BalancedWhite;
        }
    }

    /// <summary>Area outside which nothing is drawn, in pixels from the top left. If it is null, there is no limit.</summary>
    public Rect? Clip
    {
        get;
        set
        {
            if (field == value) return;
            Flush();
            field = value;
            if (value is not { } clip)
            {
                Rlgl.DisableScissorTest();
                return;
            }
            // The graphics card measures from the bottom left.
            var bottom = View.WindowSize.Y - clip.Max.Y;
            var size = Vector2.Max(Vector2.Zero, clip.Size);
            Rlgl.EnableScissorTest();
            Rlgl.Scissor((int)clip.Min.X, (int)bottom, (int)size.X, (int)size.Y);
        }
    }

    public void Begin(Sky sky, Color fog)
    {
        meshes.Begin(sky, fog);
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthMask(); // Only opaque meshes hide what is drawn later. For them, MeshBatch enables the mask.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    /// <summary>Draws everything that was added so far, and restores the default settings of the graphics card.</summary>
    public void End()
    {
        Eye = Eye.Both;
        Clip = null;
        Flush();
        View = default; // A view without perspective disables the depth test. The next frame sets its own view.
        Rlgl.EnableDepthMask();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    /// <summary>Adds a quad and returns its four vertices. Set them in order around the quad.</summary>
    public Span<QuadBatch.Vertex> AddQuad(uint texture)
    {
        meshes.Flush();
        return quads.AddQuad(texture);
    }

    /// <summary>See <see cref="MeshBatch.SelectVisibleLod"/>.</summary>
    public Mesh? SelectVisibleLod(Mesh mesh, Material material, in Matrix4x4 toView) => meshes.SelectVisibleLod(mesh, material, toView);

    /// <param name="texture">ID of the material's texture, or 0.</param>
    public void Add(Mesh mesh, Material material, uint texture, in Matrix4x4 toView, Color color)
    {
        quads.Flush();
        // An opaque mesh hides everything behind it, so a mesh for one eye isn't opaque: the other eye must still see what is behind it.
        var isOpaque = color.A >= 1 && mesh.IsOpaque && Eye == Eye.Both;
        meshes.Add(mesh, material, texture, toView, color, isOpaque);
    }

    /// <summary>Prepares the program of a shader. Add one quad after this, then call <see cref="EndShader"/> to draw it.</summary>
    public ShaderProgram BeginShader(Shader shader, Log log)
    {
        Flush();
        if (!programs.TryGetValue(shader.Code, out var program))
        {
            program = new(QuadBatch.VertexCode, shader.Code);
            programs[shader.Code] = program;
            if (program.IsFaulty) log.Error($"[Shader] The graphics card can't compile this code:\n{shader.Code}");
        }
        program.Use();
        return program;
    }

    public void EndShader(ShaderProgram program, bool isOpaque) => quads.Flush(program, isOpaque);

    /// <summary>See <see cref="BlurPass.Blur"/>.</summary>
    public void Blur(int halvings, ReadOnlySpan<float> spreads, Color tint, bool showsPreviousBlur = false)
    {
        Flush();
        blurPass ??= new(quads);
        blurPass.Blur(View.WindowSize, halvings, spreads, tint, showsPreviousBlur);
    }

    /// <summary>Draws everything that was added so far.</summary>
    public void Flush()
    {
        quads.Flush();
        meshes.Flush();
    }
}
