using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Media.Web;

/// <summary>Decodes the pictures of a web page, which the browser sends as JPEG files.</summary>
sealed class Screencast
{
    public const int Width = 1280;
    public const int Height = 720;

    Task decoding = Task.CompletedTask;
    uint[]? newest;

    /// <summary>Decodes a picture on a background thread, after all earlier ones, so that no older picture covers the newest.</summary>
    /// <param name="acknowledge">
    /// Lets the browser send another picture. It is called after decoding, so that a slow computer skips pictures instead of falling
    /// behind.
    /// </param>
    public Task Receive(byte[] file, Action acknowledge) => decoding = decoding.ContinueWith(_ =>
    {
        newest = Decode(file) ?? newest;
        acknowledge();
    });

    /// <summary>Returns the newest picture, or null if none has come since the last call.</summary>
    public uint[]? Take() => Interlocked.Exchange(ref newest, null);

    /// <summary>
    /// Decodes a picture. In full screen, some browsers send pictures of another size. These start at the upper left corner, as the
    /// pointer's coordinates do.
    /// </summary>
    static uint[]? Decode(byte[] file)
    {
        using var picture = SKImage.FromEncodedData(file);
        using var bitmap = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        bitmap.Erase(SKColors.Black);
        return picture?.ReadPixels(bitmap.PeekPixels(), 0, 0) == true ? MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan()).ToArray() : null;
    }
}
