using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests the sign-in, and the data that the app saves after it.</summary>
public sealed class SignInTests : IDisposable
{
    const string Success = "登录成功";

    readonly TestComputer computer = new();

    public void Dispose() => computer.Dispose();

    // ---- Accounts ----

    [Fact]
    public void An_account_opens_only_with_the_password_of_its_first_sign_in()
    {
        Assert.Equal(Success, computer.SignIn("小明", "secret"));
        Assert.Equal("密码不对，再试一次吧", computer.SignIn("小明", "Secret"));
        Assert.Equal("请输入账号", computer.SignIn(" "));

        computer.Restart();
        Assert.Equal(Success, computer.SignIn("小明", "secret"));
        Assert.Equal(Success, computer.SignIn(" 小明 ", "secret"));
        Assert.Equal(Success, computer.SignIn("小红", "Secret"));
        Assert.Equal("小红", computer.Users.CurrentUser!.Username);
    }

    [Fact]
    public void A_new_child_can_play_each_category_for_half_an_hour_a_day()
    {
        computer.SignIn();
        var dailyMinutes = computer.Users.CurrentUser!.PanelSettings!.Select(category => category.DailyMinutes);
        Assert.Equal([30, 30, 30, 30, 30, 30, 30], dailyMinutes);
    }

    [Theory]
    [InlineData("""{"success":true,"message":null}""", "获取用户数据失败")]
    [InlineData("""{"success":true,"data":{"id":"xiaohong"}}""", "获取用户数据失败")] // An id that isn't a number would be read as 0.
    [InlineData("<html>", "服务器响应格式错误")]
    public void An_incomplete_sign_in_response_changes_nothing(string response, string message)
    {
        computer.SignIn("小明");
        var cookie = computer.Users.SessionCookie;
        computer.Network.Fake(response);
        Assert.Equal(message, computer.SignIn("小红"));
        Assert.Equal("小明", computer.Users.CurrentUser!.Username);
        Assert.Equal(cookie, computer.Users.SessionCookie);
    }

    [Fact]
    public void A_server_can_send_ids_as_texts_and_no_cookie()
    {
        computer.Network.Fake("login.php", """{"success":true,"data":{"id":"9","age":null}}""");
        computer.SignIn("小红");
        Assert.Equal(9, computer.ChildIdOnServer);
        computer.Client.Post("update_growth.php", timeout: 1);
        // The app has made a cookie from the id and the time.
        Assert.Matches(@"^user_session_9_\d{18}$", computer.Network.Cookie);
    }

    [Theory]
    [InlineData("1")]
    [InlineData("\"1\"")]
    [InlineData("\"true\"")]
    public void A_server_can_confirm_a_sign_in_with_a_number_or_a_text(string success)
    {
        computer.Network.Fake("login.php", $$$"""{"success":{{{success}}},"data":{"id":9}}""");
        Assert.Equal(Success, computer.SignIn());
    }

    [Fact]
    public void A_child_can_set_a_new_password_after_the_accounts_were_deleted()
    {
        computer.SignIn("小明", "forgotten");
        var child = computer.Users.ChildId;
        TrUserPrefs.SaveLoginInfo("小明", "forgotten");
        // A child who has opened a game usually stays signed in at the next start.
        computer.BeginGame();
        computer.DeleteAccountsAndRestart();
        Assert.Equal(TrGameManager.GameState.Login, computer.Home.CurrentState);

        computer.Restart();
        Assert.Equal(new TrUserPrefs.LoginInfo("小明", ""), TrUserPrefs.GetLoginInfo());
        // If a child mistypes the name, the app asks whether to open a new account.
        computer.Client.Login("小名", "new", (_, _) => { });
        computer.Wait(1);
        Assert.True(computer.Client.CanOpenAccount);

        Assert.Equal(Success, computer.SignIn("小明", "new"));
        Assert.Equal(child, computer.Users.ChildId);
    }

    // ---- Returning children ----

    [Fact]
    public void A_restart_after_a_game_keeps_the_child_signed_in_and_the_time_left()
    {
        const string playedCategory = "tuoyizhi";
        const string otherCategory = "litishi";
        computer.SignIn();
        computer.CategoryTime.UpdateRemainingSeconds(playedCategory, 1230);
        computer.BeginGame();
        computer.Restart();
        Assert.Equal(TrGameManager.GameState.Main, computer.Home.CurrentState);
        Assert.True(IsMainViewVisible());
        Assert.Equal(1230, computer.CategoryTime.GetRemainingSeconds(playedCategory));
        Assert.Equal(1800, computer.CategoryTime.GetRemainingSeconds(otherCategory));

        // This time, the child hasn't opened a game before the restart.
        computer.Restart();
        Assert.Equal(TrGameManager.GameState.Login, computer.Home.CurrentState);
        Assert.False(IsMainViewVisible());

        bool IsMainViewVisible() => computer.World.SceneRoot.FindChild(TrGameManager.MainView)!.IsActiveInTree;
    }

    [Theory]
    [InlineData("""{"success":false,"message":"数据库连接失败"}""", TrGameManager.GameState.Main)]
    [InlineData("""{"success":false,"message":"登录失败，请稍后重试"}""", TrGameManager.GameState.Main)]
    [InlineData("""{"success":false,"message":"Access denied for user 'app'@'localhost' (using password: YES)"}""", TrGameManager.GameState.Main)]
    [InlineData("""{"success":false}""", TrGameManager.GameState.Main)]
    [InlineData("<html>", TrGameManager.GameState.Main)]
    [InlineData("""{"success":false,"message":"账号或密码错误"}""", TrGameManager.GameState.Login)]
    [InlineData("""{"success":false,"message":"账号或密码错误","data":false}""", TrGameManager.GameState.Login)]
    [InlineData("""{"success":false,"message":"Invalid username or password."}""", TrGameManager.GameState.Login)]
    [InlineData("""{"success":false,"message":"The password is incorrect."}""", TrGameManager.GameState.Login)]
    [InlineData("""{"success":false,"message":"Password error"}""", TrGameManager.GameState.Login)]
    [InlineData("""{"success":false,"message":"Wrong username/password"}""", TrGameManager.GameState.Login)]
    public void Only_a_wrong_password_signs_a_returning_child_out(string response, TrGameManager.GameState state)
    {
        computer.SignIn("小明", "secret");
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        // A child who has opened a game stays signed in at the next start.
        computer.BeginGame();
        computer.Network.Fake("login.php", response);
        computer.Restart();
        Assert.Equal(state, computer.Home.CurrentState);
    }

    [Fact]
    public void An_expired_session_is_renewed_when_a_child_returns_from_a_game()
    {
        computer.SignIn("小明", "secret");
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        computer.BeginGame();
        // A session elsewhere ends the one on this computer.
        computer.Network.Database.OpenSession(computer.ChildIdOnServer);
        computer.Restart();
        computer.Train(2);
        computer.WaitForUploads();
        Assert.Equal([(TestComputer.DefaultGame, 2)], computer.RecordsOnServer);
    }

    [Fact]
    public void A_saved_password_is_encrypted_with_a_key_that_only_its_owner_can_read()
    {
        const string password = "geheim-4711";
        computer.SignIn("小明", password);
        TrUserPrefs.SaveLoginInfo("小明", password);
        foreach (var file in Directory.EnumerateFiles(computer.World.Folder))
        {
            var text = Encoding.UTF8.GetString(File.ReadAllBytes(file));
            Assert.DoesNotContain(password, text);
        }
        if (!OperatingSystem.IsWindows())
        {
            var keyFile = Path.Combine(computer.World.Folder, "secrets.key");
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(keyFile));
        }

        computer.Restart();
        Assert.Equal(new TrUserPrefs.LoginInfo("小明", password), TrUserPrefs.GetLoginInfo());
    }

    // ---- The server's responses ----

    [Theory]
    [InlineData("HTTP/1.1 404 Not Found", "网络未连接，请检查网络")]
    [InlineData("Request timed out", "网络连接超时，请检查网络")]
    [InlineData("Network is unreachable", "网络不可用，请检查网络连接")]
    [InlineData("Unable to complete SSL connection", "安全连接失败，请检查网络设置")]
    [InlineData("Something else", "网络请求失败，请检查网络后重试")]
    [InlineData("", "网络请求失败，请稍后重试")]
    public void Network_errors_are_shown_in_Chinese(string error, string message) => Assert.Equal(message, TrNetworkManager.Explain(error));

    [Theory]
    [InlineData("session=1; path=/; secure; httponly", "session=1")]
    // Two cookies. The second one, "user=2", is only for a subfolder, and the test's request goes to "/admin/api/".
    [InlineData("session=1; expires=Wed, 09 Jun 2038 10:18:14 GMT, user=2; path=/admin/api/api", "session=1")]
    // Two cookies. The first one's date is in the past, but that doesn't count, because the computer's clock may be wrong.
    [InlineData("session=1; expires=Wed, 09 Jun 2021 10:18:14 GMT; Max-Age=3600, user=2", "session=1; user=2")]
    // Two cookies. The server has deleted the old session with the first one.
    [InlineData("session=old; expires=Thu, 01-Jan-1970 00:00:01 GMT; Max-Age=0; path=/admin, session=1; path=/", "session=1")]
    [InlineData("session=old; expires=Thu, 01 Jan 1970 00:00:00 GMT; path=/admin, session=1; path=/", "session=1")]
    // The domain isn't that of the server. Such a cookie is returned anyway, because the server may have been configured wrongly.
    [InlineData("session=1; domain=another.org", "session=1")]
    [InlineData("a word", "a word")]
    [InlineData("", "")]
    public void Cookies_are_returned_to_the_server_without_their_attributes(string received, string returned)
    {
        computer.SignIn();
        computer.Users.SetCurrentUser(computer.Users.CurrentUser!, received);
        computer.Client.Post("update_growth.php", timeout: 1);
        Assert.Equal(returned, computer.Network.Cookie);
    }

    [Fact]
    public void An_endless_response_is_cancelled()
    {
        const int fiveMegabytes = 5 << 20;
        computer.Network.Fake(new string(' ', fiveMegabytes));
        Assert.Equal("网络请求失败，请检查网络后重试", computer.SignIn());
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

    [Fact]
    public void An_unanswered_request_times_out()
    {
        computer.Network.IsSilent = true;
        var shownMessage = "";
        computer.Client.Login("小明", "secret", (_, message) => shownMessage = message);
        // The timeout is 30 seconds.
        computer.Wait(29);
        Assert.Equal("", shownMessage);
        computer.Wait(2);
        Assert.Equal("网络连接超时，请检查网络", shownMessage);
    }

    // ---- Encryption on the way to the server ----

    [Fact]
    public async Task No_password_is_sent_over_an_untrusted_connection()
    {
        // Nobody vouches for this certificate, so the app must not send anything to the server.
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        using var certificate = request.CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
        using var listener = new TcpListener(IPAddress.Loopback, port: 0);
        listener.Start();
        var port = ((IPEndPoint)listener.LocalEndpoint).Port;
        var receivedBytes = Task.Run(() => CountReceivedBytes(listener, certificate));

        Assert.Equal("安全连接失败，请检查网络设置", MessageAfterSignIn($"https://localhost:{port}/admin/api/"));
        Assert.Equal(0, await receivedBytes);
        Assert.Equal("请求地址错误，请联系客服", MessageAfterSignIn("http://localhost/admin/api/"));
    }

    /// <summary>Accepts an encrypted connection, and returns how many bytes arrive first. 0 if the app refuses the certificate.</summary>
    static async Task<int> CountReceivedBytes(TcpListener listener, X509Certificate certificate)
    {
        using var client = await listener.AcceptTcpClientAsync();
        using var connection = new SslStream(client.GetStream());
        try
        {
            await connection.AuthenticateAsServerAsync(certificate);
            return await connection.ReadAsync(new byte[100]);
        }
        catch (Exception error) when (error is IOException or AuthenticationException)
        {
            return 0;
        }
    }

    /// <summary>Signs in to this server over the real network, and returns the message that the child would see.</summary>
    static string MessageAfterSignIn(string address)
    {
        var settings = new Settings(new MemorySettings());
        settings.Set(TrAPIConfig.AddressSetting, address);
        var play = Play.Scene(scene => scene.AddChild("Game").Add<TrGameManager>(), settings);
        var shownMessage = "";
        play.Get<TrNetworkManager>().Login("小明", "secret", (_, message) => shownMessage = message);
        play.Await(() => shownMessage != "");
        return shownMessage;
    }
}
