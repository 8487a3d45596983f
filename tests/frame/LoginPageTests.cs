using Whale.App;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests the login page in the whole app. <see cref="SignInTests"/> tests the accounts behind it.</summary>
public sealed class LoginPageTests : IDisposable
{
    const string NewChildQuestion = "是新来的小朋友吗？";
    const string WrongPassword = "密码不对。忘了？请大人点“联系客服”。";
    const string NetworkError = "无法连接到服务器，请检查网络";

    readonly TestApp app = new();

    Play Play => app.Play;
    TrLoginUIController Login => Play.Get<TrLoginUIController>();

    public void Dispose() => app.Dispose();

    [Fact]
    public void The_agreement_says_that_the_good_eye_is_covered_and_that_the_doctor_decides_how()
    {
        Play.Tap(Login.consentAgreementButton);
        var agreement = Play.Texts.Single(text => text.Contains("遮住好眼"));
        Assert.Contains("由医生决定", agreement);
    }

    // ---- New children ----

    [Theory]
    [InlineData(" ", "secret", "请输入账号")]
    [InlineData("小明", "", "请输入密码")]
    public void A_sign_in_without_a_name_or_a_password_is_explained(string name, string password, string explanation)
    {
        app.SignIn(name, password);
        Assert.Contains(explanation, Play.Texts);
    }

    [Fact]
    public void A_child_can_sign_in_only_while_the_agreement_is_accepted()
    {
        Play.Tap("同意"); // This button also switches the toggle on.
        Play.Tap(Login.agreementToggle); // switches it off again
        app.CloseAndOpen();
        app.SignIn();
        Assert.Contains("请先阅读并同意用户协议和隐私政策", Play.Texts);

        Play.Tap("同意"); // The popup of the first start is open again.
        Play.Tap("登录");
        app.Until("第一次来");
    }

    [Fact]
    public void A_mistyped_name_creates_no_account()
    {
        app.SignIn("小名");
        app.Until(NewChildQuestion);
        Play.Tap("改一改"); // The child wants to correct the name.
        Assert.Null(app.Network.Database.FindUser("小名"));
    }

    [Fact]
    public void A_new_child_sees_the_password_exactly_as_it_was_typed()
    {
        const string passwordWithTag = "<b>2"; // A label would show the 2 in bold.
        app.SignIn("小红", passwordWithTag);
        app.Until(NewChildQuestion);
        Assert.Contains(Play.Texts, text => text.StartsWith($"名字：小红\n密码：{passwordWithTag}\n"));

        Play.Tap("第一次来");
        app.Until("开始训练");
        Assert.Equal("小红", TrUserManager.Instance!.CurrentUser!.Username);
    }

    [Fact]
    public void A_new_account_gets_the_password_that_the_popup_has_shown()
    {
        app.SignIn("小明", "secret");
        app.Until(NewChildQuestion);
        Login.passwordInput.Text = "another";
        Play.Tap("第一次来");
        app.Until("开始训练");
        Assert.Equal(new TrUserPrefs.LoginInfo("小明", "secret"), TrUserPrefs.GetLoginInfo());
    }

    [Fact]
    public void A_new_child_can_sign_in_and_open_a_game_by_keyboard_alone()
    {
        PressEnterOn("同意");
        TypeAndConfirm("小明");
        TypeAndConfirm("secret");
        PressEnterOn("第一次来"); // confirms that the child is new
        PressEnterOn("知道了"); // closes the guide
        PressEnterOn("远视性"); // chooses the type of amblyopia
        PressEnterOn("开始训练"); // opens the list of games

        Play.Tap(Key.Down); // opens the second category
        Play.Tap(Key.Right); // highlights its first game
        Play.Tap(Key.Right); // highlights its second game
        Play.Tap(Key.Enter);
        Play.Wait(0.2f);
        var secondCategory = TrainingCategory.All[1];
        var games = Scenes.All.Where(secondCategory.Contains);
        Assert.Equal(games.ElementAt(1).Name, Play.World.SceneName);

        void PressEnterOn(string button)
        {
            app.Until(button);
            Play.Wait(1); // Before that, a button ignores the key.
            Play.Tap(Key.Enter);
        }

        void TypeAndConfirm(string text)
        {
            Play.World.Input.Type(text);
            Play.Frames(1);
            Play.Tap(Key.Enter);
            Play.Wait(0.1f);
        }
    }

    [Fact]
    public void A_double_press_of_enter_doesnt_answer_the_question_whether_a_child_is_new()
    {
        app.SignIn();
        app.Until(NewChildQuestion);
        Play.Tap(Key.Enter); // the second press, just after the first one has opened the question
        Play.Wait(0.5f);
        Assert.Contains(NewChildQuestion, Play.Texts);
    }

    // ---- Returning children ----

    /// <summary>Creates the account of 小明, whose password is "secret", and opens the app again with its login page.</summary>
    void ReturnAfterFirstVisit()
    {
        app.SignInAsNewChild();
        app.CloseAndOpen();
    }

    void AssertFields(string name, string password)
    {
        Assert.Equal(name, Login.accountInput.Text);
        Assert.Equal(password, Login.passwordInput.Text);
    }

    [Fact]
    public void A_returning_child_finds_the_name_and_the_password_already_filled_in()
    {
        ReturnAfterFirstVisit();
        AssertFields("小明", "secret");
        Assert.DoesNotContain("同意", Play.Texts); // The app asks for this consent only once.
    }

    [Fact]
    public void A_slap_on_the_keyboard_doesnt_change_the_filled_in_name_and_the_enter_key_still_signs_in()
    {
        ReturnAfterFirstVisit();
        Play.World.Input.Type("jkl");
        Play.Tap(Key.Backspace);
        AssertFields("小明", "secret");
        Play.Tap(Key.Enter);
        app.Until("开始训练");
    }

    [Fact]
    public void Another_name_empties_the_password_until_the_name_is_corrected()
    {
        ReturnAfterFirstVisit();
        Play.Tap(Login.accountInput);
        Play.Tap(Key.End); // Otherwise, the new character would replace the whole name.
        Play.World.Input.Type("明");
        Play.Frames(1);
        AssertFields("小明明", "");
        Play.Tap(Key.Backspace);
        AssertFields("小明", "secret");
    }

    [Fact]
    public void A_returning_child_who_mistypes_the_name_and_presses_enter_gets_no_second_account()
    {
        ReturnAfterFirstVisit();
        app.SignIn("小名", "secret");
        app.Until(NewChildQuestion);
        for (var press = 1; press <= 3; press++)
        {
            Play.Wait(1.5f);
            Play.Tap(Key.Enter);
        }
        Play.Wait(1);
        Assert.Contains(NewChildQuestion, Play.Texts);

        Play.Tap("改一改");
        Play.World.Input.Type("小明"); // replaces the wrong name
        Play.Frames(1);
        AssertFields("小明", "secret");
    }

    [Fact]
    public void A_sibling_never_sees_the_last_childs_password_even_after_a_stray_key()
    {
        ReturnAfterFirstVisit();
        Login.passwordInput.Text = "secretq";
        Login.accountInput.Text = "小红";
        Assert.Equal("", Login.passwordInput.Text);
    }

    [Fact]
    public void A_sibling_whose_typed_name_was_lost_is_not_signed_in_as_the_last_child()
    {
        ReturnAfterFirstVisit();
        Play.Tap(Login.accountInput);
        // The sibling types Pinyin, but chooses no word. The input method keeps the letters, so the app receives no input.
        Play.Wait(3);
        Play.Tap("登录");
        Play.Wait(1.5f);
        Play.Tap(Key.Enter);
        Play.Wait(1);
        Assert.DoesNotContain("开始训练", Play.Texts);

        Play.Tap(Key.Escape); // means the same as 不是我
        Assert.DoesNotContain("是你吗？", Play.Texts);

        Play.Tap("登录"); // The name is still the last child's, so the page asks again.
        Play.Tap("不是我");
        Play.World.Input.Type("小红");
        Play.Frames(1);
        AssertFields("小红", "");
    }

    /// <summary>Otherwise, a sibling could overlook the last child's name, and choose a new password for this child.</summary>
    [Fact]
    public void After_siblings_have_lost_their_passwords_the_last_childs_name_isnt_filled_in()
    {
        ReturnAfterFirstVisit();
        app.SignIn("小红", "flower");
        app.Until(NewChildQuestion);
        Play.Tap("第一次来");
        app.Until("开始训练");
        TrUserPrefs.SaveLoginInfo("小红", ""); // as if the family had deleted its accounts to choose new passwords
        app.CloseAndOpen();

        AssertFields("", "");
        Play.World.Input.Type("小明");
        Play.Frames(1);
        AssertFields("小明", "");
    }

    [Fact]
    public void On_a_schools_computer_the_next_child_cant_open_the_last_ones_account_with_one_tap()
    {
        Play.World.AppSettings.Set(TrLoginUIController.EmptyPageSetting, 1);
        ReturnAfterFirstVisit();
        AssertFields("", "");
        Play.World.Input.Type("小明");
        Play.Frames(1);
        AssertFields("小明", "");
    }

    [Fact]
    public void A_child_who_has_only_touched_the_own_name_neednt_type_the_password()
    {
        ReturnAfterFirstVisit();
        Play.Tap(Login.accountInput);
        Play.Tap("登录");
        Play.Tap("是我");
        app.Until("开始训练");
    }

    [Fact]
    public void A_wrong_password_doesnt_lead_to_the_same_question_again()
    {
        ReturnAfterFirstVisit();
        Login.passwordInput.Text = "secrat";
        Play.Tap(Login.accountInput);
        Play.Tap("登录");
        Play.Tap("是我");
        Play.Wait(2);
        Play.World.Input.Type("secret");
        Play.Frames(1);
        Play.Tap("登录");
        app.Until("开始训练");
    }

    [Fact]
    public void A_wrong_password_is_explained_for_some_seconds()
    {
        ReturnAfterFirstVisit();
        app.SignIn(password: "guess");
        app.Until(WrongPassword);
        Assert.DoesNotContain("开始训练", Play.Texts);
        Play.Wait(Login.errorShowTime);
        Assert.DoesNotContain(WrongPassword, Play.Texts);
    }

    [Fact]
    public void A_wrong_password_can_be_typed_again_without_deleting_it()
    {
        ReturnAfterFirstVisit();
        app.SignIn(password: "guess");
        app.Until(WrongPassword);
        Play.World.Input.Type("secret");
        Play.Frames(1);
        Play.Tap(Key.Enter);
        app.Until("开始训练");
    }

    [Fact]
    public void A_child_who_closes_the_window_during_a_game_stays_signed_in()
    {
        app.SignInAndOpenGames();
        app.OpenGame("斜视训练", "小球走四方");
        Play.Tap("开始训练");
        app.WaitMinutes(6);
        app.CloseAndOpen();
        app.Until("已完成6分钟");
    }

    [Fact]
    public void An_only_child_stays_signed_in_after_typing_the_name_with_other_capitals()
    {
        app.SignIn("Tom");
        app.Until(NewChildQuestion);
        Play.Tap("第一次来");
        app.Until("开始训练");
        app.CloseAndOpen();

        app.SignIn("tom");
        app.Until("开始训练");
        Play.Tap("开始训练");
        app.OpenGame("斜视训练", "小球走四方");
        app.CloseAndOpen();
        app.Until("开始训练");
    }

    [Fact]
    public void A_sibling_who_opens_the_app_after_a_closed_game_is_not_signed_in_as_the_last_child()
    {
        ReturnAfterFirstVisit();
        app.SignIn("小红", "flower");
        app.Until(NewChildQuestion);
        Play.Tap("第一次来");
        app.Until("开始训练");
        Play.Tap("开始训练");
        app.OpenGame("斜视训练", "小球走四方");
        Play.Tap("开始训练");
        app.WaitMinutes(6);
        app.CloseAndOpen();
        Assert.DoesNotContain("开始训练", Play.Texts);
        AssertFields("小红", "flower");

        app.SignIn();
        app.Until("已完成0分钟");
        Assert.Equal("小明", TrUserManager.Instance!.CurrentUser!.Username);
    }

    [Fact]
    public void A_child_whose_password_has_changed_is_asked_once_to_sign_in_again()
    {
        app.SignInAndOpenGames();
        app.OpenGame("斜视训练", "小球走四方");
        Play.Tap("开始训练");
        app.WaitMinutes(6);
        // The saved password is now wrong, as if the family had changed it on another computer.
        TrUserPrefs.SaveLoginInfo("小明", "an old one");
        app.CloseAndOpen();
        app.Until("密码好像改过了，请再登录一次。练过的都还在！");
        app.SignIn();
        app.Until("已完成6分钟");

        // The child has opened no game since the last start, and so isn't signed in any more. This time, the page shows its usual text.
        app.CloseAndOpen();
        Assert.Contains("第一次来？取个名字，定个密码，就能开始。", Play.Texts);
    }

    [Fact]
    public void A_family_that_moves_to_a_clinics_server_has_to_accept_that_their_records_go_there()
    {
        ReturnAfterFirstVisit();
        Play.World.AppSettings.Set(TrAPIConfig.AddressSetting, "https://clinic.example.org/admin/api/");
        Play.World.AppSettings.Save();
        app.CloseAndOpen();
        Assert.Contains("同意", Play.Texts);
        Assert.Contains(Play.Texts, text => text.Contains("clinic.example.org"));

        Play.Tap("同意");
        app.CloseAndOpen();
        Assert.DoesNotContain("同意", Play.Texts);
    }

    // ---- While the server is slow, fails or refuses ----

    [Fact]
    public void Nothing_on_the_login_page_reacts_during_the_sign_in()
    {
        app.SignIn();
        app.Until("第一次来");
        app.Network.IsSilent = true;
        Play.Tap("第一次来");
        Play.Wait(0.5f);
        Assert.Contains(Play.Texts, text => text.StartsWith("正在登录"));

        Play.Tap(Login.agreementToggle);
        Play.Tap(Login.serviceButton);
        Play.Tap(Login.privacyButton);
        Play.Tap(Login.exitButton);
        Assert.True(Login.agreementToggle.IsOn);
        Assert.False(Login.servicePanel.IsActiveInTree);
        Assert.False(Login.privacyPanel.IsActiveInTree);
        Assert.False(Play.World.IsExiting);

        Play.Wait(30); // The sign-in fails after this time.
        Assert.Contains("网络连接超时，请检查网络", Play.Texts);
        Play.Tap(Login.serviceButton);
        Assert.True(Login.servicePanel.IsActiveInTree);
    }

    [Fact]
    public void Only_the_last_child_can_sign_in_without_a_network()
    {
        ReturnAfterFirstVisit();
        app.Network.IsDown = true;
        app.SignIn("小红");
        app.Until(NetworkError);
        app.SignIn("小明", "guess"); // hides the first error
        app.Until(NetworkError);
        app.SignIn("小明", "secret");
        app.Until("开始训练");
    }

    [Fact]
    public void A_space_after_the_name_doesnt_matter_even_without_a_network()
    {
        ReturnAfterFirstVisit();
        app.SignIn("小明 ");
        app.Until("开始训练");

        app.CloseAndOpen();
        app.Network.IsDown = true;
        app.SignIn("小明");
        app.Until("开始训练");
    }

    [Fact]
    public void Training_without_a_network_uses_up_the_days_time_and_is_uploaded_later()
    {
        const string strabismus = "tiaojie"; // key of the category 斜视训练
        ReturnAfterFirstVisit();
        app.Network.IsDown = true;
        app.SignIn();
        app.Until("开始训练");
        Play.Tap("开始训练");
        Assert.Equal(30, TestApp.MinutesLeft(strabismus));

        app.OpenGame("斜视训练", "小球走四方");
        Play.Tap("开始训练");
        app.WaitMinutes(2);
        app.LeaveGame();
        Assert.Equal(28, TestApp.MinutesLeft(strabismus));

        var uploads = TrOfflineManager.Instance!;
        Assert.NotEmpty(uploads.GetPendingSyncs());
        app.Network.IsDown = false;
        uploads.StartSmartSync();
        Play.Wait(20);
        Assert.Empty(uploads.GetPendingSyncs());
    }

    [Theory]
    [InlineData("""{"success":false,"message":"密码已修改"}""", "密码已修改")]
    [InlineData("""{"success":false,"message":"账号已停用，请联系客服"}""", "账号已停用，请联系客服")]
    [InlineData("""{"success":false,"message":"账号已停用，请联系客服","data":[]}""", "账号已停用，请联系客服")] // PHP servers often add an empty list.
    public void A_known_child_doesnt_get_in_if_the_server_refuses(string response, string shownMessage)
    {
        ReturnAfterFirstVisit();
        app.Network.Fake("login.php", response);
        app.SignIn();
        app.Until(shownMessage);
        Assert.DoesNotContain("开始训练", Play.Texts);
    }

    [Fact]
    public void A_known_child_gets_in_if_the_server_fails()
    {
        ReturnAfterFirstVisit();
        app.Network.Fake("login.php", "<html>");
        app.SignIn();
        app.Until("开始训练");
    }

    [Fact]
    public void A_long_error_message_stays_in_the_window()
    {
        var longMessage = new string('错', 1000);
        app.Network.Fake($$"""{"success":false,"message":"{{longMessage}}"}""");
        app.SignIn();
        Play.Frames(2);
        Assert.Contains(Play.Texts, text => text.StartsWith("错错错"));
        var message = Login.errorText.Node.Get<Box>()!;
        AssertInWindow(message.Corner);
        AssertInWindow(message.Corner + message.Size);

        void AssertInWindow(Vector2 corner)
        {
            var windowCenter = Screen.Size / 2;
            var distance = Vector2.Abs(message.LocalToScreen(corner) - windowCenter);
            Assert.True(distance.X < Play.World.WindowSize.X / 2);
            Assert.True(distance.Y < Play.World.WindowSize.Y / 2);
        }
    }
}
