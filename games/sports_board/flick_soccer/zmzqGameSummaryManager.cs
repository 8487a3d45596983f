namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The result page, which shows who has won, and the goals, shots and passes of both teams.</summary>
public sealed class zmzqGameSummaryManager : Component
{
    public zmzqUnifiedSceneManager game;

    /// <summary>The result page itself.</summary>
    public Node gameStatusPlane;

    public Label statusText;
    public Picture statusPicture;
    public required Picture[] flags;
    public required Label[] goals;
    public required Label[] shots;
    public required Label[] passes;
    public required Label[] shotsOnGoal;
    public Button againButton;
    public Button menuButton;
    public Button continueTournamentBtn;

    public void showSummary(zmzqPlayerAI[] teams)
    {
        for (var i = 0; i < teams.Length; i++)
        {
            flags[i].Art = Props.Flags[teams[i].playerFlag];
            goals[i].Text = $"{teams[i].goals}";
            shots[i].Text = $"{teams[i].shots}";
            passes[i].Text = $"{teams[i].passes}";
            shotsOnGoal[i].Text = $"{teams[i].shotsOnGoal}";
        }

        var isDraw = teams[0].goals == teams[1].goals;
        // Has no meaning in a draw.
        var winner = teams[0].goals > teams[1].goals ? teams[0] : teams[1];
        var isLost = !isDraw && !winner.isHuman;
        var isWon = !isDraw && winner.isHuman;
        if (isDraw) ShowStatus("平局，真精彩！", Props.Handshake);
        if (isLost) ShowStatus("电脑赢了，再试一次吧！", Props.Computer);
        var isTwoPlayers = teams[1].isHuman;
        if (isWon && !isTwoPlayers) ShowStatus("你赢了！", Props.Trophy);
        if (isWon && isTwoPlayers)
        {
            // The winner's disc shows which of the two children has won, even if they can't read the name.
            var discs = Props.Discs[Array.IndexOf(teams, winner)];
            ShowStatus($"{winner.playerName}赢了！", discs[winner.playerFlag]);
        }

        var isTournament = Settings.GetInt("IsTournament") == 1;
        continueTournamentBtn.Node.IsActive = isTournament;
        againButton.Node.IsActive = !isTournament;
        menuButton.Node.IsActive = !isTournament;
        gameStatusPlane.Open(back: game.LeaveRound);
        Sound.Play(isLost ? Sounds.Lose : Sounds.Win);
        if (isWon) Celebrate();
    }

    void ShowStatus(string text, Art picture)
    {
        statusText.Text = text;
        statusPicture.Art = picture;
    }
}
