using System.Text.Json;
using Whale.Engine.Storage;

namespace Whale.Media.ColouringBook;

/// <summary>
/// Saves a child's drawing on one page, with a line of JSON for each mark (line, fill or stamp). Each mark is saved immediately. If that
/// fails, the drawing stays in memory until it can be saved.
/// </summary>
public sealed class DrawingFile
{
    /// <summary>An erased drawing is permanently deleted once the child has added this many new lines, fills and stamps.</summary>
    const int MarksOverAWipe = 20;

    readonly World world;
    readonly string path;
    readonly bool isReadOnly;
    readonly List<Mark> marks = [];

    /// <summary>For each saved mark (line, fill or stamp), the position in the file where its text ends.</summary>
    readonly List<long> ends = [];

    bool isRead;

    /// <param name="isReadOnly">Whether to leave a damaged file as it is. Another thread may still be writing to it.</param>
    public DrawingFile(World world, Shape shape, bool isReadOnly = false)
    {
        (this.world, path, this.isReadOnly) = (world, PathOf(world, world.PlayerId, shape), isReadOnly);
        Try(() => Adopt(PathOf(world, 0, shape)));
        Try(Read);
    }

    public IReadOnlyList<Mark> Marks => marks;

    /// <summary>Returns the child's unsaved drawing on this page, or null.</summary>
    public static DrawingFile? Waiting(World world, Shape shape) =>
        world.FindAll<WaitingDrawing>().Find(waiting => waiting.File.path == PathOf(world, world.PlayerId, shape))?.File;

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

    /// <summary>Writes all changes to the file, and returns whether that succeeded.</summary>
    public bool Save() => Try(Write);

    /// <summary>Permanently deletes drawings that were erased long ago, because they would make the page slow to open.</summary>
    public void ForgetWiped()
    {
        var wipe = marks.SkipLast(MarksOverAWipe).ToList().FindLastIndex(mark => mark is WipedPage);
        if (wipe >= 0) Try(() => Rewrite(wipe + 1));
    }

    /// <summary>If the child has no drawing on this page yet, gives them the one that was made while nobody was signed in.</summary>
    void Adopt(string drawing)
    {
        if (File.Exists(path) || !File.Exists(drawing)) return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Move(drawing, path);
    }

    /// <summary>
    /// Writes the child's changes to the file. If the file couldn't be read earlier, reads it first, so that the old drawing isn't lost.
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

    /// <summary>Reads all marks from the file. If some are damaged, saves a copy of the damaged file and keeps the other marks.</summary>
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
        if (!isTorn || isReadOnly) return;
        world.Log.Warning($"[DrawingFile] A part of the drawing {path} can't be read and is left out. The damaged file is saved as {path}.torn.");
        File.Copy(path, path + ".torn", overwrite: true);
        Rewrite(first: 0);
    }

    /// <summary>Deletes the marks before this index, and writes the others to a new file.</summary>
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

    /// <summary>
    /// Runs an action, and returns whether it succeeded. File errors are only logged, so that the child can continue to draw even if the
    /// disk is full.
    /// </summary>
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
