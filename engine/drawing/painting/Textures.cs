using Raylib_cs;
using SkiaSharp;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>Paints art into textures.</summary>
sealed class Textures
{
    /// <summary>Pictures with more pixels than this are painted on a background thread, because they would delay a frame.</summary>
    const int Large = 1 << 15;

    /// <summary>For pixel-exact art, <c>Length</c> is the longer side of the texture in pixels. For all other art, it is 0.</summary>
    readonly Dictionary<(Art Art, bool IsGrey, int Length), CachedTexture> painted = [];

    readonly Dictionary<(Art Art, bool IsGrey, int Length), Task<Pixels>> tasks = [];
    readonly List<Texture2D> outgrown = [];

    int lastLiveFrame;

    public int Frame { get; private set; }

    /// <summary>Whether the last frame showed <see cref="LiveArt"/>, such as a film.</summary>
    public bool HasFilm => lastLiveFrame == Frame;

    public bool IsPreloading { get; set; }

    /// <param name="HasEdge">Whether the picture is opaque along any side of the texture.</param>
    public sealed record CachedTexture(Texture2D Texture, int Length, bool HasEdge)
    {
        /// <summary>Placeholder for a picture that is still being painted on a background thread.</summary>
        public static readonly CachedTexture Pending = new(default, 0, false);

        public uint Id => Texture.Id;

        public int LastShown { get; set; }

        /// <summary>
        /// The <see cref="LiveArt.Version"/> that the texture shows. If the art has a newer version, the texture is updated.
        /// </summary>
        public int Version { get; set; }
    }

    /// <summary>Returns the texture for art whose longer side covers this many pixels of the window.</summary>
    /// <param name="isGrey">Whether to paint in greyscale, for art that only one eye sees.</param>
    public CachedTexture Of(Art art, float pixels, bool isGrey, Log log)
    {
        var key = (art, isGrey, art.IsExact ? art.LengthFor(pixels, 0) : 0);
        var known = painted.GetValueOrDefault(key);
        var length = IsPreloading && known != null ? known.Length : art.LengthFor(pixels, known?.Length ?? 0);
        if (known?.Length != length)
        {
            if (PixelsOf(art, length, isGrey) is not { } ready) return CachedTexture.Pending;
            if (known != null) outgrown.Add(known.Texture);
            if (art.IsExact) FreeUnused(Frame - 1, art);
            if (art.Fault != null && known == null) log.Error($"[Art] {art.Fault}");
            painted[key] = known = Upload(art, length, ready);
        }
        if (art is LiveArt film) Renew(known, film);
        known.LastShown = Frame;
        return known;
    }

    unsafe void Renew(CachedTexture old, LiveArt art)
    {
        if (!IsPreloading) lastLiveFrame = Frame;
        if (old.Version == art.Version) return;
        fixed (uint* pixels = art.Frame.Span) Raylib.UpdateTexture(old.Texture, pixels);
        old.Version = art.Version;
    }

    /// <summary>Starts a frame.</summary>
    public void Advance()
    {
        Frame++;
        foreach (var texture in outgrown) Raylib.UnloadTexture(texture);
        outgrown.Clear();
    }

    /// <summary>Frees textures that haven't been shown since the given frame.</summary>
    /// <param name="art">If given, only textures of this picture are freed.</param>
    public void FreeUnused(int before, Art? art = null)
    {
        foreach (var (key, old) in painted)
        {
            if (old.LastShown >= before || art != null && art != key.Art) continue;
            outgrown.Add(old.Texture);
            painted.Remove(key);
        }
    }

    /// <summary>Discards pictures that were preloaded for the previous scene.</summary>
    public void Trim() => tasks.Clear();

    /// <summary>Paints a picture. While preloading, returns null for a large picture until a background thread has painted it.</summary>
    Pixels? PixelsOf(Art art, int length, bool isGrey)
    {
        var key = (art, isGrey, length);
        if (!tasks.TryGetValue(key, out var work))
        {
            var isLarge = art is DrawnArt && SizeAt(art, length) is var (width, height) && width * height > Large;
            if (!IsPreloading || !isLarge) return Paint(art, length, isGrey);
            tasks[key] = work = Task.Run(() => Paint(art, length, isGrey));
        }
        if (IsPreloading && !work.IsCompleted) return null;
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
        var room = Mipmaps.PixelCount(width, height);
        var data = SKData.Create(room * sizeof(uint));
        var pixels = new Span<uint>((void*)data.Data, room);
        art.Paint(pixels[..(width * height)], width, height, isGrey);
        var hasEdge = art is LiveArt || HasEdge(pixels, width, height);
        var levels = art.IsSmooth && !art.IsExact ? Mipmaps.Add(pixels, width, height) : 1;
        return new(data, width, height, levels, hasEdge);
    }

    static unsafe CachedTexture Upload(Art art, int length, Pixels pixels)
    {
        using var data = pixels.Data;
        var texture = Raylib.LoadTextureFromImage(new Image
        {
            Data = (void*)data.Data,
            Width = pixels.Width,
            Height = pixels.Height,
            Mipmaps = pixels.Levels,
            Format = PixelFormat.UncompressedR8G8B8A8,
        });
        Raylib.SetTextureFilter(texture, art.IsSmooth ? TextureFilter.Bilinear : TextureFilter.Point);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return new CachedTexture(texture, length, pixels.HasEdge);
    }

    /// <summary>A painted picture that isn't on the graphics card yet.</summary>
    /// <param name="Data">Unmanaged memory, because the managed heap would stay large long after the pixels are freed.</param>
    /// <param name="Levels">Number of mipmap levels, including the picture itself.</param>
    sealed record Pixels(SKData Data, int Width, int Height, int Levels, bool HasEdge);

    /// <summary>Returns whether more than a third of the pixels along any side of the picture are opaque.</summary>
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
