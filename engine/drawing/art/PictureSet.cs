using System.Buffers.Text;
using System.Collections.Concurrent;
using System.IO.MemoryMappedFiles;
using System.Text;
using System.Text.Json;
using System.Xml.Linq;
using Microsoft.Win32.SafeHandles;
using SkiaSharp;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// A JSON file with thousands of SVG pictures. Only their positions in the file are kept in memory, because a scene needs just a few
/// pictures.
/// </summary>
sealed class PictureSet
{
    static readonly ConcurrentDictionary<string, PictureSet> Sets = new();

    readonly SafeFileHandle file;
    readonly Dictionary<string, (int Start, int Length)> ranges = [];
    readonly int defaultWidth;
    readonly int defaultHeight;

    unsafe PictureSet(string name)
    {
        file = File.OpenHandle(AppFiles.PathOf(name + ".json"));
        // The whole file is in memory only while it is indexed here. Later, Find() reads single pictures.
        using var map = MemoryMappedFile.CreateFromFile(file, null, 0, MemoryMappedFileAccess.Read, HandleInheritability.None, leaveOpen: true);
        using var view = map.CreateViewAccessor(0, 0, MemoryMappedFileAccess.Read);
        byte* start = null;
        view.SafeMemoryMappedViewHandle.AcquirePointer(ref start);
        var text = new ReadOnlySpan<byte>(start, (int)RandomAccess.GetLength(file));
        IndexPictures(text);

        // The default size of the pictures is in the last lines of the file, which are shorter than this many bytes.
        const int endLength = 200;
        var endOfText = text[^endLength..];
        defaultWidth = ReadSize(endOfText, "\"width\":"u8);
        defaultHeight = ReadSize(endOfText, "\"height\":"u8);
        view.SafeMemoryMappedViewHandle.ReleasePointer();
    }

    public static PictureSet Named(string name) => Sets.GetOrAdd(name, static name => new PictureSet(name));

    public IEnumerable<string> NamesWith(string word) => ranges.Keys.Where(name => name.Contains(word));

    public Entry? Find(string name)
    {
        if (!ranges.TryGetValue(name, out var range)) return null;
        var text = new byte[range.Length];
        RandomAccess.Read(file, text, range.Start);
        var reader = new Utf8JsonReader(text);
        var found = JsonElement.ParseValue(ref reader);
        if (found.TryGetProperty("parent", out var parent))
        {
            // This is another name for the picture "parent", or its mirror image.
            var original = Find(parent.GetString()!);
            return found.TryGetProperty("hFlip", out _) ? original?.Mirrored : original;
        }
        return new Entry(
            found.GetProperty("body").GetString()!,
            found.TryGetProperty("width", out var width) ? width.GetInt32() : defaultWidth,
            found.TryGetProperty("height", out var height) ? height.GetInt32() : defaultHeight);
    }

    /// <summary>Finds each picture by the indentation of the file, because parsing the JSON would take many times as long.</summary>
    void IndexPictures(ReadOnlySpan<byte> text)
    {
        // Each picture looks like this, with two tabs in front of its name and of its closing bracket: "name": { ... }
        ReadOnlySpan<byte> beforeName = "\n\t\t\""u8;
        ReadOnlySpan<byte> afterName = "\": {"u8;
        ReadOnlySpan<byte> closingBracket = "\n\t\t}"u8;
        var position = 0;
        while (true)
        {
            var offset = text[position..].IndexOf(beforeName);
            if (offset < 0) return;
            var nameStart = position + offset + beforeName.Length;
            var nameEnd = nameStart + text[nameStart..].IndexOf(afterName);
            var start = nameEnd + afterName.Length - 1; // The picture begins with its bracket.
            var end = start + text[start..].IndexOf(closingBracket) + closingBracket.Length;
            var name = Encoding.UTF8.GetString(text[nameStart..nameEnd]);
            ranges[name] = (start, end - start);
            position = end;
        }
    }

    static int ReadSize(ReadOnlySpan<byte> text, ReadOnlySpan<byte> key)
    {
        const int usualSize = 16;
        var position = text.LastIndexOf(key);
        if (position < 0) return usualSize;
        var digits = text[(position + key.Length)..].TrimStart((byte)' ');
        return Utf8Parser.TryParse(digits, out int value, out _) ? value : usualSize;
    }

    public sealed record Entry(string Body, int Width, int Height)
    {
        /// <summary>
        /// The paths of the picture, in the order in which they are painted. Transformations are ignored, so the shapes of a
        /// <see cref="Mirrored"/> picture are those of the original.
        /// </summary>
        public SKPath[] Shapes => [.. XElement.Parse($"<g>{Body}</g>").Descendants("path").Select(ShapeOf)];

        /// <summary>The mirror image of the picture, except for its <see cref="Shapes"/>.</summary>
        public Entry Mirrored => this with { Body = $"<g transform=\"translate({Width}) scale(-1 1)\">{Body}</g>" };

        static SKPath ShapeOf(XElement path)
        {
            var shape = SKPath.ParseSvgPathData((string)path.Attribute("d")!);
            shape.FillType = (string?)path.Attribute("fill-rule") == "evenodd" ? SKPathFillType.EvenOdd : SKPathFillType.Winding;
            return shape;
        }
    }
}
