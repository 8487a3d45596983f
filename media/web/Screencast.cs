using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Media.Web;

/// <summary>Decodes the screenshots of a web page, which the browser sends as JPEG files.</summary>
sealed class Screencast
{
    public const int Width = 1280;
    public const int Height = 720;

    /// <summary>While this many screenshots aren't acknowledged, the browser skips all others. It doesn't send them later.</summary>
    const int MaxUnanswered = 3;

    Task decoding = Task.CompletedTask;
    uint[]? newest;
    int unanswered;
    bool mayLackLastChange;

    /// <summary>Decodes a screenshot on a background thread, after all earlier ones.</summary>
    /// <param name="acknowledge">Requests the next screenshot. Called after decoding, so that slow computers don't fall behind.</param>
    /// <param name="restart">
    /// Makes the browser send the current picture. Called if the browser may have skipped the last change of a page that now stands still.
    /// </param>
    public Task Receive(byte[] file, Func<Task> acknowledge, Func<Task> restart)
    {
        if (Interlocked.Increment(ref unanswered) >= MaxUnanswered) mayLackLastChange = true;
        return decoding = decoding.ContinueWith(async _ =>
        {
            newest = Decode(file) ?? newest;
            await acknowledge();
            if (Interlocked.Decrement(ref unanswered) > 0 || !mayLackLastChange) return;
            mayLackLastChange = false;
            await restart();
        }).Unwrap();
    }

    /// <summary>Returns the latest screenshot, or null if there is no new one since the last call.</summary>
    public uint[]? Take() => Interlocked.Exchange(ref newest, null);

    /// <summary>Decodes a screenshot, then crops or pads it to a fixed size. Some browsers send a different size in full screen.</summary>
    static uint[]? Decode(byte[] file)
    {
        using var picture = SKImage.FromEncodedData(file);
        using var bitmap = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        bitmap.Erase(SKColors.Black);
        return picture?.ReadPixels(bitmap.PeekPixels(), 0, 0) == true ? MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan()).ToArray() : null;
    }
}
