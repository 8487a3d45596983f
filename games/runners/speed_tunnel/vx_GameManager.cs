using static Whale.Runners.SpeedTunnel.vx_GlobalEvents;

namespace Whale.Runners.SpeedTunnel;

/// <summary>Leads through a run: its levels, its scores, the pause and the end.</summary>
public sealed partial class vx_GameManager : Single<vx_GameManager>
{
    public vx_LevelInfo[] Levels = [];

    /// <summary>Seconds between the points that come by themselves, and how many these are.</summary>
    public float RateTimeScore = 0.25f;

    public Vector2 PerSecondPoints = new(3, 7);

    public SoundClip? pointSound, progresivePointSound;
    public SoundClip[] musics = [];
    public SoundMix NormalSnap = new(1, 1);
    public SoundMix PauseSnap = new(0.4f, 1);

    public Node player, pausePanel;
    public Button pauseButton, resumeButton;
    public Label LevelText, SubLevelText, ProgresiveScoreText;

    /// <summary>How near the next level is.</summary>
    public Bar FilledScoreImg;

    /// <summary>Their pictures run towards the player.</summary>
    public Surface[] LevelMats = [];

    /// <summary>What shines and fades into the distance in good quality only.</summary>
    public Surface[] PolishedMats = [];

    Vector3 cacheDeafultPlayerPosition;
    int lastLevel;
    int starsBefore;
    int CacheLastScore;

    /// <summary>Stars collected in this run.</summary>
    public int point { get; private set; }

    public int progresiveScore { get; private set; }
    public bool isGameOver { get; private set; } = true;
    public bool isPause { get; private set; }

    /// <summary>Runs since the scene was opened.</summary>
    public int PlayTimes { get; private set; }

    /// <summary>From 1. It stays the last one when that is passed too.</summary>
    public int CurrentLevel => Math.Min(lastLevel, Levels.Length - 1) + 1;

    vx_LevelInfo Level => Levels[CurrentLevel - 1];
    bool HaveMoreLevels => lastLevel < Levels.Length;

    public int ScrollSpeed => Level.Speed;
    public int GetCurrentObstacleLevel => Level.ObstaclesLevel;

    protected override void OnStart()
    {
        pauseButton.OnClick(Pause);
        resumeButton.OnClick(Pause);
        shareButton.OnClick(ShareScreenshot);
        Settings.Set(KeyMasters.GameMode, 1);
        Sound.PlayMusic(Random.Pick(musics));
        PauseSnap.TransitionTo(Sound, 1);
        foreach (var text in new[] { LevelText, SubLevelText }) text.Node.GetOrAdd<Group>().Alpha = 0;
        pausePanel.Hide();
        cacheDeafultPlayerPosition = player.LocalPosition;
    }

    public void ChangeQualityGame(bool low)
    {
        if (World.Find<Sky>() is { } sky) (sky.HazeFrom, sky.HazeTo) = low ? (0, float.PositiveInfinity) : (25, 75);
        foreach (var surface in PolishedMats) surface.Shine = low ? 0 : 0.8f;
    }

    // ---- A run ----

    public void StartGame()
    {
        StopRoutines(); // no picture of the run before
        NormalSnap.TransitionTo(Sound, 1.5f);
        player.Show();
        vx_Event.Global.DispatchEvent(new OnStartPlay());
        if (vx_ChangerManager.Instance is { } sides) sides.Change(LevelSides.Down, byFlip: false, smooth: false);
        (point, progresiveScore, lastLevel, starsBefore) = (0, 0, 0, 0);
        (isGameOver, PlayTimes) = (false, PlayTimes + 1);
        ShowProgress();
        Every(RateTimeScore, AddRunningScore, first: 1);
        vx_Event.Global.DispatchEvent(new OnPoint(0));
        ShowTitle(hideIn: 1.5f);
    }

    void AddRunningScore()
    {
        progresiveScore += (int)Random.Range(PerSecondPoints.X, PerSecondPoints.Y);
        ShowProgress();
        if (HaveMoreLevels && progresiveScore > Level.ProgresiveNeeded) OnSpeedLevel();
    }

    /// <summary>An obstacle was passed.</summary>
    public void SetProgresivePoint(int points)
    {
        if (isGameOver) return;
        Sound.Play(progresivePointSound);
        progresiveScore += points;
        ShowProgress();
        ProgresiveScoreText.Pop();
        vx_Shaker.Instance?.Do(0);
        vx_Showwave.Instance?.Play("little");
    }

    /// <summary>A star was collected.</summary>
    public void AddPoint()
    {
        if (isGameOver) return;
        point++;
        vx_Event.Global.DispatchEvent(new OnPoint(point));
        Sound.Play(pointSound);
        vx_Showwave.Instance?.Play("middle", Color.Black);
        if (HaveMoreLevels && point > Level.PointsNeeded) OnSpeedLevel();
        ShowProgress();
        vx_Shaker.Instance?.Do(0);
    }

    /// <summary>On to the next level, if there is one.</summary>
    void OnSpeedLevel()
    {
        lastLevel++;
        starsBefore = point;
        if (!HaveMoreLevels) return;
        ShowTitle(hideIn: 3);
        vx_SlowMotion.Instance?.DoSlow(2, 0.1f, shake: true);
    }

    void ShowTitle(float hideIn)
    {
        Cancel(HideTitle);
        LevelText.Text = Level.Name;
        SubLevelText.Text = Level.SubName;
        Fade(LevelText, 1, Level.SubName == "" ? 2 : 1.5f);
        Fade(SubLevelText, 1, 2);
        After(hideIn, HideTitle);
        After(1, SayLevel);
    }

    void HideTitle()
    {
        Fade(LevelText, 0, 2);
        Fade(SubLevelText, 0, 1.5f);
    }

    void SayLevel() => Sound.Play(Level.m_AudioClip);

    static void Fade(Label text, float alpha, float seconds)
    {
        text.StopTweens();
        text.FadeTo(alpha, seconds).InRealTime();
    }

    void ShowProgress()
    {
        ProgresiveScoreText.Text = $"{progresiveScore:000000}";
        FilledScoreImg.Share = HaveMoreLevels ? (point - starsBefore) / (float)(Level.PointsNeeded + 1 - starsBefore) : 1;
    }

    public void GameOver()
    {
        if (isGameOver) return;
        if (isPause) Pause();
        isGameOver = true;
        CancelAll();
        StoreScores();
        vx_Showwave.Instance?.Play("full", Color.White, vx_Showwave.Type.Full);
        PauseSnap.TransitionTo(Sound, 1);
        vx_Event.Global.DispatchEvent(new OnFailGame());
        vx_Shaker.Instance?.Do(1);
        HideTitle();
        player.LocalPosition = cacheDeafultPlayerPosition;
        Run(TakeScreenShot());
    }

    /// <summary>Keeps the best score, and that of the run before this one.</summary>
    void StoreScores()
    {
        if (PlayTimes == 1) CacheLastScore = Settings.GetInt(KeyMasters.LastScoreProgresive);
        else
        {
            Settings.Set(KeyMasters.LastScoreProgresive, CacheLastScore);
            CacheLastScore = progresiveScore;
        }
        if (Settings.GetInt(KeyMasters.BestScoreProgresive) < progresiveScore)
        {
            Settings.Set(KeyMasters.BestScoreProgresive, progresiveScore);
            vx_Event.Global.DispatchEvent(new OnNewHighScore());
        }
        Settings.Save();
    }

    // ---- The pause ----

    /// <summary>Holds a run, or lets it go on.</summary>
    public void Pause()
    {
        if (isGameOver) return;
        isPause = !isPause;
        Time.Scale = isPause ? 0 : 1;
        if (isPause) PauseSnap.TransitionTo(Sound, 0.01f);
        else NormalSnap.TransitionTo(Sound, 1.5f);
        pausePanel.IsActive = isPause;
    }

    protected override bool OnBack()
    {
        Pause();
        return !isGameOver;
    }

    protected override void OnFocus(bool focused) => FollowFocus(focused);
    protected override void OnPause(bool paused) => FollowFocus(!paused);

    void FollowFocus(bool isInFront)
    {
        if (!isInFront && !isPause) Pause();
    }

    protected override void OnUpdate()
    {
        foreach (var surface in LevelMats) surface.Shift -= new Vector2(0, Time.Delta * ScrollSpeed);
    }
}
