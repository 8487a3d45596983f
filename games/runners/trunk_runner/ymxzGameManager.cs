namespace Whale.Runners.TrunkRunner;

/// <summary>Leads through a run, which gets a little faster and rolls the trunk the other way from time to time.</summary>
public sealed class ymxzGameManager : RunManager
{
    public Trunk trunk;
    public Valley valley;
    public ymxzParentPlayerController parentPlayer;
    public ymxzPlayerController playerController;
    public ymxzCameraController cameraController;
    public ymxzUIManager uIManager;

    /// <summary>After so many points the trunk rolls the other way, and after so many the runner gets faster.</summary>
    public int changeRotateDirectionScore = 20, updateValueScore = 30;

    protected override float Farewell => 1.2f;

    protected override void OnStart()
    {
        playerController.PlayerDie.Add(Fall);
        ScoreManager.Instance!.ScoreUpdated.Add(GoOn);
        base.OnStart();
    }

    protected override void LayAnew()
    {
        valley.Season = Random.Pick(Season.All);
        trunk.Lay();
        parentPlayer.ResetPlayer();
        playerController.ResetPlayer();
        cameraController.ResetCamera();
        uIManager.ShowDirection(trunk.Direction);
    }

    protected override void Begin()
    {
        playerController.isPlayerRunning = true;
        Every(1, CountScore, first: 1);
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

    void Fall()
    {
        trunk.Collapse();
        GameOver();
    }
}
