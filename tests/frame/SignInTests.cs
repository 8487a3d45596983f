using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Who gets in, and what is kept of it.</summary>
public sealed class SignInTests : IDisposable
{
    readonly Home home = new();

    public void Dispose() => home.Dispose();

    [Fact]
    public void The_first_sign_in_opens_an_account_that_only_its_password_opens_again()
    {
        Assert.Equal("登录成功", home.SignIn("小明", "secret"));
        Assert.Equal(7, home.Users.CurrentUser!.PanelSettings!.Count(panel => panel.DailyMinutes == 30));
        Assert.Equal("密码不对，再试一次吧", home.SignIn("小明", "Secret"));
        Assert.Equal("请输入账号", home.SignIn(" "));
        home.Start();
        Assert.Equal("登录成功", home.SignIn("小明", "secret"));
        Assert.Equal("登录成功", home.SignIn(" 小明 ", "secret"));
        Assert.Equal("登录成功", home.SignIn("小红", "Secret"));
        Assert.Equal("小红", home.Users.CurrentUser!.Username);
    }

    [Fact]
    public void Without_a_user_in_the_answer_nothing_changes()
    {
        home.SignIn("小明");
        var cookie = home.Users.SessionCookie;
        home.Network.Answer = _ => """{"success":true,"message":null}""";
        Assert.Equal("获取用户数据失败", home.SignIn("小红"));
        home.Network.Answer = _ => "<html>";
        Assert.Equal("服务器响应格式错误", home.SignIn("小红"));
        Assert.Equal(("小明", cookie), (home.Users.CurrentUser!.Username, home.Users.SessionCookie));

        home.Network.Answer = path => path == "login.php" ? """{"success":true,"data":{"id":"9","age":null}}""" : null;
        home.SignIn("小红");
        Assert.Equal(9, home.Users.CurrentUser!.id);
        home.World.Find<TrNetworkManager>()!.Post("update_growth.php", 1);
        Assert.Matches(@"^user_session_9_\d{18}$", home.Network.Cookie); // It sent none.
    }

    [Fact]
    public void After_a_game_the_next_start_knows_the_child_and_what_is_left_of_the_day()
    {
        home.SignIn();
        home.Panels.UpdateRemainingSeconds("tuoyizhi", 1230);
        home.World.AppSettings.Set("IsReturningFlag", 1);
        home.World.AppSettings.Save();
        home.Start();
        Assert.Equal(TrGameManager.GameState.Main, home.Game.CurrentState);
        Assert.True(home.World.SceneRoot.Child(TrGameManager.MainView)!.IsShown);
        Assert.Equal((1230, 1800), (home.Panels.GetRemainingSeconds("tuoyizhi"), home.Panels.GetRemainingSeconds("litishi")));

        home.Start();
        Assert.Equal(TrGameManager.GameState.Login, home.Game.CurrentState);
        Assert.False(home.World.SceneRoot.Child(TrGameManager.MainView)!.IsShown);
    }

    [Theory]
    [InlineData("""{"success":false,"message":"数据库连接失败"}""", TrGameManager.GameState.Main)]
    [InlineData("""{"success":false,"message":"登录失败，请稍后重试"}""", TrGameManager.GameState.Main)]
    [InlineData("<html>", TrGameManager.GameState.Main)]
    [InlineData("""{"success":false,"message":"账号或密码错误"}""", TrGameManager.GameState.Login)]
    [InlineData("""{"success":false,"message":"登录失败！"}""", TrGameManager.GameState.Login)]
    [InlineData("""{"success":false}""", TrGameManager.GameState.Login)]
    public void Only_a_refused_password_asks_who_goes_on_for_a_new_one(string answer, TrGameManager.GameState state)
    {
        home.SignIn("小明", "secret");
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        home.Enter();
        home.Network.Answer = path => path == "login.php" ? answer : null;
        home.Start();
        Assert.Equal(state, home.Game.CurrentState);
    }

    [Fact]
    public void Where_the_accounts_were_taken_away_a_new_password_is_asked_for_whatever_is_saved()
    {
        home.SignIn("小明", "forgotten");
        var child = home.Users.Child;
        TrUserPrefs.SaveLoginInfo("小明", "forgotten");
        home.Enter();
        home.TakeAccountsAway();
        Assert.Equal(TrGameManager.GameState.Login, home.Game.CurrentState);
        home.Start();
        Assert.Equal(new TrUserPrefs.LoginInfo("小明", ""), TrUserPrefs.GetLoginInfo());
        var server = home.World.Find<TrNetworkManager>()!;
        server.Login("小名", "new", (_, _) => { });
        home.Wait(1);
        Assert.True(server.CanOpenAccount); // It asks before it does.
        Assert.Equal("登录成功", home.SignIn("小明", "new"));
        Assert.Equal(child, home.Users.Child);
    }

    [Fact]
    public void Who_goes_on_after_a_game_is_signed_in_anew_if_the_server_has_forgotten_them()
    {
        home.SignIn("小明", "secret");
        home.World.AppSettings.Set("IsReturningFlag", 1);
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        home.Network.Database.OpenSession(home.Users.CurrentUser!.id);
        home.Start();
        home.Train(2);
        home.Wait(5);
        Assert.Equal([("接苹果", 2)], home.OnServer);
    }

    [Fact]
    public void No_file_tells_the_password_and_only_the_owner_reads_the_key()
    {
        home.SignIn("小明", "geheim-4711");
        TrUserPrefs.SaveLoginInfo("小明", "geheim-4711");
        foreach (var file in Directory.EnumerateFiles(home.World.Folder))
            Assert.DoesNotContain("geheim-4711", System.Text.Encoding.UTF8.GetString(File.ReadAllBytes(file)));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(home.World.Folder, "secrets.key")));

        home.Start();
        Assert.Equal(new TrUserPrefs.LoginInfo("小明", "geheim-4711"), TrUserPrefs.GetLoginInfo());
    }

    [Theory]
    [InlineData("HTTP/1.1 404 Not Found", "网络未连接，请检查网络")]
    [InlineData("Request timed out", "网络连接超时，请检查网络")]
    [InlineData("Network is unreachable", "网络不可用，请检查网络连接")]
    [InlineData("Unable to complete SSL connection", "安全连接失败，请检查网络设置")]
    [InlineData("Something else", "网络请求失败，请检查网络后重试")]
    [InlineData("", "网络请求失败，请稍后重试")]
    public void Errors_are_told_in_the_players_words(string error, string message) => Assert.Equal(message, TrNetworkManager.Explain(error));

    [Theory]
    [InlineData("session=1; path=/; secure; httponly", "session=1")]
    [InlineData("session=1; expires=Wed, 09 Jun 2038 10:18:14 GMT, user=2; path=/admin/api/api", "session=1")]
    [InlineData("session=1; domain=another.org", "session=1")]
    [InlineData("a word", "a word")]
    [InlineData("", "")]
    public void The_server_gets_its_cookies_back_without_what_is_for_the_app(string sent, string returned)
    {
        home.SignIn();
        home.Users.SetCurrentUser(home.Users.CurrentUser!, sent);
        home.World.Find<TrNetworkManager>()!.Post("update_growth.php", 1);
        Assert.Equal(returned, home.Network.Cookie);
    }

    [Fact]
    public void An_answer_without_end_is_given_up()
    {
        home.Network.Answer = _ => new string(' ', 5 << 20);
        Assert.Equal("网络请求失败，请检查网络后重试", home.SignIn());
    }

    [Fact]
    public void A_server_that_doesnt_answer_is_given_up()
    {
        home.Network.IsSilent = true;
        var said = "";
        home.World.Find<TrNetworkManager>()!.Login("小明", "secret", (_, message) => said = message);
        home.Wait(29);
        Assert.Equal("", said);
        home.Wait(2);
        Assert.Equal("网络连接超时，请检查网络", said);
    }

    [Fact]
    public async Task A_server_whose_certificate_nobody_vouches_for_gets_no_password()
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

    /// <summary>Signs in to a real server, over the real network.</summary>
    static string SayAfterSignIn(string address)
    {
        var settings = new Settings(new MemorySettings());
        settings.Set(TrAPIConfig.AddressSetting, address);
        var play = Play.Scene(scene => scene.AddChild("Game").Add<TrGameManager>(), settings);
        var said = "";
        play.The<TrNetworkManager>().Login("小明", "secret", (_, message) => said = message);
        play.Await(() => said != "");
        return said;
    }
}
