namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Lets the child choose a league, and opens its match.</summary>
public sealed class zmzqLeagueController : Component
{
    public zmzqUnifiedSceneManager screens;
    public required Button[] leagueButtons;

    bool isProcessing;

    protected override void OnStart()
    {
        for (var i = 0; i < leagueButtons.Length; i++)
        {
            var league = i;
            leagueButtons[i].OnClick(() => LoadLeague(league));
        }
    }

    protected override void OnEnable()
    {
        isProcessing = false;
        Mark(Settings.GetInt("LeagueID"));
    }

    void Mark(int league) => leagueButtons[league].ChooseInsteadOf(leagueButtons);

    void LoadLeague(int league)
    {
        if (isProcessing) return;
        isProcessing = true;
        Settings.Set("LeagueID", league);
        Mark(league);
        leagueButtons[league].Pop();
        After(0.25f, () => Sound.Play(Sounds.CoinShower));
        After(1.5f, () => screens.ShowPanel(screens.gamePanel));
    }
}
