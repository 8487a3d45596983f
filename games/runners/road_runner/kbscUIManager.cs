namespace Whale.Runners.RoadRunner;

/// <summary>The game's pages, and what is written on them.</summary>
public sealed class kbscUIManager : Component
{
    public kbscPlayerController playerController;
    public Node startPanel, gamePanel, overPanel, characterPage, settingsPage, rewardPage;
    public Node blur;
    public Button playBtn, restartBtn;
    public Button[] dailyRewardBtns = [];

    /// <summary>How fast the car is, and how fast it was at its best.</summary>
    public Label velocityText, velocityNote;

    float maxSpeed;

    static DailyRewardController Reward => DailyRewardController.Instance!;

    protected override void OnStart()
    {
        Every(0.25f, ShowSpeed);
        Every(1, ShowReward, first: 0);
    }

    protected override void OnUpdate() => blur.IsActive = !gamePanel.IsShown;

    public void ShowGameUI(Action back)
    {
        maxSpeed = 0;
        gamePanel.Open(back);
    }

    public void ShowGameOverUI(Action back)
    {
        velocityNote.Text = $"{(int)maxSpeed}";
        overPanel.Open(back);
    }

    public void GrabDailyReward(Action back)
    {
        if (Reward.CanRewardNow) rewardPage.Open(back);
        else Sound.Play(Sounds.Wrong);
    }

    void ShowSpeed()
    {
        if (!playerController.IsDriving) return;
        maxSpeed = MathF.Max(maxSpeed, playerController.currentSpeed);
        velocityText.Text = $"{(int)playerController.currentSpeed}";
    }

    void ShowReward()
    {
        var left = Reward.TimeUntilReward;
        foreach (var button in dailyRewardBtns)
        {
            button.SetText(Reward.CanRewardNow ? "打开礼物" : $"{(int)left.TotalHours:00}:{left.Minutes:00}:{left.Seconds:00}");
            if (Reward.CanRewardNow && button.Node.IsShown) button.Pop(1.06f);
        }
    }
}
