namespace Whale.SportsBoard.FlickSoccer;

/// <summary>A knockout tournament with eight teams.</summary>
public sealed class zmzqTournamentManager : Component
{
    /// <summary>Value of <see cref="torunamentLevel"/> after the final.</summary>
    public const int LevelAfterFinal = 3;

    /// <summary>Coins that the child gets for winning the cup.</summary>
    const int Prize = 5000;

    /// <summary>For each stage of the tournament, the prefix of the settings that store its teams.</summary>
    static readonly string[] StageKeys = ["TournamentTeams", "WinnersLevelA", "WinnersLevelB", "Champion"];

    public zmzqUnifiedSceneManager game;
    public Bracket bracket;
    public Button btnStart;
    public Button btnExit;

    /// <summary>Number of matches that the child has played in this tournament, and so the index of the current stage.</summary>
    public int torunamentLevel => Settings.GetTournamentLevel();

    /// <summary>Whether the child has won the last match.</summary>
    bool hasWon => Settings.GetInt(Choices.TournamentResultSetting) == 1;
    bool hasNextMatch => torunamentLevel == 0 || (hasWon && torunamentLevel < LevelAfterFinal);

    protected override void OnStart()
    {
        btnStart.OnClick(ClickStart);
        btnExit.OnClick(Leave);
    }

    protected override void OnEnable() => ShowTournament();

    void ShowTournament()
    {
        if (torunamentLevel == 0) PickOpponents();
        else
        {
            var areTeamsOfStageKnown = Settings.Has(SettingOf(torunamentLevel, team: 0));
            if (!areTeamsOfStageKnown) AdvanceInTournament();
        }
        var reachedStages = Enumerable.Range(0, torunamentLevel + 1);
        bracket.Show([.. reachedStages.Select(TeamsOf)], hasNextMatch);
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

    /// <summary>Lets an author see each stage of the tournament without playing its matches.</summary>
    protected override void OnUpdate()
    {
        if (Input.WasPressedByAuthor(Key.R)) ShowTournament();
        if (Input.WasPressedByAuthor(Key.P)) LogTeams();
        if (torunamentLevel == LevelAfterFinal) return;
        if (Input.WasPressedByAuthor(Key.W)) SkipMatch(isWon: true);
        else if (Input.WasPressedByAuthor(Key.L)) SkipMatch(isWon: false);
    }

    void SkipMatch(bool isWon)
    {
        Settings.SaveTournamentMatch(isWon);
        ShowTournament();
    }

    void LogTeams()
    {
        string[] stageNames = ["Team", "Winners A", "Winners B", "Champion"];
        for (var stage = 0; stage <= torunamentLevel; stage++)
        {
            foreach (var (number, team) in TeamsOf(stage).Index()) Log.Info($"{stageNames[stage]} {number} Flag Index = {team}");
        }
    }

    static string SettingOf(int stage, int team) => $"{StageKeys[stage]}{team}";

    /// <summary>Number of teams that are left in a stage. Each stage has half as many as the one before.</summary>
    static int TeamCount(int stage) => Bracket.TeamsAtStart >> stage;

    int[] TeamsOf(int stage) => [.. Enumerable.Range(0, TeamCount(stage)).Select(team => Settings.GetTeam(SettingOf(stage, team)))];

    void SaveTeams(int stage, int[] teams)
    {
        for (var i = 0; i < teams.Length; i++) Settings.Set(SettingOf(stage, i), teams[i]);
    }

    /// <summary>Chooses the opponents: the first teams on the list, in random order.</summary>
    void PickOpponents()
    {
        var childsTeam = Settings.GetTeam("PlayerFlag");
        // The child's team and seven others take part. If the child's team is none of the first eight, the eighth doesn't take part.
        var otherTeams = Enumerable.Range(0, Bracket.TeamsAtStart).Where(team => team != childsTeam);
        var opponents = otherTeams.Take(Bracket.TeamsAtStart - 1).ToArray();
        shuffleList(opponents);
        SaveTeams(0, [childsTeam, .. opponents]);
    }

    /// <summary>
    /// Shuffles the teams with Sattolo's algorithm. Each one moves to another index, so the matches are never those of the unshuffled list.
    /// </summary>
    void shuffleList(int[] teams)
    {
        for (var last = teams.Length - 1; last > 0; last--)
        {
            var other = Random.Range(0, last);
            (teams[last], teams[other]) = (teams[other], teams[last]);
        }
    }

    /// <summary>Decides the matches of the previous stage. The child's team is the first one, and luck decides the other matches.</summary>
    void AdvanceInTournament()
    {
        var pairs = TeamsOf(torunamentLevel - 1).Chunk(2);
        var winners = pairs.Select((pair, number) =>
        {
            var isChildsMatch = number == 0;
            var hasFirstWon = isChildsMatch ? hasWon : Random.Chance(0.5f);
            return hasFirstWon ? pair[0] : pair[1];
        });
        SaveTeams(torunamentLevel, [.. winners]);
    }

    /// <summary>Starts the next match. After the last one, collects the prize and leaves the tournament.</summary>
    void ClickStart()
    {
        if (hasNextMatch)
        {
            var teams = TeamsOf(torunamentLevel);
            // The child may have chosen another team for a match outside the tournament.
            Settings.Set("PlayerFlag", teams[0]);
            Settings.Set("Player2Flag", teams[1]);
            game.Play();
            return;
        }

        var hasWonFinal = hasWon; // After any other won match, there is a next one.
        if (hasWonFinal) Settings.Set("PlayerMoney", Settings.GetInt("PlayerMoney") + Prize);
        Leave();
    }

    void Leave()
    {
        resetTournamentSettings();
        game.menuPanel.Open();
    }

    void resetTournamentSettings()
    {
        Settings.Delete(Choices.TournamentLevelSetting);
        Settings.Delete(Choices.TournamentResultSetting);
        for (var stage = 0; stage < StageKeys.Length; stage++)
        {
            for (var team = 0; team < TeamCount(stage); team++) Settings.Delete(SettingOf(stage, team));
        }
    }
}
