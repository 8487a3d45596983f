namespace Whale.Engine;

/// <summary>How the surface of a model looks. A change affects all models that share the material.</summary>
public sealed class Material
{
    static int materialCount;

    internal static readonly Material Default = new();

    /// <summary>
    /// ID of the material. Models are sorted by this ID, so that models with the same material can be drawn in one batch.
    /// </summary>
    internal int SortKey { get; } = Interlocked.Increment(ref materialCount);

    /// <summary>
    /// Colour of the surface, which is multiplied by the model's <see cref="Drawable.Tint"/>. An alpha below 1 makes the surface
    /// transparent.
    /// </summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Texture of the surface. Where the texture is transparent, the surface shows its plain <see cref="Color"/>.</summary>
    public Art? Art { get; set; }

    /// <summary>How many times the texture is repeated, horizontally and vertically.</summary>
    public Vector2 Repeat { get; set; } = Vector2.One;

    /// <summary>Horizontal and vertical offset of the texture, as a fraction of its size.</summary>
    public Vector2 Shift { get; set; }

    /// <summary>Self-illumination, from 0 to 1. At 1, the surface shows its exact colours in any light.</summary>
    public float SelfIllumination { get; set; }

    /// <summary>From matt (0) to glossy (1).</summary>
    public float Shine { get; set; }

    /// <summary>Whether the surface fades into the fog of the <see cref="Sky"/>.</summary>
    public bool HasFog { get; set; } = true;
}
