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

    // ---- The Matroska format. It consists of elements, which can contain others. www.matroska.org explains them ----

    byte[] CreateHeader()
    {
        var fileType = Element(Code.Ebml, Element(Code.DocType, "matroska"u8));
        var description = Element(Code.Info,
            // The unit of time is one frame, in nanoseconds. It is rounded up, or a film of 20 seconds would seem to last only 19.
            Element(Code.TimestampScale, Number((int)Math.Ceiling(1e9 / rate))),
            Element(Code.Duration, Number(BitConverter.SingleToInt32Bits(frameCount))));
        var pictures = Element(Code.Video, Element(Code.PixelWidth, Number(width)), Element(Code.PixelHeight, Number(height)));
        var samples = Element(Code.Audio,
            Element(Code.SamplingFrequency, Number(BitConverter.SingleToInt32Bits(SoundClip.Rate))),
            Element(Code.BitDepth, Number(BytesPerSample * 8)));
        var tracks = Element(Code.Tracks, Track(1, "V_VP8"u8, pictures), Track(2, "A_PCM/INT/LIT"u8, samples));

        // The index has the same length for any positions.
        var start = description.Length + tracks.Length + CreateIndex(firstFrame: 0).Length;
        byte[] content = [.. description, .. tracks, .. CreateIndex(start)];
        return [.. fileType, .. ElementStart(Code.Segment, content.Length + frameCount * FrameSize), .. content];
    }

    /// <param name="number">1 for pictures, 2 for sound. These are also the codes of the two types.</param>
    static byte[] Track(int number, ReadOnlySpan<byte> codec, byte[] format) => Element(Code.TrackEntry,
        Element(Code.TrackNumber, Number(number)),
        Element(Code.TrackUid, Number(number)),
        Element(Code.TrackType, Number(number)),
        Element(Code.CodecId, codec),
        format);

    /// <summary>Returns the positions of all frames, which players need to seek.</summary>
    byte[] CreateIndex(int firstFrame)
    {
        var frameSize = FrameSize;
        return Element(Code.Cues, [.. Enumerable.Range(0, frameCount).Select(EntryOf)]);

        byte[] EntryOf(int frame) => Element(Code.CuePoint,
            Element(Code.CueTime, Number(frame)),
            Element(Code.CueTrackPositions,
                Element(Code.CueTrack, Number(1)),
                Element(Code.CueClusterPosition, Number(firstFrame + frame * frameSize))));
    }

    byte[] CreateFrame(int frame, byte[] picture, byte[] sound) => Element(Code.Cluster,
        Element(Code.Timestamp, Number(frame)),
        Element(Code.SimpleBlock, [0x81, 0, 0, 0x80, .. picture]), // track 1, no delay, a complete picture
        Element(Code.Void, new byte[pictureSize - picture.Length]), // fills the rest of the reserved bytes
        Element(Code.SimpleBlock, [0x82, 0, 0, 0x80, .. sound]));

    static byte[] Element(Code code, params byte[][] elements) => Element(code, [.. elements.SelectMany(element => element)]);
    static byte[] Element(Code code, ReadOnlySpan<byte> content) => [.. ElementStart(code, content.Length), .. content];

    /// <summary>An element begins with its code, without leading zeros, and its length. The first bit that is set means "four bytes".</summary>
    static byte[] ElementStart(Code code, int length) => [.. Number((int)code).SkipWhile(part => part == 0), .. Number(1 << 28 | length)];

    static byte[] Number(int number)
    {
        var bytes = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(bytes, number);
        return bytes;
    }

    /// <summary>The codes of the elements, under their official names.</summary>
    enum Code
    {
        Ebml = 0x1A45DFA3,
        DocType = 0x4282,
        Segment = 0x18538067,

        Info = 0x1549A966,
        TimestampScale = 0x2AD7B1,
        Duration = 0x4489,

        Tracks = 0x1654AE6B,
        TrackEntry = 0xAE,
        TrackNumber = 0xD7,
        TrackUid = 0x73C5,
        TrackType = 0x83,
        CodecId = 0x86,

        Video = 0xE0,
        PixelWidth = 0xB0,
        PixelHeight = 0xBA,

        Audio = 0xE1,
        SamplingFrequency = 0xB5,
        BitDepth = 0x6264,

        Cues = 0x1C53BB6B,
        CuePoint = 0xBB,
        CueTime = 0xB3,
        CueTrackPositions = 0xB7,
        CueTrack = 0xF7,
        CueClusterPosition = 0xF1,

        Cluster = 0x1F43B675,
        Timestamp = 0xE7,
        SimpleBlock = 0xA3,
        Void = 0xEC,
    }
}
