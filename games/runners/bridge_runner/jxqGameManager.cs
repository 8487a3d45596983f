namespace Whale.Runners.BridgeRunner;

/// <summary>Leads through a run: a tap stops the next sliding plank, and who steps beside the bridge falls.</summary>
public sealed class jxqGameManager : RunManager
{
    public Bridge bridge;
    public jxqPlayerController playerController;
    public Seascape seascape;

    /// <summary>How far beside the line a plank may be stopped and still jump into its place.</summary>
    public float minDeviation = 0.6f;

    protected override float Farewell => 1.1f;

    protected override void OnStart()
    {
        playerController.PlayerDie.Add(GameOver);
        base.OnStart();
    }

    protected override void LayAnew()
    {
        seascape.IsWinter = Random.Chance(0.5f);
        bridge.Lay(seascape.IsWinter);
        playerController.ResetPlayer();
    }

    protected override void Begin() => playerController.isRunning = true;

    protected override void OnUpdate()
    {
        if (GameState != RunState.Playing || !(Input.WasPointerPressed || Input.WasPressed(Key.Space))) return;
        var plane = bridge.NextMovingPlane;
        if (!plane)
        {
            Sound.Play(Sounds.Tick);
            return;
        }
        if (MathF.Abs(plane.Deviation) > minDeviation)
        {
            plane.Stop(isPerfect: false);
            Sound.Play(Sounds.Place);
            return;
        }
        plane.Stop(isPerfect: true);
        bridge.CreateGold(plane);
        ScoreManager.Instance!.AddScore(2);
        Sound.Play(Sounds.Right);
        Burst.At(bridge.Node, plane.Node.Position, BurstLook.Stars, Theme.Yellow, 6);
    }
}
