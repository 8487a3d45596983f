namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Lets a match stand still while the player rests, or chooses how the discs shall stand after the next goal.</summary>
public sealed class zmzqPauseManager : Component
{
    public zmzqUnifiedSceneManager screens;
    public Node pausePlane, formationPlane;
    public Button pauseButton, resumeButton, restartButton, menuButton;
    public Button[] formationButtons = [], availableFormationButtons = [];

    string formationKey = "";

    protected override void OnStart()
    {
        pauseButton.OnClick(PauseGame);
        resumeButton.OnClick(UnPauseGame);
        restartButton.OnClick(() => Leave(screens.gamePanel));
        menuButton.OnClick(() => Leave(screens.menuPanel));
        formationButtons[0].OnClick(() => ChooseFormation("PlayerFormation", 0));
        formationButtons[1].OnClick(() => ChooseFormation("Player2Formation", 1));
        for (var i = 0; i < availableFormationButtons.Length; i++)
        {
            var formation = i;
            availableFormationButtons[i].OnClick(() => saveNewFormationSetting(formation));
        }
    }

    public void PauseGame() => Hold(pausePlane);

    /// <summary>A match that is over comes to its result.</summary>
    void Hold(Node plane)
    {
        if (World.Find<zmzqGlobalGameManager>() is not { gameIsFinished: false }) return;
        Time.Hold(this);
        Sound.Music.FadeTo(0);
        plane.Open(back: UnPauseGame);
    }

    void UnPauseGame()
    {
        GoOn();
        screens.gamePanel.Open(back: PauseGame);
    }

    void Leave(Node panel)
    {
        GoOn();
        screens.ShowPanel(panel);
    }

    void GoOn()
    {
        Time.LetGo(this);
        Sound.Music.FadeTo(1);
    }

    void ChooseFormation(string key, int side)
    {
        formationKey = key;
        for (var i = 0; i < availableFormationButtons.Length; i++) availableFormationButtons[i].SetPicture(Props.Formations[side][i]);
        availableFormationButtons[Settings.GetInt(key)].ChooseInsteadOf(availableFormationButtons);
        Hold(formationPlane);
    }

    void saveNewFormationSetting(int formation)
    {
        Settings.Set(formationKey, formation);
        UnPauseGame();
    }
}
