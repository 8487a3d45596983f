namespace Whale.Shooters.CannonMonsters;

/// <summary>A cannon that swings by itself and shoots sweets.</summary>
public sealed class FbdCannonController : Component
{
    /// <summary>Largest aiming error at which a sweet still hits a monster, in degrees.</summary>
    const float AimTolerance = 5;

    /// <summary>After a miss, the cannon can shoot again after this time, so that it pays to aim.</summary>
    const float SecondsAfterMiss = 1.5f;

    /// <summary>After a miss, the next sweet rolls this far to the cannon.</summary>
    const float RollingDistance = 3.75f;

    // The cannon swings between these angles, in degrees from the vertical. Positive angles are to the left.
    public float minRotationAngle = -45;
    public float maxRotationAngle = 45;

    /// <summary>Degrees per second.</summary>
    public float rotationSpeed = 30;

    /// <summary>Units per second.</summary>
    public float bulletSpeed = 10;

    /// <summary>Seconds, not a rate: when a monster has eaten a sweet, the cannon can shoot again after this time.</summary>
    public float fireRate = 0.5f;

    /// <summary>The visible part of the cannon. It recoils with each shot.</summary>
    public Node barrel;

    /// <summary>The point from which sweets are fired. A sweet is visible there while the cannon is ready to shoot.</summary>
    public Node firePoint;

    public Button fireButton;

    /// <summary>Angle from the vertical, in degrees. Positive angles are to the left.</summary>
    float angle;

    /// <summary>1 while the cannon swings to the left, -1 while it swings to the right.</summary>
    int currentDirection = 1;

    /// <summary>Direction in which the cannon points, in degrees counter-clockwise from the right.</summary>
    float FiringAngle => 90 + angle;

    protected override void OnStart() => fireButton.OnPress(FireBullet);

    protected override void OnUpdate()
    {
        Swing();
        // If the child touches a monster instead of the button, the button pulses to show where to press.
        if (World.Pointer.WasPressedInWorld) fireButton.PunchScale();
    }

    void Swing()
    {
        angle += currentDirection * rotationSpeed * Time.Delta;
        if (angle >= maxRotationAngle) currentDirection = -1;
        else if (angle <= minRotationAngle) currentDirection = 1;
        angle = Math.Clamp(angle, minRotationAngle, maxRotationAngle);
        Node.LocalAngle = angle;
    }

    public bool PointsAt(Vector2 position)
    {
        var angleToPosition = Angles.FromDirection(position - Node.Position2D);
        return MathF.Abs(FiringAngle - angleToPosition) < AimTolerance;
    }

    void FireBullet()
    {
        fireButton.IsInteractable = false;
        firePoint.Hide();
        FbdBulletController.Fire(firePoint, Angles.Direction(FiringAngle) * bulletSpeed);
        Sound.Play(Sounds.Shot);
        barrel.LocalPosition2D = new(0, -0.35f);
        barrel.MoveToLocal(default, 0.2f);
    }

    public void OnSweetEaten() => After(fireRate, LoadSweet);

    public void OnSweetMissed()
    {
        After(SecondsAfterMiss, LoadSweet);
        fireButton.CoolDown(SecondsAfterMiss);
        RollIn();
    }

    /// <summary>Lets the next sweet roll to the cannon, so that the child sees why the cannon can't shoot yet.</summary>
    void RollIn()
    {
        var goal = Node.Position2D - new Vector2(0, 0.5f);
        var startX = goal.X - RollingDistance;
        var sweet = World.SceneRoot.AddChild("Next sweet").At(startX, goal.Y).AddPicture(Art.Emoji("candy"), 0.8f);
        sweet.TurnBy(-540, SecondsAfterMiss).Ease(Ease.Linear);
        sweet.MoveToLocal(goal, SecondsAfterMiss).Ease(Ease.Linear).Then(sweet.Node.Destroy);
    }

    void LoadSweet()
    {
        fireButton.IsInteractable = true;
        firePoint.Show();
        firePoint.UniformScale = 0;
        firePoint.ScaleTo(1, 0.2f).Ease(Ease.OutBack);
    }
}
