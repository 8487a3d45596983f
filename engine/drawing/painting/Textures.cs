using Raylib_cs;
using SkiaSharp;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>Art painted into textures.</summary>
sealed class Textures
{
    /// <summary>A picture of more pixels would hold up a frame.</summary>
    const int Large = 1 << 15;

    /// <summary>Exact art has a texture for each length at which it is shown. The length of others is theirs to choose, and here 0.</summary>
    readonly Dictionary<(Art Art, bool IsGrey, int Length), Painted> painted = [];

    readonly Dictionary<(Art Art, bool IsGrey, int Length), Task<Pixels>> tasks = [];
    readonly List<Texture2D> outgrown = [];

    /// <summary>The last frame that showed live art.</summary>
    int live;

    public int Frame { get; private set; }

    /// <summary>Whether the last frame showed a picture that changes by itself, such as a film.</summary>
    public bool HasFilm => live == Frame;

    /// <summary>Whether what is asked for doesn't show yet. Then what does show stays as it is.</summary>
    public bool IsAhead { get; set; }

    /// <param name="HasEdge">Whether its border is an edge to be seen, and not just touched by what is round.</param>
    public sealed record Painted(Texture2D Texture, int Length, bool HasEdge)
    {
        /// <summary>Stands in for what is still painted beside the frames.</summary>
        public static readonly Painted NotYet = new(default, 0, false);

        public uint Id => Texture.Id;

        public int LastShown { get; set; }

        /// <summary>Of the pixels that it shows, where they change.</summary>
        public int Version { get; set; }
    }

    /// <summary>The texture of a picture that is so many pixels long.</summary>
    /// <param name="isGrey">Only light and dark, for what one eye sees.</param>
    public Painted Of(Art art, float pixels, bool isGrey, Log log)
    {
        var key = (art, isGrey, art.IsExact ? art.LengthFor(pixels, 0) : 0);
        var known = painted.GetValueOrDefault(key);
        var length = IsAhead && known != null ? known.Length : art.LengthFor(pixels, known?.Length ?? 0);
        if (known?.Length != length)
        {
            if (PixelsOf(art, length, isGrey) is not { } ready) return Painted.NotYet;
            if (known != null) outgrown.Add(known.Texture);
            if (art.IsExact) FreeUnused(Frame - 1, art);
            if (art.Fault != null && known == null) log.Error($"[Art] {art.Fault}");
            painted[key] = known = Upload(art, length, ready);
        }
        if (art is LiveArt film) Renew(known, film);
        known.LastShown = Frame;
        return known;
    }

    unsafe void Renew(Painted old, LiveArt art)
    {
        if (!IsAhead) live = Frame;
        if (old.Version == art.Version) return;
        fixed (uint* pixels = art.Frame.Span) Raylib.UpdateTexture(old.Texture, pixels);
        old.Version = art.Version;
    }

    /// <summary>Begins a frame.</summary>
    public void Advance()
    {
        Frame++;
        foreach (var texture in outgrown) Raylib.UnloadTexture(texture);
        outgrown.Clear();
    }

    /// <summary>Frees what was last shown before some frame.</summary>
    /// <param name="art">Of this art alone, which may change its size in each frame.</param>
    public void FreeUnused(int before, Art? art = null)
    {
        foreach (var (key, old) in painted)
        {
            if (old.LastShown >= before || art != null && art != key.Art) continue;
            outgrown.Add(old.Texture);
            painted.Remove(key);
        }
    }

    /// <summary>Forgets what was painted for another scene.</summary>
    public void Trim() => tasks.Clear();

    /// <summary>Nothing, while a large picture that doesn't show yet is painted beside the frames.</summary>
    Pixels? PixelsOf(Art art, int length, bool isGrey)
    {
        var key = (art, isGrey, length);
        if (!tasks.TryGetValue(key, out var work))
        {
            var isLarge = art is DrawnArt && SizeAt(art, length) is var (width, height) && width * height > Large;
            if (!IsAhead || !isLarge) return Paint(art, length, isGrey);
            tasks[key] = work = Task.Run(() => Paint(art, length, isGrey));
        }
        if (IsAhead && !work.IsCompleted) return null;
        tasks.Remove(key);
        Task.WhenAny(work).Wait();
        return work.IsCompletedSuccessfully ? work.Result : Paint(art, length, isGrey);
    }

    static (int Width, int Height) SizeAt(Art art, int length)
    {
        var size = Vector2.Max(Vector2.One, art.Size * (length / MathF.Max(art.Size.X, art.Size.Y)));
        return ((int)MathF.Round(size.X), (int)MathF.Round(size.Y));
    }

    static unsafe Pixels Paint(Art art, int length, bool isGrey)
    {
        var (width, height) = SizeAt(art, length);
        var room = Mipmaps.Room(width, height);
        var data = SKData.Create(room * sizeof(uint));
        var pixels = new Span<uint>((void*)data.Data, room);
        art.Paint(pixels[..(width * height)], width, height, isGrey);
        var hasEdge = art is LiveArt || HasEdge(pixels, width, height);
        var copies = art.IsSmooth && !art.IsExact ? Mipmaps.Add(pixels, width, height) : 1;
        return new(data, width, height, copies, hasEdge);
    }

    static unsafe Painted Upload(Art art, int length, Pixels pixels)
    {
        using var data = pixels.Data;
        var texture = Raylib.LoadTextureFromImage(new Image
        {
            Data = (void*)data.Data,
            Width = pixels.Width,
            Height = pixels.Height,
            Mipmaps = pixels.Copies,
            Format = PixelFormat.UncompressedR8G8B8A8,
        });
        Raylib.SetTextureFilter(texture, art.IsSmooth ? TextureFilter.Bilinear : TextureFilter.Point);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return new Painted(texture, length, pixels.HasEdge);
    }

    /// <summary>What is painted, on its way to the card.</summary>
    /// <param name="Data">Outside the managed memory, which would keep so much room long after it is needed.</param>
    sealed record Pixels(SKData Data, int Width, int Height, int Copies, bool HasEdge);

    /// <summary>Whether more than a third of a side can be seen.</summary>
    static bool HasEdge(ReadOnlySpan<uint> pixels, int width, int height)
    {
        return Fills(pixels, 1, width) || Fills(pixels[(width * (height - 1))..], 1, width)
            || Fills(pixels, width, height) || Fills(pixels[(width - 1)..], width, height);

        static bool Fills(ReadOnlySpan<uint> side, int step, int length)
        {
            var seen = 0;
            for (var i = 0; i < length; i++)
                if (side[i * step] >> 24 > 127) seen++;
            return seen * 3 > length;
        }
    }
}
