using static Whale.Frame.ScreenParts;

namespace Whale.Frame;

public sealed partial class MainScene
{
    const float InputWidth = 930;

    void BuildLogin(Node view)
    {
        var server = TrAPIConfig.ServerNameIn(World.AppSettings);
        var login = new TrLoginUIController
        {
            welcomeText = Note(""),
            accountInput = TextInput("账号", InputWidth),
            passwordInput = TextInput("密码", InputWidth),
            agreementToggle = Toggle("我已阅读并同意"),
            agreementButton = Link("《用户协议》"),
            privacyButton = Link("《隐私政策》"),
            loginButton = Button("登录").Sized(InputWidth, Theme.ControlHeight),
            serviceButton = Button("联系客服", Theme.Blue),
            exitButton = Button(Icons.Left, "退出", Theme.Grey),
            errorText = Badge("", Theme.Red),
            consentAgreementButton = Link("《用户协议》"),
            consentPrivacyButton = Link("《隐私政策》"),
            privacyAgreeButton = Button("同意", Theme.Teal).With(new ClicksOnEnter()),
            privacyDenyButton = Button("不同意", Theme.Grey),
            newChildText = Text(""),
            newChildButton = Button("第一次来", Theme.Teal).With(new ClicksOnEnter { IsMainButton = IsFirstChild }),
            changeNameButton = Button("改一改"),
            sameChildName = Title(""),
            // Enter doesn't click this button, because a sibling may press Enter after each step.
            sameChildButton = Button("是我", Theme.Teal),
            otherChildButton = Button("不是我"),
            servicePanel = Document("联系客服", Documents.HelpForParents(World.Folder, server)),
            agreementPanel = Document("用户协议", Documents.Agreement),
            privacyPanel = Document("隐私政策", Documents.Privacy(World.Folder, server)),
        };
        login.passwordInput.IsMasked = true;
        login.newChildText.MaxWidth = 1100;
        login.newChildText.HasMarkup = false; // The text shows the child's new password, which may contain characters such as <b>.
        login.sameChildName.MaxWidth = 1100;
        login.sameChildName.HasMarkup = false;
        login.agreementToggle.Node.GetInChildren<Label>()!.FontSize = Theme.NoteSize;

        var agreement = Row(login.agreementToggle, login.agreementButton, login.privacyButton);
        agreement.Get<Layout>()!.Gap = new(12);

        var card = Card(Title("你好！"), login.welcomeText, login.accountInput, login.passwordInput, agreement, login.loginButton);
        var whale = Column(Banner("小鲸鱼训练", Theme.White), Pet.Make(level: 5, size: 640), Row(login.serviceButton, login.exitButton));
        view.AddElement(WholeWindow(minWidth: Screen.MinWidth, Row(whale, card)));

        login.errorText.Over(card, position: new(0.5f, 0), offset: new(0, -40)).Node.Hide();
        login.errorText.MaxWidth = InputWidth;
        login.errorText.Node.Get<Box>()!.Pivot = new(0.5f, 0); // A long message grows upwards, so that it stays in the window.

        // When the login view opens, the controller hides this popup if the family has consented before.
        login.privacyConsentPanel = view.AddElement(Popup("欢迎",
            Pet.Make(level: 1, size: 260),
            Text(Documents.Consent(server)),
            Row(login.consentAgreementButton, login.consentPrivacyButton),
            Row(login.privacyAgreeButton, login.privacyDenyButton)));
        login.newChildPanel = view.AddElement(Popup("是新来的小朋友吗？",
            login.newChildText,
            Row(login.changeNameButton, login.newChildButton)));
        login.newChildPanel.Hide();
        login.sameChildPanel = view.AddElement(Popup("是你吗？",
            login.sameChildName,
            Text("不是你？请再输入一次名字。\n打完拼音，要按空格键选好字。"),
            Row(login.otherChildButton, login.sameChildButton)));
        login.sameChildPanel.Hide();
        // The documents come last, so that they open over the other popups.
        view.AddElement(login.servicePanel);
        view.AddElement(login.agreementPanel);
        view.AddElement(login.privacyPanel);
        view.Add(login);
    }

    /// <summary>
    /// Returns whether no earlier sign-in is saved here. If one is, a new name may be a typing mistake, so Enter doesn't confirm it.
    /// </summary>
    static bool IsFirstChild() => TrUserPrefs.GetLoginInfo() == null;
}
