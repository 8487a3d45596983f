namespace Whale.Runners.StripSwapper;

/// <summary>Leads through the game.</summary>
public sealed class kpGameManager : Component
{
    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.3f;

    public kpPlayer player;
    public Strip strip;
    public Follower follower;
    public kpIngameUI ingameUI;
    public Node startPanel, gamePanel, gameoverPanel;
    public Button startButton, replayButton;

    protected override void OnStart()
    {
        startButton.OnClick(ResetGame);
        replayButton.OnClick(ResetGame);
        player.Died = SetGameOver;
        player.CoinFound = CollectCoin;
        player.ResetPlayer(runs: false);
    }

    void ResetGame()
    {
        Prepare(runs: true);
        ingameUI.BeginScore();
        gamePanel.Open(back: EndRun);
    }

    void ShowStart()
    {
        Prepare(runs: false);
        startPanel.Open();
    }

    void Prepare(bool runs)
    {
        CancelAll();
        player.ResetPlayer(runs);
        strip.ResetStrip();
        follower.JumpThere();
    }

    void CollectCoin(Node coin)
    {
        ingameUI.AddCoinScore();
        coin.Burst(look: BurstLook.Sparkle);
        Sound.Play(Sounds.Coin, 0.7f);
        coin.Destroy();
    }

    void SetGameOver()
    {
        ingameUI.EndScore();
        Sound.Play(Sounds.Lose);
        ShakeScreen();
        After(Farewell, EndRun);
    }

    void EndRun()
    {
        Cancel(EndRun);
        ingameUI.EndScore();
        player.Halt();
        gameoverPanel.Open(back: ShowStart);
    }
}
