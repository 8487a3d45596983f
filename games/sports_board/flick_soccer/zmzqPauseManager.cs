namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Pauses the match while a player chooses a new formation. The team takes up this formation after the next goal.</summary>
public sealed class zmzqPauseManager : Component
{
    public zmzqUnifiedSceneManager screens;
    public Node formationPlane;

    /// <summary>Shows which player chooses the formation.</summary>
    public Label playerText;

    /// <summary>The button of each team with which a player chooses a new formation.</summary>
    public Button[] formationButtons = [];

    /// <summary>One button for each formation.</summary>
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
        if (!screens.IsPlaying) return;
        formationKey = key;
        playerText.Text = $"(Player {side + 1})";
        foreach (var (formation, button) in availableFormationButtons.Index())
            button.SetPicture(Props.Formations[side][formation]);
        availableFormationButtons[Settings.GetFormation(key)].ChooseInsteadOf(availableFormationButtons);
        formationPlane.Open();
    }

    void saveNewFormationSetting(int formation)
    {
        Settings.Set(formationKey, formation);
        formationPlane.Close();
    }
}
