using static Whale.Frame.ScreenParts;

namespace Whale.Frame;

/// <summary>The view to sign in.</summary>
public sealed partial class MainScene
{
    const float InputWidth = 860;

    static void BuildLogin(Node view)
    {
        var login = new TrLoginUIController
        {
            accountInput = TextInput("账号", InputWidth),
            passwordInput = TextInput("密码", InputWidth),
            agreementToggle = Toggle("我已阅读并同意"),
            agreementButton = Link("《用户协议》"),
            privacyButton = Link("《隐私政策》"),
            loginButton = Button("登录").Sized(InputWidth, Theme.ControlHeight),
            serviceButton = Button("联系客服", Theme.Blue),
            exitButton = Button("退出", Theme.Grey),
            errorText = Note(""),
        };
        login.passwordInput.IsMasked = true;
        login.errorText.Tint = Theme.Red;
        login.agreementToggle.Node.GetBelow<Label>()!.FontSize = Theme.NoteSize;

        view.Put(Banner("小鲸鱼训练", Theme.White).At(-620, 350));
        view.Put(Pet.Make(5, 720).At(-600, -20));
        view.Put(Row(login.serviceButton, login.exitButton).At(-620, -440));
        var card = view.Put(Card(
            Title("你好！"),
            login.newcomerText = Note("第一次来？取个名字，定个密码，就能开始。"),
            login.accountInput,
            login.passwordInput,
            Row(login.agreementToggle, login.agreementButton, login.privacyButton),
            login.loginButton).At(540, 0));
        login.errorText.Over(card, new(0.5f, 0), new(0, 36));

        login.privacyConsentPanel = view.Put(Popup("欢迎",
            Pet.Make(1, 260),
            Text(Documents.Consent),
            Row(login.startupAgreementButton = Link("《用户协议》"), login.startupPrivacyButton = Link("《隐私政策》")),
            Row(login.privacyAgreeButton = Button("同意", Theme.Teal), login.privacyDenyButton = Button("不同意", Theme.Grey))));
        login.servicePanel = view.Put(Document("联系客服", Documents.Service));
        login.agreementPanel = view.Put(Document("用户协议", Documents.Agreement));
        login.privacyPanel = view.Put(Document("隐私政策", Documents.Privacy));
        view.Add(login);
    }
}
