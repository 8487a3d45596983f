namespace Whale.Shooters.PlanetDefence;

/// <summary>The rocket, which circles the planet and shoots outwards. The player steers with the buttons, or taps a target.</summary>
public sealed class bwxxRocket : Component
{
    /// <summary>Angle by which the rocket leans in the direction of its flight, in degrees.</summary>
    const float LeanAngle = 30;

    /// <summary>Largest aiming error at which the rocket shoots at the touched object, in degrees.</summary>
    const float AimTolerance = 1;

    const float SpeedFireSeconds = 5;

    /// <summary>Sideways speed of the two outer bullets when the rocket shoots three bullets, in units per second.</summary>
    const float SideSpeed = 5;

    /// <summary>Degrees per second.</summary>
    public float moveSpeed = 120;

    /// <summary>Seconds between two shots, not shots per second.</summary>
    public float attackRate = 0.3f;

    /// <summary>Smallest speed of a bullet, in units per second.</summary>
    public float bulletSpeed = 16;

    /// <summary>Largest random sideways speed of a bullet, in units per second.</summary>
    public float bulletSpread = 0.6f;

    /// <summary>Number of hits for which each bullet counts.</summary>
    public int damage = 1;

    /// <summary>The visible part of the rocket. This component's own node is in the centre of the planet.</summary>
    public Node rocketSprite;

    public Button leftButton, rightButton, fireButton;

    Aim aim = null!;

    /// <summary>Seconds since the last shot.</summary>
    float attackTimer;

    /// <summary>Time at which the rapid-fire pickup ends.</summary>
    double speedFireEnd;

    /// <summary>Whether the rocket points at the object that the player has touched.</summary>
    bool isAimed;

    /// <summary>
    /// Whether the rapid-fire pickup is active. While it is active, the rocket shoots three bullets at a time for as long as the fire
    /// button is held.
    /// </summary>
    bool canHoldFire => Time.Now < speedFireEnd;

    protected override void OnCreate() => aim = Node.Add(new Aim { MaxDistance = 2.2f });

    public void Reset()
    {
        IsEnabled = false;
        speedFireEnd = 0;
        Node.LocalAngle = 0;
        rocketSprite.StopTweens();
        rocketSprite.LocalAngle = 0;
        rocketSprite.UniformScale = 1;
    }

    public void Vanish() => rocketSprite.ScaleTo(0, 0.5f).Ease(Ease.InBack);

    /// <summary>Lets the rocket shoot three bullets at a time for a while. Does nothing if it already does so.</summary>
    public void ActivateSpeedFire()
    {
        if (!canHoldFire) speedFireEnd = Time.Now + SpeedFireSeconds;
    }

    protected override void OnUpdate()
    {
        var direction = Steer();
        rocketSprite.LocalAngle = LeanAngle * direction;
        Node.LocalAngle += direction * moveSpeed * Time.Delta;

        // A hand may already rest on the button.
        var isNewPress = fireButton.PressFrame == Time.Frame;
        var isFireWanted = isNewPress || isAimed || (fireButton.IsHeld && canHoldFire);

        attackTimer += Time.Delta;
        if (isFireWanted && attackTimer > attackRate) Shoot();
    }

    /// <summary>
    /// Returns the direction of rotation, from -1 (clockwise) to 1 (counter-clockwise). Also updates <see cref="isAimed"/>.
    /// </summary>
    float Steer()
    {
        isAimed = false;
        // The buttons are swapped, because counter-clockwise is positive.
        var buttonDirection = Steering.ByButtons(rightButton, leftButton);
        if (buttonDirection != 0)
        {
            aim.Deselect();
            return buttonDirection;
        }

        // Time.Delta is a divisor below.
        var isPaused = Time.Delta == 0;
        if (isPaused) return 0;
        Component[] targets = [.. World.FindAll<bwxxEnemy>(), .. World.FindAll<bwxxPickup>()];
        // Selects the target nearest to the player's finger.
        if (aim.AimAtNearest(targets) is not { } targetPosition) return 0;
        var targetAngle = Angles.FromDirection(targetPosition) - 90; // At 0 degrees, the rocket is above the planet.
        var angleToTarget = Angles.Difference(Node.LocalAngle, targetAngle);
        isAimed = aim.IsLockedOn && MathF.Abs(angleToTarget) < AimTolerance;
        // Close to the target, the rocket is slower, so that it stops exactly in front of it.
        return Math.Clamp(angleToTarget / (moveSpeed * Time.Delta), -1, 1);
    }

    void Shoot()
    {
        attackTimer = 0;
        ShootBullet(sideSpeed: 0);
        var isRapidFireActive = canHoldFire;
        if (isRapidFireActive)
        {
            ShootBullet(-SideSpeed);
            ShootBullet(SideSpeed);
        }
        Sound.Play(Sounds.Shot);
        rocketSprite.PunchScale(1.15f);
    }

    void ShootBullet(float sideSpeed) => bwxxBullet.Shoot(rocketSprite, bulletSpeed, bulletSpread, damage, sideSpeed);
}
