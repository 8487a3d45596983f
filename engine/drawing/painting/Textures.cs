using System.Buffers;
using Raylib_cs;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>Art painted into textures.</summary>
sealed class Textures
{
    readonly Dictionary<(Art Art, bool IsGrey), Painted> painted = [];
    readonly List<Texture2D> outgrown = [];

    public int Frame { get; private set; }

    /// <summary>Whether what is asked for doesn't show yet. Then what does show stays as it is.</summary>
    public bool IsAhead { get; set; }

    /// <param name="HasEdge">Whether its border is an edge to be seen, and not just touched by what is round.</param>
    public sealed record Painted(Texture2D Texture, int Length, bool HasEdge)
    {
        public uint Id => Texture.Id;

        public int LastShown { get; set; }

        /// <summary>Of the pixels that it shows, where they change.</summary>
        public int Version { get; set; }
    }

    /// <summary>The texture of a picture that is so many pixels long.</summary>
    /// <param name="isGrey">Only light and dark, for what one eye sees.</param>
    public Painted Of(Art art, float pixels, bool isGrey, Log log)
    {
        var known = painted.GetValueOrDefault((art, isGrey));
        var length = IsAhead && known != null ? known.Length : art.LengthFor(pixels, known?.Length ?? 0);
        if (known?.Length != length)
        {
            if (known != null) outgrown.Add(known.Texture);
            if (art.Fault != null && known == null) log.Error($"[Art] {art.Fault}");
            painted[(art, isGrey)] = known = Paint(art, length, isGrey);
        }
        if (art is LiveArt live && known.Version != live.Version) Renew(known, live);
        known.LastShown = Frame;
        return known;
    }

    static unsafe void Renew(Painted old, LiveArt art)
    {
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
    public void LetGo(int before)
    {
        foreach (var (key, old) in painted)
        {
            if (old.LastShown >= before) continue;
            outgrown.Add(old.Texture);
            painted.Remove(key);
        }
    }

    static unsafe Painted Paint(Art art, int length, bool isGrey)
    {
        var size = Vector2.Max(Vector2.One, art.Size * (length / MathF.Max(art.Size.X, art.Size.Y)));
        var (width, height) = ((int)MathF.Round(size.X), (int)MathF.Round(size.Y));
        var pixels = ArrayPool<uint>.Shared.Rent(SmallerCopies.Room(width, height));
        art.Paint(pixels.AsSpan(0, width * height), width, height, isGrey);
        var hasEdge = art is LiveArt || HasEdge(pixels, width, height);
        var copies = art.IsSmooth && !art.IsExact ? SmallerCopies.Add(pixels, width, height) : 1;
        fixed (uint* data = pixels)
        {
            var texture = Raylib.LoadTextureFromImage(new Image
            {
                Data = data,
                Width = width,
                Height = height,
                Mipmaps = copies,
                Format = PixelFormat.UncompressedR8G8B8A8,
            });
            ArrayPool<uint>.Shared.Return(pixels);
            Raylib.SetTextureFilter(texture, art.IsSmooth ? TextureFilter.Bilinear : TextureFilter.Point);
            Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
            return new Painted(texture, length, hasEdge);
        }
    }

    /// <summary>Whether more than a third of a side can be seen.</summary>
    static bool HasEdge(uint[] pixels, int width, int height)
    {
        return Fills(0, 1, width) || Fills(width * (height - 1), 1, width) || Fills(0, width, height) || Fills(width - 1, width, height);

        bool Fills(int from, int step, int length)
        {
            var seen = 0;
            for (var i = 0; i < length; i++)
                if (pixels[from + i * step] >> 24 > 127) seen++;
            return seen * 3 > length;
        }
    }
}
