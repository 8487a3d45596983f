namespace Whale.Shooters.Turntable;

/// <summary>
/// The gun. It shoots when the player touches the screen or presses the button. After every sixth shot the gun spins once to reload.
/// </summary>
public sealed class sqs1GunController : Component
{
    const int sqsFiresPerRotation = 6;

    /// <summary>Rotation speed while the gun reloads, in degrees per second.</summary>
    const float sqsRotationSpeed = 180;

    public Template sqsBullet;
    public Node sqsFirePoint;

    /// <summary>The visible part of the gun. It recoils with each shot.</summary>
    public Node sqsLook;

    public Button sqsFireButton;

    int sqsFireCount;
    bool sqsIsEnabled;
    bool sqsIsReloading;

    protected override void OnStart() => sqsFireButton.OnPress(sqsFire);

    public void sqsSetEnabled(bool isEnabled)
    {
        sqsIsEnabled = isEnabled;
        sqsFireButton.IsInteractable = isEnabled;
        if (!isEnabled) return;
        (sqsFireCount, sqsIsReloading) = (0, false);
        this.StopTweens();
        Node.LocalAngle = 0;
    }

    protected override void OnUpdate()
    {
        if (World.Pointer.WasPressedInWorld) sqsFire();
    }

    void sqsFire()
    {
        if (!sqsIsEnabled || sqsIsReloading || World.Find<sqs1GameManager>() is not { sqsCanFire: true } game) return;
        game.sqsOnBulletFired();
        sqsBullet.Instantiate(World.SceneRoot, sqsFirePoint.Position);
        Sound.Play(Sounds.Shot);
        sqsLook.LocalPosition2D = new(0.25f, 0);
        sqsLook.MoveToLocal(Vector2.Zero, 0.15f);
        if (++sqsFireCount == sqsFiresPerRotation) sqsReloadRotation();
    }

    void sqsReloadRotation()
    {
        sqsIsReloading = true;
        Sound.Play(Sounds.Turn);
        Node.TurnBy(360, 360 / sqsRotationSpeed).Ease(Ease.Linear).Then(() => (sqsFireCount, sqsIsReloading) = (0, false));
    }
}
