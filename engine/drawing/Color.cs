using System.Globalization;

namespace Whale.Engine;

/// <summary>A colour as four numbers from 0 to 1. The window shows exactly these values, without any colour correction.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>
    /// A white that looks equally bright to both eyes through red and blue glasses. Its red is dimmed, because full red is almost three
    /// times as bright as full blue.
    /// </summary>
    public static readonly Color BalancedWhite = new(0.61f, 1, 1);

    /// <summary>Parses a colour such as "#FF7A59" or "#FF7A5980".</summary>
    public static Color Hex(string text)
    {
        var rgba = uint.Parse(text.AsSpan(1), NumberStyles.HexNumber);
        var hasAlpha = text.Length > "#RRGGBB".Length;
        if (!hasAlpha) rgba = rgba << 8 | 0xFF;
        return new(
            (rgba >> 24) / 255f,
            (rgba >> 16 & 0xFF) / 255f,
            (rgba >> 8 & 0xFF) / 255f,
            (rgba & 0xFF) / 255f);
    }

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color Lerp(Color from, Color to, float fraction) => new(
        float.Lerp(from.R, to.R, fraction),
        float.Lerp(from.G, to.G, fraction),
        float.Lerp(from.B, to.B, fraction),
        float.Lerp(from.A, to.A, fraction));

    /// <summary>The colour as a grey of the same brightness, because an eye sees no hues through a coloured lens.</summary>
    internal Color Grey
    {
        get
        {
            var brightness = MathF.Max(R, MathF.Max(G, B));
            return new(brightness, brightness, brightness, A);
        }
    }

    internal Color Premultiplied => new(R * A, G * A, B * A, A);

    /// <summary>One byte for each channel, with red in the lowest byte.</summary>
    internal uint PackedRgba => Byte(R) | Byte(G) << 8 | Byte(B) << 16 | Byte(A) << 24;

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    static uint Byte(float fraction) => (uint)(Math.Clamp(fraction, 0, 1) * 255 + 0.5f);
}
