using System.Net;
using System.Security.Cryptography;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests that the training server's films can be requested only with a valid token.</summary>
public sealed class VideoTests : IDisposable
{
    const string Secret = "a secret of both sides";

    /// <summary>The server's time as Unix time in seconds.</summary>
    const long Now = 1_780_000_000;

    /// <summary>Seconds for which a token is valid.</summary>
    const int ValidSeconds = 300;

    readonly string folder = Directory.CreateTempSubdirectory("whale-videos-").FullName;
    readonly HttpMessageInvoker server;

    public VideoTests()
    {
        // This server handles requests without a network.
        var trainingServer = new TrainingServer(Path.Combine(folder, "server.db"), new StoppedClock(), Secret, new Log());
        server = new HttpMessageInvoker(trainingServer);
    }

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    Task<HttpResponseMessage> RequestFilm(string file, string token)
    {
        var address = $"https://embedded/admin/api/didizo/get_video.php?id=star&file={file}&token={token}";
        return server.SendAsync(new HttpRequestMessage(HttpMethod.Get, address), default);
    }

    [Fact]
    public async Task A_film_is_sent_for_a_valid_token()
    {
        var token = VideoToken.GenerateToken("star", Now, Secret);
        using var response = await RequestFilm("fallen_star.avi", token);
        Assert.Equal(HttpStatusCode.OK, response.StatusCode);

        var beginning = new byte[4];
        var film = await response.Content.ReadAsStreamAsync();
        await film.ReadExactlyAsync(beginning);
        Assert.Equal([0x1A, 0x45, 0xDF, 0xA3], beginning); // the code of Matroska files
        Assert.True(response.Content.Headers.ContentLength > 0);
    }

    /// <summary>The server announces a film's length before rendering it. If fewer bytes follow, the app rejects the download.</summary>
    [Fact]
    public void The_length_of_a_film_is_known_before_it_is_rendered()
    {
        var film = new DrawnFilm(width: 64, height: 36, rate: 12, seconds: 1, paint: (_, _) => { }, sound: _ => 0);
        Assert.Equal(film.Pieces().Sum(piece => piece.Length), film.Length);
    }

    [Fact]
    public async Task No_other_file_is_sent()
    {
        var token = VideoToken.GenerateToken("star", Now, Secret);
        using var response = await RequestFilm("../server.db", token);
        Assert.Equal(HttpStatusCode.NotFound, response.StatusCode);
    }

    [Theory]
    [InlineData("star", Now - ValidSeconds - 1, Secret)] // expired
    [InlineData("star", Now, "a guess")] // wrong secret
    [InlineData("chick", Now, Secret)] // token of another film
    public async Task A_film_isnt_sent_for_a_wrong_token(string id, long creationTime, string secret)
    {
        var token = VideoToken.GenerateToken(id, creationTime, secret);
        using var response = await RequestFilm("fallen_star.avi", token);
        Assert.Equal(HttpStatusCode.Forbidden, response.StatusCode);
    }

    [Fact]
    public void A_token_has_the_format_that_servers_expect()
    {
        // The hash is that of the film's id, the time and the secret.
        var hash = Convert.ToHexStringLower(MD5.HashData("star1780000000key"u8));
        Assert.Equal("1780000000_" + hash, VideoToken.GenerateToken("star", Now, "key"));
    }

    [Theory]
    [InlineData("https://training.example.org/admin/api/", "", "VideoTokenSecret")]
    [InlineData("http://training.example.org/admin/api/", Secret, "https")]
    public async Task No_film_is_requested_without_a_secret_or_without_https(string address, string secret, string missingPart)
    {
        var settings = new Settings(new MemorySettings());
        settings.Set(TrAPIConfig.AddressSetting, address);
        settings.Set(TrAPIConfig.VideoSecretSetting, secret);
        // A request for a film reads the settings of the open scene, so this opens an empty one.
        Play.Scene(_ => { }, settings);
        var error = await Assert.ThrowsAsync<InvalidOperationException>(() => TrVideos.Request("star", "star.mp4", default));
        Assert.Contains(missingPart, error.Message);
    }

    sealed class StoppedClock : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(Now);
    }
}
