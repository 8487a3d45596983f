using System.Numerics;
using Raylib_cs;
using SkiaSharp;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>Art painted into textures, each as large as it was ever shown, and let go some time after it was last shown.</summary>
sealed class Textures
{
    const int Smallest = 32;
    const int Largest = 2048;
    const int FramesKept = 60 * 30;

    readonly Dictionary<(Art Art, bool IsGrey), Painted> painted = [];
    readonly List<Texture2D> outgrown = [];
    int frame;

    sealed record Painted(Texture2D Texture, int Length)
    {
        public int LastShown { get; set; }
    }

    /// <summary>The texture of a picture that is so many pixels long.</summary>
    /// <param name="isGrey">Only light and dark, for what one eye sees.</param>
    public uint Of(Art art, float pixels, bool isGrey, Log log)
    {
        var known = painted.GetValueOrDefault((art, isGrey));
        if (known == null || known.Length < MathF.Min(pixels, Largest) * 0.95f)
        {
            if (known != null) outgrown.Add(known.Texture);
            var length = Smallest;
            while (length < pixels && length < Largest) length = length * 3 / 2;
            if (art.Fault != null && known == null) log.Error($"[Art] {art.Fault}");
            painted[(art, isGrey)] = known = new Painted(Paint(art, length, isGrey), length);
        }
        known.LastShown = frame;
        return known.Texture.Id;
    }

    /// <summary>Counts a frame, and now and then lets go of what has not been shown for long.</summary>
    public void Advance()
    {
        foreach (var texture in outgrown) Raylib.UnloadTexture(texture);
        outgrown.Clear();
        if (++frame % FramesKept != 0) return;
        foreach (var (key, old) in painted.Where(one => frame - one.Value.LastShown > FramesKept).ToList())
        {
            Raylib.UnloadTexture(old.Texture);
            painted.Remove(key);
        }
    }

    static unsafe Texture2D Paint(Art art, int length, bool isGrey)
    {
        var scale = length / MathF.Max(art.Size.X, art.Size.Y);
        var size = Vector2.Max(Vector2.One, art.Size * scale);
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Scale((int)size.X / art.Size.X, (int)size.Y / art.Size.Y);
        art.Paint(surface.Canvas);
        using var pixels = surface.PeekPixels();
        if (isGrey) TurnGrey(pixels.GetPixelSpan<byte>());
        var texture = Raylib.LoadTextureFromImage(new Image
        {
            Data = (void*)pixels.GetPixels(),
            Width = (int)size.X,
            Height = (int)size.Y,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        });
        Raylib.GenTextureMipmaps(ref texture);
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return texture;
    }

    /// <summary>Gives all channels the pixel's light, stretched so that the brightest one is full.</summary>
    static void TurnGrey(ReadOnlySpan<byte> readOnly)
    {
        var pixels = System.Runtime.InteropServices.MemoryMarshal.CreateSpan(
            ref System.Runtime.InteropServices.MemoryMarshal.GetReference(readOnly), readOnly.Length);
        var brightest = 1f;
        for (var i = 0; i < pixels.Length; i += 4)
            if (pixels[i + 3] > 250) brightest = MathF.Max(brightest, Light(pixels[i..]));
        for (var i = 0; i < pixels.Length; i += 4)
            pixels[i] = pixels[i + 1] = pixels[i + 2] = (byte)MathF.Min(pixels[i + 3], Light(pixels[i..]) * 255 / brightest);

        static float Light(ReadOnlySpan<byte> pixel) => 0.4f * pixel[0] + 0.4f * pixel[1] + 0.2f * pixel[2];
    }
}
