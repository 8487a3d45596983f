using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace Whale.Kit;

/// <summary>An AVI video that is rendered in code.</summary>
/// <param name="rate">Frames per second.</param>
/// <param name="paint">Paints the frame at a given time in seconds. Called on several threads.</param>
/// <param name="sound">Returns the sample at a given time in seconds, from -1 to 1.</param>
public sealed class DrawnFilm(int width, int height, int rate, float seconds, Action<SKCanvas, float> paint, Func<float, float> sound)
{
    // Flags of the AVI format.
    const int HasIndexAndMixedStreams = 0x110;
    const int KeyFrame = 0x10;

    /// <summary>Bytes of a chunk's header, which consists of its code and its length.</summary>
    const int ChunkHeaderSize = 8;

    /// <summary>
    /// Determines how many bytes a picture gets. Half a bit per pixel is little, so <see cref="RenderPicture"/> lowers the quality of
    /// pictures with many details.
    /// </summary>
    const int PixelsPerByte = 16;

    const int BytesPerSample = 2;
    const int BestQuality = 80;

    readonly int frameCount = (int)(seconds * rate);

    /// <summary>
    /// Bytes reserved for each picture. All pictures get the same, so that the size of the file is known before it is rendered. The 1024
    /// bytes are for the tables at the start of each JPEG picture.
    /// </summary>
    readonly int pictureSize = 1024 + RoundDownToEven(width * height / PixelsPerByte); // The size of a chunk has to be even.

    readonly int samplesPerFrame = SoundClip.Rate / rate;

    int SoundSize => samplesPerFrame * BytesPerSample;

    /// <summary>Bytes of a frame, with its picture and its sound.</summary>
    int FrameSize => ChunkHeaderSize + pictureSize + ChunkHeaderSize + SoundSize;

    /// <summary>Size of the file in bytes.</summary>
    public int Length => CreateHeader().Length + frameCount * FrameSize + CreateIndex().Length;

    /// <summary>Renders the film, and returns each part of the file as soon as it is ready.</summary>
    public IEnumerable<byte[]> Pieces()
    {
        yield return CreateHeader();
        var frames = ParallelEnumerable.Range(0, frameCount).AsOrdered()
            .WithDegreeOfParallelism(Math.Max(1, Environment.ProcessorCount / 2))
            .WithMergeOptions(ParallelMergeOptions.NotBuffered)
            .Select(RenderFrame);
        foreach (var frame in frames) yield return frame;
        yield return CreateIndex();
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

    byte[] RenderFrame(int frame)
    {
        var bytes = new byte[FrameSize];
        ChunkHeader("00dc", pictureSize).CopyTo(bytes, 0);
        RenderPicture((float)frame / rate, bytes.AsSpan(ChunkHeaderSize, pictureSize));
        ChunkHeader("01wb", SoundSize).CopyTo(bytes, ChunkHeaderSize + pictureSize);
        RenderSound(frame, bytes.AsSpan(^SoundSize..));
        return bytes;
    }

    void RenderSound(int frame, Span<byte> buffer)
    {
        var samples = MemoryMarshal.Cast<byte, short>(buffer);
        for (var i = 0; i < samples.Length; i++)
        {
            var time = (float)(frame * samplesPerFrame + i) / SoundClip.Rate;
            samples[i] = (short)(Math.Clamp(sound(time), -1, 1) * short.MaxValue);
        }
    }

    /// <summary>Encodes a frame as JPEG, in the best quality that fits into the buffer.</summary>
    void RenderPicture(float time, Span<byte> buffer)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        paint(surface.Canvas, time);
        using var image = surface.Snapshot();
        for (var quality = BestQuality; quality >= 0; quality -= 10)
        {
            using var picture = image.Encode(SKEncodedImageFormat.Jpeg, quality);
            if (picture.Size > buffer.Length) continue;
            picture.AsSpan().CopyTo(buffer);
            return;
        }
        throw new InvalidOperationException($"The picture at {time} s needs more than {buffer.Length} bytes, even in the lowest quality.");
    }

    // ---- The AVI format. Apart from frames and sound, it consists of 32-bit integers ----

    /// <summary>
    /// Returns the AVI header: "avih" describes the whole film, "strh" each of its two streams, and "strf" the format of a stream's
    /// pictures or samples.
    /// </summary>
    byte[] CreateHeader()
    {
        const int bytesPerSecond = SoundClip.Rate * BytesPerSample;
        const int bitsPerSample = BytesPerSample * 8;

        // Each 0 is the default of a field that this film doesn't need.
        int[] film =
        [
            1_000_000 / rate, // microseconds per frame
            0, 0, HasIndexAndMixedStreams, frameCount, 0,
            2, // streams
            0, width, height, 0, 0, 0, 0,
        ];
        int[] pictureStream =
        [
            Code("vids"), Code("MJPG"), 0, 0, 0,
            1, rate, // frames per second, as a denominator and a numerator
            0, frameCount, 0,
            -1, // default quality
            0, 0, TwoNumbers(width, height),
        ];
        int[] pictureFormat =
        [
            40, // bytes of this chunk
            width, height,
            TwoNumbers(1, 24), // one plane, with 24 bits per pixel
            Code("MJPG"), width * height * 3, 0, 0, 0, 0,
        ];
        int[] soundStream =
        [
            Code("auds"), 0, 0, 0, 0,
            BytesPerSample, bytesPerSecond, // The second number divided by the first one is the number of samples per second.
            0, frameCount * samplesPerFrame, 0,
            -1, // default quality
            BytesPerSample, 0, 0,
        ];
        int[] soundFormat =
        [
            TwoNumbers(1, 1), // uncompressed, with one channel
            SoundClip.Rate, bytesPerSecond, TwoNumbers(BytesPerSample, bitsPerSample),
        ];

        int[] lists =
        [
            .. List("hdrl",
                Chunk("avih", film),
                List("strl", Chunk("strh", pictureStream), Chunk("strf", pictureFormat)),
                List("strl", Chunk("strh", soundStream), Chunk("strf", soundFormat))),
            // Only the beginning of the list "movi". Its content, the frames, follows after this header.
            Code("LIST"), 4 + frameCount * FrameSize, Code("movi"),
        ];
        // The length counts all bytes after it, beginning with the 4 bytes of "AVI ".
        var length = 4 + lists.Length * 4 + frameCount * FrameSize + CreateIndex().Length;
        return Bytes([Code("RIFF"), length, Code("AVI "), .. lists]);
    }

    /// <summary>Returns the AVI index: the offset of each frame and each piece of sound, counted from the "movi" tag.</summary>
    byte[] CreateIndex()
    {
        int[] entries = [.. Enumerable.Range(0, frameCount).SelectMany(EntriesOf)];
        return Bytes(Chunk("idx1", entries));

        int[] EntriesOf(int frame)
        {
            var pictureOffset = 4 + frame * FrameSize;
            var soundOffset = pictureOffset + ChunkHeaderSize + pictureSize;
            return
            [
                Code("00dc"), KeyFrame, pictureOffset, pictureSize,
                Code("01wb"), KeyFrame, soundOffset, SoundSize,
            ];
        }
    }

    static int[] List(string kind, params int[][] chunks) => Chunk("LIST", [Code(kind), .. chunks.SelectMany(chunk => chunk)]);
    static int[] Chunk(string code, params int[] content) => [Code(code), content.Length * 4, .. content];
    static byte[] ChunkHeader(string code, int length) => Bytes([Code(code), length]);
    static byte[] Bytes(int[] numbers) => MemoryMarshal.AsBytes(numbers.AsSpan()).ToArray();

    /// <summary>Packs two 16-bit numbers into one field.</summary>
    static int TwoNumbers(int first, int second) => first | second << 16;

    static int RoundDownToEven(int number) => number / 2 * 2;

    /// <summary>Returns a code of four letters as a number.</summary>
    static int Code(string letters) => BitConverter.ToInt32(Encoding.ASCII.GetBytes(letters));
}
