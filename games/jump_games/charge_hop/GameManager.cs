namespace Whale.Jumps.ChargeHop;

/// <summary>Counts the blocks that the rabbit has reached. A new round begins when the rabbit falls into the sea.</summary>
public sealed class GameManager : Game
{
    const int PLATFORM_ADD_SCORE = 100;

    /// <summary>Number of blocks after which the child is praised again.</summary>
    const int Milestone = 10;

    /// <summary>Seconds that the camera takes to move to the next block.</summary>
    const float GlideSeconds = 0.7f;

    public PlatformManager platforms;
    public Player player;
    public Node cameraGroup;
    public Label scoreText;

    /// <summary>Whether the rabbit has reached a new block since the last frame.</summary>
    bool hasArrived;

    public int score { get; private set; }

    protected override void OnCreate() => (player.Landed, player.Fallen) = (OnPlatformEnter, () => End(Play));

    protected override void ResetRound()
    {
        SetScore(0);
        cameraGroup.StopTweens();
        cameraGroup.Position = default;
        platforms.Begin();
        player.ResetPlayer();
    }

    protected override void Begin() => player.Begin();

    /// <summary>Lets the guide hand show how long to press.</summary>
    protected override void OnUpdate()
    {
        ShowGuideHand(hasArrived ? null : player.jumpButton.Icon(), isTimeToPress: player.IsTapped ? player.IsAimed : player.IsOnBlock && !player.IsAimed);
        hasArrived = false;
    }

    void OnPlatformEnter(Platform platform)
    {
        hasArrived = true;
        cameraGroup.MoveToLocal3D(platform.Position, GlideSeconds).Ease(Ease.InOut);
        SetScore(score + PLATFORM_ADD_SCORE);
        scoreText.PunchScale();
        platforms.SpawnNext();
        var isMilestone = score % (PLATFORM_ADD_SCORE * Milestone) == 0;
        player.ShowFloatingText(isMilestone ? $"跳过 {score / PLATFORM_ADD_SCORE} 块啦！太棒了！" : $"+{PLATFORM_ADD_SCORE}");
        Sound.Play(isMilestone ? Sounds.LevelUp : Sounds.Coin);
        if (isMilestone) player.ShowBurst();
    }

    void SetScore(int value) => scoreText.Text = $"{score = value}";
}
