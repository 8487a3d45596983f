namespace Whale.Vision.Gratings;

/// <summary>Lets the child choose one of three static backgrounds. The scene remembers the choice.</summary>
public sealed class @qiehuanbeijing : Component
{
    const string LastSelection = "LastSelection";

    public Node image02, image06, image08, xuanze;
    public Button jiandanButton, zhongdengButton, kunnanButton, tuichuButton;

    protected override void OnStart()
    {
        jiandanButton.OnClick(() => SelectPage("jiandan"));
        zhongdengButton.OnClick(() => SelectPage("zhongdeng"));
        kunnanButton.OnClick(() => SelectPage("kunnan"));
        tuichuButton.OnClick(ResetSelection);
        if (Settings.GetText(LastSelection) != "") ShowPreviousSelection();
        else Show(xuanze);
    }

    void SelectPage(string choice)
    {
        Settings.Set(LastSelection, choice);
        ShowPreviousSelection();
    }

    void ShowPreviousSelection()
    {
        var choice = Settings.GetText(LastSelection);
        Show(choice switch
        {
            "zhongdeng" => image06,
            "kunnan" => image08,
            _ => image02,
        });
        xuanze.Get<BackgroundChooser>()!.Keep = () => SelectPage(choice);
    }

    void ResetSelection()
    {
        Settings.Delete(LastSelection);
        Show(xuanze);
    }

    void Show(Node panel) => panel.ShowInsteadOf(xuanze, image02, image06, image08);
}
