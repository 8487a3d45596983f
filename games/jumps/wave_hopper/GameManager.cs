namespace Whale.Jumps.WaveHopper;

/// <summary>Leads from the first page through a run to its result.</summary>
public sealed class GameManager : Component
{
    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1;

    public PlayerController playerController;
    public SpawnCubes spawnCubes;
    public Follower cameraFollow;
    public Node startPanel, gamePanel, overPanel;
    public Button startButton, againButton;

    public GameState GameState { get; private set; }

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        againButton.OnClick(StartGame);
        playerController.PlayerDied = GameOver;
        Prepare();
    }

    /// <summary>A new staircase, and the first page.</summary>
    public void Prepare()
    {
        LayAnew();
        GameState = GameState.Prepare;
        startPanel.Open();
    }

    void StartGame()
    {
        if (GameState != GameState.Prepare) LayAnew();
        GameState = GameState.Playing;
        gamePanel.Open(back: Prepare);
        playerController.Begin();
    }

    protected override void OnUpdate()
    {
        if ((startPanel.IsShown && Input.WasPressed(Key.Enter)) || (overPanel.IsShown && Input.WasPressed(Key.R))) StartGame();
    }

    void LayAnew()
    {
        Cancel(ShowResult);
        ScoreManager.Instance!.Reset();
        spawnCubes.ResetWaves();
        playerController.ResetPlayer();
        cameraFollow.JumpThere();
    }

    void GameOver()
    {
        GameState = GameState.GameOver;
        Sound.Play(Sounds.Lose);
        After(Farewell, ShowResult);
    }

    void ShowResult() => overPanel.Open(back: Prepare);
}
