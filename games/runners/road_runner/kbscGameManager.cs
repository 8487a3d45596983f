namespace Whale.Runners.RoadRunner;

/// <summary>Leads through a drive. It ends when the child's car meets another one.</summary>
public sealed class kbscGameManager : Component
{
    const float SecondsToSee = 1.7f;

    public Road road;
    public kbscPlayerController playerController;
    public kbscCameraController cameraController;
    public kbscUIManager uIManager;

    public kbscGameState GameState { get; private set; }

    protected override void OnStart()
    {
        World.Physics3D.Gravity = new(0, -40, 0);
        uIManager.playBtn.OnClick(StartGame);
        uIManager.restartBtn.OnClick(StartGame);
        playerController.PlayerDied.Add(GameOver);
        Prepare();
    }

    /// <summary>The first page, with the car that the child has picked.</summary>
    public void Prepare()
    {
        LayAnew();
        GameState = kbscGameState.Prepare;
        uIManager.startPanel.Open();
    }

    void StartGame()
    {
        LayAnew();
        GameState = kbscGameState.Playing;
        uIManager.ShowGameUI(back: Prepare);
        Sound.Play(Sounds.DriveOff);
        Every(0.5f, CountScore, first: 0.5f);
    }

    void LayAnew()
    {
        CancelAll();
        ScoreManager.Instance!.Reset();
        road.Lay();
        playerController.ResetPlayer();
        cameraController.ResetCamera();
    }

    void CountScore() => ScoreManager.Instance!.AddScore(1);

    void GameOver()
    {
        GameState = kbscGameState.GameOver;
        Cancel(CountScore);
        Sound.Play(Sounds.Lose);
        After(SecondsToSee, ShowGameOverUI);
    }

    void ShowGameOverUI() => uIManager.ShowGameOverUI(back: Prepare);
}
