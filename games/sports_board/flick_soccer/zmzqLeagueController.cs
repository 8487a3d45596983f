namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Lets the child choose a league, and starts its match.</summary>
public sealed class zmzqLeagueController : Component
{
    public zmzqUnifiedSceneManager game;
    public required Button[] leagueButtons;

    bool isProcessing;

    protected override void OnStart()
    {
        foreach (var (league, button) in leagueButtons.Index())
            button.OnClick(() => Choose(league));
    }

    protected override void OnEnable()
    {
        isProcessing = false;
        Mark(Settings.GetChoice("LeagueID", leagueButtons.Length));
    }

    /// <summary>Highlights the button of this league, and no other one.</summary>
    void Mark(int league) => leagueButtons[league].HighlightAmong(leagueButtons);

    void Choose(int league)
    {
        if (isProcessing) return;
        isProcessing = true;
        Run(LoadLeague(league));
    }

    /// <summary>
    /// Starts the match after a short pause. If the child leaves the page during the pause, this coroutine stops and no match starts.
    /// </summary>
    IEnumerator<Wait> LoadLeague(int league)
    {
        Settings.Set("LeagueID", league);
        Mark(league);
        leagueButtons[league].PunchScale();
        yield return Wait.Seconds(0.25f);
        Sound.Play(Sounds.CoinShower);
        yield return Wait.Seconds(1.25f);
        game.Play();
    }
}
