namespace Whale.Media.VideoPlayer;

/// <summary>
/// Lists the newest films in the user's folders. The child can also browse folders and drives, or enter the path of a film.
/// </summary>
public sealed class FilmChoice : Component
{
    const int MaxEntries = 100;
    const int Depth = 3;
    const int LongestPath = 4096;

    public string[] folders = OwnFilms.Folders;
    public ScrollList list;
    public Label hintText;
    public TextInput pathInput;
    public Button openButton, cancelButton;

    /// <summary>The folders that the child has opened, with the current one on top.</summary>
    readonly Stack<string> parents = [];

    public Signal<string> Chosen { get; } = new();
    public Signal Cancelled { get; } = new();

    protected override void OnCreate()
    {
        pathInput.MaxLength = LongestPath;
        openButton.OnClick(() =>
        {
            if (pathInput.Text.Trim() is { Length: > 0 } path) Choose(path);
        });
        cancelButton.OnClick(Cancel);
    }

    protected override void OnEnable()
    {
        parents.Clear();
        pathInput.Text = "";
        Refresh();
    }

    public void Open() => Node.Open(GoBack);

    /// <summary>Returns to the parent folder. If no folder is open, closes the list.</summary>
    void GoBack()
    {
        if (parents.Count > 0) GoUp();
        else Cancel();
    }

    void Enter(string folder)
    {
        parents.Push(folder);
        Refresh();
    }

    void GoUp()
    {
        parents.Pop();
        Refresh();
    }

    void Refresh()
    {
        StopCoroutines();
        Run(Fill());
    }

    /// <summary>
    /// Lists the folders and films. The search runs on a background thread, because folders may be large or on a network.
    /// </summary>
    IEnumerator<Wait> Fill()
    {
        foreach (var row in list.Content.Node.Children) row.Destroy();
        hintText.SetText("正在查找视频...");
        var open = parents.Count > 0 ? parents.Peek() : null;
        var search = Log.Watch(Task.Run(() => open != null ? Search(FoldersIn(open), OwnFilms.In(open, depth: 0))
            : Search(folders.Where(Directory.Exists).Concat(OwnFilms.Drives()), folders.SelectMany(folder => OwnFilms.In(folder, Depth)))));
        yield return search;
        var (innerFolders, films) = search.IsCompletedSuccessfully ? search.Result : ([], []);
        hintText.SetText(films.Length > 0 ? "点一个视频就开始播放" : "这里没有视频。可以打开别的文件夹，或者在下面输入路径");
        Button[] folderButtons = [.. innerFolders.Select(folder => Row(Art.Emoji("file-folder"), BfHistoryItem.Shorten(NameOf(folder)), () => Enter(folder)))];
        if (open != null) folderButtons = [Row(Art.Emoji("left-arrow"), "返回", GoUp), .. folderButtons];
        list.Put(Grid(2, [.. folderButtons.Select(door => door.InList(688))]));
        foreach (var (path, bytes) in films)
            list.Put(Row(Art.Emoji("film-frames"), $"{BfHistoryItem.Shorten(Path.GetFileName(path))}  ({OwnFilms.SizeText(bytes)})", () => Choose(path)).InList(1400));

        static Button Row(Art picture, string text, Action click) => Button(picture, text, Theme.White, click);
    }

    static (string[] Folders, (string Path, long Bytes)[] Films) Search(IEnumerable<string> folders, IEnumerable<FileInfo> films) =>
        ([.. folders], [.. films.OrderByDescending(file => file.LastWriteTimeUtc).Take(MaxEntries).Select(file => (file.FullName, file.Length))]);

    static IEnumerable<string> FoldersIn(string folder) =>
        Directory.EnumerateDirectories(folder, "*", new EnumerationOptions()).Order(StringComparer.CurrentCulture).Take(MaxEntries);

    static string NameOf(string folder) => Path.GetFileName(Path.TrimEndingDirectorySeparator(folder)) is { Length: > 0 } name ? name : folder;

    void Choose(string path)
    {
        Node.Close();
        Chosen.Raise(path);
    }

    void Cancel()
    {
        Node.Close();
        Cancelled.Raise();
    }
}
