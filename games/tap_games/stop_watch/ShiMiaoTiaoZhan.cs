namespace Whale.TapGames.StopWatch;

/// <summary>A stopwatch that the child tries to stop at exactly ten seconds. They have as many tries as they like.</summary>
public sealed class ShiMiaoTiaoZhan : Game
{
    const float TARGET_TIME = 10;
    const float TOLERANCE = 0.00005f;

    /// <summary>The guide hand appears this many seconds before the target time.</summary>
    const float SecondsAhead = 1.5f;

    /// <summary>Number of tries with the guide hand. After these tries, the child has to find the right moment alone.</summary>
    const int GuidedTries = 3;

    static readonly Art Gold = Art.Emoji("1st-place-medal");

    /// <summary>After each try, the digits on the stopwatch grow to this scale for a moment.</summary>
    const float zoomScale = 1.6f;

    /// <summary>Seconds that the digits take to grow.</summary>
    const float zoomDuration = 0.25f;

    /// <summary>Seconds for which the digits stay large.</summary>
    const float holdDuration = 1.2f;

    /// <summary>Seconds that the digits take to shrink to their normal size.</summary>
    const float shrinkDuration = 0.2f;

    /// <summary>Praise and medal for a try that misses by less than <c>Within</c> seconds.</summary>
    static readonly (double Within, string Praise, Art? Medal)[] Praises =
    [
        (0.04, "哇，只差一点点！", Gold), (0.15, "真可惜，就差一点！", Gold), (0.5, "很接近了！", Art.Emoji("2nd-place-medal")),
        (1.5, "不错，再来！", Art.Emoji("3rd-place-medal")), (double.MaxValue, "再试一次！", null),
    ];

    public Node winPanel;
    public Label timerText, praiseText, missText, closestText;
    public Picture medal;
    public Button startTimerBtn, stopTimerBtn;

    SoundSource tickAudioSource = null!;
    double closest = double.MaxValue;

    public bool isTiming { get; private set; }

    /// <summary>Time on the stopwatch in seconds. A float isn't precise enough, because the rounding errors of 600 frames add up.</summary>
    public double elapsedTime { get; private set; }

    /// <summary>Seconds that the stopwatch showed at the end of each failed try.</summary>
    public List<double> Misses { get; } = [];

    protected override void OnCreate() => tickAudioSource = Node.Add(new SoundSource { Clip = Sounds.Clock, Loops = true });

    protected override void ResetRound()
    {
        medal.Node.Hide();
        GetReady();
    }

    protected override void Begin() { }

    void GetReady()
    {
        isTiming = false;
        tickAudioSource.Stop();
        timerText.StopTweens();
        timerText.Node.UniformScale = 1;
        ShowTime(0);
        Offer(startTimerBtn);
    }

    public void OnClickStartTimer()
    {
        (praiseText.Text, missText.Text) = ("", "");
        medal.Node.Hide();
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
        timerText.ScaleTo(zoomScale, zoomDuration).Ease(Ease.Smooth);
        if (IsTen(elapsedTime)) HitTen();
        else Run(TryAgain());
    }

    protected override void OnUpdate()
    {
        if (isTiming) ShowTime(elapsedTime + Time.Delta);
        if (startTimerBtn.IsInteractable) ShowGuideHand(startTimerBtn);
        else if (isTiming && Misses.Count < GuidedTries && elapsedTime > TARGET_TIME - SecondsAhead) ShowGuideHand(stopTimerBtn, isTimeToPress: elapsedTime >= TARGET_TIME);
    }

    void ShowTime(double seconds) => timerText.Text = $"{elapsedTime = seconds:00.0000}";

    /// <summary>Enables the start button or the stop button, and disables the other one. Null disables both.</summary>
    void Offer(Button? offered)
    {
        startTimerBtn.IsInteractable = startTimerBtn == offered;
        stopTimerBtn.IsInteractable = stopTimerBtn == offered;
    }

    static bool IsTen(double seconds) =>
        MathF.Abs(MathF.Round((float)seconds * 10000) / 10000 - TARGET_TIME) < TOLERANCE;

    void HitTen()
    {
        closest = 0;
        praiseText.Text = closestText.Text = "正好十秒！";
        Win(winPanel, after: zoomDuration + holdDuration);
    }

    IEnumerator<Wait> TryAgain()
    {
        Comment(elapsedTime - TARGET_TIME);
        yield return Wait.Seconds(zoomDuration + holdDuration);
        yield return timerText.ScaleTo(1, shrinkDuration).Ease(Ease.Smooth);
        GetReady();
    }

    void Comment(double miss)
    {
        Misses.Add(elapsedTime);
        var distance = Math.Abs(miss);
        missText.Text = $"{(miss < 0 ? "早" : "晚")}了 {distance:0.00} 秒";
        var (_, praise, prize) = Praises.First(item => distance < item.Within);
        praiseText.Text = distance < closest && Misses.Count > 1 ? "最接近的一次！" : praise;
        if (prize != null) Award(prize);
        else Sound.Play(Sounds.Wrong);
        if (distance >= closest) return;
        closest = distance;
        closestText.Text = $"差 {distance:0.00} 秒";
    }

    void Award(Art prize)
    {
        medal.Art = prize;
        medal.Node.Show();
        medal.PunchScale();
        medal.ShowBurst(look: BurstLook.Stars);
        Sound.Play(Sounds.LevelUp);
    }
}
