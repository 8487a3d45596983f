namespace Whale.Shooters.PlanetDefence;

/// <summary>The rocket, which circles the planet and shoots outwards. The player steers with the buttons, or taps a target.</summary>
public sealed class bwxxRocket : Component
{
    const float Lean = 30;
    const float SpeedFireSeconds = 5;

    /// <summary>Sideways speed of the two outer bullets when the rocket shoots three bullets, in units per second.</summary>
    const float SideSpeed = 5;

    /// <summary>Degrees per second.</summary>
    const float moveSpeed = 120;

    /// <summary>Seconds between two shots.</summary>
    const float attackRate = 0.3f;

    public Node rocketSprite;
    public Button leftButton, rightButton, fireButton;

    Aim aim = null!;
    float attackTimer;
    double speedFireEnd;
    bool wasFirePressed;

    /// <summary>Whether the rocket points at the object that the player has touched.</summary>
    bool isAimed;

    /// <summary>
    /// Whether the rapid-fire pickup is active. While it is active, the rocket shoots three bullets at a time for as long as the fire
    /// button is held.
    /// </summary>
    bool canHoldFire => Time.Now < speedFireEnd;

    public void Reset()
    {
        (Node.LocalAngle, speedFireEnd, IsEnabled) = (0, 0, false);
        rocketSprite.StopTweens();
        (rocketSprite.LocalAngle, rocketSprite.UniformScale) = (0, 1);
    }

    public void Vanish() => rocketSprite.ScaleTo(0, 0.5f).Ease(Ease.InBack);

    public void ActivateSpeedFire()
    {
        if (!canHoldFire) speedFireEnd = Time.Now + SpeedFireSeconds;
    }

    protected override void OnCreate() => aim = Node.Add(new Aim { MaxDistance = 2.2f });

    protected override void OnUpdate()
    {
        var steered = Steer();
        rocketSprite.LocalAngle = Lean * steered;
        Node.LocalAngle += steered * moveSpeed * Time.Delta;

        attackTimer += Time.Delta;
        if (IsFireWanted() && attackTimer > attackRate) Shoot();
    }

    /// <summary>Returns the direction of rotation, from -1 (clockwise) to 1 (counter-clockwise).</summary>
    float Steer()
    {
        isAimed = false;
        var steered = Steering.ByButtons(rightButton, leftButton);
        if (steered != 0) aim.Deselect();
        if (steered != 0 || Time.Delta == 0 || aim.SelectNearest([.. World.FindAll<bwxxEnemy>(), .. World.FindAll<bwxxPickup>()]) is not { } goal) return steered;
        var angle = Angles.Difference(Node.LocalAngle, Angles.FromDirection(goal) - 90);
        isAimed = aim.IsLockedOn && MathF.Abs(angle) < 1;
        return Math.Clamp(angle / (moveSpeed * Time.Delta), -1, 1);
    }

    /// <summary>
    /// Returns whether the rocket should shoot now. Usually each press of the button fires once. While the rapid-fire pickup is active, the
    /// rocket keeps firing.
    /// </summary>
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
        foreach (var sideSpeed in canHoldFire ? (ReadOnlySpan<float>)[0, -SideSpeed, SideSpeed] : [0]) bwxxBullet.Shoot(rocketSprite, sideSpeed);
        Sound.Play(Sounds.Shot);
        rocketSprite.PunchScale(1.15f);
    }
}
