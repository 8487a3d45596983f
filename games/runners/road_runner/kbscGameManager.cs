namespace Whale.Runners.RoadRunner;

/// <summary>Leads through a drive. It ends when the child's car meets another one.</summary>
public sealed class kbscGameManager : RunManager
{
    public Road road;
    public kbscPlayerController playerController;
    public kbscCameraController cameraController;

    protected override float Farewell => 1.7f;

    protected override void OnStart()
    {
        World.Physics3D.Gravity = new(0, -40, 0);
        playerController.PlayerDied.Add(GameOver);
        base.OnStart();
    }

    protected override void LayAnew()
    {
        road.Lay();
        playerController.ResetPlayer();
        cameraController.ResetCamera();
    }

    protected override void Begin()
    {
        Sound.Play(Sounds.DriveOff);
        Every(0.5f, CountScore, first: 0.5f);
    }

    void CountScore() => ScoreManager.Instance!.AddScore(1);
}
