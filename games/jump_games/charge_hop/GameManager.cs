namespace Whale.Jumps.ChargeHop;

/// <summary>Counts the blocks that the rabbit has reached. A new round begins when the rabbit falls into the sea.</summary>
public sealed class GameManager : Game
{
    /// <summary>Points for each block.</summary>
    const int PLATFORM_ADD_SCORE = 100;

    /// <summary>The child is praised each time after this many blocks.</summary>
    const int BlocksPerMilestone = 10;

    /// <summary>Seconds that the camera takes to move to the next block.</summary>
    const float CameraMoveSeconds = 0.7f;

    public PlatformManager platforms;
    public Player player;
    public Node cameraGroup;
    public Label scoreText;

    /// <summary>Whether the rabbit has reached a new block since the last frame.</summary>
    bool hasArrived;

    public int score { get; private set; }

    protected override void OnCreate()
    {
        player.Landed = OnPlatformEnter;
        player.Fallen = () => End(Play);
    }

    protected override void ResetRound()
    {
        SetScore(0);
        cameraGroup.StopTweens();
        cameraGroup.Position = default;
        platforms.Begin();
        player.ResetPlayer();
    }

    protected override void Begin() => player.Begin();

    protected override void OnUpdate()
    {
        // A frame without this call hides the hand, which then counts the hop as one that the child has done as shown.
        if (!hasArrived) ShowWhenToPress();
        hasArrived = false;
    }

    /// <summary>Lets the guide hand show how long to press.</summary>
    void ShowWhenToPress() => ShowGuideHand(player.jumpButton.Icon(), IsTimeToPress());

    bool IsTimeToPress()
    {
        // After a short tap, the rabbit crouches without a finger on the button, and the next tap lets it hop.
        if (player.IsTapped) return player.IsAimed;
        // Otherwise, the hand holds the button until the hop is long enough.
        return player.IsOnBlock && !player.IsAimed;
    }

    void OnPlatformEnter(Platform platform)
    {
        hasArrived = true;
        cameraGroup.MoveToLocal3D(platform.Position, CameraMoveSeconds).Ease(Ease.InOut);
        SetScore(score + PLATFORM_ADD_SCORE);
        scoreText.PunchScale();
        platforms.SpawnNext();

        var blockCount = score / PLATFORM_ADD_SCORE;
        var isMilestone = blockCount % BlocksPerMilestone == 0;
        if (isMilestone)
        {
            player.ShowFloatingText($"跳过 {blockCount} 块啦！太棒了！");
            Sound.Play(Sounds.LevelUp);
            player.ShowBurst();
        }
        else
        {
            player.ShowFloatingText($"+{PLATFORM_ADD_SCORE}");
            Sound.Play(Sounds.Coin);
        }
    }

    void SetScore(int value)
    {
        score = value;
        scoreText.Text = $"{score}";
    }
}
