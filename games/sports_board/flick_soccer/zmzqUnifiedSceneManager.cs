namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Leads from panel to panel. A match is made anew each time its panel is shown, and is gone with it.</summary>
public sealed class zmzqUnifiedSceneManager : Component
{
    public Node menuPanel, configPanel, leaguesPanel, tournamentPanel, gamePanel;
    public zmzqPauseManager pause;

    Node? Match { get; set; }

    public void ShowPanel(Node panel)
    {
        Sound.Play(Sounds.Turn);
        if (Match) Match.Destroy();
        World.Find<Backdrop>(hidden: true)!.Node.IsActive = panel != gamePanel; // the field covers it
        if (panel == gamePanel)
        {
            Match = Things.Match.Make(World.SceneRoot);
            panel.Open(back: pause.PauseGame);
        }
        else if (panel == menuPanel) panel.Open();
        else panel.Open(back: () => ShowPanel(panel == leaguesPanel ? configPanel : menuPanel));
    }
}
