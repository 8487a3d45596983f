using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests the sign-in, and the data that the app saves after it.</summary>
public sealed class SignInTests : IDisposable
{
    readonly TestComputer computer = new();

    public void Dispose() => computer.Dispose();

    [Fact]
    public void An_account_opens_only_with_the_password_of_its_first_sign_in()
    {
        Assert.Equal("登录成功", computer.SignIn("小明", "secret"));
        Assert.Equal(7, computer.Users.CurrentUser!.PanelSettings!.Count(panel => panel.DailyMinutes == 30));
        Assert.Equal("密码不对，再试一次吧", computer.SignIn("小明", "Secret"));
        Assert.Equal("请输入账号", computer.SignIn(" "));
        computer.Start();
        Assert.Equal("登录成功", computer.SignIn("小明", "secret"));
        Assert.Equal("登录成功", computer.SignIn(" 小明 ", "secret"));
        Assert.Equal("登录成功", computer.SignIn("小红", "Secret"));
        Assert.Equal("小红", computer.Users.CurrentUser!.Username);
    }

    [Fact]
    public void An_incomplete_sign_in_answer_changes_nothing()
    {
        computer.SignIn("小明");
        var cookie = computer.Users.SessionCookie;
        computer.Network.Answer = _ => """{"success":true,"message":null}""";
        Assert.Equal("获取用户数据失败", computer.SignIn("小红"));
        computer.Network.Answer = _ => """{"success":true,"data":{"id":"xiaohong"}}"""; // Children with such ids would all share the id 0.
        Assert.Equal("获取用户数据失败", computer.SignIn("小红"));
        computer.Network.Answer = _ => "<html>";
        Assert.Equal("服务器响应格式错误", computer.SignIn("小红"));
        Assert.Equal(("小明", cookie), (computer.Users.CurrentUser!.Username, computer.Users.SessionCookie));

        computer.Network.Answer = path => path == "login.php" ? """{"success":true,"data":{"id":"9","age":null}}""" : null;
        computer.SignIn("小红");
        Assert.Equal(9, computer.Users.CurrentUser!.id);
        computer.World.Find<TrNetworkManager>()!.Post("update_growth.php", 1);
        Assert.Matches(@"^user_session_9_\d{18}$", computer.Network.Cookie); // The server sent no cookie, so the app made one.
    }

    [Fact]
    public void A_restart_after_a_game_keeps_the_child_signed_in_and_the_time_left()
    {
        computer.SignIn();
        computer.Panels.UpdateRemainingSeconds("tuoyizhi", 1230);
        computer.World.AppSettings.Set("IsReturningFlag", 1);
        computer.World.AppSettings.Save();
        computer.Start();
        Assert.Equal(TrGameManager.GameState.Main, computer.Game.CurrentState);
        Assert.True(computer.World.SceneRoot.FindChild(TrGameManager.MainView)!.IsActiveInTree);
        Assert.Equal((1230, 1800), (computer.Panels.GetRemainingSeconds("tuoyizhi"), computer.Panels.GetRemainingSeconds("litishi")));

        computer.Start();
        Assert.Equal(TrGameManager.GameState.Login, computer.Game.CurrentState);
        Assert.False(computer.World.SceneRoot.FindChild(TrGameManager.MainView)!.IsActiveInTree);
    }

    [Theory]
    [InlineData("""{"success":false,"message":"数据库连接失败"}""", TrGameManager.GameState.Main)]
    [InlineData("""{"success":false,"message":"登录失败，请稍后重试"}""", TrGameManager.GameState.Main)]
    [InlineData("""{"success":false,"message":"Access denied for user 'app'@'localhost' (using password: YES)"}""", TrGameManager.GameState.Main)]
    [InlineData("""{"success":false}""", TrGameManager.GameState.Main)]
    [InlineData("<html>", TrGameManager.GameState.Main)]
    [InlineData("""{"success":false,"message":"账号或密码错误"}""", TrGameManager.GameState.Login)]
    [InlineData("""{"success":false,"message":"Invalid username or password."}""", TrGameManager.GameState.Login)]
    [InlineData("""{"success":false,"message":"The password is incorrect."}""", TrGameManager.GameState.Login)]
    [InlineData("""{"success":false,"message":"Password error"}""", TrGameManager.GameState.Login)]
    [InlineData("""{"success":false,"message":"Wrong username/password"}""", TrGameManager.GameState.Login)]
    public void Only_a_wrong_password_signs_a_returning_child_out(string answer, TrGameManager.GameState state)
    {
        computer.SignIn("小明", "secret");
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        computer.Enter();
        computer.Network.Answer = path => path == "login.php" ? answer : null;
        computer.Start();
        Assert.Equal(state, computer.Game.CurrentState);
    }

    [Fact]
    public void A_child_can_set_a_new_password_after_the_accounts_were_deleted()
    {
        computer.SignIn("小明", "forgotten");
        var child = computer.Users.Child;
        TrUserPrefs.SaveLoginInfo("小明", "forgotten");
        computer.Enter();
        computer.DeleteAccounts();
        Assert.Equal(TrGameManager.GameState.Login, computer.Game.CurrentState);
        computer.Start();
        Assert.Equal(new TrUserPrefs.LoginInfo("小明", ""), TrUserPrefs.GetLoginInfo());
        var server = computer.World.Find<TrNetworkManager>()!;
        server.Login("小名", "new", (_, _) => { });
        computer.Wait(1);
        Assert.True(server.CanOpenAccount); // If this is true, the app asks whether to open a new account.
        Assert.Equal("登录成功", computer.SignIn("小明", "new"));
        Assert.Equal(child, computer.Users.Child);
    }

    [Fact]
    public void An_expired_session_is_renewed_when_a_child_returns_from_a_game()
    {
        computer.SignIn("小明", "secret");
        computer.World.AppSettings.Set("IsReturningFlag", 1);
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        computer.Network.Database.OpenSession(computer.Users.CurrentUser!.id);
        computer.Start();
        computer.Train(2);
        computer.Wait(5);
        Assert.Equal([("接苹果", 2)], computer.OnServer);
    }

    [Fact]
    public void A_saved_password_is_encrypted_with_a_key_that_only_its_owner_can_read()
    {
        computer.SignIn("小明", "geheim-4711");
        TrUserPrefs.SaveLoginInfo("小明", "geheim-4711");
        foreach (var file in Directory.EnumerateFiles(computer.World.Folder))
            Assert.DoesNotContain("geheim-4711", System.Text.Encoding.UTF8.GetString(File.ReadAllBytes(file)));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(computer.World.Folder, "secrets.key")));

        computer.Start();
        Assert.Equal(new TrUserPrefs.LoginInfo("小明", "geheim-4711"), TrUserPrefs.GetLoginInfo());
    }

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
    [InlineData("session=1; expires=Wed, 09 Jun 2038 10:18:14 GMT, user=2; path=/admin/api/api", "session=1")]
    [InlineData("session=1; expires=Wed, 09 Jun 2021 10:18:14 GMT; Max-Age=3600, user=2", "session=1; user=2")] // The computer's clock may be wrong.
    [InlineData("session=old; expires=Thu, 01-Jan-1970 00:00:01 GMT; Max-Age=0; path=/admin, session=1; path=/", "session=1")]
    [InlineData("session=old; expires=Thu, 01 Jan 1970 00:00:00 GMT; path=/admin, session=1; path=/", "session=1")]
    [InlineData("session=1; domain=another.org", "session=1")]
    [InlineData("a word", "a word")]
    [InlineData("", "")]
    public void Cookies_are_returned_to_the_server_without_their_attributes(string sent, string returned)
    {
        computer.SignIn();
        computer.Users.SetCurrentUser(computer.Users.CurrentUser!, sent);
        computer.World.Find<TrNetworkManager>()!.Post("update_growth.php", 1);
        Assert.Equal(returned, computer.Network.Cookie);
    }

    [Fact]
    public void An_endless_response_is_cancelled()
    {
        computer.Network.Answer = _ => new string(' ', 5 << 20);
        Assert.Equal("网络请求失败，请检查网络后重试", computer.SignIn());
    }

    [Fact]
    public void Responses_are_read_as_UTF8_whatever_their_header_says()
    {
        const string byteOrderMark = "\uFEFF";
        computer.Network.Charset = "gbk";
        computer.Network.Answer = _ => $$"""{{byteOrderMark}}{{byteOrderMark}}{"success":false,"message":"密码错误"}""";
        Assert.Equal("密码错误", computer.SignIn());
    }

    [Fact]
    public void An_unanswered_request_times_out()
    {
        computer.Network.IsSilent = true;
        var said = "";
        computer.World.Find<TrNetworkManager>()!.Login("小明", "secret", (_, message) => said = message);
        computer.Wait(29);
        Assert.Equal("", said);
        computer.Wait(2);
        Assert.Equal("网络连接超时，请检查网络", said);
    }

    [Fact]
    public async Task No_password_is_sent_over_an_untrusted_connection()
    {
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        using var certificate = request.CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var received = Task.Run(async () =>
        {
            using var client = await listener.AcceptTcpClientAsync();
            using var secured = new SslStream(client.GetStream());
            try
            {
                await secured.AuthenticateAsServerAsync(certificate);
                return await secured.ReadAsync(new byte[100]);
            }
            catch (Exception error) when (error is IOException or System.Security.Authentication.AuthenticationException)
            {
                return 0;
            }
        });

        Assert.Equal("安全连接失败，请检查网络设置", SayAfterSignIn($"https://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}/admin/api/"));
        Assert.Equal(0, await received);
        Assert.Equal("请求地址错误，请联系客服", SayAfterSignIn("http://localhost/admin/api/"));
    }

    /// <summary>Signs in to this server over the real network, and returns the message that the child would see.</summary>
    static string SayAfterSignIn(string address)
    {
        var settings = new Settings(new MemorySettings());
        settings.Set(TrAPIConfig.AddressSetting, address);
        var play = Play.Scene(scene => scene.AddChild("Game").Add<TrGameManager>(), settings);
        var said = "";
        play.Get<TrNetworkManager>().Login("小明", "secret", (_, message) => said = message);
        play.Await(() => said != "");
        return said;
    }
}
