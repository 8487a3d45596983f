using System.Net;
using System.Security.Cryptography;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests that the training server's videos can be requested only with a valid token.</summary>
public sealed class VideoTests : IDisposable
{
    const string Secret = "a secret of both sides";

    /// <summary>The server's time as Unix time in seconds.</summary>
    const long Now = 1_780_000_000;

    /// <summary>Seconds for which a token is valid.</summary>
    const int ValidSeconds = 300;

    readonly string folder = Directory.CreateTempSubdirectory("whale-videos-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("valid", "fallen_star.avi", "star", 0, Secret, HttpStatusCode.OK)]
    [InlineData("no film", "../server.db", "star", 0, Secret, HttpStatusCode.NotFound)]
    [InlineData("expired", "fallen_star.avi", "star", -ValidSeconds - 1, Secret, HttpStatusCode.Forbidden)]
    [InlineData("wrong secret", "fallen_star.avi", "star", 0, "a guess", HttpStatusCode.Forbidden)]
    [InlineData("token of another film", "fallen_star.avi", "chick", 0, Secret, HttpStatusCode.Forbidden)]
    public async Task A_film_is_sent_only_for_a_valid_token(
        string testCase, string file, string id, int tokenCreation, string secret, HttpStatusCode status)
    {
        // This server handles requests without a network.
        var trainingServer = new TrainingServer(Path.Combine(folder, "server.db"), new StoppedClock(), Secret, new Log());
        using var server = new HttpMessageInvoker(trainingServer);
        var token = VideoToken.GenerateToken("star", Now + tokenCreation, secret);
        var address = $"https://embedded/admin/api/didizo/get_video.php?id={id}&file={file}&token={token}";

        using var response = await server.SendAsync(new(HttpMethod.Get, address), default);
        Assert.True(status == response.StatusCode, $"In the case \"{testCase}\", the response is {response.StatusCode}.");
        if (status == HttpStatusCode.OK) await CheckFilm(response.Content);
    }

    /// <summary>Checks the beginning of an AVI file: 4 letters, the length of the rest as a number of 4 bytes, and "AVI ".</summary>
    static async Task CheckFilm(HttpContent film)
    {
        var head = new byte[12];
        var stream = await film.ReadAsStreamAsync();
        await stream.ReadExactlyAsync(head);
        Assert.Equal("AVI "u8, head.AsSpan(8));
        var restLength = BitConverter.ToInt32(head, 4);
        Assert.Equal(8 + restLength, film.Headers.ContentLength);
    }

    [Fact]
    public void A_video_token_has_the_format_that_servers_expect()
    {
        var hash = Convert.ToHexStringLower(MD5.HashData("star1780000000key"u8));
        Assert.Equal("1780000000_" + hash, VideoToken.GenerateToken("star", Now, "key"));
    }

    [Theory]
    [InlineData("https://training.example.org/admin/api/", "", "VideoTokenSecret")]
    [InlineData("http://training.example.org/admin/api/", Secret, "https")]
    public async Task No_film_is_requested_without_a_secret_or_without_https(string address, string secret, string missing)
    {
        var settings = new Settings(new MemorySettings());
        settings.Set(TrAPIConfig.AddressSetting, address);
        settings.Set(TrAPIConfig.VideoSecretSetting, secret);
        // A request for a film reads the settings of the open scene, so this opens an empty one.
        Play.Scene(_ => { }, settings);
        var error = await Assert.ThrowsAsync<InvalidOperationException>(() => TrVideos.Request("star", "star.mp4", default));
        Assert.Contains(missing, error.Message);
    }

    sealed class StoppedClock : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(Now);
    }
}
