using Whale.Media.Web;

namespace Whale.Media.VideoPlayer;

/// <summary>
/// Plays an online episode on its web page. The page can be made transparent, so that the training pattern behind it shows through.
/// </summary>
public sealed class BfOnlinePlayPanel : Component
{
    /// <summary>Seconds from the server's response until the page's films are started with sound.</summary>
    const float PlayDelay = 2;

    /// <summary>Seconds from the server's response until the viewers' comments on the page are hidden.</summary>
    const float HideCommentsDelay = 3;

    static readonly string[] NOTICE_TEXTS =
    [
        "【温馨提示】显示错误？请点击右上角刷新按钮重试",
        "【温馨提示】没有播放？点击屏幕中间或左下角开始播放按键试试",
        "【温馨提示】请勿全屏播放，以免影响正常使用",
        "【温馨提示】屏幕中出现的广告属于第三方，请勿相信或点击",
    ];

    /// <summary>
    /// The browser's names of network errors, with the code and the text that the child sees. The app itself doesn't use the codes. They
    /// are those of Apple's systems for the same errors, and a family can quote them when they ask for help.
    /// </summary>
    static readonly (string Name, int Code, string Text)[] NetworkErrors =
    [
        ("ERR_INTERNET_DISCONNECTED", -1009, "网络连接超时或无法访问"),
        ("ERR_NAME_NOT_RESOLVED", -1003, "无法连接到服务器"),
        ("ERR_CONNECTION_TIMED_OUT", -1001, "请求超时，请重试"),
    ];

    /// <summary>Seconds for which each of the <see cref="NOTICE_TEXTS"/> is shown.</summary>
    public float noticeSwitchInterval = 3;

    public Button backButton, refreshButton, previousEpisodeButton, nextEpisodeButton;
    public Slider transparencySlider;
    public Label statusText, transparencyValueText, episodeInfoText, noticeText;
    public WebScreen webViewContainer;

    /// <summary>
    /// Opens a web page, or returns null if no browser is installed. The second argument decides which addresses the page may navigate to.
    /// </summary>
    public Func<Uri, Func<Uri, bool>, IWebView?> openWebView = ChromeView.TryOpen;

    /// <summary>Whether pages on this computer (localhost) are allowed, for tests.</summary>
    internal bool allowsLocalPages;

    IWebView? webView;
    BfOnlineVideoData? catalogue;
    BfVideoData? video;

    /// <summary>The site of the current page. Null for a page on this computer.</summary>
    OnlineSite? site;

    int currentEpisodeIndex;

    protected override void OnCreate()
    {
        backButton.OnClick(Node.Close);
        refreshButton.OnClick(Refresh);
        previousEpisodeButton.OnClick(() => PlayEpisode(currentEpisodeIndex - 1));
        nextEpisodeButton.OnClick(() => PlayEpisode(currentEpisodeIndex + 1));
        transparencySlider.Changed.Add(ShowTransparency);
        transparencySlider.Value = 1;
    }

    protected override void OnEnable() => Run(SwitchNotices());

    protected override void OnUpdate() => webView?.Advance();

    /// <summary>Closes the web page when the child leaves, so that its sound stops.</summary>
    protected override void OnDisable() => CloseWebView();

    void CloseWebView()
    {
        webView?.Dispose();
        webView = null;
        webViewContainer.View = null;
        Cancel(PlayAloud);
        Cancel(HideComments);
    }

    protected override void OnMinimise(bool paused) => webView?.Run(paused ? PageScripts.Pause : PageScripts.Resume);

    public void SetEpisodeInfo(BfOnlineVideoData catalogue, BfVideoData video, int episodeIndex)
    {
        this.catalogue = catalogue;
        this.video = video;
        PlayEpisode(episodeIndex);
    }

    void PlayEpisode(int index)
    {
        currentEpisodeIndex = index;
        var episode = video!.episodes[index];
        episodeInfoText.Text = $"{episode.episodeName} ({index + 1}/{video.episodes.Length})";
        previousEpisodeButton.IsInteractable = index > 0;
        nextEpisodeButton.IsInteractable = index < video.episodes.Length - 1;
        var page = BfOnlineVideoData.ExtractLoadableUrl(episode.embedCode);
        if (page != null) Load(page);
        else CloseAndExplain("视频地址格式错误，无法加载");
    }

    void Refresh()
    {
        PlayEpisode(currentEpisodeIndex);
        // If the page couldn't be opened, `PlayEpisode` has already shown the reason.
        var isLoading = webView != null;
        if (isLoading) ShowStatus("正在刷新...");
    }

    // ---- The page ----

    /// <summary>Opens a page in a new browser, so that a previous page that hangs can't affect it.</summary>
    void Load(Uri page)
    {
        CloseWebView();
        if (!IsAllowed(page))
        {
            Refuse(page);
            return;
        }
        site = SiteOf(page);
        var pageWithParameters = site?.AddParametersTo(page) ?? page;
        webView = openWebView(pageWithParameters, IsAllowed);
        if (webView == null)
        {
            ShowStatus("没有找到浏览器，请先安装 Chromium");
            return;
        }
        ShowStatus("正在加载视频...");
        webViewContainer.View = webView;
        webView.Responded.Add(OnPageFinished);
        webView.Refused.Add(Refuse);
        webView.Failed.Add(OnPageFailed);
        webView.Ended.Add(() => CloseAndExplain("网页停住了，请点刷新"));
    }

    void Refuse(Uri page) => CloseAndExplain($"视频列表里没有这个网站：{page.Host}。要不要加，请爸爸妈妈决定。");

    void CloseAndExplain(string text)
    {
        CloseWebView();
        ShowStatus(text);
    }

    /// <summary>Whether the page may be opened. The browser's threads call this too.</summary>
    bool IsAllowed(Uri page)
    {
        var isAllowedLocalPage = allowsLocalPages && page.IsLoopback;
        return isAllowedLocalPage || SiteOf(page) != null;
    }

    OnlineSite? SiteOf(Uri page) => catalogue!.SiteOf(page);

    /// <summary>Called when the server has responded. The browser may still be loading parts of the page.</summary>
    void OnPageFinished(int status)
    {
        Cancel(PlayAloud);
        Cancel(HideComments);
        if (status >= 400)
        {
            ShowError(status, ExplanationOf(status));
            return;
        }
        ShowStatus("");
        After(PlayDelay, PlayAloud);
        After(HideCommentsDelay, HideComments);
    }

    static string ExplanationOf(int status) => status switch
    {
        404 => "页面不存在",
        >= 500 => "服务器内部错误",
        _ => "未知错误",
    };

    void OnPageFailed(string fault)
    {
        Log.Warning($"[在线播放面板] {fault}");
        foreach (var (name, code, text) in NetworkErrors)
        {
            if (!fault.Contains(name)) continue;
            ShowError(code, text);
            return;
        }
        ShowStatus("加载失败，请检查网络后点刷新");
    }

    void PlayAloud() => webView?.Run(PageScripts.PlayAloud);

    void HideComments()
    {
        if (site != null) webView?.Run(PageScripts.HideComments(site));
    }

    // ---- Transparency and texts ----

    void ShowTransparency(float value)
    {
        webViewContainer.Tint = Color.White.WithAlpha(value);
        transparencyValueText.Text = $"{MathF.Round(value * 100)}%";
    }

    void ShowError(int code, string text) => ShowStatus($"加载失败\n错误码: {code}\n{text}");

    /// <summary>Shows text in front of the web page, or hides the label if the text is empty.</summary>
    void ShowStatus(string text)
    {
        statusText.Text = text;
        statusText.Node.IsActive = text != "";
    }

    IEnumerator<Wait> SwitchNotices()
    {
        for (var i = 0; ; i++)
        {
            noticeText.Text = NOTICE_TEXTS[i % NOTICE_TEXTS.Length];
            yield return Wait.Seconds(noticeSwitchInterval);
        }
    }
}
