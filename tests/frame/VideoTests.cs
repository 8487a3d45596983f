using System.Net;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests that the training server's videos can be requested only with a valid token.</summary>
public sealed class VideoTests : IDisposable
{
    const string Secret = "a secret of both sides";
    const long Now = 1_780_000_000;

    readonly string folder = Directory.CreateTempSubdirectory("whale-videos-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("fallen_star.avi", "star", 0, Secret, HttpStatusCode.OK)]
    [InlineData("../server.db", "star", 0, Secret, HttpStatusCode.NotFound)]
    [InlineData("fallen_star.avi", "star", -301, Secret, HttpStatusCode.Forbidden)]
    [InlineData("fallen_star.avi", "star", 0, "a guess", HttpStatusCode.Forbidden)]
    [InlineData("fallen_star.avi", "chick", 0, Secret, HttpStatusCode.Forbidden)]
    public async Task A_film_is_sent_only_for_a_valid_token(string file, string id, int age, string secret, HttpStatusCode status)
    {
        using var server = new HttpMessageInvoker(new TrainingServer(Path.Combine(folder, "server.db"), new StoppedClock(), Secret, new Log()));
        var address = $"https://embedded/admin/api/didizo/get_video.php?id={id}&file={file}&token={VideoToken.GenerateToken("star", Now + age, secret)}";
        using var response = await server.SendAsync(new(HttpMethod.Get, address), default);
        Assert.Equal(status, response.StatusCode);
        if (status != HttpStatusCode.OK) return;

        var head = new byte[12];
        await (await response.Content.ReadAsStreamAsync()).ReadExactlyAsync(head);
        Assert.Equal("AVI "u8, head.AsSpan(8));
        Assert.Equal(BitConverter.ToInt32(head, 4) + 8, response.Content.Headers.ContentLength);
    }

    [Fact]
    public void A_video_token_has_the_format_that_servers_expect() =>
        Assert.Equal("1780000000_" + Convert.ToHexStringLower(System.Security.Cryptography.MD5.HashData("star1780000000key"u8)), VideoToken.GenerateToken("star", Now, "key"));

    [Theory]
    [InlineData("https://training.example.org/admin/api/", "", "VideoTokenSecret")]
    [InlineData("http://training.example.org/admin/api/", Secret, "https")]
    public async Task No_film_is_requested_without_a_secret_or_without_https(string address, string secret, string fault)
    {
        var settings = new Settings(new MemorySettings());
        settings.Set(TrAPIConfig.AddressSetting, address);
        settings.Set(TrAPIConfig.VideoSecretSetting, secret);
        Play.Scene(_ => { }, settings);
        var error = await Assert.ThrowsAsync<InvalidOperationException>(() => TrVideos.Request("star", "star.mp4", default));
        Assert.Contains(fault, error.Message);
    }

    sealed class StoppedClock : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(Now);
    }
}
