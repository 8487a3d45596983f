using System.Collections.Concurrent;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;

namespace Whale.Engine;

/// <summary>A file of some thousand vector pictures. It is searched as it is, since a scene needs a few of them.</summary>
sealed class IconSet
{
    static readonly ConcurrentDictionary<string, IconSet> Sets = new();

    readonly byte[] file;
    readonly int defaultWidth;
    readonly int defaultHeight;

    IconSet(string name)
    {
        file = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "art", name + ".json"));
        var end = file.AsSpan(file.AsSpan().LastIndexOf((byte)'}') - 200);
        defaultWidth = Number(end, "\"width\":"u8);
        defaultHeight = Number(end, "\"height\":"u8);
    }

    public static IconSet Named(string name) => Sets.GetOrAdd(name, static name => new IconSet(name));

    /// <summary>All names that contain a word.</summary>
    public IEnumerable<string> NamesWith(string word) =>
        Regex.Matches(Encoding.UTF8.GetString(file), $"\n\t\t\"([^\"]*{Regex.Escape(word)}[^\"]*)\": {{").Select(match => match.Groups[1].Value);

    public Icon? Find(string name)
    {
        var key = Encoding.UTF8.GetBytes($"\n\t\t\"{name}\": {{");
        var start = file.AsSpan().IndexOf(key);
        if (start < 0) return null;
        var reader = new Utf8JsonReader(file.AsSpan(start + key.Length - 1));
        var found = JsonElement.ParseValue(ref reader);
        if (found.TryGetProperty("parent", out var parent)) return Find(parent.GetString()!);
        return new Icon(
            found.GetProperty("body").GetString()!,
            found.TryGetProperty("width", out var width) ? width.GetInt32() : defaultWidth,
            found.TryGetProperty("height", out var height) ? height.GetInt32() : defaultHeight);
    }

    static int Number(ReadOnlySpan<byte> text, ReadOnlySpan<byte> key)
    {
        var at = text.LastIndexOf(key);
        return at >= 0 && System.Buffers.Text.Utf8Parser.TryParse(text[(at + key.Length)..].TrimStart((byte)' '), out int value, out _)
            ? value
            : 16;
    }

    public sealed record Icon(string Body, int Width, int Height)
    {
        /// <summary>The surfaces of which it consists, in the order in which they are painted.</summary>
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
