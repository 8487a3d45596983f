namespace Whale.Frame;

/// <summary>The login view. At the first start it asks for consent, and then for a name and a password.</summary>
public sealed class TrLoginUIController : Component
{
    /// <summary>
    /// Setting that stores whether <see cref="agreementToggle"/> is on. This isn't the consent to the privacy policy:
    /// <see cref="TrGameManager"/> stores that permanently.
    /// </summary>
    const string AgreementSetting = "HasAgreedToTerms";

    /// <summary>
    /// Setting that is 1 if the login page never contains the last child's name and password. Schools set it, because there the next child
    /// could otherwise open this child's account with one tap.
    /// </summary>
    internal const string EmptyPageSetting = "IsLoginPageEmpty";

    const float SecondsPerProgressStep = 0.3f;

    /// <summary>An error stays visible for this many seconds for each character.</summary>
    const float ReadingSecondsPerCharacter = 0.1f;

    /// <summary>Messages with more characters than this are cut off, because a faulty server may send pages of text.</summary>
    const int MaxErrorLength = 120;

    static readonly string[] ProgressSteps = ["●○○", "○●○", "○○●"];

    /// <summary>Minimum number of seconds for which an error is visible. A long text stays longer.</summary>
    public float errorShowTime = 3;

    FadeGroup page = null!;

    /// <summary>The name and password that the child has to confirm before an account is opened.</summary>
    (string Name, string Password) newChild;

    int progressStep;

    /// <summary>Whether the text field contains the name of the child who signed in last.</summary>
    bool isLastChildsName;

    public required TextInput accountInput, passwordInput;
    public required Toggle agreementToggle;
    public required Button loginButton, exitButton, serviceButton, agreementButton, privacyButton;
    public required Node servicePanel, agreementPanel, privacyPanel;
    public required Label errorText;

    /// <summary>Explains how to get an account, or why the child must sign in again.</summary>
    public required Label welcomeText;

    // The scene sets the popups after it has created this object, because they contain buttons and texts of this object.

    // Popup that asks whether a new name is correct, because it may be a typing mistake.
    public Node newChildPanel;
    public required Label newChildText;
    public required Button newChildButton, changeNameButton;

    // Popup that asks whether the last child is signing in, or a sibling.
    public Node sameChildPanel;
    public required Label sameChildName;
    public required Button sameChildButton, otherChildButton;

    // Popup that asks for consent at the first start, and again if the toggle is off.
    public Node privacyConsentPanel;
    public required Button privacyAgreeButton, privacyDenyButton, consentPrivacyButton, consentAgreementButton;

    /// <summary>
    /// Whether a sibling may be signing in under the last child's name by mistake. They may have typed another name in Pinyin without
    /// choosing a word. The input method (IME) then discards the letters, and the app never receives them. So the last child's name is
    /// still selected, even if the cursor is in another field by now.
    /// </summary>
    bool MayBeSibling => isLastChildsName && accountInput.IsAllSelected;

    protected override void OnStart()
    {
        page = Node.Add(new FadeGroup());
        agreementToggle.IsOn = World.AppSettings.GetInt(AgreementSetting) == 1;
        agreementToggle.Changed.Add(OnAgreementToggleChanged);
        accountInput.Submitted.Add(_ => passwordInput.Focus());
        passwordInput.Submitted.Add(_ => loginButton.Click());
        loginButton.OnClick(OnLoginClick);
        exitButton.OnClick(World.Exit);

        serviceButton.OnClick(() => ShowPanel(servicePanel));
        agreementButton.OnClick(() => ShowPanel(agreementPanel));
        consentAgreementButton.OnClick(() => ShowPanel(agreementPanel));
        privacyButton.OnClick(() => ShowPanel(privacyPanel));
        consentPrivacyButton.OnClick(() => ShowPanel(privacyPanel));
        privacyAgreeButton.OnClick(OnStartupPrivacyAgree);
        privacyDenyButton.OnClick(World.Exit);

        newChildButton.OnClick(OnNewChildClick);
        changeNameButton.OnClick(OnChangeNameClick);
        sameChildButton.OnClick(OnSameChildClick);
        otherChildButton.OnClick(OnChangeNameClick);

        welcomeText.Text = WelcomeMessage();
        var lastLogin = TrUserPrefs.GetLoginInfo();
        // Parents delete all accounts to replace a forgotten password. A sibling would then type a new one next to the last child's name.
        var isNameMisleading = Users.IsComputerShared && lastLogin is { password: "" };
        var staysEmpty = World.AppSettings.GetInt(EmptyPageSetting) == 1;
        if (lastLogin is { } lastChild && !isNameMisleading && !staysEmpty)
        {
            accountInput.Text = lastChild.username;
            passwordInput.Text = lastChild.password;
            isLastChildsName = true;
            accountInput.Changed.Add(_ => UpdatePassword(lastChild));
        }
        privacyConsentPanel.IsActive = !Home.HasUserConsentedPrivacy;
        if (!privacyConsentPanel.IsActive) FocusEmptyField();
    }

    /// <summary>
    /// Puts the cursor into the first empty field. If the name and the password are already filled in, it is in none, so that a small child
    /// who slaps the keyboard changes nothing.
    /// </summary>
    void FocusEmptyField()
    {
        if (accountInput.Text == "") accountInput.Focus();
        else if (passwordInput.Text == "") passwordInput.Focus();
    }

    static string WelcomeMessage()
    {
        if (Home.HasToSignInAgain) return "密码好像改过了，请再登录一次。练过的都还在！";
        if (Api.UsesEmbeddedServer) return "第一次来？取个名字，定个密码，就能开始。";
        return "请用训练机构给的账号登录。";
    }

    /// <summary>
    /// Clears the last child's password when the name changes, because the popup for new accounts would show it to a sibling. Fills it in
    /// again when the name is corrected, because a stray key may have changed the name.
    /// </summary>
    void UpdatePassword(TrUserPrefs.LoginInfo lastChild)
    {
        var wasLastChildsName = isLastChildsName;
        isLastChildsName = accountInput.Text.Trim() == lastChild.username;
        var isNameGone = wasLastChildsName && !isLastChildsName;
        var isNameBack = !wasLastChildsName && isLastChildsName;
        if (isNameGone) passwordInput.Text = "";
        if (isNameBack && passwordInput.Text == "") passwordInput.Text = lastChild.password;
    }

    void ShowPanel(Node panel) => panel.ShowInsteadOf(servicePanel, agreementPanel, privacyPanel);

    void OnStartupPrivacyAgree()
    {
        privacyConsentPanel.Hide();
        errorText.Node.Hide();
        agreementToggle.IsOn = true;
        GrantConsent();
        FocusEmptyField();
    }

    void OnAgreementToggleChanged(bool hasAgreed)
    {
        World.AppSettings.Set(AgreementSetting, hasAgreed ? 1 : 0);
        World.AppSettings.Save();
        if (hasAgreed) GrantConsent();
    }

    static void GrantConsent()
    {
        if (!Home.HasUserConsentedPrivacy) Home.OnPrivacyConsentGranted();
    }

    protected override void OnUpdate()
    {
        var isTyping = accountInput.IsFocused || passwordInput.IsFocused; // A text field handles the enter key itself.
        if (!isTyping && Input.WasPressed(Key.Enter)) loginButton.Click();
    }

    void OnLoginClick()
    {
        if (string.IsNullOrWhiteSpace(accountInput.Text)) ShowError("请输入账号");
        else if (passwordInput.Text == "") ShowError("请输入密码");
        else if (!agreementToggle.IsOn) AskForConsentAgain();
        else if (MayBeSibling) ConfirmSameChild();
        else LoginAsTyped();
    }

    /// <summary>
    /// Opens the popup of the first start. A child who has switched the toggle off by accident can't read the error, but knows the popup.
    /// </summary>
    void AskForConsentAgain()
    {
        ShowError("请先阅读并同意用户协议和隐私政策");
        privacyConsentPanel.Show();
    }

    void ConfirmSameChild()
    {
        sameChildName.Text = accountInput.Text;
        sameChildPanel.Show();
    }

    void OnSameChildClick()
    {
        sameChildPanel.Hide();
        // This removes the selection from the name. Otherwise, a wrong password would lead to this question again.
        accountInput.MoveCaret(accountInput.Text.Length);
        LoginAsTyped();
    }

    void LoginAsTyped() => Login(accountInput.Text.Trim(), passwordInput.Text, opensAccount: false);

    void Login(string name, string password, bool opensAccount)
    {
        SetReactive(false);
        errorText.Node.Hide();
        Every(SecondsPerProgressStep, ShowProgress);
        Server.Login(name, password, HandleAnswer, opensAccount);

        void HandleAnswer(bool hasSignedIn, string message)
        {
            SetReactive(true);
            loginButton.SetText("登录");
            Cancel(ShowProgress);
            if (Server.HasRefusedPassword) passwordInput.Focus(); // The next try replaces the wrong password.

            var isNameNew = Server.CanOpenAccount; // `Server` has more details of this sign-in than the arguments.
            if (isNameNew) ConfirmNewChild(name, password);
            else if (hasSignedIn || CanTrainOffline(name, password)) Enter(name, password);
            else ShowError(message);
        }
    }

    /// <summary>Sets whether the page reacts to taps and keys.</summary>
    void SetReactive(bool isReactive)
    {
        page.ReceivesPointer = isReactive; // If this is false, touches don't reach the page's buttons.
        loginButton.IsInteractable = isReactive;
        accountInput.IsInteractable = isReactive;
        passwordInput.IsInteractable = isReactive;
    }

    /// <summary>Animates the button's text, because a remote server may take a while to respond.</summary>
    void ShowProgress()
    {
        loginButton.SetText($"正在登录 {ProgressSteps[progressStep % ProgressSteps.Length]}");
        progressStep++;
    }

    /// <summary>
    /// Asks whether to create an account. Shows the name and the password in plain text, so that the child notices a typing mistake.
    /// </summary>
    void ConfirmNewChild(string name, string password)
    {
        newChild = (name, password);
        newChildText.Text = $"名字：{name}\n密码：{password}\n\n请记好，下次还要用。\n这个账号只能在这台电脑上用。\n以前练过？请用原来的名字登录，记录都在那里。";
        newChildPanel.Show();
    }

    void OnNewChildClick()
    {
        newChildPanel.Hide();
        Login(newChild.Name, newChild.Password, opensAccount: true);
    }

    protected override bool OnBack()
    {
        var isQuestionOpen = newChildPanel.IsActiveInTree || sameChildPanel.IsActiveInTree;
        if (!isQuestionOpen) return false;
        OnChangeNameClick();
        return true;
    }

    void OnChangeNameClick()
    {
        newChildPanel.Hide();
        sameChildPanel.Hide();
        accountInput.Focus();
    }

    /// <summary>
    /// Returns whether the name and the password are those of the child who signed in last. This child can train while the server can't be
    /// reached or fails, but not if it refuses the sign-in.
    /// </summary>
    static bool CanTrainOffline(string name, string password)
    {
        // On the login page, the current user is still the one who signed in last.
        var hasLastUser = Users.CurrentUser != null;
        if (Server.HasRefused || !hasLastUser) return false;
        return TrUserPrefs.GetLoginInfo() == new TrUserPrefs.LoginInfo(name, password);
    }

    static void Enter(string name, string password)
    {
        TrUserPrefs.SaveLoginInfo(name, password);
        GrantConsent();
        Home.OnLoginSuccess();
    }

    void ShowError(string message)
    {
        errorText.Text = message.Truncate(MaxErrorLength, ellipsis: "...");
        errorText.Node.Show();
        errorText.Shake(12);
        var readingSeconds = errorText.Text.Length * ReadingSecondsPerCharacter;
        Cancel(errorText.Node.Hide);
        After(MathF.Max(errorShowTime, readingSeconds), errorText.Node.Hide);
    }
}
