namespace Whale.Frame;

/// <summary>The login view. At the first start it asks for consent, and then for a name and a password.</summary>
public sealed class TrLoginUIController : Component
{
    const string AgreementSetting = "HasAgreedToTerms";
    const float StepPeriod = 0.3f, SecondsPerLetter = 0.1f;

    /// <summary>Messages with more characters than this are cut off, because a faulty server may send pages of text.</summary>
    const int LongestError = 120;

    static readonly string[] Steps = ["●○○", "○●○", "○○●"];

    Group page = null!;
    (string Name, string Password) newChild;
    int step;
    bool wasLastChild = true;

    public required TextInput accountInput, passwordInput;
    public required Toggle agreementToggle;
    public required Button loginButton, exitButton, serviceButton, agreementButton, privacyButton;
    public required Node servicePanel, agreementPanel, privacyPanel;
    public required Label errorText;

    /// <summary>Explains how to get an account, or why the child must sign in again.</summary>
    public required Label welcomeText;

    // Popup that asks whether a new name is correct, because it may be a typing mistake.
    public Node newChildPanel = null!;
    public required Label newChildText;
    public required Button newChildButton, changeNameButton;

    // Popup that asks for consent at the first start.
    public Node privacyConsentPanel = null!;
    public required Button privacyAgreeButton, privacyDenyButton, startupPrivacyButton, startupAgreementButton;

    public float errorShowTime = 3;

    protected override void OnStart()
    {
        page = Node.Add(new Group());
        agreementToggle.IsOn = World.AppSettings.GetInt(AgreementSetting) == 1;
        agreementToggle.Changed.Add(OnAgreementToggleChanged);
        accountInput.Submitted.Add(_ => passwordInput.Focus());
        passwordInput.Submitted.Add(_ => loginButton.Click());
        loginButton.OnClick(OnLoginClick);
        exitButton.OnClick(World.Exit);

        serviceButton.OnClick(() => ShowPanel(servicePanel));
        foreach (var button in (Button[])[agreementButton, startupAgreementButton]) button.OnClick(() => ShowPanel(agreementPanel));
        foreach (var button in (Button[])[privacyButton, startupPrivacyButton]) button.OnClick(() => ShowPanel(privacyPanel));
        privacyAgreeButton.OnClick(OnStartupPrivacyAgree);
        privacyDenyButton.OnClick(World.Exit);

        newChildButton.OnClick(OnNewChildClick);
        changeNameButton.OnClick(OnChangeNameClick);

        welcomeText.Text = Home.HasToSignInAgain ? "密码好像改过了，请再登录一次。练过的都还在！"
            : Api.IsEmbedded ? "第一次来？取个名字，定个密码，就能开始。"
            : "请用训练机构给的账号登录。";
        if (TrUserPrefs.GetLoginInfo() is { } saved)
        {
            (accountInput.Text, passwordInput.Text) = (saved.username, saved.password);
            accountInput.Changed.Add(name => FillInPassword(name.Trim() == saved.username, saved.password));
        }
        privacyConsentPanel.IsActive = !Home.HasUserConsentedPrivacy;
        if (!privacyConsentPanel.IsActive) accountInput.Focus();
    }

    /// <summary>
    /// Clears the last child's password when the name changes, because the popup for new accounts would show it to a sibling. Fills it in
    /// again when the name is corrected, because a stray key may have changed the name.
    /// </summary>
    void FillInPassword(bool isLastChild, string saved)
    {
        if (isLastChild == wasLastChild) return;
        wasLastChild = isLastChild;
        if (!isLastChild) passwordInput.Text = "";
        else if (passwordInput.Text == "") passwordInput.Text = saved;
    }

    void ShowPanel(Node panel) => panel.ShowInsteadOf(servicePanel, agreementPanel, privacyPanel);

    void OnStartupPrivacyAgree()
    {
        privacyConsentPanel.Hide();
        agreementToggle.IsOn = true;
        GrantConsent();
        accountInput.Focus();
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

    void OnLoginClick()
    {
        if (string.IsNullOrWhiteSpace(accountInput.Text)) ShowError("请输入账号");
        else if (passwordInput.Text == "") ShowError("请输入密码");
        else if (!agreementToggle.IsOn) ShowError("请先阅读并同意用户协议和隐私政策");
        else Login(accountInput.Text.Trim(), passwordInput.Text, opensAccount: false);
    }

    void Login(string name, string password, bool opensAccount)
    {
        SetReactive(false);
        errorText.Node.Hide();
        Every(StepPeriod, ShowProgress);
        Server.Login(name, password, (hasWorked, message) =>
        {
            SetReactive(true);
            loginButton.SetText("登录");
            Cancel(ShowProgress);
            // In an older version, passwords could be typed with a Chinese input method (IME).
            passwordInput.AllowsInputMethod |= Server.HasRefusedPassword;
            if (Server.CanOpenAccount) ConfirmNewChild(name, password);
            else if (hasWorked || IsKnown(name, password)) Enter(name, password);
            else ShowError(message);
        }, opensAccount);
    }

    /// <summary>Sets whether the page reacts to taps and keys. If it doesn't, only the login button looks disabled.</summary>
    void SetReactive(bool isReactive)
    {
        page.BlocksPointer = isReactive;
        loginButton.IsInteractable = accountInput.IsInteractable = passwordInput.IsInteractable = isReactive;
    }

    /// <summary>Animates the button's text, because a remote server may take a while to respond.</summary>
    void ShowProgress() => loginButton.SetText($"正在登录 {Steps[step++ % Steps.Length]}");

    /// <summary>
    /// Asks whether to create an account. Shows the name and the password in plain text, so that the child notices a typing mistake.
    /// </summary>
    void ConfirmNewChild(string name, string password)
    {
        newChild = (name, password);
        newChildText.Text = $"名字：{name}\n密码：{password}\n\n请记好，下次还要用。\n以前练过？请用原来的名字登录，记录都在那里。";
        newChildPanel.Show();
    }

    void OnNewChildClick()
    {
        newChildPanel.Hide();
        Login(newChild.Name, newChild.Password, opensAccount: true);
    }

    protected override bool OnBack()
    {
        if (!newChildPanel.IsActiveInTree) return false;
        OnChangeNameClick();
        return true;
    }

    void OnChangeNameClick()
    {
        newChildPanel.Hide();
        accountInput.Focus();
    }

    /// <summary>
    /// Whether the name and the password are those of the child who signed in last. This child can train while the server can't be reached
    /// or fails, but not if it refuses the sign-in.
    /// </summary>
    static bool IsKnown(string name, string password) =>
        !Server.HasRefused && Users.CurrentUser != null && TrUserPrefs.GetLoginInfo() == new TrUserPrefs.LoginInfo(name, password);

    static void Enter(string name, string password)
    {
        TrUserPrefs.SaveLoginInfo(name, password);
        GrantConsent();
        Home.OnLoginSuccess();
    }

    void ShowError(string message)
    {
        errorText.Text = message.Length > LongestError ? message[..(LongestError - 3)] + "..." : message;
        errorText.Node.Show();
        errorText.Shake(12);
        Cancel(errorText.Node.Hide);
        After(MathF.Max(errorShowTime, errorText.Text.Length * SecondsPerLetter), errorText.Node.Hide);
    }
}
