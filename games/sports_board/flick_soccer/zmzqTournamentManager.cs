namespace Whale.SportsBoard.FlickSoccer;

/// <summary>A knockout tournament with eight teams.</summary>
public sealed class zmzqTournamentManager : Component
{
    public const int LastLevel = 3;
    const int Prize = 5000;

    /// <summary>For each stage of the tournament, the prefix of the settings that store its teams.</summary>
    static readonly string[] Keys = ["TournamentTeams", "WinnersLevelA", "WinnersLevelB", "Champion"];

    public zmzqUnifiedSceneManager screens;
    public Bracket bracket;
    public Button btnStart, btnExit;

    int torunamentLevel => Settings.GetCupLevel();
    bool hasWon => Settings.GetInt("TorunamentMatchResult") == 1;
    bool hasNextMatch => torunamentLevel == 0 || (hasWon && torunamentLevel < LastLevel);

    protected override void OnStart()
    {
        btnStart.OnClick(ClickStart);
        btnExit.OnClick(Leave);
    }

    protected override void OnEnable()
    {
        if (torunamentLevel == 0) PickOpponents();
        else if (!Settings.Has(Keys[torunamentLevel] + 0)) AdvanceInTournament();
        bracket.Show([.. Enumerable.Range(0, torunamentLevel + 1).Select(Teams)], hasNextMatch);
        btnStart.SetText(torunamentLevel switch
        {
            0 => "开始",
            1 => hasWon ? "继续" : "退出",
            2 => hasWon ? "Continue" : "Exit",
            _ => hasWon ? "完成" : "哦不!!",
        });
        btnStart.SetPicture(hasNextMatch ? Icons.Play : Icons.Left);
        btnExit.Node.IsActive = hasNextMatch;
    }

    int[] Teams(int level) => [.. Enumerable.Range(0, Bracket.Teams >> level).Select(number => Settings.GetTeam(Keys[level] + number))];

    void SaveTeams(int level, IEnumerable<int> teams)
    {
        foreach (var (number, team) in teams.Index()) Settings.Set(Keys[level] + number, team);
    }

    /// <summary>Chooses the opponents: the first teams on the list, in random order.</summary>
    void PickOpponents()
    {
        var own = Settings.GetTeam("PlayerFlag");
        var others = Enumerable.Range(0, Bracket.Teams).Where(team => team != own).Take(Bracket.Teams - 1).ToArray();
        shuffleList(others);
        SaveTeams(0, [own, .. others]);
    }

    /// <summary>Shuffles the teams so that each one moves to another index (Sattolo's algorithm).</summary>
    void shuffleList(int[] teams)
    {
        for (var last = teams.Length - 1; last > 0; last--)
        {
            var other = Random.Range(0, last);
            (teams[last], teams[other]) = (teams[other], teams[last]);
        }
    }

    void AdvanceInTournament() => SaveTeams(torunamentLevel, Teams(torunamentLevel - 1).Chunk(2)
        .Select((pair, number) => (number == 0 ? hasWon : Random.Chance(0.5f)) ? pair[0] : pair[1]).ToArray());

    void ClickStart()
    {
        if (hasNextMatch)
        {
            var teams = Teams(torunamentLevel);
            Settings.Set("PlayerFlag", teams[0]);
            Settings.Set("Player2Flag", teams[1]);
            screens.Play();
            return;
        }
        if (hasWon) Settings.Set("PlayerMoney", Settings.GetInt("PlayerMoney") + Prize);
        Leave();
    }

    void Leave()
    {
        resetTournamentSettings();
        screens.menuPanel.Open();
    }

    void resetTournamentSettings()
    {
        Settings.Delete("TorunamentLevel");
        Settings.Delete("TorunamentMatchResult");
        for (var level = 0; level < Keys.Length; level++)
            for (var number = 0; number < Bracket.Teams >> level; number++) Settings.Delete(Keys[level] + number);
    }
}
