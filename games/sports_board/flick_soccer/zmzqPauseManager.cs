namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Pauses the match while a player chooses a new formation. The team takes up this formation after the next goal.</summary>
public sealed class zmzqPauseManager : Component
{
    public zmzqUnifiedSceneManager game;

    /// <summary>The page on which a player chooses a formation. Its <see cref="PausesGame"/> component pauses the match.</summary>
    public Node formationPlane;

    /// <summary>Shows which player chooses the formation.</summary>
    public Label playerText;

    /// <summary>For each team, the button that opens the page with the formations.</summary>
    public Button[] formationButtons = [];

    /// <summary>The choices on that page, one button for each formation.</summary>
    public Button[] availableFormationButtons = [];

    /// <summary>Setting that stores the formation of the team that is choosing.</summary>
    string formationKey = "";

    protected override void OnStart()
    {
        formationButtons[0].OnClick(() => ChooseFormation("PlayerFormation", 0));
        formationButtons[1].OnClick(() => ChooseFormation("Player2Formation", 1));
        foreach (var (formation, button) in availableFormationButtons.Index())
            button.OnClick(() => saveNewFormationSetting(formation));
    }

    void ChooseFormation(string key, int side)
    {
        if (!game.IsPlaying) return;
        formationKey = key;
        playerText.Text = $"(Player {side + 1})";
        foreach (var (formation, button) in availableFormationButtons.Index())
            button.SetPicture(Props.Formations[side][formation]);
        var currentButton = availableFormationButtons[Settings.GetFormation(key)];
        currentButton.HighlightAmong(availableFormationButtons);
        formationPlane.Open();
    }

    void saveNewFormationSetting(int formation)
    {
        Settings.Set(formationKey, formation);
        formationPlane.Close();
    }
}
