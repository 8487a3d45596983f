namespace Whale.Runners.RoadRunner;

/// <summary>Adds two points per second, and ends the round when the child's car hits another car.</summary>
public sealed class kbscGameManager : Game
{
    /// <summary>Seconds for which the car tumbles before the result appears.</summary>
    const float CrashSeconds = 1.7f;

    /// <summary>Gravity for cars that tumble after a collision, in units per second squared.</summary>
    public Vector3 gravity = new(0, -40, 0);

    public Node overPanel;
    public Road road;
    public kbscPlayerController playerController;
    public kbscCameraController cameraController;

    /// <summary>Marks where the child's car hits another one. The screenshot on the result page is centred there.</summary>
    Node bonnet = null!;

    protected override SoundClip RoundMusic => Tunes.Road;

    static ScoreManager ScoreKeeper => ScoreManager.Instance!;

    protected override void OnCreate()
    {
        World.Physics3D.Gravity = gravity;
        playerController.PlayerDied.Add(EndDrive);
        bonnet = playerController.Node.AddChild("Bonnet");
        bonnet.LocalPosition = new(0, 1, 1);
    }

    void EndDrive() => WinIfRecordElseLose(overPanel, after: CrashSeconds, closeUpOf: bonnet);

    protected override void ResetRound()
    {
        ScoreKeeper.Reset();
        road.Lay();
        playerController.ResetPlayer();
        cameraController.ResetCamera();
    }

    protected override void Begin()
    {
        Sound.Play(Sounds.DriveOff);
        Every(0.5f, () => ScoreKeeper.AddScore(1));
    }

    /// <summary>Handles going back during a drive. Opens the result page, from which going back leads to the first page.</summary>
    protected override void GoBack() => End(overPanel, after: 0);
}
