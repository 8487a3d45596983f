namespace Whale.Media.VideoPlayer;

/// <summary>A list of all films of the user's own folders, and a line for the path of any other.</summary>
public sealed class FilmChoice : Component
{
    const int Most = 100;
    const int Depth = 3;

    public string[] folders = OwnFilms.Folders;
    public ScrollList? list;
    public Label? hintText;
    public TextInput? pathInput;
    public Button? openButton, cancelButton;

    public Signal<string> Chosen { get; } = new();
    public Signal Cancelled { get; } = new();

    protected override void OnCreate()
    {
        openButton.OnClick(() =>
        {
            if (pathInput && pathInput.Text.Trim() is { Length: > 0 } path) Choose(path);
        });
        cancelButton.OnClick(Cancel);
    }

    protected override void OnEnable() => Run(Fill());

    protected override bool OnBack()
    {
        Cancel();
        return true;
    }

    /// <summary>Looks through the folders beside the game, since they may be large or far away.</summary>
    IEnumerator<Wait> Fill()
    {
        if (!list) yield break;
        foreach (var row in list.Content.Node.Children) row.Destroy();
        hintText.SetText("正在查找视频...");
        var search = Log.Watch(Task.Run(() => folders.SelectMany(folder => OwnFilms.In(folder, Depth)).Take(Most * 10)
            .OrderByDescending(file => file.LastWriteTimeUtc).Take(Most).Select(file => (file.FullName, file.Length)).ToArray()));
        yield return search;
        var films = search.IsCompletedSuccessfully ? search.Result : [];
        hintText.SetText(films.Length > 0 ? "点一个视频就开始播放" : "“视频”“图片”和“下载”文件夹里没有视频，可以在下面输入路径");
        foreach (var (path, bytes) in films)
        {
            var text = $"{BfHistoryItem.Shorten(Path.GetFileName(path))}  ({OwnFilms.SizeText(bytes)})";
            list.Put(Button(Art.Icon("film-frames"), text, Theme.White, () => Choose(path))).Sized(1400, Theme.ControlHeight);
        }
    }

    void Choose(string path)
    {
        Node.Hide();
        Chosen.Raise(path);
    }

    void Cancel()
    {
        Node.Hide();
        Cancelled.Raise();
    }
}
