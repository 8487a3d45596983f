namespace Whale.TapGames.StopWatch;

/// <summary>A watch that is to be stopped at exactly ten seconds.</summary>
public sealed class ShiMiaoTiaoZhan : Component
{
    const float TARGET_TIME = 10;
    const float TOLERANCE = 0.00005f;

    /// <summary>What is said to a try that missed by less than so many seconds.</summary>
    static readonly (double Within, string Praise)[] Praises =
        [(0.04, "哇，只差一点点！"), (0.15, "好险，就快到了！"), (0.5, "很接近了！"), (1.5, "不错，再来！"), (double.MaxValue, "再试一次！")];

    public Node? startPanel, gamePanel, winPanel;
    public Label? timerText, praiseText, missText, closestText;
    public Button? startTimerBtn, stopTimerBtn;
    public SoundClip? winSound, loseSound, tickSound;
    public float zoomScale = 1.6f;
    public float zoomDuration = 0.25f;
    public float holdDuration = 1.2f;
    public float shrinkDuration = 0.2f;

    SoundSource tickAudioSource = null!;
    Vector3 timerOriginalScale;
    double closest = double.MaxValue;

    public bool isTiming { get; private set; }

    /// <summary>In double precision: added up in single precision, six hundred frames would miss the ten seconds.</summary>
    public double elapsedTime { get; private set; }

    /// <summary>When the watch was stopped in the tries that missed.</summary>
    public List<double> Misses { get; } = [];

    protected override void OnCreate() => tickAudioSource = Node.Add(new SoundSource { Clip = tickSound, Loops = true });

    protected override void OnStart()
    {
        if (timerText) timerOriginalScale = timerText.Node.LocalScale;
    }

    // ---- The buttons ----

    public void OnClickStartGame() => GetReady();
    public void OnClickContinue() => GetReady();
    public void OnClickExit() => World.Leave();

    public void OnClickStartTimer()
    {
        ShowTime(0);
        praiseText.SetText("");
        missText.SetText("");
        isTiming = true;
        tickAudioSource.Play();
        Offer(stopTimerBtn);
    }

    public void OnClickStopTimer()
    {
        if (!isTiming) return;
        isTiming = false;
        tickAudioSource.Stop();
        Offer(null);
        Run(IsTen(elapsedTime) ? Win() : Lose());
    }

    // ---- A try ----

    void GetReady()
    {
        gamePanel.Open();
        isTiming = false;
        ShowTime(0);
        Offer(startTimerBtn);
    }

    protected override void OnUpdate()
    {
        if (isTiming) ShowTime(elapsedTime + Time.Delta);
    }

    void ShowTime(double seconds)
    {
        elapsedTime = seconds;
        if (!timerText) return;
        timerText.Text = $"{seconds:00.0000}";
        timerText.Node.LocalScale = timerOriginalScale;
    }

    /// <summary>Lets the player press this button of the two and not the other one.</summary>
    void Offer(Button? offered)
    {
        if (startTimerBtn) startTimerBtn.IsInteractable = startTimerBtn == offered;
        if (stopTimerBtn) stopTimerBtn.IsInteractable = stopTimerBtn == offered;
    }

    static bool IsTen(double seconds) =>
        MathF.Abs(MathF.Round((float)seconds * 10000) / 10000 - TARGET_TIME) < TOLERANCE;

    IEnumerator<Wait> Win()
    {
        Sound.Play(winSound);
        Celebrate();
        praiseText.SetText("正好十秒！");
        closest = 0;
        closestText.SetText("正好十秒！");
        yield return Zoom(zoomScale, zoomDuration);
        yield return Wait.Seconds(holdDuration);
        winPanel.Open();
    }

    IEnumerator<Wait> Lose()
    {
        Sound.Play(loseSound);
        Comment(elapsedTime - TARGET_TIME);
        yield return Zoom(zoomScale, zoomDuration);
        yield return Wait.Seconds(holdDuration);
        yield return Zoom(1, shrinkDuration);
        GetReady();
    }

    Wait Zoom(float factor, float seconds) =>
        timerText ? timerText.ScaleTo(timerOriginalScale * factor, seconds).Ease(Ease.Smooth) : Wait.Seconds(seconds);

    void Comment(double miss)
    {
        Misses.Add(elapsedTime);
        var distance = Math.Abs(miss);
        missText.SetText($"{(miss < 0 ? "早" : "晚")}了 {distance:0.00} 秒");
        praiseText.SetText(distance < closest && Misses.Count > 1 ? "最接近的一次！" : Praises.First(one => distance < one.Within).Praise);
        if (distance >= closest) return;
        closest = distance;
        closestText.SetText($"只差 {distance:0.00} 秒");
    }
}
