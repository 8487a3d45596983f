namespace Whale.Vision.WhaleClimb;

/// <summary>Leads from the measurement to the climb, which ends at the first floor that the whale touches.</summary>
public sealed class jhcccGameManager : Single<jhcccGameManager>
{
    public required jhcccUIManager uiManager;
    public required jhcccWhale whale;
    public required jhcccObstacleSpawner spawner;
    public required jhcccBackgroundScroller background;
    public SoundClip? bgmClip, failClip;

    float gatherValue, separateValue;

    public bool IsPlaying { get; private set; }
    public int CurrentFloor { get; private set; }

    protected override void OnStart()
    {
        uiManager.leftButton.OnPress(whale.MoveLeft);
        uiManager.rightButton.OnPress(whale.MoveRight);
        uiManager.restartButton.OnClick(RestartGame);
        Measure();
    }

    /// <param name="gather">How far each half of the whale goes aside, in units, when the eyes turn inwards.</param>
    /// <param name="separate">The same when they part.</param>
    public void StartGame(float gather, float separate)
    {
        Log.Info($"游戏开始! 集合值: {gather}, 散开值: {separate}");
        (gatherValue, separateValue, CurrentFloor, IsPlaying) = (gather, separate, 0, true);
        uiManager.ShowGamePanel();
        whale.Node.Show();
        Sound.PlayMusic(bgmClip);
        whale.StartChildMovement(gather, separate);
        spawner.StartSpawning();
        background.StartScrolling();
    }

    public void GameOver()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        Log.Info("游戏失败!");
        spawner.StopSpawning();
        background.StopScrolling();
        Sound.Play(failClip);
        uiManager.ShowResultPanel(CurrentFloor);
    }

    /// <summary>Climbs again with what was measured. Where that was nothing, it is measured again.</summary>
    public void RestartGame()
    {
        spawner.ClearAllObstacles();
        whale.ResetWhale();
        if (gatherValue > 0 || separateValue > 0) StartGame(gatherValue, separateValue);
        else Measure();
    }

    void Measure()
    {
        Sound.StopMusic();
        whale.Node.Hide();
        uiManager.ShowSelectionPanel();
    }

    public void IncreaseFloor()
    {
        CurrentFloor++;
        Log.Info($"通过第 {CurrentFloor} 层");
        Sound.Play(Sounds.Combo(CurrentFloor));
    }
}
