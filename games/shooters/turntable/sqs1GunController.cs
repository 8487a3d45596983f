namespace Whale.Shooters.Turntable;

/// <summary>
/// The gun. It shoots when the player touches the screen or presses the button. After every sixth shot the gun spins once to reload.
/// The prefixes <c>sqs1</c> and <c>sqs</c> only mark the names of this game.
/// </summary>
public sealed class sqs1GunController : Component
{
    /// <summary>Number of shots until the gun reloads.</summary>
    const int sqsFiresPerRotation = 6;

    /// <summary>Rotation speed while the gun reloads, in degrees per second.</summary>
    public float sqsRotationSpeed = 180;

    public Template sqsBullet;
    public Node sqsFirePoint;

    /// <summary>The visible part of the gun. It recoils with each shot.</summary>
    public Node sqsLook;

    public Button sqsFireButton;

    /// <summary>Number of shots since the gun was last reloaded.</summary>
    int sqsFireCount;

    bool sqsIsEnabled;
    bool sqsIsReloading;

    protected override void OnStart() => sqsFireButton.OnPress(sqsFire);

    public void sqsSetEnabled(bool isEnabled)
    {
        sqsIsEnabled = isEnabled;
        sqsFireButton.IsInteractable = isEnabled;
        if (!isEnabled) return;
        // The gun may still be reloading from the previous round.
        this.StopTweens();
        Node.LocalAngle = 0;
        sqsFinishReloading();
    }

    protected override void OnUpdate()
    {
        if (World.Pointer.WasTapped) sqsFire();
    }

    void sqsFire()
    {
        if (!sqsIsEnabled || sqsIsReloading) return;
        var game = World.Find<sqs1GameManager>();
        if (!game || !game.sqsCanFire) return;
        game.sqsOnBulletFired();
        sqsBullet.Instantiate(World.SceneRoot, sqsFirePoint.Position);
        Sound.Play(Sounds.Shot);
        sqsLook.LocalPosition2D = new(0.25f, 0);
        sqsLook.MoveToLocal(Vector2.Zero, 0.15f);
        sqsFireCount++;
        if (sqsFireCount == sqsFiresPerRotation) sqsReloadRotation();
    }

    void sqsReloadRotation()
    {
        sqsIsReloading = true;
        Sound.Play(Sounds.Turn);
        Node.TurnBy(360, 360 / sqsRotationSpeed).Ease(Ease.Linear).Then(sqsFinishReloading);
    }

    void sqsFinishReloading()
    {
        sqsIsReloading = false;
        sqsFireCount = 0;
    }
}
