namespace Whale.Runners.BridgeRunner;

/// <summary>A tap stops the next sliding plank. The run ends when the runner steps off the bridge.</summary>
public sealed class jxqGameManager : Game
{
    /// <summary>A plank snaps into place if it is stopped within this distance of the middle of the bridge.</summary>
    const float minDeviation = 0.3f;

    /// <summary>Until the child has stopped this many sliding planks, the runner waits in front of each one.</summary>
    const int PatientSteps = 3;

    public Node overPanel;
    public Bridge bridge;
    public jxqPlayerController playerController;
    public Seascape seascape;

    int stopped;

    static ScoreManager Score => ScoreManager.Instance!;

    protected override void OnCreate() => playerController.PlayerDie.Add(() => LoseUnlessRecord(overPanel, victim: playerController));

    protected override void ResetRound()
    {
        Score.Reset();
        seascape.IsWinter = Random.Chance(0.5f);
        bridge.Lay(seascape.IsWinter);
        playerController.ResetPlayer();
    }

    protected override void Begin() => (stopped, playerController.isRunning) = (0, true);

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        var plane = bridge.NextMovingPlane;
        if (World.Pointer.WasActionPressed) Stop(plane);
        else ShowGuideHand(plane, isTimeToPress: plane && MathF.Abs(plane.Deviation) < minDeviation);
        playerController.isRunning = stopped >= PatientSteps || !plane || !plane.IsNext(bridge.Runner);
    }

    void Stop(jxqPlaneController? plane)
    {
        if (!plane)
        {
            Sound.Play(Sounds.Tick);
            return;
        }
        stopped++;
        if (MathF.Abs(plane.Deviation) > minDeviation)
        {
            plane.Stop(isPerfect: false);
            Sound.Play(Sounds.Place);
            return;
        }
        plane.Stop(isPerfect: true);
        bridge.CreateGold(plane);
        Score.AddScore(2);
        Sound.Play(Sounds.Right);
        Burst.ShowAt(bridge.Node, plane.Node.Position, BurstLook.Stars, Theme.Yellow, 6);
    }
}
