namespace Whale.Shooters.PlanetDefence;

/// <summary>
/// Circles the planet while it is switched on, and shoots outwards. The buttons steer it; or the player touches the sky, and it
/// flies to where it can shoot there.
/// </summary>
public sealed class bwxxRocket : Component
{
    const float Lean = 30;
    const float SpeedFireSeconds = 5;

    /// <summary>By how much the outer ones of three bullets fly aside.</summary>
    const float Fan = 5;

    /// <summary>Degrees a second.</summary>
    const float moveSpeed = 120;

    /// <summary>Seconds from one shot to the next.</summary>
    const float attackRate = 0.3f;

    public Node rocketSprite;
    public Button leftButton, rightButton, fireButton;

    float attackTimer;
    double speedFireEnd;
    bool wasFirePressed;

    /// <summary>Where the player touched the sky, until it has shot there.</summary>
    float? goal;

    /// <summary>Three bullets at once, for as long as the fire button is held.</summary>
    bool canHoldFire => Time.Now < speedFireEnd;

    public void Reset()
    {
        (Node.Angle, speedFireEnd, goal, IsEnabled) = (0, 0, null, false);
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

    /// <summary>1 counter-clockwise, to the left of the planet's top, or -1, or less on the last step to the goal.</summary>
    float Turn()
    {
        var steered = Steering.Between(rightButton, leftButton);
        if (steered != 0) goal = null;
        else if ((Input.WasPointerPressed || Input.IsPointerDown && goal != null) && !World.Pointer.IsOverInterface)
        {
            var touched = World.Pointer.ToWorld(Input.Pointer);
            goal = MathF.Atan2(touched.Y, touched.X) * Angles.Degrees - 90;
        }
        if (goal is not { } angle) return steered;
        return Math.Clamp((Angles.Wrap(angle - Node.Angle + 180) - 180) / (moveSpeed * Time.Delta), -1, 1);
    }

    /// <summary>A press fires once; with speed fire it goes on.</summary>
    bool IsFireWanted()
    {
        if (goal is { } angle && MathF.Abs(Angles.Wrap(angle - Node.Angle + 180) - 180) < 1)
        {
            if (!Input.IsPointerDown || !canHoldFire) goal = null;
            return true;
        }
        var isPressed = fireButton.IsPressed || fireButton.PressFrame == Time.Frame;
        var isFresh = isPressed && !wasFirePressed;
        wasFirePressed = isPressed;
        return isFresh || isPressed && canHoldFire;
    }

    void Shoot()
    {
        attackTimer = 0;
        foreach (var aside in canHoldFire ? (ReadOnlySpan<float>)[0, -Fan, Fan] : [0]) bwxxBullet.Shoot(rocketSprite, aside);
        Sound.Play(Sounds.Shot);
        rocketSprite.Pop(1.15f);
    }
}
