namespace Whale.TapGames.StopWatch;

/// <summary>
/// A stopwatch that the child tries to stop at exactly ten seconds. They have as many tries as they like. The name of the class means
/// "ten-second challenge".
/// </summary>
public sealed class ShiMiaoTiaoZhan : Game
{
    /// <summary>Time at which the child has to stop the stopwatch, in seconds.</summary>
    const float TARGET_TIME = 10;

    /// <summary>A time that misses the target by less than this is shown as 10.0000, because the stopwatch has four decimals.</summary>
    const float TOLERANCE = 0.00005f;

    /// <summary>The guide hand appears this many seconds before the target time.</summary>
    const float GuideSeconds = 1.5f;

    /// <summary>The guide hand presses this many seconds before the target time, because a child who copies it reacts late.</summary>
    const float ReactionSeconds = 0.3f;

    /// <summary>Number of tries with the guide hand. After these tries, the child has to find the right moment alone.</summary>
    const int GuidedTries = 3;

    static readonly Art Gold = Art.Emoji("1st-place-medal");
    static readonly Art Silver = Art.Emoji("2nd-place-medal");
    static readonly Art Bronze = Art.Emoji("3rd-place-medal");

    /// <summary>Praise and medal for a try that misses the target time by less than <c>MaxMiss</c> seconds.</summary>
    static readonly (double MaxMiss, string Praise, Art? Medal)[] Praises =
    [
        (0.04, "哇，只差一点点！", Gold),
        (0.15, "真可惜，就差一点！", Gold),
        (0.5, "很接近了！", Silver),
        (1.5, "不错，再来！", Bronze),
        (double.MaxValue, "再试一次！", null),
    ];

    /// <summary>After each try, the digits on the stopwatch grow to this scale for a moment.</summary>
    public float zoomScale = 1.6f;

    /// <summary>Seconds that the digits take to grow.</summary>
    public float zoomDuration = 0.25f;

    /// <summary>Seconds for which the digits stay large.</summary>
    public float holdDuration = 1.2f;

    /// <summary>Seconds that the digits take to shrink to their normal size.</summary>
    public float shrinkDuration = 0.2f;

    public Node winPanel;
    public Label timerText, praiseText, missText, closestText;
    public Picture medal;
    public Button startTimerBtn, stopTimerBtn;

    SoundSource tickAudioSource = null!;

    /// <summary>Seconds by which the best try so far has missed the target time.</summary>
    double smallestMiss = double.MaxValue;

    public bool isTiming { get; private set; }

    /// <summary>Time on the stopwatch in seconds. A float isn't precise enough, because the rounding errors of 600 frames add up.</summary>
    public double elapsedTime { get; private set; }

    /// <summary>Seconds that the stopwatch showed at the end of each failed try.</summary>
    public List<double> FailedTimes { get; } = [];

    protected override void OnCreate() => tickAudioSource = Node.Add(new SoundSource { Clip = Sounds.Clock, Loops = true });

    protected override void ResetRound()
    {
        medal.Node.Hide();
        GetReady();
    }

    /// <summary>Does nothing, because each try begins with the start button.</summary>
    protected override void Begin() { }

    /// <summary>Resets the stopwatch for the next try.</summary>
    void GetReady()
    {
        isTiming = false;
        tickAudioSource.Stop();
        timerText.StopTweens();
        timerText.Node.UniformScale = 1;
        SetTime(0);
        EnableOnly(startTimerBtn);
    }

    void SetTime(double seconds)
    {
        elapsedTime = seconds;
        timerText.Text = $"{elapsedTime:00.0000}";
    }

    /// <summary>Enables the start button or the stop button, and disables the other one. Null disables both.</summary>
    void EnableOnly(Button? button)
    {
        startTimerBtn.IsInteractable = startTimerBtn == button;
        stopTimerBtn.IsInteractable = stopTimerBtn == button;
    }

    protected override void OnUpdate()
    {
        if (isTiming) Advance();
        if (startTimerBtn.IsInteractable) ShowGuideHand(startTimerBtn);
        else if (isTiming && FailedTimes.Count < GuidedTries) GuideToStop();
    }

    void Advance()
    {
        var newTime = elapsedTime + Time.Delta;
        // On most displays, no frame begins at exactly ten seconds. So the nearest frame shows them.
        var isNearestToTarget = elapsedTime < TARGET_TIME && newTime >= TARGET_TIME - Time.Delta / 2;
        SetTime(isNearestToTarget ? TARGET_TIME : newTime);
    }

    /// <summary>Shows the guide hand at the stop button shortly before the target time.</summary>
    void GuideToStop()
    {
        if (elapsedTime <= TARGET_TIME - GuideSeconds) return;
        var isTimeToPress = elapsedTime >= TARGET_TIME - ReactionSeconds;
        ShowGuideHand(stopTimerBtn, isTimeToPress ? HandGesture.Hold : HandGesture.Wait);
    }

    public void OnClickStartTimer()
    {
        praiseText.Text = "";
        missText.Text = "";
        medal.Node.Hide();
        isTiming = true;
        tickAudioSource.Play();
        EnableOnly(stopTimerBtn);
    }

    public void OnClickStopTimer()
    {
        if (!isTiming) return;
        isTiming = false;
        tickAudioSource.Stop();
        EnableOnly(null);
        timerText.ScaleTo(zoomScale, zoomDuration).Ease(Ease.Smooth);
        if (IsOnTarget(elapsedTime)) WinRound();
        else Run(TryAgain());
    }

    /// <summary>Returns whether the stopwatch shows the target time. Only the visible digits count, not the exact time.</summary>
    static bool IsOnTarget(double seconds) => Math.Abs(seconds - TARGET_TIME) < TOLERANCE;

    void WinRound()
    {
        smallestMiss = 0;
        praiseText.Text = "正好十秒！";
        closestText.Text = "正好十秒！";
        Win(winPanel, after: zoomDuration + holdDuration);
    }

    IEnumerator<Wait> TryAgain()
    {
        ShowMiss(elapsedTime - TARGET_TIME);
        yield return Wait.Seconds(zoomDuration + holdDuration);
        yield return timerText.ScaleTo(1, shrinkDuration).Ease(Ease.Smooth);
        GetReady();
    }

    /// <summary>Shows how close the child came to the target time, and praises them.</summary>
    /// <param name="offset">Seconds after the target time. It is negative if the child was early.</param>
    void ShowMiss(double offset)
    {
        FailedTimes.Add(elapsedTime);
        var miss = Math.Abs(offset);
        var earlyOrLate = offset < 0 ? "早" : "晚";
        missText.Text = $"{earlyOrLate}了 {miss:0.00} 秒";

        var isClosest = miss < smallestMiss;
        var isFirstTry = FailedTimes.Count == 1;
        var (_, praise, prize) = Praises.First(item => miss < item.MaxMiss);
        praiseText.Text = isClosest && !isFirstTry ? "最接近的一次！" : praise;
        if (prize != null) Award(prize);
        else Sound.Play(Sounds.Wrong);

        if (!isClosest) return;
        smallestMiss = miss;
        closestText.Text = $"差 {miss:0.00} 秒";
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
