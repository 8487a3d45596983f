namespace Whale.Vision.Gratings;

/// <summary>Lets the child choose one of three static backgrounds. The scene remembers the choice.</summary>
public sealed class @qiehuanbeijing : Component
{
    const string LastSelection = "LastSelection";

    const string Easy = "jiandan";
    const string Medium = "zhongdeng";
    const string Hard = "kunnan";

    /// <summary>The backgrounds, from wide to narrow stripes.</summary>
    public Node image02, image06, image08;

    /// <summary>The page on which the child chooses a background.</summary>
    public Node xuanze;

    /// <summary>The buttons for wide, medium and narrow stripes.</summary>
    public Button jiandanButton, zhongdengButton, kunnanButton;

    /// <summary>Opens the choice again.</summary>
    public Button tuichuButton;

    protected override void OnStart()
    {
        jiandanButton.OnClick(() => SelectPage(Easy));
        zhongdengButton.OnClick(() => SelectPage(Medium));
        kunnanButton.OnClick(() => SelectPage(Hard));
        tuichuButton.OnClick(ResetSelection);

        var hasSelection = Settings.GetText(LastSelection) != "";
        if (hasSelection) ShowPreviousSelection();
        else Show(xuanze);
    }

    void SelectPage(string selection)
    {
        Settings.Set(LastSelection, selection);
        ShowPreviousSelection();
    }

    void ShowPreviousSelection()
    {
        var selection = Settings.GetText(LastSelection);
        Show(selection switch
        {
            Medium => image06,
            Hard => image08,
            _ => image02,
        });
        xuanze.Get<BackgroundChooser>()!.KeepBackground = () => SelectPage(selection);
    }

    void ResetSelection()
    {
        Settings.Delete(LastSelection);
        Show(xuanze);
    }

    void Show(Node panel) => panel.ShowInsteadOf(xuanze, image02, image06, image08);
}
