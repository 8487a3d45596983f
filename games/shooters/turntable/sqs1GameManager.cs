namespace Whale.Shooters.Turntable;

/// <summary>Leads through the levels: each has one target more on a faster wheel.</summary>
public sealed class sqs1GameManager : Component
{
    /// <summary>Seconds in which the last bullet can still win.</summary>
    const float LastChance = 0.5f;

    /// <summary>Seconds in which the last balloon, or those that are left, are seen before the panel covers them.</summary>
    const float Farewell = 1.2f;

    public Node? sqsStartPanel, sqsGamePanel, sqsWinPanel, sqsFailPanel;
    public Button? sqsStartButton, sqsNextLevelButton, sqsRestartButton;
    public Label? sqsLevelText, sqsBulletCountText;
    public required sqs1TurntableController sqsTurntable;
    public required sqs1GunController sqsGun;

    public int sqsBulletsPerLevel = 10;
    public int sqsInitialTargetCount = 1;
    public int sqsTargetIncreasePerLevel = 1;

    /// <summary>Degrees a second at which the wheel turns at first.</summary>
    public float sqsInitialSpeed = 30;

    public float sqsSpeedMultiplierPerLevel = 1.2f;

    int sqsCurrentLevel = 1;
    int sqsRemainingBullets;
    int sqsRemainingTargets;
    bool sqsIsGameRunning;

    public bool sqsCanFire => sqsIsGameRunning && sqsRemainingBullets > 0;

    protected override void OnStart()
    {
        sqsStartButton.OnClick(() => sqsStartLevel(1));
        sqsNextLevelButton.OnClick(() => sqsStartLevel(sqsCurrentLevel + 1));
        sqsRestartButton.OnClick(() => sqsStartLevel(1));
        sqsGun.sqsSetEnabled(false);
    }

    void sqsStartLevel(int level)
    {
        (sqsCurrentLevel, sqsIsGameRunning) = (level, true);
        sqsRemainingTargets = sqsInitialTargetCount + sqsTargetIncreasePerLevel * (level - 1);
        sqsRemainingBullets = Math.Max(sqsBulletsPerLevel, sqsRemainingTargets);
        sqsLevelText.SetText($"第{level}关");
        sqsShowBullets();
        sqsTurntable.sqsStartLevel(sqsRemainingTargets, sqsInitialSpeed * MathF.Pow(sqsSpeedMultiplierPerLevel, level - 1));
        sqsGun.sqsSetEnabled(true);
        sqsGamePanel.Open();
    }

    public void sqsOnBulletFired()
    {
        sqsRemainingBullets--;
        sqsShowBullets();
        if (sqsRemainingBullets == 0) After(LastChance, sqsCheckGameOver);
    }

    /// <summary>Meanwhile the level may have been won, and the next one begun.</summary>
    void sqsCheckGameOver()
    {
        if (sqsIsGameRunning && sqsRemainingBullets == 0) sqsEndLevel(sqsFailPanel, Sounds.Lose);
    }

    public void sqsOnTargetHit()
    {
        if (!sqsIsGameRunning || --sqsRemainingTargets > 0) return;
        sqsEndLevel(sqsWinPanel, Sounds.Win);
        Celebrate();
    }

    void sqsEndLevel(Node? panel, SoundClip sound)
    {
        sqsIsGameRunning = false;
        sqsGun.sqsSetEnabled(false);
        Sound.Play(sound);
        After(Farewell, () =>
        {
            sqsTurntable.sqsStopLevel();
            panel.Open();
        });
    }

    void sqsShowBullets() => sqsBulletCountText.SetText($"剩余子弹：{sqsRemainingBullets}");
}
