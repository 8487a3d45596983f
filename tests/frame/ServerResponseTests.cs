using System.Net;
using System.Net.Sockets;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests that the app understands the responses of many servers, and explains the others to the child.</summary>
public sealed class ServerResponseTests : IDisposable
{
    const string Success = "登录成功";

    readonly TestComputer computer = new();

    public void Dispose() => computer.Dispose();

    // ---- Responses to a sign-in ----

    [Theory]
    [InlineData("""{"success":true,"message":null}""", "获取用户数据失败")]
    [InlineData("""{"success":true,"data":{"id":"xiaohong"}}""", "获取用户数据失败")]
    [InlineData("<html>", "服务器响应格式错误")]
    public void An_incomplete_response_to_a_sign_in_changes_nothing(string response, string message)
    {
        computer.SignIn("小明");
        var cookie = computer.Users.SessionCookie;
        computer.Network.Fake(response);
        Assert.Equal(message, computer.SignIn("小红"));
        Assert.Equal("小明", computer.Users.CurrentUser!.Username);
        Assert.Equal(cookie, computer.Users.SessionCookie);
    }

    [Theory]
    [InlineData("""{"success":1,"data":{"id":9}}""")]
    [InlineData("""{"success":"1","data":{"id":9}}""")]
    [InlineData("""{"success":"true","data":{"id":"9","age":null}}""")]
    public void Numbers_and_truth_values_can_have_other_types(string response)
    {
        computer.Network.Fake("login.php", response);
        Assert.Equal(Success, computer.SignIn());
        Assert.Equal(9, computer.ChildIdOnServer);
    }

    [Fact]
    public void Responses_are_read_as_UTF8_whatever_their_header_says()
    {
        const string byteOrderMark = "\uFEFF";
        computer.Network.Charset = "gbk";
        // PHP sends a mark for each of its source files that begins with one.
        computer.Network.Fake(byteOrderMark + byteOrderMark + """{"success":false,"message":"密码错误"}""");
        Assert.Equal("密码错误", computer.SignIn());
    }

    // ---- Cookies ----

    /// <summary>Sends a request as the signed-in child, and returns its cookie.</summary>
    string SendCookie()
    {
        computer.Client.Post("update_growth.php", timeout: 1);
        return computer.Network.Cookie;
    }

    [Fact]
    public void If_the_server_sends_no_cookie_the_app_makes_one_from_the_childs_id_and_the_time()
    {
        computer.Network.Fake("login.php", """{"success":true,"data":{"id":9}}""");
        computer.SignIn();
        // .NET counts time in ticks. Their number has 18 digits.
        Assert.Matches(@"^user_session_9_\d{18}$", SendCookie());
    }

    [Theory]
    [InlineData("session=1; path=/; secure; httponly", "session=1")]
    [InlineData("session=1; domain=another.org", "session=1")] // The server may have been configured wrongly.
    [InlineData("a word", "a word")]
    [InlineData("", "")]
    public void A_cookie_is_returned_to_the_server_without_its_attributes(string received, string returned)
    {
        computer.SignIn();
        computer.Users.SetCurrentUser(computer.Users.CurrentUser!, received);
        Assert.Equal(returned, SendCookie());
    }

    [Theory]
    [InlineData("session=1", "user=2", "session=1; user=2")]
    [InlineData("session=1", "user=2; path=/admin/api/api", "session=1")] // The second one is only for pages in the folder "api".
    [InlineData("session=old; Max-Age=0; expires=Thu, 01-Jan-1970 00:00:01 GMT", "session=1", "session=1")] // The first one is deleted.
    [InlineData("session=old; expires=Thu, 01 Jan 1970 00:00:00 GMT; path=/admin", "session=1", "session=1")]
    // Other dates don't matter, because the computer's clock may be wrong.
    [InlineData("session=1; expires=Wed, 09 Jun 2021 10:18:14 GMT; Max-Age=3600", "user=2", "session=1; user=2")]
    public void Only_valid_cookies_are_returned_to_the_server(string firstCookie, string secondCookie, string returned)
    {
        computer.SignIn();
        computer.Users.SetCurrentUser(computer.Users.CurrentUser!, $"{firstCookie}, {secondCookie}");
        Assert.Equal(returned, SendCookie());
    }

    // ---- Failures ----

    [Theory]
    [InlineData("HTTP/1.1 404 Not Found", "网络未连接，请检查网络")]
    [InlineData("Request timed out", "网络连接超时，请检查网络")]
    [InlineData("Network is unreachable", "网络不可用，请检查网络连接")]
    [InlineData("Unable to complete SSL connection", "安全连接失败，请检查网络设置")]
    [InlineData("Something else", "网络请求失败，请检查网络后重试")]
    [InlineData("", "网络请求失败，请稍后重试")]
    public void Network_errors_are_shown_in_Chinese(string error, string message) => Assert.Equal(message, TrNetworkManager.Explain(error));

    [Fact]
    public void An_endless_response_is_cancelled()
    {
        const int fiveMegabytes = 5 << 20;
        computer.Network.Fake(new string(' ', fiveMegabytes));
        Assert.Equal("网络请求失败，请检查网络后重试", computer.SignIn());
    }

    [Fact]
    public void An_unanswered_request_fails_after_30_seconds()
    {
        var shownMessage = "";
        computer.Network.IsSilent = true;
        computer.Client.Login("小明", "secret", (_, message) => shownMessage = message);
        computer.Wait(29);
        Assert.Equal("", shownMessage);
        computer.Wait(2);
        Assert.Equal("网络连接超时，请检查网络", shownMessage);
    }

    // ---- Encryption on the way to the server ----

    [Theory]
    [InlineData(false, "安全连接失败，请检查网络设置")] // A public network, such as a hotel's, can have answered instead of the server.
    [InlineData(true, "请检查电脑的日期。日期没错？请联系训练机构。")]
    public void No_password_is_sent_to_a_server_with_an_invalid_certificate(bool isExpired, string message)
    {
        using var server = new UntrustedServer(isExpired);
        Assert.Equal(message, MessageAfterSignIn($"{server.Address}admin/api/"));
        Assert.False(server.AwaitRequest(TimeSpan.FromSeconds(1)));
    }

    [Fact]
    public void The_log_says_what_is_wrong_with_a_certificate()
    {
        using var server = new UntrustedServer(isExpired: true);
        var log = new List<string>();
        MessageAfterSignIn($"{server.Address}admin/api/", log);
        Assert.Contains(log, line => line.Contains("NotTimeValid"));
    }

    /// <summary>A school's computers may need a proxy. .NET's own message about it contains its password, and families send the log to others.</summary>
    [Fact]
    public void A_proxys_password_is_kept_out_of_the_log()
    {
        using var proxy = new TcpListener(IPAddress.Loopback, port: 0);
        proxy.Start();
        _ = RefuseRequest(proxy);
        var usualProxy = HttpClient.DefaultProxy;
        // This doesn't affect other tests, because they connect only to this computer, and .NET never uses a proxy for that.
        HttpClient.DefaultProxy = new WebProxy($"http://school:secret@{proxy.LocalEndpoint}");
        var log = new List<string>();
        var message = MessageAfterSignIn("https://clinic.example.org/admin/api/", log);
        HttpClient.DefaultProxy = usualProxy;

        Assert.Equal("无法连接到服务器，请检查网络", message);
        Assert.Contains(log, line => line.Contains("proxy"));
        Assert.DoesNotContain(log, line => line.Contains("secret"));
    }

    static async Task RefuseRequest(TcpListener proxy)
    {
        using var client = await proxy.AcceptTcpClientAsync();
        var connection = client.GetStream();
        await connection.ReadAtLeastAsync(new byte[1000], minimumBytes: 1);
        await connection.WriteAsync("HTTP/1.1 403 Forbidden\r\nContent-Length: 0\r\n\r\n"u8.ToArray());
    }

    [Fact]
    public void No_password_is_sent_without_encryption()
    {
        Assert.Equal("请求地址错误，请联系客服", MessageAfterSignIn("http://localhost/admin/api/"));
    }

    /// <summary>Signs in to this server over the real network, and returns the message that the child would see.</summary>
    /// <param name="log">Receives the texts that the app logs meanwhile.</param>
    static string MessageAfterSignIn(string address, List<string>? log = null)
    {
        var settings = new Settings(new MemorySettings());
        settings.Set(TrAPIConfig.AddressSetting, address);
        var play = Play.Scene(scene => scene.AddChild("Game").Add<TrGameManager>(), settings);
        play.World.Log.Written += entry => log?.Add(entry.Text);
        var shownMessage = "";
        play.Get<TrNetworkManager>().Login("小明", "secret", (_, message) => shownMessage = message);
        play.Await(() => shownMessage != "");
        return shownMessage;
    }
}
