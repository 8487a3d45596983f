namespace Whale.Engine;

/// <summary>How the surface of a model looks. A change affects all models that share the material.</summary>
public sealed class Material
{
    static int count;

    internal static readonly Material Soft = new();

    /// <summary>Number of the material in order of creation, by which models are sorted for batching.</summary>
    internal int SortKey { get; } = Interlocked.Increment(ref count);

    /// <summary>Multiplied by the model's own colour. If its alpha is below 1, the model is transparent.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Texture of the surface. <see cref="Color"/> shows where the texture is transparent.</summary>
    public Art? Art { get; set; }

    /// <summary>How many times the texture is repeated, horizontally and vertically.</summary>
    public Vector2 Repeat { get; set; } = Vector2.One;

    /// <summary>Horizontal and vertical offset of the texture, as a fraction of its size.</summary>
    public Vector2 Shift { get; set; }

    /// <summary>From 0, where the surface is lit by the <see cref="Sky"/>, to 1, where it has its exact colours in any light.</summary>
    public float Glow { get; set; }

    /// <summary>From matt (0) to glossy (1).</summary>
    public float Shine { get; set; }

    /// <summary>Whether the surface fades into the fog of the <see cref="Sky"/>.</summary>
    public bool HasFog { get; set; } = true;
}
