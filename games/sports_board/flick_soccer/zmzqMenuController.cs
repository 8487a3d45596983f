namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The first page, on which the player chooses a mode.</summary>
public sealed class zmzqMenuController : Component
{
    /// <summary>Names of the settings for the modes, one for each button.</summary>
    static readonly string[] Modes =
    [
        "IsLeague",
        "GameMode", // two players
        "IsCrazyMode",
        "IsPenalty",
        "IsTournament",
    ];

    public zmzqUnifiedSceneManager game;
    public required Button[] modeButtons;
    public Button playButton;
    public Label playerWins;
    public Label playerMoney;

    protected override void OnStart()
    {
        // Starts a match in the last chosen league at once, without the other pages.
        playButton.OnClick(() =>
        {
            SaveMode("IsLeague");
            game.Play();
        });
        foreach (var (button, mode) in modeButtons.Zip(Modes)) button.OnClick(() => Choose(mode));
    }

    protected override void OnEnable()
    {
        playerWins.Text = $"{Settings.GetInt("PlayerWins")}";
        playerMoney.Text = $"{Settings.GetInt("PlayerMoney")}";
    }

    void SaveMode(string chosenMode)
    {
        foreach (var mode in Modes) Settings.Set(mode, mode == chosenMode ? 1 : 0);
    }

    void Choose(string mode)
    {
        SaveMode(mode);
        var isInTournament = mode == "IsTournament" && Settings.GetTournamentLevel() > 0;
        var nextPage = isInTournament ? game.tournamentPanel : game.configPanel;
        nextPage.Open();
    }
}
