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
        using var map = MemoryMappedFile.CreateFromFile(file, null, 0, MemoryMappedFileAccess.Read, HandleInheritability.None, leaveOpen: true);
        using var view = map.CreateViewAccessor(0, 0, MemoryMappedFileAccess.Read);
        byte* start = null;
        view.SafeMemoryMappedViewHandle.AcquirePointer(ref start);
        var text = new ReadOnlySpan<byte>(start, (int)RandomAccess.GetLength(file));
        IndexPictures(text);
        defaultWidth = Number(text[^200..], "\"width\":"u8);
        defaultHeight = Number(text[^200..], "\"height\":"u8);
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
        if (found.TryGetProperty("parent", out var parent)) return Find(parent.GetString()!);
        return new Entry(
            found.GetProperty("body").GetString()!,
            found.TryGetProperty("width", out var width) ? width.GetInt32() : defaultWidth,
            found.TryGetProperty("height", out var height) ? height.GetInt32() : defaultHeight);
    }

    /// <summary>Finds each picture by the indentation of the file, because parsing the JSON would take many times as long.</summary>
    void IndexPictures(ReadOnlySpan<byte> text)
    {
        ReadOnlySpan<byte> begin = "\n\t\t\""u8, middle = "\": {"u8, end = "\n\t\t}"u8;
        for (var at = 0; text[at..].IndexOf(begin) is var next and >= 0;)
        {
            var name = at + next + begin.Length;
            var start = name + text[name..].IndexOf(middle) + middle.Length - 1;
            at = start + text[start..].IndexOf(end) + end.Length;
            ranges[Encoding.UTF8.GetString(text[name..(start - middle.Length + 1)])] = (start, at - start);
        }
    }

    static int Number(ReadOnlySpan<byte> text, ReadOnlySpan<byte> key)
    {
        var at = text.LastIndexOf(key);
        return at >= 0 && System.Buffers.Text.Utf8Parser.TryParse(text[(at + key.Length)..].TrimStart((byte)' '), out int value, out _)
            ? value
            : 16;
    }

    public sealed record Entry(string Body, int Width, int Height)
    {
        /// <summary>The paths of the picture, in the order in which they are painted.</summary>
        public SKPath[] Shapes =>
            [.. XElement.Parse($"<g xmlns:xlink=\"http://www.w3.org/1999/xlink\">{Body}</g>").Descendants("path").Select(ShapeOf)];

        static SKPath ShapeOf(XElement path)
        {
            var shape = SKPath.ParseSvgPathData((string)path.Attribute("d")!);
            shape.FillType = (string?)path.Attribute("fill-rule") == "evenodd" ? SKPathFillType.EvenOdd : SKPathFillType.Winding;
            return shape;
        }
    }
}
