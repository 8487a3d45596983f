namespace Whale.Dichoptic.FlagSearch;

/// <summary>Shows one wall of flags after another until the child leaves.</summary>
public sealed class FtfGameManager : Game
{
    const int totalFlags = 50;
    const int targetFlagsCount = 8;

    /// <summary>Time limit for one wall of flags, in seconds.</summary>
    const float gameTime = 90;

    const float resultShowTime = 1;

    /// <summary>Seconds until the result appears after the child has found all flags.</summary>
    const float VanishTime = 0.4f;

    /// <summary>When the time is up, the missed flags are shown for this many seconds before the result appears.</summary>
    const float LookBack = 1.2f;

    public FtfFlagGenerator flagGenerator;
    public Node victoryImage, defeatImage;
    public RoundTimer clock;
    public Label remainingFlagsText;
    public FlagPicture targetFlagImage;

    /// <summary>Taps are ignored for this many seconds after a wrong flag, so that tapping every flag doesn't pay.</summary>
    const float PenaltyTime = 0.5f;

    int foundFlags;

    /// <summary>The flag that the guide hand points at if the child finds none.</summary>
    FtfFlag? example;

    protected override void ResetRound()
    {
        flagGenerator.ClearFlags();
        victoryImage.Hide();
        defeatImage.Hide();
    }

    protected override void Begin()
    {
        foundFlags = 0;
        targetFlagImage.Flag = flagGenerator.GenerateFlags(totalFlags, targetFlagsCount, this);
        targetFlagImage.PunchScale();
        example = flagGenerator.Flags.First(flag => flag.isTargetFlag);
        ShowRemaining();
        clock.Begin(gameTime, Lose);
    }

    protected override void OnUpdate() => ShowGuideHand(example && !example.hasBeenClicked ? example : null, idleSeconds: 10);

    void ShowRemaining() => remainingFlagsText.Text = $"剩余数量: {targetFlagsCount - foundFlags}";

    public void OnFlagClicked(FtfFlag flag)
    {
        if (!IsPlaying || IsCoolingDown) return;
        if (!flag.isTargetFlag)
        {
            flag.MarkWrong();
            CoolDown(PenaltyTime, flagGenerator.flagsContainer);
            return;
        }
        foundFlags++;
        flag.Leave();
        ShowRemaining();
        if (foundFlags == targetFlagsCount) Win(() => Show(victoryImage), VanishTime);
    }

    void Lose()
    {
        foreach (var flag in flagGenerator.Flags.Where(flag => flag.isTargetFlag && !flag.hasBeenClicked)) flag.GrowTo(1.2f);
        Sound.Play(Sounds.Lose);
        End(() => Show(defeatImage), LookBack);
    }

    void Show(Node result)
    {
        flagGenerator.ClearFlags();
        result.Show();
        result.UniformScale = 0;
        result.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        After(resultShowTime, Play);
    }
}
