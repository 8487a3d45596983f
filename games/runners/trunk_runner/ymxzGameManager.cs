namespace Whale.Runners.TrunkRunner;

/// <summary>Leads through a run, which gets a little faster and rolls the trunk the other way from time to time.</summary>
public sealed class ymxzGameManager : Component
{
    const float SecondsToFall = 1.2f;

    public Trunk trunk;
    public Valley valley;
    public ymxzParentPlayerController parentPlayer;
    public ymxzPlayerController playerController;
    public ymxzCameraController cameraController;
    public ymxzUIManager uIManager;

    /// <summary>After so many points the trunk rolls the other way, and after so many the runner gets faster.</summary>
    public int changeRotateDirectionScore = 20, updateValueScore = 30;

    public GameState GameState { get; private set; }

    protected override void OnStart()
    {
        uIManager.startButton.OnClick(StartGame);
        uIManager.againButton.OnClick(StartGame);
        playerController.PlayerDie.Add(GameOver);
        ScoreManager.Instance!.ScoreUpdated.Add(GoOn);
        Prepare();
    }

    /// <summary>A new trunk, and the first page.</summary>
    public void Prepare()
    {
        LayAnew();
        GameState = GameState.Prepare;
        uIManager.startPanel.Open();
    }

    void StartGame()
    {
        if (GameState != GameState.Prepare) LayAnew();
        GameState = GameState.Playing;
        uIManager.gamePanel.Open(back: Prepare);
        playerController.isPlayerRunning = true;
        Every(1, CountScore, first: 1);
    }

    void LayAnew()
    {
        Cancel(CountScore);
        Cancel(ShowGameOverUI);
        ScoreManager.Instance!.Reset();
        valley.Season = Random.Pick(Season.All);
        trunk.Lay();
        parentPlayer.ResetPlayer();
        playerController.ResetPlayer();
        cameraController.ResetCamera();
        uIManager.ShowDirection(trunk.Direction);
    }

    void CountScore() => ScoreManager.Instance!.AddScore(1);

    void GoOn(int score)
    {
        if (score == 0) return;
        if (score % updateValueScore == 0) parentPlayer.SpeedUp();
        if (score % changeRotateDirectionScore != 0) return;
        trunk.Direction = -trunk.Direction;
        uIManager.ShowDirection(trunk.Direction);
        Sound.Play(Sounds.Go);
    }

    void GameOver()
    {
        GameState = GameState.GameOver;
        Cancel(CountScore);
        Sound.Play(Sounds.Lose);
        trunk.Collapse();
        After(SecondsToFall, ShowGameOverUI);
    }

    void ShowGameOverUI() => uIManager.overPanel.Open(back: Prepare);
}
