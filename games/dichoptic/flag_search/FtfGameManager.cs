namespace Whale.Dichoptic.FlagSearch;

/// <summary>Shows one wall of flags after another until the child leaves.</summary>
public sealed class FtfGameManager : Game
{
    /// <summary>Seconds until the result appears after the child has found all flags.</summary>
    const float WinDelay = 0.4f;

    /// <summary>When the time is up, the missed flags are shown for this many seconds before the result appears.</summary>
    const float LossDelay = 1.2f;

    /// <summary>Number of all flags on the wall.</summary>
    public int totalFlags = 50;

    /// <summary>Number of flags that the child has to find. If there are few flags, it is at most half of them.</summary>
    public int targetFlagsCount = 8;

    /// <summary>Time limit for one wall of flags, in seconds.</summary>
    public float gameTime = 90;

    /// <summary>Seconds for which the result is shown before the next round begins.</summary>
    public float resultShowTime = 1;

    public FtfFlagGenerator flagGenerator;
    public Node victoryImage, defeatImage;
    public RoundClock clock;
    public Label remainingFlagsText;

    /// <summary>The picture at the top of the screen, which shows the flag that the child has to find.</summary>
    public FlagPicture targetFlagImage;

    /// <summary>Number of flags that the child still has to find.</summary>
    int remainingFlags;

    /// <summary>
    /// The flag that the guide hand points at if the child finds none. Once the child has found this flag, the hand no longer appears in
    /// the round.
    /// </summary>
    FtfFlag? guidedFlag;

    protected override void ResetRound()
    {
        flagGenerator.ClearFlags();
        victoryImage.Hide();
        defeatImage.Hide();
    }

    protected override void Begin()
    {
        remainingFlags = Math.Min(targetFlagsCount, totalFlags / 2);
        var wantedFlag = flagGenerator.GenerateFlags(totalFlags, remainingFlags, this);
        targetFlagImage.Flag = wantedFlag;
        targetFlagImage.PunchScale();
        guidedFlag = flagGenerator.Flags.First(flag => flag.isTargetFlag);
        ShowRemaining();
        clock.Begin(gameTime, Lose);
    }

    protected override void OnUpdate()
    {
        if (guidedFlag && !guidedFlag.hasBeenClicked) ShowGuideHand(guidedFlag, idleSeconds: 10);
    }

    public void OnFlagClicked(FtfFlag flag)
    {
        if (!IsPlaying) return;
        if (!flag.isTargetFlag)
        {
            flag.MarkWrong();
            return;
        }

        remainingFlags--;
        flag.Vanish();
        ShowRemaining();
        if (remainingFlags == 0) Win(() => ShowResultAndContinue(victoryImage), WinDelay);
    }

    void ShowRemaining() => remainingFlagsText.Text = $"剩余数量: {remainingFlags}";

    void Lose()
    {
        var missedFlags = flagGenerator.Flags.Where(flag => flag.isTargetFlag && !flag.hasBeenClicked);
        foreach (var flag in missedFlags) flag.GrowTo(1.2f);
        Sound.Play(Sounds.Lose);
        End(() => ShowResultAndContinue(defeatImage), LossDelay);
    }

    /// <summary>Shows the result of the round, and then begins the next one.</summary>
    void ShowResultAndContinue(Node image)
    {
        flagGenerator.ClearFlags();
        image.Show();
        image.UniformScale = 0;
        image.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        After(resultShowTime, Play);
    }
}
