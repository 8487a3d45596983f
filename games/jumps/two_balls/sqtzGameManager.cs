namespace Whale.Jumps.TwoBalls;

/// <summary>Leads through a run, which lasts until a ball touches an obstacle.</summary>
public sealed class sqtzGameManager : Component
{
    const float SecondsToFall = 1;

    public sqtzUIManager uiManager;
    public sqtzPlayerController playerController;
    public sqtzObstacleManager obstacleManager;
    public Follower follower;

    public GameState GameState { get; private set; }

    protected override void OnStart()
    {
        uiManager.playBtn.OnClick(StartGame);
        uiManager.restartBtn.OnClick(StartGame);
        playerController.PlayerDied.Add(GameOver);
        PrepareGame();
    }

    public void PrepareGame()
    {
        SetUp();
        uiManager.startPanel.Open();
    }

    void SetUp()
    {
        CancelAll();
        GameState = GameState.Prepare;
        ScoreManager.Instance!.Reset();
        playerController.Prepare();
        obstacleManager.Prepare();
        follower.JumpThere();
    }

    void StartGame()
    {
        if (GameState != GameState.Prepare) SetUp();
        GameState = GameState.Playing;
        playerController.Begin();
        uiManager.gamePanel.Open(back: PrepareGame);
    }

    void GameOver()
    {
        GameState = GameState.GameOver;
        Sound.Play(Sounds.Lose);
        ShakeScreen();
        After(SecondsToFall, () => uiManager.overPanel.Open(back: PrepareGame));
    }
}
