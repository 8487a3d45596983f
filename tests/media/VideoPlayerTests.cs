using Whale.Engine.Storage;
using Whale.Media.Film;
using Whale.Media.VideoPlayer;
using Whale.Tests.Frame;

namespace Whale.Tests.Media;

public sealed class VideoPlayerTests : IDisposable
{
    /// <summary>Duration of the simulated films in seconds.</summary>
    const float FilmLength = 100;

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
        // The clock is updated once per second.
        Assert.Contains(play.Texts, text => text is "00:11 / 01:40" or "00:12 / 01:40");

        play.Tap(play.Get<FilmControls>().playPauseButton).Wait(5);
        Assert.Contains("已暂停", play.Texts);
        Assert.InRange(films[0].Time, 12, 13);
    }

    [Fact]
    public void A_film_counts_as_training_while_it_plays_in_front_of_other_windows()
    {
        OpenFilm("film.mp4");
        Assert.Equal(80, play.CountTraining(80));

        play.World.ReportFocus(false);
        Assert.Equal(0, play.CountTraining(10));
        Assert.Equal(FilmState.Playing, films[0].State);
        play.World.ReportFocus(true);

        play.Tap(play.Get<FilmControls>().playPauseButton);
        Assert.Equal(60, play.CountTraining(300)); // as anywhere else without input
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
        play.Tap(HistoryRow.deleteButton).Wait(1); // only shows a question mark
        Assert.Contains(name, play.Texts);
        play.Tap(HistoryRow.deleteButton).Wait(0.1f);
        Assert.Contains("看过的视频会出现在这里", play.Texts);
    }

    [Fact]
    public void A_long_name_in_the_history_is_never_cut_in_the_middle_of_an_emoji()
    {
        const string visiblePart = "小鲸鱼和它的朋友们一起去远方的大海里旅行";
        OpenFilm(visiblePart + "很🐳🐳🐳.mp4");
        GoBack();
        Assert.Contains(visiblePart + "很...", play.Texts);
    }

    // ---- Moving through a film with the slider ----

    [Fact]
    public void The_film_moves_the_slider_without_jumping()
    {
        OpenFilm("film.mp4");
        play.Wait(2);
        Assert.Empty(films[0].Jumps);
    }

    [Fact]
    public void A_tap_on_the_slider_jumps_to_this_time()
    {
        OpenFilm("film.mp4");
        play.Tap(OnSlider(seconds: 70)).Wait(0.5f);
        Assert.Equal(70, films[0].Time, tolerance: 1);
    }

    /// <summary>While the child drags, the film jumps at most ten times per second. This drag takes less than a tenth of a second.</summary>
    [Fact]
    public void A_quick_drag_of_the_slider_jumps_only_at_its_start_and_at_its_end()
    {
        OpenFilm("film.mp4");
        play.Down(OnSlider(seconds: 15));
        // The clock rounds down. At exactly 50 s, a rounding error could let it show 00:49.
        play.MoveTo(OnSlider(seconds: 38)).MoveTo(OnSlider(seconds: 44)).MoveTo(OnSlider(seconds: 50.2f));
        play.Up();
        Assert.Equal(2, films[0].Jumps.Count);
        Assert.Equal(50, films[0].Jumps[^1], precision: 0);
        Assert.Contains("00:50 / 01:40", play.Texts);
    }

    /// <summary>VLC ignores a jump to the very end of some films, which would then never end.</summary>
    [Fact]
    public void A_drag_beyond_the_end_of_the_slider_jumps_to_the_last_half_second()
    {
        OpenFilm("film.mp4");
        play.Down(OnSlider(seconds: 50)).MoveTo(OnSlider(seconds: 120)).Up();
        Assert.Equal(99.5, films[0].Jumps[^1]);

        play.Wait(1);
        Assert.Contains("播放完成", play.Texts);
        Assert.Equal(0, Slider.Value);
    }

    Slider Slider => play.Get<BfPlayPanel>().progressSlider!;

    /// <summary>Returns the screen position of a time on the slider.</summary>
    Vector2 OnSlider(float seconds)
    {
        var box = Slider.Node.Get<Box>()!;
        var trackLength = box.Size.X - 2 * Slider.Margin;
        var fractionFromMiddle = seconds / FilmLength - 0.5f;
        return box.LocalToScreen(new Vector2(fractionFromMiddle * trackLength, 0));
    }

    // ---- Films that don't play ----

    [Theory]
    [InlineData(FilmFault.Unreadable, "视频格式不支持，请选择MP4或其他常见格式", "视频格式不支持，建议选择MP4格式")]
    [InlineData(FilmFault.Missing, "文件不存在或无法访问，请重新选择", "视频加载失败: 文件不存在或无法访问，请重新选择")]
    public void A_film_that_doesnt_play_shows_the_reason_and_leads_back(FilmFault filmFault, string reason, string reasonInSelection)
    {
        const string selectionTitle = "选一个视频";
        fault = filmFault;
        OpenFilm("film.mp4");
        Assert.Contains(reason, play.Texts);
        Assert.DoesNotContain(selectionTitle, play.Texts);

        // After ten seconds, the selection replaces the film's page and repeats the reason in other words.
        play.Wait(10);
        Assert.Contains(reasonInSelection, play.Texts);
        Assert.Contains(selectionTitle, play.Texts);
    }

    /// <summary>The timeout is 15 seconds, and 10 more for each 50 MB, but at most two minutes.</summary>
    [Theory]
    [InlineData(0, 15)]
    [InlineData(50, 25)]
    [InlineData(2048, 120)]
    public void Large_films_have_a_longer_loading_timeout(int megabytes, float expectedSeconds)
    {
        var bytes = (long)megabytes << 20;
        Assert.Equal(expectedSeconds, BfGameManager.TimeoutFor(bytes));
    }

    [Fact]
    public void Each_film_has_its_own_loading_timeout()
    {
        play.Get<FilmPlayer>().OpenReader = _ => new FakeFilmReader(FilmLength) { LoadingSeconds = 1000 };
        OpenFilm("slow.mp4");
        play.Wait(10);
        GoBack();

        // The next attempt has the full 15 seconds again.
        play.Tap(HistoryRow.playButton).Wait(14);
        Assert.Contains("正在加载视频...", play.Texts);
        Assert.True(play.World.Find<LoadingRing>());
        play.Wait(2);
        Assert.Contains("视频加载超时（15秒）", play.Texts);
    }

    [Fact]
    public void The_loading_timeout_begins_when_the_browser_has_started()
    {
        play.Get<FilmPlayer>().OpenReader = _ => new FakeFilmReader(FilmLength) { StartingSeconds = 14, LoadingSeconds = 28 };
        OpenFilm("slow.mp4");
        play.Wait(27);
        Assert.Contains("正在加载视频...", play.Texts);
        play.Wait(2);
        Assert.True(play.Get<FilmPlayer>().IsPlaying);
    }

    // ---- Choosing a film ----

    [Fact]
    public void Only_the_film_that_was_chosen_last_opens()
    {
        AddLargeFilmToHistory();
        var dialog = new TaskCompletionSource<string?>();
        play.World.ChooseFilm = () => dialog.Task;

        // A large film opens after a warning, which leaves time to choose another one.
        OpenSelection();
        play.Tap(HistoryRow.playButton).Wait(0.5f);
        play.Tap("打开视频").Wait(5);
        Assert.Empty(films);
        Assert.Contains("请在文件对话框中选择视频文件", play.Texts);

        dialog.SetResult("/films/small.mp4");
        play.Wait(0.5f);
        Assert.Single(films);
        Assert.Equal("small.mp4", History.GetVideoHistories()[0].videoName);
    }

    void AddLargeFilmToHistory()
    {
        const int bytes = 200 << 20; // 200 MB
        var path = Path.Combine(folder.FullName, "large.mp4");
        using (var file = File.Create(path)) file.SetLength(bytes);
        History.AddVideoToHistory("file://" + path);
    }

    [Fact]
    public void A_cancelled_dialog_is_explained()
    {
        play.World.ChooseFilm = () => Task.FromResult<string?>(null);
        OpenSelection();
        play.Tap("打开视频").Wait(0.1f);
        Assert.Contains("您取消了文件选择", play.Texts);
    }

    [Fact]
    public void A_missing_dialog_is_explained()
    {
        play.World.ChooseFilm = () => Task.FromException<string?>(new IOException("No dialog"));
        OpenSelection();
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
        play.Wait(2); // Time for the second tap to open the film again.
        Assert.Single(films);
    }

    // ---- The stored history ----

    [Fact]
    public void The_history_keeps_the_last_twenty_films()
    {
        for (var i = 1; i <= 22; i++) History.AddVideoToHistory($"file:///films/{i}.mp4");
        var names = StoredFilmNames();
        Assert.Equal(20, names.Count);
        Assert.Equal("22.mp4", names[0]);
        Assert.Equal("3.mp4", names[^1]);
    }

    [Fact]
    public void A_film_that_is_opened_again_moves_to_the_top_of_the_history()
    {
        foreach (var name in new[] { "a", "b", "c", "a" }) History.AddVideoToHistory($"file:///films/{name}.mp4");
        Assert.Equal(["a.mp4", "c.mp4", "b.mp4"], StoredFilmNames());
    }

    [Fact]
    public void The_history_shows_the_readable_name_of_an_escaped_path()
    {
        History.AddVideoToHistory(@"C:\films\%E8%A7%86%E9%A2%91.mp4");
        Assert.Equal(["视频.mp4"], StoredFilmNames());
    }

    List<string> StoredFilmNames() => [.. OpenStoredHistory().GetVideoHistories().Select(film => film.videoName)];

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
