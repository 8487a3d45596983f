using Whale.Engine.Storage;
using Whale.Media.Film;
using Whale.Media.VideoPlayer;

namespace Whale.Tests.Media;

public sealed class VideoPlayerTests : IDisposable
{
    /// <summary>Duration of the simulated films in seconds.</summary>
    const double FilmLength = 100;

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("films");
    readonly Settings settings = new(new MemorySettings());

    /// <summary>The films that the player has opened, in order.</summary>
    readonly List<FakeFilmReader> films = [];

    readonly Play play;

    /// <summary>Fault of the films that are opened from now on, or null if they can be played.</summary>
    FilmFault? fault;

    public VideoPlayerTests()
    {
        play = Play.Open(new VideoPlayerScene(), settings);
        play.Get<FilmPlayer>().OpenReader = _ =>
        {
            var film = new FakeFilmReader(FilmLength, fault);
            films.Add(film);
            return film;
        };
    }

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>Chooses a film in the dialog and waits until it plays.</summary>
    void OpenFilm(string name)
    {
        play.World.ChooseFilm = () => Task.FromResult<string?>("/films/" + name);
        OpenSelection();
        play.Tap("打开视频").Wait(0.5f);
    }

    void OpenSelection() => play.Tap("本地视频").Wait(0.5f);
    void GoBack() => play.Tap(Key.Escape).Wait(0.5f);

    BfHistoryManager History => play.Get<BfHistoryManager>();

    /// <summary>The latest film in the history.</summary>
    BfHistoryItem HistoryRow => play.Get<BfHistoryItem>();

    // ---- Playing a film ----

    [Fact]
    public void A_chosen_film_plays_and_can_be_paused()
    {
        OpenFilm("film.mp4");
        Assert.Contains("00:00 / 01:40", play.Texts);
        Assert.True(play.Get<BfGratingController>().IsRunning); // the stripes over the film, which train the eye

        play.Wait(12.5f);
        Assert.Contains(play.Texts, text => text is "00:11 / 01:40" or "00:12 / 01:40"); // The clock is updated once per second.
        play.Tap(play.Get<FilmControls>().playPauseButton).Wait(5);
        Assert.Contains("已暂停", play.Texts);
        Assert.InRange(films[0].Time, 12, 13);
    }

    [Fact]
    public void A_chosen_film_appears_in_the_history_until_it_is_deleted_there()
    {
        const string name = "100% 鲸鱼 #1.mp4";
        OpenFilm(name);
        GoBack();
        Assert.True(films[0].IsClosed);
        Assert.Contains(name, play.Texts);

        play.Tap(HistoryRow.playButton).Wait(1);
        Assert.Equal(2, films.Count);
        Assert.Equal(FilmState.Playing, films[1].State);

        GoBack();
        play.Tap(HistoryRow.deleteButton).Wait(0.1f);
        Assert.Contains("看过的视频会出现在这里", play.Texts);
    }

    [Fact]
    public void Dragging_the_slider_moves_through_the_film()
    {
        // The slider is 860 points wide and the film lasts 100 seconds, so a second is 8.6 points wide.
        OpenFilm("film.mp4");
        var film = films[0];
        var slider = play.Get<BfPlayPanel>().progressSlider!;

        play.Wait(2);
        Assert.Empty(film.Jumps); // The film moves the slider, and not the other way round.
        play.Tap(FromCenter(170)).Wait(0.5f);
        Assert.Equal(70, film.Time, tolerance: 4);
        film.Jumps.Clear();

        // While the child drags, the film jumps at most ten times per second. This drag is shorter, so the film jumps only at its start and
        // at its end.
        play.Down(FromCenter(-300)).MoveTo(FromCenter(-100)).MoveTo(FromCenter(-50)).MoveTo(FromCenter(2)).Up();
        Assert.Equal(2, film.Jumps.Count);
        Assert.Equal(50, film.Jumps[^1], precision: 0);
        Assert.Contains("00:50 / 01:40", play.Texts);

        // VLC ignores a jump to the very end of some films, which would then never end.
        play.Down(FromCenter(0)).MoveTo(FromCenter(600)).Up();
        Assert.Equal(99.5, film.Jumps[^1]);
        play.Wait(1);
        Assert.Contains("播放完成", play.Texts);
        Assert.Equal(0, slider.Value);

        Vector2 FromCenter(float offset) => slider.Node.Get<Box>()!.LocalToScreen(Vector2.Zero) + new Vector2(offset, 0);
    }

    [Theory]
    [InlineData(FilmFault.Unreadable, "视频格式不支持，请选择MP4或其他常见格式")]
    [InlineData(FilmFault.Missing, "文件不存在或无法访问，请重新选择")]
    public void A_film_that_doesnt_play_shows_the_reason_and_leads_back(FilmFault filmFault, string reason)
    {
        const string selectionTitle = "选一个视频";
        fault = filmFault;
        OpenFilm("film.mp4");
        Assert.Contains(reason, play.Texts);
        Assert.DoesNotContain(selectionTitle, play.Texts);

        // After ten seconds, the selection replaces the film's page and repeats the reason.
        play.Wait(10);
        Assert.Contains(reason, play.Texts);
        Assert.Contains(selectionTitle, play.Texts);
    }

    [Theory]
    [InlineData(0L, 15f)]
    [InlineData(50L << 20, 25f)]
    [InlineData(2L << 30, 120f)]
    public void Large_films_have_a_longer_loading_timeout(long bytes, float seconds) => Assert.Equal(seconds, BfGameManager.TimeoutFor(bytes));

    [Fact]
    public void Each_film_has_its_own_loading_timeout()
    {
        play.Get<FilmPlayer>().OpenReader = _ => new FakeFilmReader(FilmLength) { LoadingSeconds = 1000 };
        OpenFilm("slow.mp4");
        play.Wait(10);
        GoBack();
        play.Tap(HistoryRow.playButton).Wait(14);
        Assert.Contains("正在加载视频...", play.Texts);
        Assert.True(play.World.Find<LoadingRing>());

        play.Wait(2);
        Assert.Contains("视频加载超时（15秒）", play.Texts);
    }

    // ---- Choosing a film ----

    [Fact]
    public void Only_the_film_that_was_chosen_last_opens()
    {
        // A large film opens after a warning, which leaves time to choose another one.
        var largeFilm = Path.Combine(folder.FullName, "large.mp4");
        using (var file = File.Create(largeFilm)) file.SetLength(200 << 20);
        History.AddVideoToHistory("file://" + largeFilm);
        var choice = new TaskCompletionSource<string?>();
        play.World.ChooseFilm = () => choice.Task;

        OpenSelection();
        play.Tap(HistoryRow.playButton).Wait(0.5f);
        play.Tap("打开视频").Wait(5);
        Assert.Empty(films);
        Assert.Contains("请在文件对话框中选择视频文件", play.Texts);

        choice.SetResult("/films/small.mp4");
        play.Wait(0.5f);
        Assert.Single(films);
        Assert.Equal("small.mp4", History.GetVideoHistories()[0].videoName);
    }

    [Fact]
    public void The_page_explains_why_no_film_was_chosen()
    {
        OpenSelection();
        // By default, `World.ChooseFilm` behaves like a cancelled dialog.
        play.Tap("打开视频").Wait(0.1f);
        Assert.Contains("您取消了文件选择", play.Texts);
        play.World.ChooseFilm = () => Task.FromException<string?>(new IOException("No dialog"));
        Assert.Throws<LoggedError>(() => play.Tap("打开视频").Wait(0.1f));
        Assert.Contains("无法打开文件选择器，请先安装 zenity", play.Texts);
    }

    [Fact]
    public void The_first_film_in_the_users_folders_is_the_default()
    {
        File.WriteAllText(Path.Combine(folder.FullName, "notes.txt"), "");
        File.WriteAllText(Path.Combine(folder.FullName, "CLIP.MP4"), "");
        play.Get<BfSelectPanel>().defaultVideoPaths = ["/no such folder", folder.FullName];
        OpenSelection();
        play.Tap("默认视频").Wait(2);
        Assert.Single(films);
        Assert.Equal("CLIP.MP4", History.GetVideoHistories()[0].videoName);
    }

    [Fact]
    public void The_download_folder_is_found_in_any_language()
    {
        string[] folderSettingsOfLinux = ["# names", "XDG_VIDEOS_DIR=\"$HOME/视频\"", "XDG_DOWNLOAD_DIR=\"$HOME/下载\""];
        Assert.Equal("/home/x/下载", OwnFilms.DownloadsIn(folderSettingsOfLinux, home: "/home/x"));
    }

    [Fact]
    public void Tapping_the_sample_film_twice_opens_it_once()
    {
        // Without a film in the user's folders, the default is the sample film.
        play.Get<BfSelectPanel>().defaultVideoPaths = [];
        OpenSelection();
        Assert.False(play.World.Find<LoadingRing>());
        play.Tap("默认视频").Wait(0.5f).Tap("默认视频");
        Assert.True(play.World.Find<LoadingRing>());
        play.Await(() => films.Count > 0);
        Assert.Single(films);
    }

    // ---- The stored history ----

    [Fact]
    public void The_history_keeps_the_last_twenty_films()
    {
        for (var i = 0; i <= 20; i++) History.AddVideoToHistory($"file:///films/{i}.mp4");
        History.AddVideoToHistory("file:///films/7.mp4");
        History.AddVideoToHistory(@"C:\films\%E8%A7%86%E9%A2%91.mp4");

        var storedFilms = OpenStoredHistory().GetVideoHistories();
        Assert.Equal(["视频.mp4", "7.mp4", "20.mp4"], storedFilms.Take(3).Select(film => film.videoName));
        Assert.Equal(20, storedFilms.Count);
    }

    [Theory]
    [InlineData("{\"histories\":[{\"videoPath\"")] // truncated
    [InlineData("[1]")] // no history
    [InlineData("{\"histories\":[null,{}]}")] // a film without a path
    public void An_unreadable_history_is_preserved(string stored)
    {
        play.World.Settings.Set(BfHistoryManager.HISTORY_KEY, stored);
        var history = OpenStoredHistory();
        Assert.Empty(history.GetVideoHistories());
        history.AddVideoToHistory("file:///new.mp4");
        Assert.Equal(stored, play.World.Settings.GetText(BfHistoryManager.UnreadableKey));
    }

    /// <summary>Reads the history from the settings again, as if the app had been restarted.</summary>
    BfHistoryManager OpenStoredHistory() => Play.Scene(root => root.Add<BfHistoryManager>(), settings).Get<BfHistoryManager>();
}
