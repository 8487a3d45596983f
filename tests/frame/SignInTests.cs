using System.Text;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests accounts and passwords, and which children are still signed in after a restart.</summary>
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
        Assert.StartsWith("密码不对", computer.SignIn("小明", "Secret"));
        computer.Restart();
        Assert.Equal(Success, computer.SignIn("小明", "secret"));
        Assert.Equal(Success, computer.SignIn("小红", "Secret")); // Another child can have another password.
        Assert.Equal("小红", computer.Users.CurrentUser!.Username);
    }

    [Theory]
    [InlineData("mama88", "MAMA88")]
    [InlineData("MAMA88", "mama88")]
    [InlineData("Mama88", "mAMA88")]
    [InlineData("mama88", "mama88 ")]
    [InlineData("mama88 ", "mama88")]
    public void A_password_fits_even_with_Caps_Lock_or_a_space_behind_it(string first, string next)
    {
        computer.SignIn("小明", first);
        var child = computer.Users.ChildId;
        computer.Restart();
        Assert.Equal(Success, computer.SignIn("小明", next));
        Assert.Equal(child, computer.Users.ChildId);
    }

    [Fact]
    public void Spaces_around_a_name_are_ignored()
    {
        computer.SignIn("小明");
        var child = computer.Users.ChildId;
        computer.SignIn(" 小明 ");
        Assert.Equal(child, computer.Users.ChildId);
        Assert.Equal("请输入账号", computer.SignIn(" "));
    }

    [Fact]
    public void An_account_whose_name_has_wide_letters_opens_with_normal_ones()
    {
        computer.SignIn("ｍｉｎｇ８");
        var child = computer.Users.ChildId;
        computer.SignIn("ming8");
        Assert.Equal(child, computer.Users.ChildId);
    }

    [Fact]
    public void Capital_letters_in_a_name_are_ignored_even_after_the_accounts_were_deleted()
    {
        computer.SignIn("anna");
        var anna = computer.Users.ChildId;
        computer.SignIn("Anna");
        Assert.Equal(anna, computer.Users.ChildId);

        computer.DeleteAccountsAndRestart();
        computer.SignIn("ANNA");
        Assert.Equal(anna, computer.Users.ChildId);
    }

    [Fact]
    public void Children_whose_names_differ_only_in_capitals_keep_their_own_accounts()
    {
        computer.SignIn("anna");
        var smallAnna = computer.Users.ChildId;
        // Older versions allowed a second account with this name.
        var largeAnna = computer.Network.Database.AddUser("Anna", Password.Hash("secret"), DateTime.UnixEpoch).Id;
        computer.Restart();
        AssertOwnAccounts();

        computer.DeleteAccountsAndRestart();
        AssertOwnAccounts();

        void AssertOwnAccounts()
        {
            computer.SignIn("anna");
            Assert.Equal(smallAnna, computer.Users.ChildId);
            computer.SignIn("Anna");
            Assert.Equal(largeAnna, computer.Users.ChildId);
        }
    }

    [Fact]
    public void A_new_child_can_play_each_category_for_half_an_hour_a_day()
    {
        computer.SignIn();
        var categories = computer.Users.CurrentUser!.PanelSettings!;
        Assert.Equal(7, categories.Length);
        Assert.All(categories, category => Assert.Equal(30, category.DailyMinutes));
    }

    [Fact]
    public void A_child_can_set_a_new_password_after_the_accounts_were_deleted()
    {
        computer.SignInAndSavePassword("小明", "forgotten");
        var child = computer.Users.ChildId;
        computer.BeginGame(); // A child who has done this stays signed in at the next start.
        computer.DeleteAccountsAndRestart();
        // Only the first start can notice that the accounts were deleted. The forgotten password must not come back at the second one.
        computer.Restart();
        Assert.Equal(new TrUserPrefs.LoginInfo("小明", ""), TrUserPrefs.GetLoginInfo());

        Assert.Equal(Success, computer.SignIn("小明", "new"));
        Assert.Equal(child, computer.Users.ChildId);
    }

    [Fact]
    public void A_mistyped_name_opens_no_account_even_after_the_accounts_were_deleted()
    {
        computer.SignIn("小明");
        computer.DeleteAccountsAndRestart();
        // Unlike computer.SignIn, this request doesn't allow a new account.
        computer.Client.Login("小名", "new", (_, _) => { });
        computer.Wait(1);
        Assert.True(computer.Client.CanOpenAccount); // The login page then asks whether the child is new.
    }

    // ---- After a restart ----

    /// <summary>Signs in and opens a game. A child who has done this stays signed in at the next start.</summary>
    void SignInAndBeginGame()
    {
        computer.SignInAndSavePassword();
        computer.BeginGame();
    }

    [Fact]
    public void Only_a_child_who_has_opened_a_game_is_still_signed_in_after_a_restart()
    {
        SignInAndBeginGame();
        computer.Restart();
        Assert.Equal(TrGameManager.GameState.Main, computer.Home.CurrentState);
        Assert.True(IsMainViewVisible());

        // Since this start, the child hasn't opened a game.
        computer.Restart();
        Assert.Equal(TrGameManager.GameState.Login, computer.Home.CurrentState);
        Assert.False(IsMainViewVisible());

        bool IsMainViewVisible() => computer.World.SceneRoot.FindChild(TrGameManager.MainView)!.IsActiveInTree;
    }

    [Fact]
    public void A_restart_keeps_the_time_left_in_each_category()
    {
        const string playedCategory = "tuoyizhi";
        const string otherCategory = "litishi";
        const int fullTime = 30 * 60;
        SignInAndBeginGame();
        computer.CategoryTime.UpdateRemainingSeconds(playedCategory, 1230);
        computer.Restart();
        Assert.Equal(1230, computer.CategoryTime.GetRemainingSeconds(playedCategory));
        Assert.Equal(fullTime, computer.CategoryTime.GetRemainingSeconds(otherCategory));
    }

    [Theory]
    [InlineData("""{"success":false,"message":"账号或密码错误"}""")]
    [InlineData("""{"success":false,"message":"账号或密码错误","data":false}""")]
    [InlineData("""{"success":false,"message":"Invalid username or password."}""")]
    [InlineData("""{"success":false,"message":"The password is incorrect."}""")]
    [InlineData("""{"success":false,"message":"Password error"}""")]
    [InlineData("""{"success":false,"message":"Wrong username/password"}""")]
    public void A_wrong_password_signs_a_returning_child_out(string response)
    {
        SignInAndBeginGame();
        computer.Network.Fake("login.php", response);
        computer.Restart();
        Assert.Equal(TrGameManager.GameState.Login, computer.Home.CurrentState);
    }

    [Theory]
    [InlineData("""{"success":false,"message":"数据库连接失败"}""")]
    [InlineData("""{"success":false,"message":"登录失败，请稍后重试"}""")]
    [InlineData("""{"success":false,"message":"Access denied for user 'app'@'localhost' (using password: YES)"}""")] // the server's own password
    [InlineData("""{"success":false}""")]
    [InlineData("<html>")]
    public void Any_other_failure_leaves_a_returning_child_signed_in(string response)
    {
        SignInAndBeginGame();
        computer.Network.Fake("login.php", response);
        computer.Restart();
        Assert.Equal(TrGameManager.GameState.Main, computer.Home.CurrentState);
    }

    [Fact]
    public void An_expired_session_is_renewed_when_a_child_returns()
    {
        SignInAndBeginGame();
        computer.ExpireSession();
        computer.Restart();
        computer.Train(2);
        computer.WaitForUploads();
        Assert.Equal([(TestComputer.DefaultGame, 2)], computer.RecordsOnServer);
    }

    // ---- The privacy policy ----

    [Theory]
    [InlineData("this version")]
    [InlineData("an older version")]
    public void A_family_has_to_accept_the_privacy_policy_again_for_another_server(string versionAtFirstConsent)
    {
        computer.Home.OnPrivacyConsentGranted();
        if (versionAtFirstConsent == "an older version") ForgetServerOfConsent();
        computer.Restart();
        Assert.True(computer.Home.HasUserConsentedPrivacy);
        computer.MoveToServer("clinic.example.org");
        Assert.False(computer.Home.HasUserConsentedPrivacy);
    }

    [Fact]
    public void A_family_has_to_accept_the_privacy_policy_again_if_a_clinic_updates_the_app_and_sets_its_server_at_once()
    {
        computer.Home.OnPrivacyConsentGranted();
        ForgetServerOfConsent();
        computer.MoveToServer("clinic.example.org");
        Assert.False(computer.Home.HasUserConsentedPrivacy);
    }

    /// <summary>Leaves the settings of an older version, which stored the consent, but not the server that the policy named.</summary>
    void ForgetServerOfConsent()
    {
        computer.World.AppSettings.Delete("PrivacyPolicyServer");
        computer.World.AppSettings.Save();
    }

    // ---- The saved password ----

    [Fact]
    public void A_saved_password_is_encrypted()
    {
        const string password = "geheim-4711";
        computer.SignInAndSavePassword("小明", password);
        foreach (var file in Directory.EnumerateFiles(computer.World.Folder))
        {
            var text = Encoding.UTF8.GetString(File.ReadAllBytes(file));
            Assert.DoesNotContain(password, text);
        }
        computer.Restart();
        Assert.Equal(new TrUserPrefs.LoginInfo("小明", password), TrUserPrefs.GetLoginInfo());
    }

    [Fact]
    public void Only_its_owner_can_read_the_key_of_the_saved_password()
    {
        if (OperatingSystem.IsWindows()) return; // There, the key itself is encrypted.
        computer.SignInAndSavePassword();
        var keyFile = Path.Combine(computer.World.Folder, "secrets.key");
        Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(keyFile));
    }
}
