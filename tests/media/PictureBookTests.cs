using System.IO.Pipelines;
using System.Net;
using Whale.Media.Film;
using Whale.Media.PictureBooks;

namespace Whale.Tests.Media;

public sealed class PictureBookTests : IDisposable
{
    // Titles of the first two books.
    const string ChickBook = "小鸡找妈妈";
    const string StarBook = "星星掉进海里";

    // Names of the first book's film in the cache, after the download and during it.
    const string ChickFile = "lost_chick.mp4";
    const string UnfinishedChickFile = "lost_chick.mp4.tmp";

    /// <summary>Folder of the app, which contains the cache.</summary>
    readonly string folder = Directory.CreateTempSubdirectory("books-").FullName;

    readonly FakeBookServer server = new();
    readonly Play play;

    public PictureBookTests()
    {
        play = OpenApp();
        // The scene first asks how wide the stripes behind the shelf should be, which train the eye. 简单 (easy) has the widest ones.
        play.Tap("简单").Wait(0.5f);
        SimulateFilms();
    }

    public void Dispose()
    {
        play.Get<HbVideoDownloader>().Destroy(); // cancels a running download, which would write to the folder
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Opens the scene with the picture books, as if the app had just been started.</summary>
    Play OpenApp()
    {
        SceneEntry[] scenes =
        [
            new("Books", "Books", () => new PictureBookScene(server.Request)),
            new("Other", "Other", () => new EmptyScene()),
        ];
        var world = new World(scenes) { Folder = folder };
        world.Load("Books");
        return new Play(world);
    }

    /// <summary>Replaces the film decoder, so that each film lasts five seconds.</summary>
    void SimulateFilms() => play.Get<FilmPlayer>().OpenReader = _ => new FakeFilmReader(length: 5);

    // ---- What the child does and sees ----

    bool IsPlaying => play.World.Find<FilmPlayer>() is { IsPlaying: true };

    void OpenAndAwaitFilm(string book)
    {
        play.Tap(book);
        play.Await(() => IsPlaying);
    }

    void ReturnToShelf() => play.Tap(Key.Escape).Wait(0.5f);
    void AwaitText(string text) => play.Await(() => play.Texts.Contains(text));

    // ---- The cache. HbConfig looks for it in the folder of the current World. ----

    static string[] CachedFiles => [.. Directory.GetFiles(HbConfig.GetCacheDirectory()).Select(file => Path.GetFileName(file))];

    static string PathOf(string cachedFile) => Path.Combine(HbConfig.GetCacheDirectory(), cachedFile);

    // ---- Reading books ----

    [Fact]
    public void A_book_opens_when_its_film_is_complete()
    {
        var connection = server.SendPieceByPiece();
        play.Tap(ChickBook);
        connection.Write(FakeBookServer.Film[..500]);
        AwaitText("50%");
        Assert.Equal([UnfinishedChickFile], CachedFiles);

        connection.Write(FakeBookServer.Film[500..]);
        connection.Close();
        play.Await(() => IsPlaying);
        Assert.Equal([ChickFile], CachedFiles);
    }

    [Fact]
    public void A_downloaded_book_opens_offline()
    {
        OpenAndAwaitFilm(ChickBook);
        ReturnToShelf();
        server.Respond = () => throw new HttpRequestException();
        play.Tap(ChickBook).Wait(0.5f);
        Assert.True(IsPlaying);
        Assert.Equal(["lost_chick"], server.Requests);
    }

    [Fact]
    public void Each_book_leads_to_the_next_one()
    {
        play.Tap(ChickBook);
        AwaitText("下一本");
        play.Tap("下一本");
        play.Await(() => server.Requests.Count == 2 && IsPlaying);
        AwaitText("讲完啦！");
        play.Tap("回到书架").Wait(0.5f);
        Assert.Contains("图画书", play.Texts); // the title above the shelf
    }

    [Fact]
    public void A_tap_pauses_the_film_until_the_next_tap()
    {
        OpenAndAwaitFilm(ChickBook);
        play.Wait(0.5f);
        var resumeButton = play.Get<HbPlayPanel>().resumeButton.Node;

        play.Tap(play.Get<FilmScreen>()).Frames(2);
        Assert.False(IsPlaying);
        Assert.True(resumeButton.IsActive);

        play.Tap(play.Get<FilmScreen>()).Frames(2); // the second half of a double click
        Assert.False(IsPlaying);

        play.Wait(Pointer.DoubleClickSeconds).Tap(play.Get<FilmScreen>()).Frames(2);
        Assert.True(IsPlaying);
        Assert.False(resumeButton.IsActive);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_minimised_window_pauses_the_film_but_doesnt_resume_one_that_the_child_has_paused(bool isPausedByChild)
    {
        OpenAndAwaitFilm(ChickBook);
        play.Wait(0.5f);
        if (isPausedByChild) play.Tap(play.Get<FilmScreen>()).Frames(2);

        play.World.ReportMinimised(true);
        Assert.False(IsPlaying);
        play.World.ReportMinimised(false);
        Assert.Equal(!isPausedByChild, IsPlaying);
    }

    [Theory]
    [InlineData("")]
    [InlineData("../settings")]
    [InlineData("a b")]
    [InlineData("book\n")]
    public void A_book_id_must_be_a_valid_file_name(string id) => Assert.Throws<ArgumentException>(() => new HbVideoData(id, "book.mp4"));

    // ---- Failed and interrupted downloads ----

    public static TheoryData<string, Func<HttpResponseMessage>> FailedResponses => new()
    {
        { "no connection", () => throw new HttpRequestException() },
        { "incomplete film", () => FakeBookServer.ResponseWith(FakeBookServer.Film[..700], announcedLength: 1000) },
        { "error page instead of a film", () => FakeBookServer.ResponseWith("<html>Fatal error</html>"u8.ToArray()) },
        { "empty file", () => FakeBookServer.ResponseWith([]) },
        // Nothing is ever sent through this pipe, so the app has to refuse the film because of its announced length.
        { "film that is too large", () => FakeBookServer.ResponseWith(new Pipe().Reader.AsStream(), announcedLength: 1L << 40) },
        { "access denied", () => new(HttpStatusCode.Forbidden) { Content = new ByteArrayContent(FakeBookServer.Film) } },
    };

    [Theory]
    [MemberData(nameof(FailedResponses), DisableDiscoveryEnumeration = true)]
    public void A_failed_download_is_deleted_and_can_be_repeated(string fault, Func<HttpResponseMessage> failedResponse)
    {
        server.Respond = failedResponse;
        play.Tap(ChickBook);
        AwaitText("失败");
        Assert.True(CachedFiles.Length == 0, fault);

        server.Respond = () => FakeBookServer.ResponseWith(FakeBookServer.Film);
        OpenAndAwaitFilm(ChickBook);
    }

    [Fact]
    public void A_partial_download_of_a_killed_app_is_deleted_at_the_next_start()
    {
        File.WriteAllBytes(PathOf("any_book.mp4.tmp"), FakeBookServer.Film[..500]);
        OpenApp().Frames(2);
        Assert.Empty(CachedFiles);
    }

    [Fact]
    public void A_partial_download_of_a_killed_app_isnt_played()
    {
        File.WriteAllBytes(PathOf(UnfinishedChickFile), FakeBookServer.Film[..500]);
        OpenAndAwaitFilm(ChickBook);
        Assert.Equal(FakeBookServer.Film, File.ReadAllBytes(PathOf(ChickFile)));
    }

    [Fact]
    public void Opening_another_book_cancels_a_download()
    {
        server.SendPieceByPiece(); // The test writes no piece, so the download doesn't end.
        play.Tap(ChickBook);
        AwaitText("0%");

        server.SendPieceByPiece();
        play.Tap(StarBook).Wait(0.1f);
        var statuses = play.World.FindAll<HbVideoButton>().Select(button => button.currentStatus);
        Assert.Equal([DownloadStatus.NotStarted, DownloadStatus.Downloading, DownloadStatus.NotStarted], statuses);

        // The first book can be downloaded again, which cancels the second download.
        server.Respond = () => FakeBookServer.ResponseWith(FakeBookServer.Film);
        OpenAndAwaitFilm(ChickBook);
        Assert.Equal([ChickFile], CachedFiles);
    }

    [Fact]
    public void A_download_interrupted_by_leaving_can_be_restarted()
    {
        server.SendPieceByPiece().Write(FakeBookServer.Film[..500]);
        play.Tap(ChickBook);
        AwaitText("50%");
        play.World.Load("Other");
        play.Wait(0.1f);
        play.Await(() => CachedFiles.Length == 0);

        server.Respond = () => FakeBookServer.ResponseWith(FakeBookServer.Film);
        play.World.Load("Books");
        play.Wait(0.5f);
        SimulateFilms();
        Assert.Single(server.Requests); // The download doesn't start again by itself.
        OpenAndAwaitFilm(ChickBook);
    }

    // ---- Damaged films ----

    [Fact]
    public void A_damaged_film_is_downloaded_again_each_time()
    {
        DetectDamagedFilms();
        for (var times = 1; times <= 2; times++)
        {
            File.WriteAllText(PathOf(ChickFile), "damaged");
            OpenAndAwaitFilm(ChickBook);
            Assert.Equal(times, server.Requests.Count);
            ReturnToShelf();
        }
    }

    [Fact]
    public void A_film_that_is_damaged_on_the_server_too_is_downloaded_only_once()
    {
        DetectDamagedFilms();
        File.WriteAllText(PathOf(ChickFile), "damaged");
        byte[] damagedFilm = [.. FakeBookServer.Film, 0];
        server.Respond = () => FakeBookServer.ResponseWith(damagedFilm);
        play.Tap(ChickBook);
        AwaitText("播放失败: 这本书打不开，过一会儿再试试");
        Assert.Single(server.Requests);
        Assert.Empty(CachedFiles);

        ReturnToShelf();
        Assert.Equal(DownloadStatus.NotStarted, play.Get<HbVideoButton>().currentStatus);
    }

    /// <summary>Earlier versions have downloaded films that only VLC can play, and some servers still have such films.</summary>
    [Fact]
    public void A_film_that_only_VLC_can_play_is_replaced_if_the_server_has_a_better_one()
    {
        DetectDamagedFilms(FilmFault.UnreadableWithoutVlc);
        File.WriteAllText(PathOf(ChickFile), "old format");
        OpenAndAwaitFilm(ChickBook);

        ReturnToShelf();
        server.Respond = () => FakeBookServer.ResponseWith([.. FakeBookServer.Film, 0]);
        play.Tap(StarBook);
        AwaitText($"播放失败: {FilmPlayer.MissingVlc}");
        Assert.Equal(["lost_chick", "fallen_star"], server.Requests);
    }

    /// <summary>Replaces the film decoder by one that can play only the film of the <see cref="FakeBookServer"/>.</summary>
    void DetectDamagedFilms(FilmFault fault = FilmFault.Unreadable) => play.Get<FilmPlayer>().OpenReader = path =>
    {
        var isDamaged = !File.ReadAllBytes(path).SequenceEqual(FakeBookServer.Film);
        return new FakeFilmReader(length: 5, isDamaged ? fault : null);
    };

    /// <summary>Windows can't delete a file that VLC has open. This test uses a folder, which File.Delete can't delete either.</summary>
    [Fact]
    public void A_damaged_film_is_downloaded_again_as_soon_as_its_file_can_be_deleted()
    {
        var file = PathOf(ChickFile);
        File.WriteAllText(file, "damaged");
        play.Get<FilmPlayer>().OpenReader = path =>
        {
            var isDownloadedAgain = server.Requests.Count > 0;
            if (isDownloadedAgain) return new FakeFilmReader(length: 5);
            // From now on, the damaged film can't be deleted, because a folder is in its place.
            File.Delete(path);
            Directory.CreateDirectory(path);
            return new FakeFilmReader(length: 5, FilmFault.Unreadable);
        };
        play.Tap(ChickBook).Wait(1);
        Assert.Empty(server.Requests);

        Directory.Delete(file);
        play.Await(() => IsPlaying);
    }

    sealed class EmptyScene : Scene
    {
        protected override void Build() { }
    }
}
