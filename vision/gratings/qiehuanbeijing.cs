namespace Whale.Vision.Gratings;

/// <summary>
/// Lets the child choose one of three static backgrounds, and saves the choice. The name means "switch the background". Without the @, the
/// compiler would warn about a type name in lower case.
/// </summary>
public sealed class @qiehuanbeijing : Component
{
    /// <summary>Key of the setting that stores the chosen background.</summary>
    const string LastSelection = "LastSelection";

    // Values of this setting.
    const string Easy = "jiandan";
    const string Medium = "zhongdeng";
    const string Hard = "kunnan";

    /// <summary>The backgrounds with wide, medium and narrow stripes. The numbers in their names have no other meaning.</summary>
    public Node image02, image06, image08;

    /// <summary>The page on which the child chooses a background ("xuanze" means to choose).</summary>
    public Node xuanze;

    /// <summary>The buttons for wide, medium and narrow stripes.</summary>
    public Button jiandanButton, zhongdengButton, kunnanButton;

    /// <summary>Opens the choice again. "Tuichu" means to leave: the button leaves the current background, not the game.</summary>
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

    /// <summary>Saves and shows a background.</summary>
    void SelectPage(string selection)
    {
        Settings.Set(LastSelection, selection);
        ShowPreviousSelection();
    }

    /// <summary>Shows the background that the child has chosen, either just now or the last time.</summary>
    void ShowPreviousSelection()
    {
        var selection = Settings.GetText(LastSelection);
        Show(selection switch
        {
            Medium => image06,
            Hard => image08,
            _ => image02,
        });
        // Opening the choice again deletes the saved selection, so cancelling the choice has to restore it.
        xuanze.Get<BackgroundChooser>()!.OnCancel = () => SelectPage(selection);
    }

    void ResetSelection()
    {
        Settings.Delete(LastSelection);
        Show(xuanze);
    }

    void Show(Node panel) => panel.ShowInsteadOf(xuanze, image02, image06, image08);
}
