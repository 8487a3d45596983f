namespace Whale.Jumps.ChargeHop;

/// <summary>Counts the blocks that the rabbit has reached. A new round begins when the rabbit falls into the sea.</summary>
public sealed class GameManager : Game
{
    /// <summary>Points for each block.</summary>
    const int PLATFORM_ADD_SCORE = 100;

    /// <summary>The child is praised whenever the number of blocks is a multiple of this.</summary>
    const int BlocksPerMilestone = 10;

    /// <summary>Seconds that the camera takes to move to the next block.</summary>
    public float cameraMoveSeconds = 0.7f;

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
        player.Fallen = () => End(next: Play);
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
        // The guide hand disappears for one frame after each new block. Only then does it count that the child has followed it.
        if (!hasArrived) ShowWhenToPress();
        hasArrived = false;
    }

    /// <summary>Lets the guide hand show how long to press.</summary>
    void ShowWhenToPress()
    {
        var gesture = IsTimeToPress() ? HandGesture.Hold : HandGesture.Wait;
        ShowGuideHand(player.jumpButton.Icon(), gesture);
    }

    /// <summary>Whether the guide hand presses the button. The child can either hold the button or tap it twice.</summary>
    bool IsTimeToPress()
    {
        var isHopLongEnough = player.IsAimed;
        var isTimeForSecondTap = player.IsTapped && isHopLongEnough;
        var isTimeToHold = !player.IsTapped && player.IsOnBlock && !isHopLongEnough;
        return isTimeForSecondTap || isTimeToHold;
    }

    void OnPlatformEnter(Platform platform)
    {
        hasArrived = true;
        cameraGroup.MoveToLocal3D(platform.Position, cameraMoveSeconds).Ease(Ease.InOut);
        SetScore(score + PLATFORM_ADD_SCORE);
        scoreText.PunchScale();
        platforms.SpawnNext();

        var blockCount = score / PLATFORM_ADD_SCORE;
        // The rabbit drops onto the first block by itself. Praise would look like a reward for the fall before.
        if (blockCount == 1) return;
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
