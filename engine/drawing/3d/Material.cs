namespace Whale.Engine;

/// <summary>What a model is made of. A change shows on all models that share it.</summary>
public sealed class Material
{
    static int count;

    internal static readonly Material Soft = new();

    /// <summary>Tells surfaces apart in an order that is the same in each run.</summary>
    internal int Number { get; } = Interlocked.Increment(ref count);

    /// <summary>Multiplied by the model's own colour. What is less than opaque can be seen through.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Painted on the colour, which shows where the picture is clear.</summary>
    public Art? Art { get; set; }

    /// <summary>How often the picture lies side by side, across and down.</summary>
    public Vector2 Repeat { get; set; } = Vector2.One;

    /// <summary>How far the picture is moved on, across and down, as a share of its size.</summary>
    public Vector2 Shift { get; set; }

    /// <summary>From 0, softly lit by the <see cref="Sky"/>, to 1, which shows the exact colours in any light.</summary>
    public float Glow { get; set; }

    /// <summary>From dull (0) to polished (1).</summary>
    public float Shine { get; set; }

    /// <summary>Whether it fades into the haze of the distance.</summary>
    public bool HasFog { get; set; } = true;
}
