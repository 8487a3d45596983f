using Whale.Media.VideoPlayer;
using Whale.Media.Web;
using Whale.Tests.Frame;

namespace Whale.Tests.Media;

public sealed class OnlineVideoTests : IDisposable
{
    readonly TemporaryFolder folder = new();
    readonly Play play;

    /// <summary>The web views that were opened, in order.</summary>
    readonly List<FakeWebView> views = [];

    public OnlineVideoTests()
    {
        var scene = new SceneEntry(Name: "Player", Game: "Films", () => new VideoPlayerScene());
        var world = new World([scene]) { Folder = folder.Path };
        world.Load("Player");
        play = new Play(world);
        WebPanel.openWebView = (address, _) =>
        {
            var view = new FakeWebView(address);
            views.Add(view);
            return view;
        };
    }

    BfOnlinePlayPanel WebPanel => play.Get<BfOnlinePlayPanel>();

    public void Dispose()
    {
        play.World.SceneRoot.Hide(); // The web panel closes its page when it is hidden.
        folder.Dispose();
    }

    // ---- Choosing an episode ----

    [Fact]
    public void The_button_for_online_films_is_small_until_parents_have_filled_the_catalogue()
    {
        var button = play.Get<FadesWithoutOnlineFilms>().Node;
        Assert.True(button.UniformScale < 1);
        Assert.Empty(Directory.GetFiles(folder.Path, "*.txt")); // The catalogue's file is created only when somebody opens the catalogue.

        FillCatalogue();
        Assert.Equal(1, button.UniformScale);
    }

    [Fact]
    public void The_catalogue_leads_to_an_episode_and_its_neighbours()
    {
        FillCatalogue();
        play.Tap("在线视频").Wait(0.5f).Tap("小鲸鱼").Wait(0.5f).Tap("第 2 集").Wait(0.5f);
        Assert.Contains("第 2 集 (2/2)", play.Texts);
        Assert.Contains("100%", play.Texts); // the opacity of the web page

        play.Tap("下一集").Wait(0.2f); // There is no next episode, so nothing happens.
        play.Tap("上一集").Wait(0.2f);
        Assert.Equal(["https://a.example/2", "https://a.example/1"], views.Select(view => view.Address));
        Assert.True(views[0].IsClosed);
        Assert.False(views[1].IsClosed);

        play.Tap(Key.Escape).Wait(0.5f);
        Assert.True(views[1].IsClosed);
        Assert.Contains("第 1 集", play.Texts);
    }

    /// <summary>
    /// Opens the empty catalogue, writes a series with two episodes to the file whose path it shows, and returns to the first page.
    /// </summary>
    void FillCatalogue()
    {
        play.Tap("在线视频").Wait(0.5f);
        var file = play.Texts.Single(text => text.StartsWith(folder.Path));
        File.AppendAllLines(file,
        [
            "网站 | a.example",
            "视频 | 动画片 | 小鲸鱼 | 第 1 集 | https://a.example/1",
            "视频 | 动画片 | 小鲸鱼 | 第 2 集 | https://a.example/2",
        ]);
        play.Tap("返回").Wait(0.5f);
    }

    // ---- Playing an episode ----

    /// <summary>Opens an online series with an episode at each of these addresses. Only the site a.example is allowed.</summary>
    void Open(params string[] addresses)
    {
        var manager = play.Get<BfGameManager>();
        manager.onlineVideos = new(["网站 | a.example"]);
        var episodes = addresses.Select((address, index) => new BfEpisodeData($"第 {index + 1} 集", address));
        manager.ShowOnlinePlayPanel(new("动画片", "小鲸鱼", [.. episodes]), episodeIndex: 0);
        play.Wait(0.2f);
    }

    [Fact]
    public void An_episode_counts_as_training_while_its_page_changes()
    {
        Open("https://a.example/1");
        var picture = new LiveArt(1, 1);
        views[0].Picture = picture;
        Assert.Equal(120, play.CountTraining(120, act: _ => picture.CurrentPixels = new uint[1]));
        Assert.Equal(60, play.CountTraining(120));
    }

    [Fact]
    public void Errors_of_the_page_are_explained()
    {
        Open("https://a.example/1");
        views[0].Responded.Raise(404);
        Assert.Contains("加载失败\n错误码: 404\n页面不存在", play.Texts);

        views[0].Failed.Raise("net::ERR_INTERNET_DISCONNECTED"); // The app shows its own code for this error.
        Assert.Contains("加载失败\n错误码: -1009\n网络连接超时或无法访问", play.Texts);
    }

    [Fact]
    public void A_film_is_started_with_sound_even_if_its_page_loads_only_after_an_error()
    {
        Open("https://a.example/1");
        views[0].Responded.Raise(404);
        views[0].Responded.Raise(200);
        play.Wait(4); // The film is started two seconds after the page has loaded.
        Assert.Contains("video.muted = false", views[0].Scripts[0]);
    }

    [Fact]
    public void An_episode_on_another_site_is_refused_and_closes_the_previous_one()
    {
        Open("https://a.example/1", "https://b.example/2", "https://a.example/3");
        play.Tap("下一集").Wait(0.2f);
        Assert.Contains("视频列表里没有这个网站：b.example。要不要加，请爸爸妈妈决定。", play.Texts);
        Assert.True(views.Single().IsClosed);

        play.Tap("下一集").Wait(0.2f);
        Assert.Equal("https://a.example/3", views[1].Address);
    }

    [Fact]
    public void A_page_that_redirects_to_another_site_is_closed_until_the_child_reloads_it()
    {
        Open("https://a.example/1");
        views[0].Refused.Raise(new("https://c.example/"));
        Assert.True(views[0].IsClosed);
        Assert.Contains("视频列表里没有这个网站：c.example。要不要加，请爸爸妈妈决定。", play.Texts);

        play.Tap("刷新").Wait(0.2f);
        Assert.Equal(["https://a.example/1", "https://a.example/1"], views.Select(view => view.Address));
    }

    // ---- The browser ----

    [Fact]
    public void A_missing_browser_is_reported()
    {
        WebPanel.openWebView = (_, _) => null;
        Open("https://a.example/1");
        Assert.Contains("没有找到浏览器，请先安装 Chromium", play.Texts);
    }

    [Fact]
    public void A_browser_that_doesnt_start_is_reported()
    {
        var program = folder.WriteScript("browser.sh", "sleep 0.5");
        WebPanel.openWebView = (address, isAllowed) => new ChromeView(program, folder.BrowserPath, address, isAllowed, play.World.Log);
        Open("https://a.example/1");
        play.Await(() => play.Texts.Contains("加载失败，请检查网络后点刷新"));
    }

    /// <summary>The page of a <see cref="LocalWebSite"/> is red, and changes its colour when it is used.</summary>
    [FactWithBrowser]
    public void A_web_page_can_be_tapped_and_scrolled()
    {
        using var site = new LocalWebSite();
        OpenInBrowser(site);
        play.Tap(play.Get<WebScreen>());
        AwaitColor(color => color is { R: < 0.2f, B: > 0.8f }); // blue
        play.World.Input.TurnWheel(-1);
        AwaitColor(color => color is { G: > 0.8f, B: > 0.8f }); // cyan
        play.World.Input.TurnWheel(1);
        AwaitColor(color => color is { G: < 0.2f, B: > 0.8f }); // blue
    }

    [FactWithBrowser]
    public void A_transparent_web_page_shows_the_training_pattern_behind_it()
    {
        using var site = new LocalWebSite();
        OpenInBrowser(site);
        WebPanel.transparencySlider.Value = 0; // Despite its name, this slider sets the opacity.
        AwaitColor(color => color.R - color.B < 0.5f); // no longer red
    }

    /// <summary>Opens a site in a real browser, and waits until its red page is visible.</summary>
    void OpenInBrowser(LocalWebSite site)
    {
        WebPanel.allowsLocalPages = true;
        WebPanel.openWebView = ChromeView.TryOpen;
        Open(site.Address);
        play.Await(() => !play.Texts.Contains("正在加载视频..."));
        AwaitColor(color => color is { R: > 0.8f, B: < 0.2f });
    }

    /// <summary>Waits until a point on the web page has a certain colour.</summary>
    void AwaitColor(Func<Color, bool> isExpected) => play.Await(() => isExpected(play.Screenshot()[900, 300]));
}
