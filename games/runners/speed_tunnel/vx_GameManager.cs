namespace Whale.Runners.SpeedTunnel;

/// <summary>A run continues from level to level until the whale hits a block.</summary>
public sealed partial class vx_GameManager : Game
{
    // Keys of stored settings. Some keys of this game begin with CD and others with DC. They are stored on the families' computers, so they
    // stay as they are.
    const string GameModeKey = "QM-DC-GameMode";
    const string BestScoreKey = "QM-CD-BestScore-Progresive";
    const string LastScoreKey = "QM-CD-LastScore-Progresive";

    const float VolumeBetweenRuns = 0.4f;

    /// <summary>
    /// Distance by which the screen shakes at each star, each passed obstacle and each new level, in points. It is short, so that the
    /// stripes on the walls don't flash.
    /// </summary>
    public const float SmallShake = 6;

    /// <summary>Size of the close-up on the result page, in points. It shows the whale and the whole block that it has hit.</summary>
    static readonly Vector2 CrashViewSize = new(600, 340);

    static readonly SoundClip[] musics = [Tunes.Running, Tunes.Adventure, Tunes.Space];

    /// <summary>Seconds between the points that the child gets just for surviving.</summary>
    public float RateTimeScore = 0.25f;

    /// <summary>
    /// Despite its name, the child gets these points every <see cref="RateTimeScore"/> seconds. Their number is random, and always below
    /// the maximum.
    /// </summary>
    public (int Min, int Max) PerSecondPoints = (3, 7);

    public vx_LevelInfo[] Levels = [];
    public vx_PlayerController player;
    public vx_ObstaclesManager obstacles;
    public vx_SlowMotion slowMotion;
    public vx_StreakManager streak;
    public vx_Showwave showwave;

    /// <summary>Despite its name, this is the result page.</summary>
    public Node MenuAnim;

    /// <summary>Shows the number of stars.</summary>
    public Label ScoreText;

    /// <summary>Shows the number of points.</summary>
    public Label ProgresiveScoreText;

    public Label LevelText, SubLevelText, InstructionText, FinalScoreText, BestScoreText;

    /// <summary>Progress to the next level, measured in stars. The level also starts if the child has enough points.</summary>
    public Bar FilledScoreImg;

    /// <summary>Despite its name, this is the number of levels that the child has completed in this run.</summary>
    int lastLevel;

    /// <summary>Number of stars that the child had when the current level started.</summary>
    int starsAtLevelStart;

    /// <summary>
    /// Score of an earlier run, which the next run saves under <see cref="LastScoreKey"/>. Nothing in the app reads this setting.
    /// </summary>
    int CacheLastScore;

    /// <summary>Whether the music is turned down, because nobody is playing.</summary>
    bool isMusicQuiet;

    /// <summary>Number of stars collected in this run. The points are <see cref="progresiveScore"/>.</summary>
    public int point { get; private set; }

    /// <summary>Number of points in this run, which the child gets for surviving and for passing obstacles.</summary>
    public int progresiveScore { get; private set; }

    /// <summary>Number of runs since the scene was opened.</summary>
    public int PlayTimes { get; private set; }

    /// <summary>Number of the current level, starting at 1. After the last level, it stays the same.</summary>
    public int CurrentLevel => Math.Min(lastLevel + 1, Levels.Length);

    vx_LevelInfo Level => Levels[CurrentLevel - 1];

    /// <summary>Despite its name, this is still true in the last level. It is false once the child has completed that one, too.</summary>
    bool HaveMoreLevels => lastLevel < Levels.Length;

    public int ScrollSpeed => Level.Speed;

    /// <summary>Highest level of the obstacles that can appear now.</summary>
    public int GetCurrentObstacleLevel => Level.ObstaclesLevel;

    protected override bool ResumesWithBackKey => true;

    protected override void OnCreate()
    {
        // There is only one mode, and nothing in the app reads it. It is only kept as a part of this game's stored settings.
        Settings.Set(GameModeKey, 1);
        Sound.PlayMusic(Random.Pick(musics));
        CacheLastScore = Settings.GetInt(LastScoreKey);
    }

    protected override void ResetRound()
    {
        point = 0;
        progresiveScore = 0;
        lastLevel = 0;
        starsAtLevelStart = 0;
        ShowProgress();
        Label[] fadingTexts = [LevelText, SubLevelText, InstructionText];
        foreach (var text in fadingTexts)
        {
            text.StopTweens();
            text.Node.GetOrAdd<FadeGroup>().Alpha = 0;
        }
        slowMotion.Stop();
        obstacles.Clear();
        player.ResetPosition();
    }

    protected override void Begin()
    {
        PlayTimes++;
        player.Begin();
        if (obstacles.StartObstacles) Run(obstacles.SpawnSecunce());
        Every(RateTimeScore, AddRunningScore, firstDelay: 1);
        InstructionText.FadeTo(1, seconds: 0.5f).ThenStart(InstructionText.FadeTo(0, seconds: 1).Delay(3));
        ShowTitle(hideIn: 1.5f);
    }

    protected override void OnUpdate()
    {
        // Moves the lights along the edges of the tunnel.
        Props.Lights.Shift -= new Vector2(0, Time.Delta * ScrollSpeed);

        var shouldBeQuiet = !IsPlaying || Time.Scale == 0;
        if (shouldBeQuiet == isMusicQuiet) return;
        isMusicQuiet = shouldBeQuiet;
        Sound.Music.FadeTo(isMusicQuiet ? VolumeBetweenRuns : 1, seconds: 1);
    }

    /// <summary>Pauses the run when the window loses focus.</summary>
    protected override void OnFocus(bool focused)
    {
        if (!focused) Pause();
    }

    // ---- Points ----

    void AddRunningScore()
    {
        progresiveScore += Random.Range(PerSecondPoints.Min, PerSecondPoints.Max);
        ShowProgress();
        var hasEnoughPoints = progresiveScore > Level.ProgresiveNeeded;
        if (HaveMoreLevels && hasEnoughPoints) OnSpeedLevel();
    }

    /// <summary>Adds the points for passing an obstacle.</summary>
    public void SetProgresivePoint()
    {
        if (!IsPlaying) return;
        Sound.Play(Sounds.Whoosh);
        progresiveScore += obstacles.ProgresivePointsPerObstacles;
        ShowProgress();
        ProgresiveScoreText.PunchScale();
        ShakeScreen(SmallShake);
    }

    /// <summary>Adds a collected star.</summary>
    public void AddPoint()
    {
        if (!IsPlaying) return;
        point++;
        obstacles.CountStar();
        streak.CountStar();

        Sound.Play(Sounds.Coin);
        var hasEnoughStars = point > Level.PointsNeeded;
        if (HaveMoreLevels && hasEnoughStars) OnSpeedLevel();
        ShowProgress();
        ScoreText.PunchScale(1.4f);
        showwave.Play(Color.Black, opacity: 0.35f);
        ShakeScreen(SmallShake);
    }

    void ShowProgress()
    {
        ScoreText.Text = $"{point}";
        ProgresiveScoreText.Text = $"{progresiveScore:000000}";
        FilledScoreImg.Fraction = HaveMoreLevels ? LevelProgress() : 1;
    }

    /// <summary>Returns the collected stars of the current level, as a fraction of those that the child needs.</summary>
    float LevelProgress()
    {
        var collectedStars = point - starsAtLevelStart;
        var starsAtLevelEnd = Level.PointsNeeded + 1; // PointsNeeded itself isn't enough
        var neededStars = starsAtLevelEnd - starsAtLevelStart;
        return collectedStars / (float)neededStars;
    }

    // ---- Levels ----

    /// <summary>Starts the next level, if there is one.</summary>
    void OnSpeedLevel()
    {
        lastLevel++;
        starsAtLevelStart = point;
        if (!HaveMoreLevels) return;
        ShowTitle(hideIn: 3);
        slowMotion.DoSlow(duration: 2, timeScale: 0.1f);
    }

    /// <param name="hideIn">Seconds until the title disappears again.</param>
    void ShowTitle(float hideIn)
    {
        // The title of the previous level may still be visible.
        Cancel(HideTitle);
        LevelText.Text = Level.Name;
        SubLevelText.Text = Level.SubName;
        // The title appears before the subtitle, if there is one.
        var hasSubtitle = Level.SubName != "";
        Fade(LevelText, alpha: 1, seconds: hasSubtitle ? 1.5f : 2);
        Fade(SubLevelText, alpha: 1, seconds: 2);
        After(hideIn, HideTitle);
        After(1, PlayLevelSound);
    }

    void HideTitle()
    {
        Fade(LevelText, alpha: 0, seconds: 2);
        Fade(SubLevelText, alpha: 0, seconds: 1.5f);
    }

    void PlayLevelSound() => Sound.Play(Level.m_AudioClip);

    /// <summary>Fades a text in or out in real time, because the game is in slow motion when a level starts.</summary>
    static void Fade(Label text, float alpha, float seconds)
    {
        text.StopTweens();
        text.FadeTo(alpha, seconds).InRealTime();
    }

    // ---- The end of a run ----

    protected override void SaveResult() => SaveBest(BestScoreKey, progresiveScore);

    public void GameOver()
    {
        if (!IsPlaying) return;
        SaveLastScore();
        WinIfRecordElseLose(MenuAnim, closeUpOf: player, closeUpSize: CrashViewSize);
        FinalScoreText.Text = $"{progresiveScore}";
        BestScoreText.Text = IsRecord ? "新纪录！" : $"最高分 {Settings.GetInt(BestScoreKey)}";
        HideTitle();
        player.Crash();
        showwave.Play(Color.White, opacity: 1);
        ShakeScreen(); // A crash hides the stripes, so they don't flash.
        Sound.Play(Sounds.Crash);
        Run(TakeScreenShot()); // for the result page, where the child can save the picture
    }

    /// <summary>Saves the score of the previous run.</summary>
    void SaveLastScore()
    {
        if (PlayTimes == 1) return;
        Settings.Set(LastScoreKey, CacheLastScore);
        Settings.Save();
        CacheLastScore = progresiveScore;
    }
}
