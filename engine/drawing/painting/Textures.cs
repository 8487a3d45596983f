using Raylib_cs;
using SkiaSharp;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>Paints art into textures.</summary>
sealed class Textures
{
    /// <summary>Pictures with more pixels than this are painted on a background thread, because they would delay a frame.</summary>
    const int MaxPixelsInFrame = 1 << 15;

    /// <summary>After this many frames with the same pixels, a film is probably paused.</summary>
    const int MaxStillFrames = 60;

    /// <summary>For pixel-exact art, <c>Length</c> is the longer side of the texture in pixels. For all other art, it is 0.</summary>
    readonly Dictionary<(Art Art, bool IsGrey, int Length), CachedTexture> cache = [];

    /// <summary>Pictures that are being painted on background threads. Here, <c>Length</c> is never 0.</summary>
    readonly Dictionary<(Art Art, bool IsGrey, int Length), Task<Pixels>> paintingTasks = [];

    /// <summary>Textures to free in the next frame. In this one, quads that aren't drawn yet may still use them.</summary>
    readonly List<Texture2D> discardedTextures = [];

    /// <summary>Number of the last frame in which <see cref="LiveArt"/> had new pixels.</summary>
    int lastFrameWithNewPixels;

    /// <summary>Number of the frame that is being drawn. Between two frames, it is that of the last one.</summary>
    public int Frame { get; private set; }

    /// <summary>Whether <see cref="LiveArt"/> is changing, such as a film that isn't paused.</summary>
    public bool HasChangingArt => Frame - lastFrameWithNewPixels < MaxStillFrames;

    public bool IsPreloading { get; set; }

    /// <param name="Length">Length of the longer side in pixels.</param>
    /// <param name="HasOpaqueEdge">
    /// Whether the picture is opaque along any side of the texture. Such a side needs antialiasing when the picture is rotated.
    /// </param>
    public sealed record CachedTexture(Texture2D Texture, int Length, bool HasOpaqueEdge)
    {
        /// <summary>Placeholder for a picture that is still being painted on a background thread.</summary>
        public static readonly CachedTexture Pending = new(Texture: default, Length: 0, HasOpaqueEdge: false);

        public uint Id => Texture.Id;

        public int LastShownFrame { get; set; }

        /// <summary>
        /// The <see cref="LiveArt.Version"/> that the texture shows. If the art has a newer version, the texture is updated.
        /// </summary>
        public int Version { get; set; }
    }

    /// <summary>A painted picture that isn't on the graphics card yet.</summary>
    /// <param name="Data">Unmanaged memory, because the managed heap would stay large long after the pixels are freed.</param>
    /// <param name="Levels">Number of mipmap levels, including the picture itself.</param>
    sealed record Pixels(SKData Data, int Width, int Height, int Levels, bool HasOpaqueEdge);

    /// <summary>Returns the texture for art.</summary>
    /// <param name="shownLength">Length of the art's longer side in the window, in pixels.</param>
    /// <param name="isGrey">Whether to paint in greyscale, for art that only one eye sees.</param>
    public CachedTexture Of(Art art, float shownLength, bool isGrey, Log log)
    {
        // Pixel-exact art has a texture for each length, so the length is a part of the key. All other art has a single texture.
        var lengthInKey = art.IsPixelExact ? art.TextureLengthFor(shownLength, existingLength: 0) : 0;
        var key = (art, isGrey, lengthInKey);
        var texture = cache.GetValueOrDefault(key);

        // The length that the texture should have now. While preloading, any length will do. Otherwise, it grows if it is too short.
        var length = IsPreloading && texture != null
            ? texture.Length
            : art.TextureLengthFor(shownLength, existingLength: texture?.Length ?? 0);
        if (texture == null || texture.Length != length)
        {
            var newPixels = PixelsOf(art, length, isGrey);
            if (newPixels == null) return CachedTexture.Pending;

            if (texture != null) discardedTextures.Add(texture.Texture);
            // Pixel-exact art that grows gets a new texture in each frame. So its textures are freed as soon as a frame hasn't shown them.
            var previousFrame = Frame - 1;
            if (art.IsPixelExact) FreeUnused(since: previousFrame, art);
            var isFirstTexture = texture == null;
            if (isFirstTexture && art.Fault != null) log.Error($"[Art] {art.Fault}");
            texture = Upload(art, length, newPixels);
            cache[key] = texture;
        }
        if (art is LiveArt liveArt) Update(texture, liveArt);
        texture.LastShownFrame = Frame;
        return texture;
    }

    unsafe void Update(CachedTexture texture, LiveArt art)
    {
        if (texture.Version == art.Version) return;
        lastFrameWithNewPixels = Frame;
        var newPixels = art.CurrentPixels.Span;
        fixed (uint* data = newPixels) Raylib.UpdateTexture(texture.Texture, data);
        texture.Version = art.Version;
    }

    /// <summary>Starts a frame.</summary>
    public void Advance()
    {
        Frame++;
        foreach (var texture in discardedTextures) Raylib.UnloadTexture(texture);
        discardedTextures.Clear();
    }

    /// <summary>Frees textures that haven't been shown since a frame.</summary>
    /// <param name="since">Number of the frame. Textures that were shown in this frame stay.</param>
    /// <param name="art">If given, only textures of this picture are freed.</param>
    public void FreeUnused(int since, Art? art = null)
    {
        foreach (var (key, texture) in cache)
        {
            var isOtherArt = art != null && art != key.Art;
            if (texture.LastShownFrame >= since || isOtherArt) continue;
            discardedTextures.Add(texture.Texture);
            cache.Remove(key); // .NET allows this during the loop.
        }
    }

    /// <summary>Discards the pictures that background threads were painting for the previous scene.</summary>
    public void DiscardPaintingTasks() => paintingTasks.Clear();

    /// <summary>Paints a picture. While preloading, returns null for a slow one until a background thread has painted it.</summary>
    Pixels? PixelsOf(Art art, int length, bool isGrey)
    {
        var key = (art, isGrey, length);
        if (!paintingTasks.TryGetValue(key, out var painting))
        {
            if (!IsPreloading || !IsSlowToPaint(art, length)) return Paint(art, length, isGrey);
            painting = Task.Run(() => Paint(art, length, isGrey));
            paintingTasks[key] = painting;
        }
        if (IsPreloading && !painting.IsCompleted) return null;

        paintingTasks.Remove(key);
        Task.WhenAny(painting).Wait(); // Unlike the task's own Wait, this doesn't throw if the task has failed.
        if (painting.IsCompletedSuccessfully) return painting.Result;
        // Paints again on this thread, so that the exception reaches the caller, who logs it.
        return Paint(art, length, isGrey);
    }

    static bool IsSlowToPaint(Art art, int length)
    {
        // Pixel art and formulas are simple enough to be painted at once. A film might change while another thread reads it.
        if (art is not DrawnArt) return false;
        var (width, height) = SizeAt(art, length);
        return width * height > MaxPixelsInFrame;
    }

    static (int Width, int Height) SizeAt(Art art, int length)
    {
        var size = Vector2.Max(Vector2.One, art.Size * (length / MathF.Max(art.Size.X, art.Size.Y)));
        return ((int)MathF.Round(size.X), (int)MathF.Round(size.Y));
    }

    static unsafe Pixels Paint(Art art, int length, bool isGrey)
    {
        var (width, height) = SizeAt(art, length);
        var pixelCount = Mipmaps.PixelCount(width, height);
        var data = SKData.Create(pixelCount * sizeof(uint));
        var pixels = new Span<uint>((void*)data.Data, pixelCount);
        art.Paint(pixels[..(width * height)], width, height, isGrey);
        // Live art gets new pixels later, without another check. So its edge always counts as opaque.
        var hasOpaqueEdge = art is LiveArt || HasOpaqueEdge(pixels, width, height);
        var levels = art.IsSmooth && !art.IsPixelExact ? Mipmaps.Add(pixels, width, height) : 1;
        return new(data, width, height, levels, hasOpaqueEdge);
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
        return new CachedTexture(texture, length, pixels.HasOpaqueEdge);
    }

    /// <summary>Returns whether more than a third of the pixels along any side of the picture are opaque.</summary>
    static bool HasOpaqueEdge(ReadOnlySpan<uint> pixels, int width, int height)
    {
        var lastRow = pixels[(width * (height - 1))..];
        var lastColumn = pixels[(width - 1)..];
        return IsOpaque(pixels, step: 1, width)
            || IsOpaque(lastRow, step: 1, width)
            || IsOpaque(pixels, step: width, height)
            || IsOpaque(lastColumn, step: width, height);

        static bool IsOpaque(ReadOnlySpan<uint> side, int step, int length)
        {
            var opaquePixels = 0;
            for (var i = 0; i < length; i++)
            {
                var alpha = side[i * step] >> 24;
                if (alpha > 127) opaquePixels++;
            }
            return opaquePixels * 3 > length;
        }
    }
}
