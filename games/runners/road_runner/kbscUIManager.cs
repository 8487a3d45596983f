namespace Whale.Runners.RoadRunner;

/// <summary>Shows the car's speed and the time until the next gift. Blurs the road while a menu page is open.</summary>
public sealed class kbscUIManager : Component
{
    /// <summary>Text of the gift buttons when a gift is ready. All texts of these buttons are meant to be in English.</summary>
    public const string RewardReadyText = "GRAB YOUR REWARD!";

    public kbscPlayerController playerController;
    public kbscGameManager game;
    public Node rewardPage;
    public Node blur;
    public Button[] dailyRewardBtns = [];

    /// <summary>Shows the current speed of the car.</summary>
    public Label velocityText;

    /// <summary>Shows the highest speed of the drive on the result page.</summary>
    public Label velocityNote;

    /// <summary>The highest speed of the current drive.</summary>
    float maxSpeed;

    static DailyRewardController Reward => DailyRewardController.Instance!;

    protected override void OnStart()
    {
        Every(0.25f, ShowSpeed);
        Every(1, ShowReward, firstDelay: 0);
    }

    protected override void OnUpdate()
    {
        var isMenuOpen = !game.gamePanel.IsOpen();
        blur.IsActive = isMenuOpen;
    }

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

    /// <summary>Shows the time until the next gift. If the gift is ready, the buttons pulse.</summary>
    void ShowReward()
    {
        var time = Reward.TimeUntilReward;
        var isReady = Reward.CanRewardNow;
        var text = isReady ? RewardReadyText : $"REWARD IN {(int)time.TotalHours:00}:{time.Minutes:00}:{time.Seconds:00}";
        foreach (var button in dailyRewardBtns)
        {
            button.Node.IsActive = !Reward.disable;
            button.SetText(text);
            if (isReady && button.Node.IsActiveInTree) button.PunchScale(1.06f);
        }
    }
}
