namespace Whale.Runners.RoadRunner;

/// <summary>Shows the car's speed and the time until the next gift. Blurs the road while a menu page is open.</summary>
public sealed class kbscUIManager : Component
{
    public kbscPlayerController playerController;
    public kbscGameManager game;
    public Node rewardPage, blur;
    public Button[] dailyRewardBtns = [];

    /// <summary>Shows the current speed of the car.</summary>
    public Label velocityText;

    /// <summary>The highest speed of the last drive.</summary>
    public Label velocityNote;

    float maxSpeed;

    static DailyRewardController Reward => DailyRewardController.Instance!;

    protected override void OnStart()
    {
        Every(0.25f, ShowSpeed);
        Every(1, ShowReward, first: 0);
    }

    protected override void OnUpdate() => blur.IsActive = !game.gamePanel.IsActiveInTree || game.overPanel.IsActiveInTree;

    public void GrabDailyReward()
    {
        if (Reward.CanRewardNow) rewardPage.Open();
        else Sound.Play(Sounds.Wrong);
    }

    void ShowSpeed()
    {
        if (!playerController.IsDriving)
        {
            maxSpeed = 0;
            return;
        }
        maxSpeed = MathF.Max(maxSpeed, playerController.currentSpeed);
        velocityText.Text = $"{(int)playerController.currentSpeed}";
        velocityNote.Text = $"{(int)maxSpeed}";
    }

    void ShowReward()
    {
        var left = Reward.TimeUntilReward;
        foreach (var button in dailyRewardBtns)
        {
            button.SetText(Reward.CanRewardNow ? "GRAB YOUR REWARD!" : $"REWARD IN {(int)left.TotalHours:00}:{left.Minutes:00}:{left.Seconds:00}");
            if (Reward.CanRewardNow && button.Node.IsActiveInTree) button.PunchScale(1.06f);
        }
    }
}
