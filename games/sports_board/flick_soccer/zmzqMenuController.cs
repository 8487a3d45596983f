namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The first page, on which the player chooses a mode.</summary>
public sealed class zmzqMenuController : Component
{
    /// <summary>Names of the settings for the modes, one for each button.</summary>
    static readonly string[] Modes = ["IsLeague", "GameMode", "IsCrazyMode", "IsPenalty", "IsTournament"];

    public zmzqUnifiedSceneManager screens;
    public required Button[] modeButtons;
    public Button playButton;
    public Label playerWins, playerMoney;

    protected override void OnStart()
    {
        playButton.OnClick(() =>
        {
            Set("IsLeague");
            screens.Play();
        });
        foreach (var (button, mode) in modeButtons.Zip(Modes)) button.OnClick(() => Choose(mode));
    }

    protected override void OnEnable()
    {
        playerWins.Text = $"{Settings.GetInt("PlayerWins")}";
        playerMoney.Text = $"{Settings.GetInt("PlayerMoney")}";
    }

    void Set(string chosen)
    {
        foreach (var mode in Modes) Settings.Set(mode, mode == chosen ? 1 : 0);
    }

    void Choose(string chosen)
    {
        Set(chosen);
        var isInTournament = chosen == "IsTournament" && Settings.GetCupLevel() > 0;
        (isInTournament ? screens.tournamentPanel : screens.configPanel).Open();
    }
}
