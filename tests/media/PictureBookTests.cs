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

    const string ChickId = "lost_chick";
    const string ChickFile = ChickId + ".mp4";
    const string UnfinishedChickFile = ChickFile + ".tmp";

    /// <summary>A file of 1000 bytes that begins like an AVI film. The cache gives all films the extension ".mp4".</summary>
    static readonly byte[] Film = [.. "RIFF----AVI "u8, .. new byte[988]];

    readonly string folder = Directory.CreateTempSubdirectory("books-").FullName;

    /// <summary>IDs of the films that were requested from the server, in order.</summary>
    readonly List<string> requests = [];

    readonly Play play;

    /// <summary>Creates the server's response to the next request.</summary>
    Func<HttpResponseMessage> respond = () => Respond(Film);

    public PictureBookTests()
    {
        SceneEntry[] scenes =
        [
            new("Books", "Books", () => new PictureBookScene(Request)),
            new("Other", "Other", () => new EmptyScene()),
        ];
        var world = new World(scenes) { Folder = folder };
        world.Load("Books");
        // The scene first asks how wide the stripes behind the shelf should be, which train the eye. 简单 (easy) has the widest ones.
        play = new Play(world).Tap("简单").Wait(0.5f);
        SimulateFilms();
    }

    public void Dispose()
    {
        play.Get<HbVideoDownloader>().Destroy(); // cancels a running download, which would write to the folder
        Directory.Delete(folder, recursive: true);
    }

    bool IsPlaying => play.World.Find<FilmPlayer>() is { IsPlaying: true };

    /// <summary>
    /// Names of all files in the cache. <see cref="HbConfig"/> looks for it in the folder of the current <see cref="World"/>, which is
    /// <see cref="folder"/>.
    /// </summary>
    static string[] CachedFiles => [.. Directory.GetFiles(HbConfig.GetCacheDirectory()).Select(file => Path.GetFileName(file))];

    static string PathOf(string cachedFile) => Path.Combine(HbConfig.GetCacheDirectory(), cachedFile);

    void OpenAndAwaitFilm(string book)
    {
        play.Tap(book);
        play.Await(() => IsPlaying);
    }

    void ReturnToShelf() => play.Tap(Key.Escape).Wait(0.5f);
    void AwaitText(string text) => play.Await(() => play.Texts.Contains(text));

    /// <summary>Replaces the film decoder, so that each film lasts five seconds.</summary>
    void SimulateFilms() => play.Get<FilmPlayer>().OpenReader = _ => new FakeFilmReader(length: 5);

    // ---- Reading books ----

    [Fact]
    public void A_book_is_downloaded_once_and_then_plays_offline()
    {
        var connection = SendPieceByPiece();
        play.Tap(ChickBook);
        connection.Write(Film[..500]);
        AwaitText("50%");
        Assert.Equal([UnfinishedChickFile], CachedFiles);
        connection.Write(Film[500..]);
        connection.Close();
        play.Await(() => IsPlaying);
        Assert.Equal([ChickFile], CachedFiles);

        respond = () => throw new HttpRequestException();
        ReturnToShelf();
        play.Tap(ChickBook).Wait(0.5f);
        Assert.True(IsPlaying);
        Assert.Equal([ChickId], requests);
    }

    [Fact]
    public void Each_book_leads_to_the_next_one()
    {
        play.Tap(ChickBook);
        AwaitText("下一本");
        play.Tap("下一本");
        play.Await(() => requests.Count == 2 && IsPlaying);
        AwaitText("讲完啦！");
        play.Tap("回到书架").Wait(0.5f);
        Assert.Contains("图画书", play.Texts); // the title above the shelf
    }

    [Fact]
    public void A_film_pauses_after_a_tap_until_the_next_one_and_while_the_window_is_minimised()
    {
        OpenAndAwaitFilm(ChickBook);
        play.Wait(0.5f);
        TapAndMinimise(shouldPlay: false);
        TapAndMinimise(shouldPlay: true);

        void TapAndMinimise(bool shouldPlay)
        {
            play.Tap(play.Get<FilmScreen>()).Frames(2);
            Assert.Equal(shouldPlay, IsPlaying);
            var isResumeButtonVisible = play.Get<HbPlayPanel>().resumeButton.Node.IsActive;
            Assert.Equal(!shouldPlay, isResumeButtonVisible);

            play.World.ReportMinimised(true);
            Assert.False(IsPlaying);
            play.World.ReportMinimised(false);
            Assert.Equal(shouldPlay, IsPlaying);
        }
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
        { "incomplete film", () => Respond(Film[..700], announcedLength: 1000) },
        { "error page instead of a film", () => Respond("<html>Fatal error</html>"u8.ToArray()) },
        { "empty file", () => Respond([]) },
        { "film that is too large", () => Respond(new Pipe().Reader.AsStream(), announcedLength: 1L << 40) },
        { "access denied", () => new(HttpStatusCode.Forbidden) { Content = new ByteArrayContent(Film) } },
    };

    [Theory]
    [MemberData(nameof(FailedResponses), DisableDiscoveryEnumeration = true)]
    public void A_failed_download_is_deleted_and_can_be_repeated(string fault, Func<HttpResponseMessage> failedResponse)
    {
        respond = failedResponse;
        play.Tap(ChickBook);
        AwaitText("失败");
        Assert.True(CachedFiles.Length == 0, fault);

        respond = () => Respond(Film);
        OpenAndAwaitFilm(ChickBook);
    }

    [Fact]
    public void A_partial_download_of_a_killed_app_is_deleted_at_the_next_start()
    {
        File.WriteAllBytes(PathOf("any_book.mp4.tmp"), Film[..500]);
        var world = new World([new("Books", "Books", () => new PictureBookScene(Request))]) { Folder = folder };
        world.Load("Books");
        new Play(world).Frames(2);
        Assert.Empty(CachedFiles);
    }

    [Fact]
    public void A_partial_download_of_a_killed_app_isnt_played()
    {
        File.WriteAllBytes(PathOf(UnfinishedChickFile), Film[..500]);
        OpenAndAwaitFilm(ChickBook);
        Assert.Equal(Film, File.ReadAllBytes(PathOf(ChickFile)));
    }

    [Fact]
    public void A_download_interrupted_by_another_book_can_be_restarted()
    {
        SendPieceByPiece(); // The test writes no piece, so the download doesn't end.
        play.Tap(ChickBook);
        AwaitText("0%");
        SendPieceByPiece();
        play.Tap(StarBook).Wait(0.1f);
        var statuses = play.World.FindAll<HbVideoButton>().Select(button => button.currentStatus);
        Assert.Equal([DownloadStatus.NotStarted, DownloadStatus.Downloading, DownloadStatus.NotStarted], statuses);

        respond = () => Respond(Film);
        OpenAndAwaitFilm(ChickBook);
        Assert.Equal([ChickFile], CachedFiles);
    }

    [Fact]
    public void A_download_interrupted_by_leaving_can_be_restarted()
    {
        SendPieceByPiece().Write(Film[..500]);
        play.Tap(ChickBook);
        AwaitText("50%");
        play.World.Load("Other");
        play.Wait(0.1f);
        play.Await(() => CachedFiles.Length == 0);

        respond = () => Respond(Film);
        play.World.Load("Books");
        play.Wait(0.5f);
        SimulateFilms();
        Assert.Single(requests); // The download doesn't start again by itself.
        OpenAndAwaitFilm(ChickBook);
    }

    // ---- Damaged films ----

    [Fact]
    public void A_damaged_book_is_downloaded_again_once()
    {
        var openedFilms = 0;
        play.Get<FilmPlayer>().OpenReader = path =>
        {
            openedFilms++;
            var isDamaged = !File.ReadAllBytes(path).SequenceEqual(Film);
            return new FakeFilmReader(length: 5, isDamaged ? FilmFault.Unreadable : null);
        };
        File.WriteAllText(PathOf(ChickFile), "damaged");
        OpenAndAwaitFilm(ChickBook);
        Assert.Equal(2, openedFilms);

        // Now the film on the server is damaged, too.
        respond = () => Respond([.. Film, 0]);
        File.WriteAllText(PathOf(ChickFile), "damaged");
        ReturnToShelf();
        play.Tap(ChickBook);
        play.Await(() => openedFilms == 4);
        AwaitText("播放失败: 这本书打不开，过一会儿再试试");
        Assert.Empty(CachedFiles);
        ReturnToShelf();
        Assert.Equal(DownloadStatus.NotStarted, play.Get<HbVideoButton>().currentStatus);
        Assert.Equal(2, requests.Count); // one for each damaged file in the cache
    }

    /// <summary>Windows can't delete a file that VLC has open. This test uses a folder, which File.Delete can't delete either.</summary>
    [Fact]
    public void A_damaged_book_is_downloaded_again_as_soon_as_its_file_can_be_deleted()
    {
        var file = PathOf(ChickFile);
        File.WriteAllText(file, "damaged");
        play.Get<FilmPlayer>().OpenReader = path =>
        {
            var isDownloadedAgain = requests.Count > 0;
            if (isDownloadedAgain) return new FakeFilmReader(length: 5);
            // From now on, the damaged film can't be deleted, because a folder is in its place.
            File.Delete(path);
            Directory.CreateDirectory(path);
            return new FakeFilmReader(length: 5, FilmFault.Unreadable);
        };
        play.Tap(ChickBook).Wait(1);
        Assert.Empty(requests);
        Directory.Delete(file);
        play.Await(() => IsPlaying);
    }

    // ---- The simulated server ----

    async Task<HttpResponseMessage> Request(string videoId, string serverFileName, CancellationToken cancelled)
    {
        requests.Add(videoId);
        // Reads the field now, because the test may set the next response before this method continues.
        var createResponse = respond;
        await Task.Yield(); // Like a real server, this one responds later.
        return createResponse();
    }

    static HttpResponseMessage Respond(byte[] content, int? announcedLength = null) =>
        Respond(new MemoryStream(content), announcedLength ?? content.Length);

    static HttpResponseMessage Respond(Stream content, long announcedLength) =>
        new() { Content = new StreamContent(content) { Headers = { ContentLength = announcedLength } } };

    /// <summary>Returns a stream to which the test can write the body of the next response piece by piece.</summary>
    Stream SendPieceByPiece()
    {
        var pipe = new Pipe();
        var response = Respond(pipe.Reader.AsStream(), Film.Length);
        respond = () => response;
        return pipe.Writer.AsStream();
    }

    sealed class EmptyScene : Scene
    {
        protected override void Build() { }
    }
}
