namespace Whale.Shooters.PlanetDefence;

/// <summary>
/// Circles the planet while it is switched on, and shoots outwards. The buttons steer it; or it flies to the side of the finger, and
/// shoots at the ship or the help on which the finger rests.
/// </summary>
public sealed class bwxxRocket : Component
{
    const float Lean = 30;
    const float SpeedFireSeconds = 5;

    /// <summary>By how much the outer ones of three bullets fly aside.</summary>
    const float Fan = 5;

    /// <summary>How far beside a thing a finger still means it, and how long it rests there before the rocket shoots.</summary>
    const float Reach = 2.2f, AimSeconds = 0.4f;

    /// <summary>Degrees a second.</summary>
    const float moveSpeed = 120;

    /// <summary>Seconds from one shot to the next. With less of them it pays to shoot all around.</summary>
    const float attackRate = 0.6f;

    public Node rocketSprite;
    public Button leftButton, rightButton, fireButton;

    float attackTimer;
    double speedFireEnd;
    bool wasFirePressed;

    /// <summary>On what the finger rests, and since when.</summary>
    Node? target;
    double targetSince;

    /// <summary>Whether it can be hit from here.</summary>
    bool isAimed;

    /// <summary>Three bullets at once, for as long as the fire button is held.</summary>
    bool canHoldFire => Time.Now < speedFireEnd;

    public void Reset()
    {
        (Node.Angle, speedFireEnd, IsEnabled) = (0, 0, false);
        rocketSprite.StopTweens();
        (rocketSprite.Angle, rocketSprite.Zoom) = (0, 1);
    }

    public void Vanish() => rocketSprite.ScaleTo(0, 0.5f).Ease(Ease.InBack);

    public void ActivateSpeedFire()
    {
        if (!canHoldFire) speedFireEnd = Time.Now + SpeedFireSeconds;
    }

    protected override void OnUpdate()
    {
        var turn = Turn();
        rocketSprite.Angle = Lean * turn;
        Node.Angle += turn * moveSpeed * Time.Delta;

        attackTimer += Time.Delta;
        if (IsFireWanted() && attackTimer > attackRate) Shoot();
    }

    /// <summary>1 counter-clockwise, to the left of the planet's top, or -1, or less on the last step to the finger.</summary>
    float Turn()
    {
        isAimed = false;
        var steered = Steering.Between(rightButton, leftButton);
        if (steered != 0 || !Input.IsPointerDown || World.Pointer.IsOverInterface) return steered;
        var finger = World.Pointer.ToWorld(Input.Pointer);
        var touched = ThingAt(finger);
        if (touched != target) (target, targetSince) = (touched, Time.Now);
        var goal = touched ? touched.Position2D : finger;
        var way = Angles.Wrap(MathF.Atan2(goal.Y, goal.X) * Angles.Degrees + 90 - Node.Angle) - 180;
        isAimed = touched && MathF.Abs(way) < 1 && Time.Now - targetSince > AimSeconds;
        return Math.Clamp(way / (moveSpeed * Time.Delta), -1, 1);
    }

    Node? ThingAt(Vector2 finger) => World.FindAll<bwxxEnemy>().Select(ship => ship.Node).Concat(World.FindAll<bwxxPickup>().Select(pickup => pickup.Node))
        .Where(thing => Vector2.Distance(thing.Position2D, finger) < Reach).MinBy(thing => Vector2.Distance(thing.Position2D, finger));

    /// <summary>A press of the button fires once; with speed fire it goes on.</summary>
    bool IsFireWanted()
    {
        var isPressed = fireButton.IsPressed || fireButton.PressFrame == Time.Frame;
        var isFresh = isPressed && !wasFirePressed;
        wasFirePressed = isPressed;
        return isFresh || isAimed || isPressed && canHoldFire;
    }

    void Shoot()
    {
        attackTimer = 0;
        foreach (var aside in canHoldFire ? (ReadOnlySpan<float>)[0, -Fan, Fan] : [0]) bwxxBullet.Shoot(rocketSprite, aside);
        Sound.Play(Sounds.Shot);
        rocketSprite.Pop(1.15f);
    }
}
