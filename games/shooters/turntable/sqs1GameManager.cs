namespace Whale.Shooters.Turntable;

/// <summary>
/// Runs the levels. Each level has one more balloon and, at first, a faster wheel. In the code, the balloons are called targets, and the
/// gun's balls bullets. The prefixes <c>sqs1</c> and <c>sqs</c> only mark the names of this game.
/// </summary>
public sealed class sqs1GameManager : Game
{
    /// <summary>Seconds for which the last ball can still hit a balloon before the round ends.</summary>
    const float LastBallSeconds = 0.5f;

    /// <summary>
    /// Highest speed of the wheel, in degrees per second. Each balloon is then in front of the gun for only an eighth of a second.
    /// </summary>
    const float sqsMaxSpeed = 108;

    /// <summary>Number of balls in a level. Levels with more balloons than this have a ball for each balloon.</summary>
    public int sqsBulletsPerLevel = 10;

    /// <summary>Number of balloons in the first level, at least 1.</summary>
    public int sqsInitialTargetCount = 1;

    /// <summary>Each level has this many more balloons than the previous one.</summary>
    public int sqsTargetIncreasePerLevel = 1;

    /// <summary>Speed of the wheel in the first level, in degrees per second, up to <see cref="sqsMaxSpeed"/>.</summary>
    public float sqsInitialSpeed = 30;

    /// <summary>In each level, the wheel is faster than in the previous one by this factor.</summary>
    public float sqsSpeedMultiplierPerLevel = 1.2f;

    public Node sqsWinPanel, sqsFailPanel;
    public Label sqsLevelText, sqsBulletCountText;
    public sqs1TurntableController sqsTurntable;
    public sqs1GunController sqsGun;

    int sqsCurrentLevel = 1;
    int sqsRemainingBullets;
    int sqsRemainingTargets;

    public bool sqsCanFire => IsPlaying && sqsRemainingBullets > 0;

    public void sqsStartAtFirstLevel()
    {
        sqsCurrentLevel = 1;
        Play();
    }

    protected override void ResetRound()
    {
        sqsGun.sqsSetEnabled(false);
        sqsTurntable.sqsStopLevel();
    }

    protected override void Begin()
    {
        var level = sqsCurrentLevel;
        sqsRemainingTargets = sqsInitialTargetCount + sqsTargetIncreasePerLevel * (level - 1);
        sqsRemainingBullets = Math.Max(sqsBulletsPerLevel, sqsRemainingTargets);
        sqsLevelText.Text = $"第{level}关";
        sqsShowBullets();
        var speed = sqsInitialSpeed * MathF.Pow(sqsSpeedMultiplierPerLevel, level - 1);
        sqsTurntable.sqsStartLevel(sqsRemainingTargets, MathF.Min(speed, sqsMaxSpeed));
        sqsGun.sqsSetEnabled(true);
    }

    void sqsShowBullets() => sqsBulletCountText.Text = $"剩余子弹：{sqsRemainingBullets}";

    public void sqsOnBulletFired()
    {
        sqsRemainingBullets--;
        sqsShowBullets();
        if (sqsRemainingBullets == 0) After(LastBallSeconds, sqsCheckGameOver);
    }

    /// <summary>Ends the round, unless the last shot has already won the level.</summary>
    void sqsCheckGameOver()
    {
        if (!IsPlaying) return;
        Lose(sqsFailPanel);
        sqsGun.sqsSetEnabled(false);
    }

    public void sqsOnTargetHit()
    {
        sqsRemainingTargets--;
        if (sqsRemainingTargets > 0 || !IsPlaying) return;
        Win(sqsWinPanel);
        sqsCurrentLevel++;
        sqsGun.sqsSetEnabled(false);
    }
}
