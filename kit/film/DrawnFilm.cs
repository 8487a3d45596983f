using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Kit;

/// <summary>A video that is rendered in code. VLC and browsers can play its format, Matroska with pictures in VP8.</summary>
/// <param name="rate">Frames per second.</param>
/// <param name="paint">Paints the frame at a given time in seconds. Called on several threads.</param>
/// <param name="sound">Returns the sample at a given time in seconds, from -1 to 1.</param>
public sealed class DrawnFilm(int width, int height, int rate, float seconds, Action<SKCanvas, float> paint, Func<float, float> sound)
{
    /// <summary>
    /// Determines how many bytes a picture gets. Half a bit per pixel is little, so <see cref="RenderPicture"/> lowers the quality of
    /// pictures with many details.
    /// </summary>
    const int PixelsPerByte = 16;

    const int BytesPerSample = 2;
    const int BestQuality = 80;

    /// <summary>Bytes of a WebP file before its picture, which is in VP8.</summary>
    const int WebpHeaderSize = 20;

    readonly int frameCount = (int)(seconds * rate);

    /// <summary>
    /// Bytes reserved for each picture. All pictures get the same, so that the size of the file is known before it is rendered.
    /// </summary>
    readonly int pictureSize = 1024 + width * height / PixelsPerByte;

    readonly int samplesPerFrame = SoundClip.Rate / rate;

    /// <summary>Bytes of a frame, with its picture and its sound.</summary>
    int FrameSize => CreateFrame(0, picture: [], sound: new byte[samplesPerFrame * BytesPerSample]).Length;

    /// <summary>Size of the file in bytes.</summary>
    public int Length => CreateHeader().Length + frameCount * FrameSize;

    /// <summary>Renders the film, and returns each part of the file as soon as it is ready.</summary>
    public IEnumerable<byte[]> Pieces()
    {
        yield return CreateHeader();
        // Each thread takes one frame at a time. With longer sections, the progress of a download would stop at first, and then jump.
        var numbers = Partitioner.Create(Enumerable.Range(0, frameCount), EnumerablePartitionerOptions.NoBuffering);
        var frames = numbers.AsParallel().AsOrdered()
            .WithDegreeOfParallelism(Math.Max(1, Environment.ProcessorCount / 2))
            .WithMergeOptions(ParallelMergeOptions.NotBuffered)
            .Select(frame => CreateFrame(frame, RenderPicture((float)frame / rate), RenderSound(frame)));
        foreach (var frame in frames) yield return frame;
    }

    /// <summary>Writes the file. It gets its final name only when it is complete.</summary>
    public void Save(string path)
    {
        var temporaryPath = path + ".new";
        using (var file = File.Create(temporaryPath))
        {
            foreach (var piece in Pieces()) file.Write(piece);
            file.Flush(flushToDisk: true);
        }
        File.Move(temporaryPath, path, overwrite: true);
    }

    byte[] RenderSound(int frame)
    {
        var samples = new short[samplesPerFrame];
        for (var i = 0; i < samples.Length; i++)
        {
            var time = (float)(frame * samplesPerFrame + i) / SoundClip.Rate;
            samples[i] = (short)(Math.Clamp(sound(time), -1, 1) * short.MaxValue);
        }
        return MemoryMarshal.AsBytes(samples.AsSpan()).ToArray();
    }

    /// <summary>Encodes a frame in the best quality that fits into the reserved bytes.</summary>
    byte[] RenderPicture(float time)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        paint(surface.Canvas, time);
        using var image = surface.Snapshot();
        for (var quality = BestQuality; quality >= 0; quality -= 10)
        {
            using var file = image.Encode(SKEncodedImageFormat.Webp, quality);
            var picture = file.AsSpan()[WebpHeaderSize..];
            if (picture.Length <= pictureSize) return picture.ToArray();
        }
        throw new InvalidOperationException($"The picture at {time} s needs more than {pictureSize} bytes, even in the lowest quality.");
    }

    // ---- The Matroska format. It consists of elements, which can contain others. www.matroska.org lists their codes ----

    byte[] CreateHeader()
    {
        var fileType = Element(0x1A45DFA3, Element(0x4282, "matroska"u8));
        var description = Element(0x1549A966,
            // The unit of time is one frame, in nanoseconds. It is rounded up, or a film of 20 seconds would seem to last only 19.
            Element(0x2AD7B1, Number((int)Math.Ceiling(1e9 / rate))),
            Element(0x4489, Number(BitConverter.SingleToInt32Bits(frameCount)))); // duration
        var pictures = Element(0xE0, Element(0xB0, Number(width)), Element(0xBA, Number(height)));
        var samples = Element(0xE1,
            Element(0xB5, Number(BitConverter.SingleToInt32Bits(SoundClip.Rate))),
            Element(0x6264, Number(BytesPerSample * 8)));
        var tracks = Element(0x1654AE6B, Track(1, "V_VP8"u8, pictures), Track(2, "A_PCM/INT/LIT"u8, samples));

        // The index has the same length for any positions.
        var start = description.Length + tracks.Length + CreateIndex(firstFrame: 0).Length;
        byte[] content = [.. description, .. tracks, .. CreateIndex(start)];
        return [.. fileType, .. ElementStart(0x18538067, content.Length + frameCount * FrameSize), .. content];
    }

    /// <param name="number">1 for pictures, 2 for sound. These are also the codes of the two types.</param>
    static byte[] Track(int number, ReadOnlySpan<byte> codec, byte[] format) => Element(0xAE,
        Element(0xD7, Number(number)),
        Element(0x73C5, Number(number)), // a unique number, which each track needs too
        Element(0x83, Number(number)), // type
        Element(0x86, codec),
        format);

    /// <summary>Returns the positions of all frames, which players need to seek.</summary>
    byte[] CreateIndex(int firstFrame)
    {
        var frameSize = FrameSize;
        return Element(0x1C53BB6B, [.. Enumerable.Range(0, frameCount).Select(EntryOf)]);

        byte[] EntryOf(int frame) => Element(0xBB,
            Element(0xB3, Number(frame)),
            Element(0xB7, Element(0xF7, Number(1)), Element(0xF1, Number(firstFrame + frame * frameSize))));
    }

    byte[] CreateFrame(int frame, byte[] picture, byte[] sound) => Element(0x1F43B675,
        Element(0xE7, Number(frame)), // time
        Element(0xA3, [0x81, 0, 0, 0x80, .. picture]), // track 1, no delay, a complete picture
        Element(0xEC, new byte[pictureSize - picture.Length]), // unused
        Element(0xA3, [0x82, 0, 0, 0x80, .. sound]));

    static byte[] Element(uint code, params byte[][] elements) => Element(code, [.. elements.SelectMany(element => element)]);
    static byte[] Element(uint code, ReadOnlySpan<byte> content) => [.. ElementStart(code, content.Length), .. content];

    /// <summary>An element begins with its code, without leading zeros, and its length. The first bit that is set means "four bytes".</summary>
    static byte[] ElementStart(uint code, int length) => [.. Number((int)code).SkipWhile(part => part == 0), .. Number(1 << 28 | length)];

    static byte[] Number(int number)
    {
        var bytes = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(bytes, number);
        return bytes;
    }
}
