using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Media.Web;

/// <summary>Decodes the screenshots of a web page, which the browser sends as JPEG files.</summary>
sealed class Screencast
{
    public const int Width = 1280;
    public const int Height = 720;

    /// <summary>While this many screenshots aren't acknowledged, the browser skips all others. It doesn't send them later.</summary>
    const int MaxUnacknowledged = 3;

    Task decoding = Task.CompletedTask;

    /// <summary>Pixels of the latest screenshot. Null if <see cref="Take"/> has already returned them.</summary>
    uint[]? latestPixels;

    int unacknowledgedCount;

    /// <summary>Whether the browser may have skipped a screenshot, and with it the last change of the page.</summary>
    bool mayLackLastChange;

    /// <summary>Decodes a screenshot on a background thread, after all earlier ones.</summary>
    /// <param name="acknowledge">Requests the next screenshot. Called after decoding, so that slow computers don't fall behind.</param>
    /// <param name="restart">
    /// Makes the browser send the current picture. Called if the browser may have skipped the last change of a page that now stands still.
    /// </param>
    public Task Receive(byte[] file, Func<Task> acknowledge, Func<Task> restart)
    {
        var waitingScreenshots = Interlocked.Increment(ref unacknowledgedCount);
        if (waitingScreenshots >= MaxUnacknowledged) mayLackLastChange = true;
        decoding = decoding.ContinueWith(_ => DecodeAndAcknowledge()).Unwrap();
        return decoding;

        async Task DecodeAndAcknowledge()
        {
            latestPixels = Decode(file) ?? latestPixels;
            await acknowledge();
            // The browser sends the next screenshot only when the page changes again. If it has skipped the last change and the page now
            // stands still, only a restart makes this change visible.
            var isNoneWaiting = Interlocked.Decrement(ref unacknowledgedCount) == 0;
            if (isNoneWaiting && mayLackLastChange)
            {
                mayLackLastChange = false;
                await restart();
            }
        }
    }

    /// <summary>Returns the latest screenshot, or null if there is no new one since the last call.</summary>
    public uint[]? Take() => Interlocked.Exchange(ref latestPixels, null);

    /// <summary>
    /// Decodes a screenshot, then crops or pads it to a fixed size. Some browsers send a different size in full screen. Returns null if the
    /// file is damaged.
    /// </summary>
    static uint[]? Decode(byte[] file)
    {
        using var screenshot = SKImage.FromEncodedData(file);
        if (screenshot == null) return null;
        using var bitmap = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        bitmap.Erase(SKColors.Black);
        var isReadable = screenshot.ReadPixels(bitmap.PeekPixels(), srcX: 0, srcY: 0);
        return isReadable ? MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan()).ToArray() : null;
    }
}
