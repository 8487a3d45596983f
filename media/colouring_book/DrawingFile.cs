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
    const int MarksUntilDeletion = 20;

    /// <summary>Player number while nobody is signed in.</summary>
    const int NoPlayer = 0;

    readonly World world;
    readonly string path;
    readonly bool canRepair;
    readonly List<Mark> marks = [];

    /// <summary>For each saved mark, the position in the file where its text ends. Marks that aren't saved yet have none.</summary>
    readonly List<long> endPositions = [];

    /// <summary>Whether the file has been read. This can fail, for example while another program locks the file.</summary>
    bool isRead;

    /// <param name="canRepair">Whether to repair a damaged file. False if another thread may still be writing to the file.</param>
    public DrawingFile(World world, Shape shape, bool canRepair = true)
    {
        this.world = world;
        this.canRepair = canRepair;
        path = PathOf(world, world.PlayerId, shape);
        TryRun(() => AdoptDrawing(PathOf(world, NoPlayer, shape)));
        TryRun(Read);
    }

    public IReadOnlyList<Mark> Marks => marks;

    /// <summary>Returns the child's drawing on this page if it couldn't be saved yet, and is still in memory. Otherwise null.</summary>
    public static DrawingFile? FindUnsaved(World world, Shape shape)
    {
        var path = PathOf(world, world.PlayerId, shape);
        return world.FindAll<WaitingDrawing>().Find(waiting => waiting.File.path == path)?.File;
    }

    static string PathOf(World world, int player, Shape shape)
    {
        var playerFolder = player == NoPlayer ? "" : $"{player}";
        return Path.Combine(world.Folder, "drawings", playerFolder, shape.Name + ".jsonl");
    }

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

    /// <summary>Saves the drawing. If that fails, a <see cref="WaitingDrawing"/> tries again later.</summary>
    void SaveOrWait()
    {
        if (TrySave()) return;
        var isWaiting = world.FindAll<WaitingDrawing>().Exists(waiting => waiting.File == this);
        if (!isWaiting) world.Root.AddChild("Waiting drawing").Add(new WaitingDrawing { File = this });
    }

    /// <summary>Writes all changes to the file, and returns whether that succeeded.</summary>
    public bool TrySave() => TryRun(Write);

    /// <summary>Permanently deletes drawings that were erased long ago, because they would make the page slow to open.</summary>
    public void DeleteErasedMarks()
    {
        // Erasing the page only adds a mark that covers all earlier ones, so that it can be undone.
        var olderMarks = marks.SkipLast(MarksUntilDeletion).ToList();
        var lastErasure = olderMarks.FindLastIndex(mark => mark is WipedPage);
        if (lastErasure >= 0) TryRun(() => Rewrite(firstMark: lastErasure + 1));
    }

    /// <summary>
    /// If the child has no drawing on this page yet, gives them the one that was made while nobody was signed in. The album's thumbnails
    /// also do this, on background threads. That is safe, because the unowned drawing changes only while nobody is signed in.
    /// </summary>
    void AdoptDrawing(string unownedDrawing)
    {
        if (File.Exists(path) || !File.Exists(unownedDrawing)) return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Move(unownedDrawing, path);
    }

    /// <summary>
    /// Writes the child's changes to the file. If the file couldn't be read earlier, reads it first, so that the old drawing isn't lost.
    /// </summary>
    void Write()
    {
        if (!isRead) Read();
        // If there are fewer marks than saved ones, the child has undone the last saved ones. These must stop to count as saved, even if
        // the steps below fail. Otherwise, the child's next marks would take their places in the list and seem to be saved already.
        var undoneCount = endPositions.Count - marks.Count;
        if (undoneCount > 0) endPositions.RemoveRange(marks.Count, undoneCount);

        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.Write, FileShare.Read, bufferSize: 0);
        // If another program has deleted the file or replaced it with an older copy, all marks have to be saved again.
        if (file.Length < endPositions.LastOrDefault()) endPositions.Clear();
        // Removes the marks that were undone, and anything that an interrupted attempt has left behind.
        file.SetLength(endPositions.LastOrDefault());
        file.Seek(0, SeekOrigin.End);
        var savedCount = endPositions.Count;
        foreach (var mark in marks.Skip(savedCount))
        {
            file.Write(LineOf(mark));
            endPositions.Add(file.Position);
        }
    }

    /// <summary>Reads all marks from the file. If some are damaged, saves a copy of the damaged file and keeps the other marks.</summary>
    void Read()
    {
        var file = File.Exists(path) ? File.ReadAllBytes(path) : [];
        isRead = true;
        var isDamaged = false;
        var lineStart = 0;
        while (lineStart < file.Length)
        {
            var length = file.AsSpan(lineStart).IndexOf((byte)'\n');
            var isTruncated = length < 0;
            if (isTruncated)
            {
                isDamaged = true;
                break;
            }

            var line = file.AsSpan(lineStart, length);
            lineStart += length + 1;
            if (Parse(line) is { } mark)
            {
                // The child may have added marks before the file could be read. The saved ones are older, so they come first.
                var savedCount = endPositions.Count;
                marks.Insert(savedCount, mark);
                endPositions.Add(lineStart);
            }
            else isDamaged = true;
        }
        if (isDamaged && canRepair) Repair();
    }

    /// <summary>Saves a copy of the damaged file, and writes the marks that could be read to a new one.</summary>
    void Repair()
    {
        world.Log.Warning($"[DrawingFile] A part of the drawing {path} can't be read and is left out. The damaged file is saved as {path}.torn.");
        File.Copy(path, path + ".torn", overwrite: true);
        Rewrite(firstMark: 0);
    }

    /// <summary>Deletes the marks before this index, and writes the others to a new file.</summary>
    void Rewrite(int firstMark)
    {
        AtomicFile.Write(path, [.. marks.Skip(firstMark).SelectMany(LineOf)]);
        marks.RemoveRange(0, firstMark);
        endPositions.Clear();
        var endPosition = 0L;
        foreach (var mark in marks)
        {
            endPosition += LineOf(mark).Length;
            endPositions.Add(endPosition);
        }
    }

    /// <summary>Returns the mark in a line of the file, or null if the line is damaged.</summary>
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

    static byte[] LineOf(Mark mark) => [.. JsonSerializer.SerializeToUtf8Bytes(mark), (byte)'\n'];

    /// <summary>
    /// Runs an action, and returns whether it succeeded. File errors are only logged, so that the child can continue to draw even if the
    /// disk is full.
    /// </summary>
    bool TryRun(Action action)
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
