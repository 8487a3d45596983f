namespace Whale.Shooters.Turntable;

/// <summary>Shoots wherever the screen is touched, and by its button. After every sixth shot it spins round to load.</summary>
public sealed class sqs1GunController : Component
{
    const int sqsFiresPerRotation = 6;

    /// <summary>Degrees a second while it loads.</summary>
    const float sqsRotationSpeed = 180;

    public Template sqsBullet;
    public Node sqsFirePoint;

    /// <summary>What is seen of the gun. It kicks back at each shot.</summary>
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
        Node.Angle = 0;
    }

    protected override void OnUpdate()
    {
        if (World.Pointer.HasTouched) sqsFire();
    }

    void sqsFire()
    {
        if (!sqsIsEnabled || sqsIsReloading || World.Find<sqs1GameManager>() is not { sqsCanFire: true } game) return;
        game.sqsOnBulletFired();
        sqsBullet.Instantiate(World.SceneRoot, sqsFirePoint.Position);
        Sound.Play(Sounds.Shot);
        sqsLook.LocalPosition2D = new(0.25f, 0);
        sqsLook.MoveTo(Vector2.Zero, 0.15f);
        if (++sqsFireCount == sqsFiresPerRotation) sqsReloadRotation();
    }

    void sqsReloadRotation()
    {
        sqsIsReloading = true;
        Sound.Play(Sounds.Turn);
        Node.TurnBy(360, 360 / sqsRotationSpeed).Ease(Ease.Linear).Then(() => (sqsFireCount, sqsIsReloading) = (0, false));
    }
}
