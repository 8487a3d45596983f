using System.IO.Pipelines;
using System.Net;
using Whale.Media.Film;
using Whale.Media.PictureBooks;

namespace Whale.Tests.Media;

public sealed class PictureBookTests : IDisposable
{
    const string First = "小鸡找妈妈", Second = "星星掉进海里";

    static readonly byte[] Film = [.. "RIFF----AVI "u8, .. new byte[988]];

    readonly string folder = Directory.CreateTempSubdirectory("books-").FullName;
    readonly List<string> requests = [];
    readonly Play play;
    Func<HttpResponseMessage> answer = () => Answer(Film);

    public PictureBookTests()
    {
        var world = new World([new("Books", "Books", () => new PictureBookScene(Request)), new("Other", "Other", () => new VoidScene())]) { Folder = folder };
        world.Load("Books");
        play = new Play(world).Tap("简单").Wait(0.5f);
        PlayDrawnFilms();
    }

    public void Dispose()
    {
        play.Get<HbVideoDownloader>().Destroy();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_book_is_downloaded_once_and_then_plays_offline()
    {
        var line = HoldAnswer();
        play.Tap(First);
        line.Write(Film[..500]);
        Until("50%");
        Assert.Equal(["lost_chick.mp4.tmp"], Files);
        line.Write(Film[500..]);
        line.Close();
        Until(() => IsPlaying);
        Assert.Equal(["lost_chick.mp4"], Files);

        answer = () => throw new HttpRequestException();
        play.Tap(Key.Escape).Wait(0.5f).Tap(First).Wait(0.5f);
        Assert.True(IsPlaying);
        Assert.Equal(["lost_chick"], requests);
    }

    [Fact]
    public void Each_book_leads_to_the_next_one()
    {
        play.Tap(First);
        Until("下一本");
        play.Tap("下一本");
        Until(() => requests.Count == 2 && IsPlaying);
        Until("讲完啦！");
        play.Tap("回到书架").Wait(0.5f);
        Assert.Equal(Scenery.Meadow, play.Get<Backdrop>().Scenery);
    }

    [Fact]
    public void A_film_pauses_after_a_tap_until_the_next_one_and_while_the_window_is_minimised()
    {
        play.Tap(First);
        Until(() => IsPlaying);
        play.Wait(0.5f);
        foreach (var plays in new[] { false, true })
        {
            play.Tap(play.Get<FilmScreen>()).Frames(2);
            Assert.Equal((plays, !plays), (IsPlaying, play.Get<HbPlayPanel>().resumeButton.Node.IsActive));

            play.World.Pause(true);
            Assert.False(IsPlaying);
            play.World.Pause(false);
            Assert.Equal(plays, IsPlaying);
        }
    }

    public static TheoryData<string, Func<HttpResponseMessage>> Faults => new()
    {
        { "a lost line", () => throw new HttpRequestException() },
        { "a cut film", () => Answer(Film[..700], length: 1000) },
        { "an error page", () => Answer("<html>Fatal error</html>"u8.ToArray()) },
        { "nothing", () => Answer([]) },
        { "more than the disk holds", () => new() { Content = new StreamContent(new Pipe().Reader.AsStream()) { Headers = { ContentLength = 1L << 40 } } } },
        { "a refusal", () => new(HttpStatusCode.Forbidden) { Content = new ByteArrayContent(Film) } },
    };

    [Theory]
    [MemberData(nameof(Faults), DisableDiscoveryEnumeration = true)]
    public void A_failed_download_is_deleted_and_can_be_repeated(string what, Func<HttpResponseMessage> fault)
    {
        answer = fault;
        play.Tap(First);
        Until("失败");
        Assert.True(Files.Length == 0, what);

        answer = () => Answer(Film);
        play.Tap(First);
        Until(() => IsPlaying);
    }

    [Fact]
    public void A_partial_download_of_a_killed_app_is_deleted_at_the_next_start()
    {
        File.WriteAllBytes(Path.Combine(HbConfig.GetCacheDirectory(), "gone_book.mp4.tmp"), Film[..500]);
        var world = new World([new("Books", "Books", () => new PictureBookScene(Request))]) { Folder = folder };
        world.Load("Books");
        new Play(world).Frames(2);
        Assert.Empty(Files);
    }

    [Fact]
    public void A_partial_download_of_a_killed_app_isnt_played()
    {
        File.WriteAllBytes(Path.Combine(HbConfig.GetCacheDirectory(), "lost_chick.mp4.tmp"), Film[..500]);
        play.Tap(First);
        Until(() => IsPlaying);
        Assert.Equal(Film, File.ReadAllBytes(Path.Combine(HbConfig.GetCacheDirectory(), "lost_chick.mp4")));
    }

    [Fact]
    public void A_damaged_book_is_downloaded_again_once()
    {
        var file = Path.Combine(HbConfig.GetCacheDirectory(), "lost_chick.mp4");
        File.WriteAllText(file, "damaged");
        var opened = 0;
        play.Get<FilmPlayer>().Open = path =>
        {
            opened++;
            return new DrawnReader(length: 5, File.ReadAllBytes(path).SequenceEqual(Film) ? null : FilmFault.Unreadable);
        };
        play.Tap(First);
        Until(() => IsPlaying);

        answer = () => Answer([.. Film, 0]);
        File.WriteAllText(file, "damaged");
        play.Tap(Key.Escape).Wait(0.5f).Tap(First);
        Until(() => opened == 4);
        Until("播放失败: 这本书打不开，过一会儿再试试");
        Assert.Empty(Files);
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Equal(DownloadStatus.NotStarted, play.Get<HbVideoButton>().currentStatus);
        Assert.Equal(2, requests.Count);
    }

    /// <summary>Windows can't delete a file that VLC has open. This test uses a folder, which File.Delete can't delete either.</summary>
    [Fact]
    public void A_damaged_book_is_downloaded_again_as_soon_as_its_file_can_be_deleted()
    {
        var file = Path.Combine(HbConfig.GetCacheDirectory(), "lost_chick.mp4");
        File.WriteAllText(file, "damaged");
        play.Get<FilmPlayer>().Open = path =>
        {
            if (requests.Count > 0) return new DrawnReader(length: 5);
            File.Delete(path);
            Directory.CreateDirectory(path);
            return new DrawnReader(length: 5, FilmFault.Unreadable);
        };
        play.Tap(First).Wait(1);
        Assert.Empty(requests);
        Directory.Delete(file);
        Until(() => IsPlaying);
    }

    [Fact]
    public void A_download_interrupted_by_another_book_can_be_restarted()
    {
        HoldAnswer();
        play.Tap(First);
        Until("0%");
        HoldAnswer();
        play.Tap(Second).Wait(0.1f);
        Assert.Equal([DownloadStatus.NotStarted, DownloadStatus.Downloading, DownloadStatus.NotStarted],
            play.World.FindAll<HbVideoButton>().Select(button => button.currentStatus));

        answer = () => Answer(Film);
        play.Tap(First);
        Until(() => IsPlaying);
        Assert.Equal(["lost_chick.mp4"], Files);
    }

    [Fact]
    public void A_download_interrupted_by_leaving_can_be_restarted()
    {
        HoldAnswer().Write(Film[..500]);
        play.Tap(First);
        Until("50%");
        play.World.Load("Other");
        play.Wait(0.1f);
        Until(() => Files.Length == 0);

        answer = () => Answer(Film);
        play.World.Load("Books");
        play.Wait(0.5f);
        PlayDrawnFilms();
        Assert.Single(requests);
        play.Tap(First);
        Until(() => IsPlaying);
    }

    [Theory]
    [InlineData("")]
    [InlineData("../settings")]
    [InlineData("a b")]
    [InlineData("book\n")]
    public void A_book_id_must_be_a_valid_file_name(string id) => Assert.Throws<ArgumentException>(() => new HbVideoData(id, "book.mp4"));

    bool IsPlaying => play.World.Find<FilmPlayer>() is { IsPlaying: true };

    string[] Files => Directory.Exists(Path.Combine(folder, "DidizoVideos"))
        ? [.. Directory.GetFiles(Path.Combine(folder, "DidizoVideos")).Select(file => Path.GetFileName(file))]
        : [];

    async Task<HttpResponseMessage> Request(string videoId, string serverFileName, CancellationToken cancelled)
    {
        requests.Add(videoId);
        var reply = answer; // The test may already set the next answer while this request waits for a thread.
        await Task.Yield();
        return reply();
    }

    static HttpResponseMessage Answer(byte[] content, int? length = null) =>
        new() { Content = new StreamContent(new MemoryStream(content)) { Headers = { ContentLength = length ?? content.Length } } };

    /// <summary>Returns a stream to which the test can write the body of the next response piece by piece.</summary>
    Stream HoldAnswer()
    {
        var pipe = new Pipe();
        var content = new StreamContent(pipe.Reader.AsStream()) { Headers = { ContentLength = Film.Length } };
        answer = () => new() { Content = content };
        return pipe.Writer.AsStream();
    }

    void PlayDrawnFilms() => play.Get<FilmPlayer>().Open = _ => new DrawnReader(length: 5);

    void Until(string text) => Until(() => play.Texts.Contains(text));

    void Until(Func<bool> condition) => play.Await(condition);

    sealed class VoidScene : Scene
    {
        protected override void Build() { }
    }
}
