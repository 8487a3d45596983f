using Whale.Engine.Storage;
using Whale.Media.Film;
using Whale.Media.VideoPlayer;

namespace Whale.Tests.Media;

public sealed class VideoPlayerTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("films");
    readonly Settings settings = new(new MemorySettings());
    readonly List<DrawnReader> films = [];
    readonly Play play;
    FilmFault? fault;

    public VideoPlayerTests()
    {
        play = Play.Open(new VideoPlayerScene(), settings);
        play.Get<FilmPlayer>().Open = _ =>
        {
            films.Add(new DrawnReader(length: 100, fault));
            return films[^1];
        };
    }

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void A_chosen_film_plays_and_appears_in_the_history()
    {
        Choose("100% 鲸鱼 #1.mp4");
        Assert.Contains("00:00 / 01:40", play.Texts);
        Assert.True(play.Get<BfGratingController>().IsRunning);

        play.Wait(12.5f);
        Assert.Contains(play.Texts, text => text is "00:11 / 01:40" or "00:12 / 01:40"); // The clock is updated once per second.
        play.Tap(play.Get<FilmControls>().playPauseButton).Wait(5);
        Assert.Contains("已暂停", play.Texts);
        Assert.InRange(films[0].Time, 12, 13);

        play.Tap(Key.Escape).Wait(0.5f);
        Assert.True(films[0].IsClosed);
        Assert.Contains("100% 鲸鱼 #1.mp4", play.Texts);

        var row = play.Get<BfHistoryItem>();
        play.Tap(row.playButton).Wait(1);
        Assert.Equal((2, FilmState.Playing), (films.Count, films[1].State));
        play.Tap(Key.Escape).Wait(0.5f).Tap(play.Get<BfHistoryItem>().deleteButton).Wait(0.1f);
        Assert.Contains("看过的视频会出现在这里", play.Texts);
    }

    [Fact]
    public void Dragging_the_slider_moves_through_the_film()
    {
        Choose("film.mp4");
        var slider = play.Get<BfPlayPanel>().progressSlider!;
        var center = slider.Node.Get<Box>()!.LocalToScreen(default);

        play.Wait(2);
        Assert.Empty(films[0].Jumps);
        play.Tap(center with { X = center.X + 170 }).Wait(0.5f);
        Assert.Equal(70, films[0].Time, tolerance: 4);
        films[0].Jumps.Clear();

        play.Down(center with { X = center.X - 300 }).MoveTo(center with { X = center.X - 100 }).MoveTo(center with { X = center.X - 50 }).MoveTo(center with { X = center.X + 2 }).Up();
        Assert.Equal(2, films[0].Jumps.Count);
        Assert.Equal(50, films[0].Jumps[^1], precision: 0);
        Assert.Contains("00:50 / 01:40", play.Texts);

        // VLC ignores a jump to the very end of some films, which would then never end.
        play.Down(center).MoveTo(center with { X = center.X + 600 }).Up();
        Assert.Equal(99.5, films[0].Jumps[^1]);
        play.Wait(1);
        Assert.Contains("播放完成", play.Texts);
        Assert.Equal(0, slider.Value);
    }

    [Fact]
    public void Only_the_film_that_was_chosen_last_opens()
    {
        using (var large = File.Create(Path.Combine(folder.FullName, "large.mp4"))) large.SetLength(200 << 20);
        play.Get<BfHistoryManager>().AddVideoToHistory("file://" + Path.Combine(folder.FullName, "large.mp4"));
        var choice = new TaskCompletionSource<string?>();
        play.World.ChooseFilm = () => choice.Task;
        play.Tap("本地视频").Wait(0.5f).Tap(play.Get<BfHistoryItem>().playButton).Wait(0.5f).Tap("打开视频").Wait(5);
        Assert.Empty(films);
        Assert.Contains("请在文件对话框中选择视频文件", play.Texts);
        choice.SetResult("/films/small.mp4");
        play.Wait(0.5f);
        Assert.Single(films);
        Assert.Equal("small.mp4", play.Get<BfHistoryManager>().GetVideoHistories()[0].videoName);
    }

    [Fact]
    public void The_page_explains_why_no_film_was_chosen()
    {
        play.Tap("本地视频").Wait(0.5f).Tap("打开视频").Wait(0.1f);
        Assert.Contains("您取消了文件选择", play.Texts);
        play.World.ChooseFilm = () => Task.FromException<string?>(new IOException("No dialog"));
        Assert.Throws<LoggedError>(() => play.Tap("打开视频").Wait(0.1f));
        Assert.Contains("无法打开文件选择器，请先安装 zenity", play.Texts);
    }

    [Fact]
    public void The_first_film_in_the_users_folders_is_the_default()
    {
        foreach (var name in new[] { "notes.txt", "CLIP.MP4" }) File.WriteAllText(Path.Combine(folder.FullName, name), "");
        play.World.Find<BfSelectPanel>(hidden: true)!.defaultVideoPaths = ["/no such folder", folder.FullName];
        play.Tap("本地视频").Wait(0.5f).Tap("默认视频").Wait(2);
        Assert.Single(films);
        Assert.Equal("CLIP.MP4", play.Get<BfHistoryManager>().GetVideoHistories()[0].videoName);
        Assert.Equal("/home/x/下载", OwnFilms.DownloadsIn(["# names", "XDG_VIDEOS_DIR=\"$HOME/视频\"", "XDG_DOWNLOAD_DIR=\"$HOME/下载\""], "/home/x"));
    }

    [Fact]
    public void Tapping_the_sample_film_twice_opens_it_once()
    {
        play.World.Find<BfSelectPanel>(hidden: true)!.defaultVideoPaths = [];
        play.Tap("本地视频").Wait(0.5f);
        Assert.False(play.World.Find<LoadingRing>());
        play.Tap("默认视频").Wait(0.5f).Tap("默认视频");
        Assert.True(play.World.Find<LoadingRing>());
        Until(() => films.Count > 0 || play.Texts.Contains("视频播放失败，请选择其他文件"));
        Assert.Single(films);
    }

    [Theory]
    [InlineData(FilmFault.Unreadable, "视频格式不支持，请选择MP4或其他常见格式")]
    [InlineData(FilmFault.Missing, "文件不存在或无法访问，请重新选择")]
    public void A_film_that_doesnt_play_shows_the_reason_and_leads_back(FilmFault fault, string told)
    {
        this.fault = fault;
        Choose("film.mp4");
        Assert.Contains(told, play.Texts);
        Assert.DoesNotContain("选一个视频", play.Texts);
        play.Wait(10);
        Assert.Contains(told, play.Texts);
        Assert.Contains("选一个视频", play.Texts);
    }

    [Fact]
    public void Each_film_has_its_own_loading_timeout()
    {
        Assert.Equal([15, 25, 120], new long[] { 0, 52428800, 2L << 30 }.Select(BfGameManager.TimeoutFor));

        play.Get<FilmPlayer>().Open = _ => new DrawnReader(length: 100) { Preparation = 1000 };
        Choose("slow.mp4");
        play.Wait(10).Tap(Key.Escape).Wait(0.5f).Tap(play.Get<BfHistoryItem>().playButton).Wait(14);
        Assert.Contains("正在加载视频...", play.Texts);
        Assert.True(play.World.Find<LoadingRing>());
        play.Wait(2);
        Assert.Contains("视频加载超时（15秒）", play.Texts);
    }

    [Fact]
    public void The_history_keeps_the_last_twenty_films()
    {
        var store = play.Get<BfHistoryManager>();
        for (var i = 0; i <= 20; i++) store.AddVideoToHistory($"file:///films/{i}.mp4");
        store.AddVideoToHistory("file:///films/7.mp4");
        store.AddVideoToHistory(@"C:\films\%E8%A7%86%E9%A2%91.mp4");

        var again = Play.Scene(root => root.Add<BfHistoryManager>(), settings).Get<BfHistoryManager>().GetVideoHistories();
        Assert.Equal(["视频.mp4", "7.mp4", "20.mp4"], again.Take(3).Select(film => film.videoName));
        Assert.Equal(20, again.Count);
    }

    [Theory]
    [InlineData("{\"histories\":[{\"videoPath\"")]
    [InlineData("[1]")]
    [InlineData("{\"histories\":[null,{}]}")]
    public void An_unreadable_history_is_preserved(string stored)
    {
        play.World.Settings.Set(BfHistoryManager.HISTORY_KEY, stored);
        var store = Play.Scene(root => root.Add<BfHistoryManager>(), settings).Get<BfHistoryManager>();
        Assert.Empty(store.GetVideoHistories());
        store.AddVideoToHistory("file:///new.mp4");
        Assert.Equal(stored, play.World.Settings.GetText(BfHistoryManager.UnreadableKey));
    }

    /// <summary>Chooses a film in the dialog and waits until it plays.</summary>
    void Choose(string name)
    {
        play.World.ChooseFilm = () => Task.FromResult<string?>("/films/" + name);
        play.Tap("本地视频").Wait(0.5f).Tap("打开视频").Wait(0.5f);
    }

    void Until(Func<bool> condition) => play.Await(condition);
}
