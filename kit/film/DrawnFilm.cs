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
    const int HasIndexAndMixedStreams = 0x110;
    const int KeyFrame = 0x10;
    const int ChunkHead = 8;
    const int PixelsForAByte = 16;
    const int PictureHead = 1024;
    const int BestQuality = 80;

    readonly int frames = (int)(seconds * rate);
    readonly int pictureRoom = PictureHead + width * height / PixelsForAByte / 2 * 2;
    readonly int swings = SoundClip.Rate / rate;

    int FrameRoom => ChunkHead + pictureRoom + ChunkHead + swings * 2;

    /// <summary>Size of the file in bytes.</summary>
    public int Length => Beginning().Length + frames * FrameRoom + Index().Length;

    /// <summary>Renders the film, and returns each part of the file as soon as it is ready.</summary>
    public IEnumerable<byte[]> Pieces()
    {
        yield return Beginning();
        var drawn = ParallelEnumerable.Range(0, frames).AsOrdered()
            .WithDegreeOfParallelism(Math.Max(1, Environment.ProcessorCount / 2))
            .WithMergeOptions(ParallelMergeOptions.NotBuffered)
            .Select(Frame);
        foreach (var frame in drawn) yield return frame;
        yield return Index();
    }

    /// <summary>Writes the file. It gets its final name only when it is complete.</summary>
    public void Save(string path)
    {
        var fresh = path + ".new";
        using (var file = File.Create(fresh))
        {
            foreach (var piece in Pieces()) file.Write(piece);
            file.Flush(flushToDisk: true);
        }
        File.Move(fresh, path, overwrite: true);
    }

    byte[] Frame(int frame)
    {
        var room = new byte[FrameRoom];
        Head("00dc", pictureRoom).CopyTo(room, 0);
        DrawPicture((float)frame / rate, room.AsSpan(ChunkHead, pictureRoom));
        Head("01wb", swings * 2).CopyTo(room, ChunkHead + pictureRoom);
        var heard = MemoryMarshal.Cast<byte, short>(room.AsSpan(^(swings * 2)..));
        for (var i = 0; i < swings; i++)
            heard[i] = (short)(Math.Clamp(sound((float)(frame * swings + i) / SoundClip.Rate), -1, 1) * short.MaxValue);
        return room;
    }

    /// <summary>Encodes a frame as JPEG, in the best quality that fits into the buffer.</summary>
    void DrawPicture(float time, Span<byte> room)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        paint(surface.Canvas, time);
        using var image = surface.Snapshot();
        for (var quality = BestQuality; ; quality -= 10)
        {
            using var picture = image.Encode(SKEncodedImageFormat.Jpeg, quality);
            if (picture.Size > room.Length) continue;
            picture.AsSpan().CopyTo(room);
            return;
        }
    }

    // ---- The AVI format. Apart from frames and sound, it consists of 32-bit integers ----

    byte[] Beginning()
    {
        int[] lists =
        [
            .. List("hdrl",
                Chunk("avih", 1_000_000 / rate, 0, 0, HasIndexAndMixedStreams, frames, 0, 2, 0, width, height, 0, 0, 0, 0),
                List("strl",
                    Chunk("strh", Code("vids"), Code("MJPG"), 0, 0, 0, 1, rate, 0, frames, 0, -1, 0, 0, width | height << 16),
                    Chunk("strf", 40, width, height, 1 | 24 << 16, Code("MJPG"), width * height * 3, 0, 0, 0, 0)),
                List("strl",
                    Chunk("strh", Code("auds"), 0, 0, 0, 0, 2, SoundClip.Rate * 2, 0, frames * swings, 0, -1, 2, 0, 0),
                    Chunk("strf", 1 | 1 << 16, SoundClip.Rate, SoundClip.Rate * 2, 2 | 16 << 16))),
            Code("LIST"), 4 + frames * FrameRoom, Code("movi"),
        ];
        var length = 4 + lists.Length * 4 + frames * FrameRoom + Index().Length;
        return Bytes([Code("RIFF"), length, Code("AVI "), .. lists]);
    }

    /// <summary>Returns the AVI index: the offset of each frame and each piece of sound, counted from the "movi" tag.</summary>
    byte[] Index() => Bytes(Chunk("idx1", [.. Enumerable.Range(0, frames).SelectMany(frame => (int[])
    [
        Code("00dc"), KeyFrame, 4 + frame * FrameRoom, pictureRoom,
        Code("01wb"), KeyFrame, 4 + frame * FrameRoom + ChunkHead + pictureRoom, swings * 2,
    ])]));

    static int[] List(string kind, params int[][] chunks) => Chunk("LIST", [Code(kind), .. chunks.SelectMany(chunk => chunk)]);
    static int[] Chunk(string code, params int[] content) => [Code(code), content.Length * 4, .. content];
    static byte[] Head(string code, int length) => Bytes([Code(code), length]);
    static byte[] Bytes(int[] numbers) => MemoryMarshal.AsBytes(numbers.AsSpan()).ToArray();
    static int Code(string letters) => BitConverter.ToInt32(Encoding.ASCII.GetBytes(letters));
}
