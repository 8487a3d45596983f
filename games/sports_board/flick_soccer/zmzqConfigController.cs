namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The page before a match. It offers teams and formations, and for two players also the duration and the field.</summary>
public sealed class zmzqConfigController : Component
{
    static readonly string[] availableTimes = ["3分钟", "5分钟", "8分钟"];

    public zmzqUnifiedSceneManager game;
    public TeamSelector p1;
    public TeamSelector p2;
    public Button timeButton;
    public Button fieldButton;
    public Button startButton;

    /// <summary>Index of the chosen duration in <see cref="availableTimes"/>.</summary>
    int timeCounter;

    int selectedFieldIndex;

    protected override void OnStart()
    {
        timeButton.OnClick(() => ShowTime((timeCounter + 1) % availableTimes.Length));
        fieldButton.OnClick(() => ShowField((selectedFieldIndex + 1) % Field.All.Length));
        startButton.OnClick(ButtonStartGame);
    }

    protected override void OnEnable()
    {
        var isTwoPlayers = Settings.GetInt("GameMode") == 1;
        p2.Node.IsActive = isTwoPlayers;
        timeButton.Node.IsActive = isTwoPlayers;
        fieldButton.Node.IsActive = isTwoPlayers;
        p1.caption.Text = isTwoPlayers ? "玩家1" : "选择你的球队";
        // The duration is that of the last match, but each match is on grass unless the players choose another field.
        ShowTime(Settings.GetChoice("GameTime", availableTimes.Length));
        ShowField(0);
    }

    void ShowTime(int time)
    {
        timeCounter = time;
        timeButton.SetText(availableTimes[time]);
    }

    void ShowField(int field)
    {
        selectedFieldIndex = field;
        fieldButton.SetText(Field.All[field].Name);
        fieldButton.SetPicture(Props.Fields[field]);
    }

    void ButtonStartGame()
    {
        p1.SaveChoice();
        // If the child plays alone, the computer has the team of the last match.
        var isTwoPlayers = p2.Node.IsActive;
        if (isTwoPlayers) p2.SaveChoice();
        Settings.Set("GameTime", timeCounter);
        Settings.Set("GameField", selectedFieldIndex);
        if (Settings.GetInt("IsLeague") == 1) game.leaguesPanel.Open();
        else if (Settings.GetInt("IsTournament") == 1) game.tournamentPanel.Open();
        else game.Play();
    }
}
