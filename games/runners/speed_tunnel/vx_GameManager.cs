namespace Whale.Runners.SpeedTunnel;

/// <summary>A run continues from level to level until the whale hits a block.</summary>
public sealed partial class vx_GameManager : Game
{
    const string BestScore = "QM-CD-BestScore-Progresive", LastScore = "QM-CD-LastScore-Progresive";

    /// <summary>Seconds between the points that the child gets just for surviving.</summary>
    const float RateTimeScore = 0.25f;

    const int MinPoints = 3, MaxPoints = 7, ProgresivePointsPerObstacles = 5;

    const float VolumeBetweenRuns = 0.4f;

    /// <summary>Size of the close-up on the result page, in points. It shows the whale and the whole block that it has hit.</summary>
    static readonly Vector2 CrashViewSize = new(600, 340);

    static readonly SoundClip[] musics = [Tunes.Running, Tunes.Adventure, Tunes.Space];

    public vx_LevelInfo[] Levels = [];
    public vx_PlayerController player;
    public vx_ObstaclesManager obstacles;
    public vx_SlowMotion slowMotion;
    public vx_StreakManager streak;
    public Node MenuAnim;
    public Label ScoreText, ProgresiveScoreText, LevelText, SubLevelText, InstructionText, FinalScoreText, BestScoreText;

    /// <summary>Progress towards the next level.</summary>
    public Bar FilledScoreImg;

    int lastLevel, starsBefore, CacheLastScore;
    bool isQuiet;

    /// <summary>Number of stars collected in this run.</summary>
    public int point { get; private set; }

    public int progresiveScore { get; private set; }

    /// <summary>Number of runs since the scene was opened.</summary>
    public int PlayTimes { get; private set; }

    /// <summary>Number of the current level, starting at 1. It stops growing at the last level.</summary>
    public int CurrentLevel => Math.Min(lastLevel, Levels.Length - 1) + 1;

    vx_LevelInfo Level => Levels[CurrentLevel - 1];
    bool HaveMoreLevels => lastLevel < Levels.Length;
    public int ScrollSpeed => Level.Speed;
    public int GetCurrentObstacleLevel => Level.ObstaclesLevel;

    protected override void OnCreate()
    {
        Settings.Set("QM-DC-GameMode", 1);
        Sound.PlayMusic(Random.Pick(musics));
        CacheLastScore = Settings.GetInt(LastScore);
    }

    protected override void ResetRound()
    {
        (point, progresiveScore, lastLevel, starsBefore) = (0, 0, 0, 0);
        ShowProgress();
        foreach (var text in (ReadOnlySpan<Label>)[LevelText, SubLevelText, InstructionText])
        {
            text.StopTweens();
            text.Node.GetOrAdd<Group>().Alpha = 0;
        }
        slowMotion.Stop();
        obstacles.Clear();
        player.ResetPosition();
    }

    protected override void Begin()
    {
        PlayTimes++;
        player.Begin();
        Run(obstacles.SpawnSecunce());
        Every(RateTimeScore, AddRunningScore, first: 1);
        InstructionText.FadeTo(1, 0.5f).Then(InstructionText.FadeTo(0, 1).Delay(3));
        ShowTitle(hideIn: 1.5f);
    }

    protected override void OnUpdate()
    {
        Props.Lights.Shift -= new Vector2(0, Time.Delta * ScrollSpeed);
        var waits = !IsPlaying || Time.Scale == 0;
        if (waits != isQuiet) Sound.Music.FadeTo((isQuiet = waits) ? VolumeBetweenRuns : 1, 1);
    }

    /// <summary>Pauses the run when the window loses focus.</summary>
    protected override void OnFocus(bool focused)
    {
        if (!focused) Pause();
    }

    // ---- Points ----

    void AddRunningScore()
    {
        progresiveScore += Random.Range(MinPoints, MaxPoints);
        ShowProgress();
        if (HaveMoreLevels && progresiveScore > Level.ProgresiveNeeded) OnSpeedLevel();
    }

    /// <summary>Adds the points for passing an obstacle.</summary>
    public void SetProgresivePoint()
    {
        if (!IsPlaying) return;
        Sound.Play(Sounds.Whoosh);
        progresiveScore += ProgresivePointsPerObstacles;
        ShowProgress();
        ProgresiveScoreText.PunchScale();
    }

    /// <summary>Adds a collected star.</summary>
    public void AddPoint()
    {
        if (!IsPlaying) return;
        point++;
        obstacles.Count();
        streak.Count();
        Sound.Play(Sounds.Coin);
        if (HaveMoreLevels && point > Level.PointsNeeded) OnSpeedLevel();
        ShowProgress();
        ScoreText.PunchScale(1.4f);
    }

    void ShowProgress()
    {
        (ScoreText.Text, ProgresiveScoreText.Text) = ($"{point}", $"{progresiveScore:000000}");
        FilledScoreImg.Fraction = HaveMoreLevels ? (point - starsBefore) / (float)(Level.PointsNeeded + 1 - starsBefore) : 1;
    }

    // ---- Levels ----

    /// <summary>Starts the next level, if there is one.</summary>
    void OnSpeedLevel()
    {
        lastLevel++;
        starsBefore = point;
        if (!HaveMoreLevels) return;
        ShowTitle(hideIn: 3);
        slowMotion.DoSlow(2, 0.1f);
    }

    void ShowTitle(float hideIn)
    {
        Cancel(HideTitle);
        (LevelText.Text, SubLevelText.Text) = (Level.Name, Level.SubName);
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

    public void GameOver()
    {
        if (!IsPlaying) return;
        StoreScores();
        (FinalScoreText.Text, BestScoreText.Text) = ($"{progresiveScore}", IsRecord ? "新纪录！" : $"最高 {Settings.GetInt(BestScore)}");
        LoseUnlessRecord(MenuAnim, victim: player, viewSize: CrashViewSize);
        HideTitle();
        player.Crash();
        Sound.Play(Sounds.Crash);
        Run(TakeScreenShot());
    }

    /// <summary>Stores the best score and the score of the previous run.</summary>
    void StoreScores()
    {
        if (PlayTimes > 1)
        {
            Settings.Set(LastScore, CacheLastScore);
            CacheLastScore = progresiveScore;
        }
        SaveBest(BestScore, progresiveScore);
        Settings.Save();
    }
}
