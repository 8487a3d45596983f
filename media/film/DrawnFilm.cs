using System.Text;
using SkiaSharp;

namespace Whale.Media.Film;

/// <summary>Films drawn in code, as files that every player reads: JPEG pictures and plain sound in an AVI file.</summary>
public static class DrawnFilm
{
    const int SoundRate = 24000;
    const int HasIndexAndMixedStreams = 0x110;
    const int KeyFrame = 0x10;

    /// <param name="rate">Pictures a second.</param>
    /// <param name="paint">Paints the picture of a moment, in seconds.</param>
    /// <param name="sound">The swing of a moment, from -1 to 1.</param>
    public static byte[] Make(int width, int height, int rate, float seconds, Action<SKCanvas, float> paint, Func<float, float> sound)
    {
        var frames = (int)(seconds * rate);
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        using var index = new BinaryWriter(new MemoryStream());

        Chunk("RIFF", "AVI ", () =>
        {
            Chunk("LIST", "hdrl", () =>
            {
                Chunk("avih", "", () => Numbers(1_000_000 / rate, 0, 0, HasIndexAndMixedStreams, frames, 0, 2, 0, width, height, 0, 0, 0, 0));
                Chunk("LIST", "strl", () =>
                {
                    Chunk("strh", "vidsMJPG", () => Numbers(0, 0, 0, 1, rate, 0, frames, 0, -1, 0, 0, width | height << 16));
                    Chunk("strf", "", () => Numbers(40, width, height, 1 | 24 << 16, Code("MJPG"), width * height * 3, 0, 0, 0, 0));
                });
                Chunk("LIST", "strl", () =>
                {
                    Chunk("strh", "auds", () => Numbers(0, 0, 0, 0, 2, SoundRate * 2, 0, frames * (SoundRate / rate), 0, -1, 2, 0, 0));
                    Chunk("strf", "", () => Numbers(1 | 1 << 16, SoundRate, SoundRate * 2, 2 | 16 << 16));
                });
            });
            var movie = file.Position + 8;
            Chunk("LIST", "movi", () =>
            {
                for (var frame = 0; frame < frames; frame++)
                {
                    Indexed("00dc", () => Picture((float)frame / rate));
                    Indexed("01wb", () => Swings(frame * (SoundRate / rate), SoundRate / rate));
                }
            });
            Chunk("idx1", "", () => writer.Write(((MemoryStream)index.BaseStream).ToArray()));

            void Indexed(string code, Action write)
            {
                var place = (int)(file.Position - movie);
                var length = Chunk(code, "", write);
                foreach (var number in (ReadOnlySpan<int>)[Code(code), KeyFrame, place, length]) index.Write(number);
            }
        });
        return file.ToArray();

        void Picture(float time)
        {
            paint(surface.Canvas, time);
            using var image = surface.Snapshot();
            using var picture = image.Encode(SKEncodedImageFormat.Jpeg, quality: 80);
            writer.Write(picture.AsSpan());
        }

        void Swings(int first, int count)
        {
            for (var i = first; i < first + count; i++) writer.Write((short)(Math.Clamp(sound((float)i / SoundRate), -1, 1) * short.MaxValue));
        }

        void Numbers(params ReadOnlySpan<int> numbers)
        {
            foreach (var number in numbers) writer.Write(number);
        }

        // A piece of the file: its code, its length, what it holds, and a byte more where that is odd.
        int Chunk(string code, string kind, Action write)
        {
            Numbers(Code(code), 0);
            var start = file.Position;
            writer.Write(Encoding.ASCII.GetBytes(kind));
            write();
            var length = (int)(file.Position - start);
            file.Position = start - 4;
            Numbers(length);
            file.Position = start + length;
            if (length % 2 != 0) writer.Write((byte)0);
            return length;
        }
    }

    static int Code(string letters) => BitConverter.ToInt32(Encoding.ASCII.GetBytes(letters));
}
