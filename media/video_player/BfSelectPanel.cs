using Whale.Media.Film;

namespace Whale.Media.VideoPlayer;

/// <summary>Lets the child choose a film from the computer or from the history. The app can also choose one.</summary>
public sealed class BfSelectPanel : Component
{
    /// <summary>Size in bytes from which a film needs a long time to load.</summary>
    const long LargeFile = 100 << 20;

    /// <summary>Size in bytes from which a film needs a moment to load.</summary>
    const long RatherLargeFile = 50 << 20;

    /// <summary>Number of rows in the history that are fully visible. A part of the next row shows that the list scrolls.</summary>
    const int VisibleRows = 2;

    /// <summary>Folders in which the app searches for a film if the child doesn't choose one.</summary>
    public string[] defaultVideoPaths = OwnFilms.Folders;

    /// <summary>Colour of a row in the history.</summary>
    public Color normalColor = Theme.Mist;

    /// <summary>Colour of the row whose film was chosen.</summary>
    public Color selectedColor = Theme.Yellow;

    public BfGameManager manager;
    public Button openVideoButton, useDefaultVideoButton, backToModeSelectButton;
    public Label statusText;
    public ScrollList historyContainer;

    /// <summary>Placeholder that is shown while the history is empty.</summary>
    public Node emptyPanel;

    /// <summary>Loading spinner, shown while the app searches for a film or renders one.</summary>
    public Node loadingRing;

    protected override void OnCreate()
    {
        openVideoButton.OnClick(OnOpenVideoButtonClick);
        useDefaultVideoButton.OnClick(OnUseDefaultVideoButtonClick);
        backToModeSelectButton.OnClick(Node.Close);
        ShowHint();
    }

    protected override void OnEnable()
    {
        loadingRing.Hide();
        RefreshHistoryList();
    }

    /// <summary>Shows any message to the child, not only errors.</summary>
    public void ShowErrorMessage(string text) => statusText.Text = text;

    void ShowHint() =>
        ShowErrorMessage(FilmPlayer.HasDecoder ? "请选择要播放的视频文件，或使用默认视频进行测试" : FilmPlayer.MissingDecoder);

    // ---- Opening a film ----

    void OnOpenVideoButtonClick() => RunInstead(ChooseFilm());

    IEnumerator<Wait> ChooseFilm()
    {
        ShowErrorMessage("请在文件对话框中选择视频文件");
        var choice = World.ChooseFilm();
        yield return choice;
        if (choice.IsFaulted)
        {
            Log.Error($"打开文件选择器失败: {choice.Exception.GetBaseException().Message}");
            ShowErrorMessage(OperatingSystem.IsLinux() ? "无法打开文件选择器，请先安装 zenity" : "无法打开文件选择器");
        }
        else if (choice.Result is { } film) ProcessSelectedVideo(film);
        else ShowErrorMessage("您取消了文件选择");
    }

    void ProcessSelectedVideo(string videoPath)
    {
        // The history identifies a film by its URL. Windows paths stay as they are.
        var isUnixPath = videoPath.StartsWith('/');
        var storedPath = isUnixPath ? "file://" + videoPath : videoPath;
        RunInstead(CheckFileSizeAndProcess(storedPath));
    }

    /// <summary>
    /// Runs these steps and stops the previous ones, even those that call this method. So only the film that was chosen last opens.
    /// </summary>
    void RunInstead(IEnumerator<Wait> steps)
    {
        StopCoroutines();
        loadingRing.Hide();
        Run(steps);
    }

    /// <summary>Adds a film to the history and plays it. Announces a large film first, because it takes longer to load.</summary>
    IEnumerator<Wait> CheckFileSizeAndProcess(string storedPath)
    {
        var file = new FileInfo(BfGameManager.PathOf(storedPath));
        var size = file.Exists ? file.Length : 0;
        if (size > LargeFile)
        {
            ShowErrorMessage($"检测到大文件 ({OwnFilms.SizeText(size)})，预计需要较长加载时间，请耐心等候...");
            yield return Wait.Seconds(2); // Time to read the text.
        }
        ShowErrorMessage(size > RatherLargeFile ? "正在加载大视频文件，请稍候片刻..." : "正在加载视频，请稍候...");
        manager.historyManager.AddVideoToHistory(storedPath);
        manager.currentVideoPath = storedPath;
        manager.StartPlayVideo();
        ShowHint(); // for the child's return to this page
    }

    // ---- Default film ----

    public void OnUseDefaultVideoButtonClick() => RunInstead(FindAndUseDefaultVideo());

    /// <summary>
    /// Plays the first film found in the user's folders. If there is none, renders a sample film. Only one folder is searched per frame.
    /// </summary>
    IEnumerator<Wait> FindAndUseDefaultVideo()
    {
        ShowErrorMessage("正在查找默认视频文件...");
        loadingRing.Show();
        foreach (var folder in defaultVideoPaths)
        {
            if (OwnFilms.FirstIn(folder) is { } film)
            {
                ShowErrorMessage($"找到视频文件: {film.Name}");
                yield return Wait.Seconds(1); // Time to read the text.
                ProcessSelectedVideo(film.FullName); // also stops this coroutine
                yield break;
            }
            yield return Wait.NextFrame;
        }
        ShowErrorMessage("未找到本地视频，使用自带的短片");
        var rendering = Log.Watch(Task.Run(() => SampleFilm.In(World.Folder)));
        yield return Wait.Seconds(1); // The text stays visible for at least this long.
        yield return rendering;
        loadingRing.Hide();
        if (rendering.IsCompletedSuccessfully) ProcessSelectedVideo(rendering.Result);
        else ShowErrorMessage("视频播放失败，请选择其他文件");
    }

    // ---- History ----

    public void RefreshHistoryList()
    {
        foreach (var oldRow in historyContainer.Content.Node.Children) oldRow.Destroy();
        var histories = manager.historyManager.GetVideoHistories();
        foreach (var history in histories) historyContainer.AddElement(BfHistoryItem.Create(history, this));

        var visibleRows = Math.Min(histories.Count, VisibleRows);
        var heightOfRows = visibleRows * (BfHistoryItem.Height + BfHistoryItem.Gap) - BfHistoryItem.Gap;
        var height = heightOfRows + BfHistoryItem.ListPadding * 2;
        historyContainer.Sized(BfHistoryItem.Width, height);
        historyContainer.Node.IsActive = histories.Count > 0;
        emptyPanel.IsActive = histories.Count == 0;
    }

    public void PlayHistoryVideo(string videoPath)
    {
        foreach (var row in historyContainer.Content.Node.GetAllInChildren<BfHistoryItem>()) row.ResetToNormalColor();
        ProcessSelectedVideo(videoPath);
    }
}
