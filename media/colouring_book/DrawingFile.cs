using System.Text.Json;
using Whale.Engine.Storage;

namespace Whale.Media.ColouringBook;

/// <summary>
/// A child's drawing on one picture as it is kept: each mark is a line of a file, written as soon as it is made, so that nothing is lost
/// however the app ends. Where that is impossible it waits as long as the app is open.
/// </summary>
public sealed class DrawingFile
{
    /// <summary>So many marks after a wipe nobody wants back what lies beneath it.</summary>
    const int MarksOverAWipe = 20;

    readonly World world;
    readonly string path;
    readonly List<Mark> marks = [];

    /// <summary>Where the line of each mark ends, as far as they are written.</summary>
    readonly List<long> ends = [];

    bool isRead;

    public DrawingFile(World world, Shape shape)
    {
        (this.world, path) = (world, PathOf(world, world.Player, shape));
        Try(() => Adopt(PathOf(world, 0, shape)));
        Try(Read);
    }

    public IReadOnlyList<Mark> Marks => marks;

    /// <summary>The drawing that waits to be written on this picture, if one does: it is newer than its file.</summary>
    public static DrawingFile? Waiting(World world, Shape shape) =>
        world.FindAll<WaitingDrawing>().Find(waiting => waiting.File.path == PathOf(world, world.Player, shape))?.File;

    static string PathOf(World world, int player, Shape shape) =>
        Path.Combine(world.Folder, "drawings", player == 0 ? "" : $"{player}", shape.Name + ".jsonl");

    public void Add(Mark mark)
    {
        marks.Add(mark);
        SaveOrWait();
    }

    public void RemoveLast()
    {
        marks.RemoveAt(marks.Count - 1);
        SaveOrWait();
    }

    void SaveOrWait()
    {
        if (!Save() && !world.FindAll<WaitingDrawing>().Exists(waiting => waiting.File == this))
            world.Root.AddChild("Waiting drawing").Add(new WaitingDrawing { File = this });
    }

    /// <summary>Writes what isn't written yet, and tells whether that was possible.</summary>
    public bool Save() => Try(Write);

    /// <summary>Lets go what was wiped off long ago. All that a child has ever drawn on a page would take seconds to show.</summary>
    public void ForgetWiped()
    {
        var wipe = marks.SkipLast(MarksOverAWipe).ToList().FindLastIndex(mark => mark is WipedPage);
        if (wipe >= 0) Try(() => Rewrite(wipe + 1));
    }

    /// <summary>What was drawn while nobody was signed in goes to the first child who sees it.</summary>
    void Adopt(string drawing)
    {
        if (File.Exists(path) || !File.Exists(drawing)) return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Move(drawing, path);
    }

    /// <summary>
    /// Cuts off what was taken back, and adds what is new or couldn't be written before. What couldn't be read before is read first,
    /// so that it stays.
    /// </summary>
    void Write()
    {
        if (!isRead) Read();
        if (ends.Count > marks.Count) ends.RemoveRange(marks.Count, ends.Count - marks.Count);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.Write, FileShare.Read, bufferSize: 0);
        file.SetLength(ends.LastOrDefault());
        file.Seek(0, SeekOrigin.End);
        for (var i = ends.Count; i < marks.Count; i++)
        {
            file.Write(Line(marks[i]));
            ends.Add(file.Position);
        }
    }

    /// <summary>If a mark can't be read, the file is kept aside and the others stay.</summary>
    void Read()
    {
        var file = File.Exists(path) ? File.ReadAllBytes(path) : [];
        isRead = true;
        var isTorn = false;
        for (var start = 0; start < file.Length;)
        {
            var length = file.AsSpan(start).IndexOf((byte)'\n');
            if (length >= 0 && Parse(file.AsSpan(start, length)) is { } mark)
            {
                marks.Insert(ends.Count, mark);
                ends.Add(start + length + 1);
            }
            else isTorn = true;
            start = length < 0 ? file.Length : start + length + 1;
        }
        if (!isTorn) return;
        world.Log.Warning($"[DrawingFile] A mark can't be read. The damaged file is saved as {path}.torn.");
        File.Copy(path, path + ".torn", overwrite: true);
        Rewrite(first: 0);
    }

    /// <summary>Writes all marks anew from this one on; those before it are gone.</summary>
    void Rewrite(int first)
    {
        AtomicFile.Write(path, [.. marks.Skip(first).SelectMany(Line)]);
        marks.RemoveRange(0, first);
        ends.Clear();
        foreach (var mark in marks) ends.Add(ends.LastOrDefault() + Line(mark).Length);
    }

    static Mark? Parse(ReadOnlySpan<byte> line)
    {
        try
        {
            return JsonSerializer.Deserialize<Mark>(line);
        }
        catch (Exception error) when (error is JsonException or NotSupportedException)
        {
            return null;
        }
    }

    static byte[] Line(Mark mark) => [.. JsonSerializer.SerializeToUtf8Bytes(mark), (byte)'\n'];

    /// <summary>The child draws on even if the disk is full. Tells whether it worked.</summary>
    bool Try(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            world.Log.Warning($"[DrawingFile] {error.Message}");
            return false;
        }
    }
}
