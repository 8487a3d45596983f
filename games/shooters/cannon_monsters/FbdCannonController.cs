namespace Whale.Shooters.CannonMonsters;

/// <summary>
/// Swings to and fro by itself, and shoots where it points. The next sweet is ready soon after the last one is eaten; if nobody
/// caught it, another has to be fetched first: after each miss from further away, and from nearer again after each hit, so that it
/// pays to look.
/// </summary>
public sealed class FbdCannonController : Component
{
    /// <summary>Degrees to either side of straight up.</summary>
    public const float maxRotationAngle = 45;

    /// <summary>Degrees a second.</summary>
    public const float rotationSpeed = 30;

    const float bulletSpeed = 10;

    /// <summary>Degrees beside a monster at which a sweet still meets it.</summary>
    const float AimTolerance = 5;

    /// <summary>So many misses make the way longer.</summary>
    const int MostCountedMisses = 6;

    /// <summary>Seconds from an eaten sweet, or from a lost one, to the next.</summary>
    const float fireRate = 0.5f;

    const float fetchSeconds = 1.75f;

    /// <summary>Units a second of a sweet that is fetched.</summary>
    const float RollingSpeed = 0.85f;

    /// <summary>What is seen of the cannon. It kicks back at each shot.</summary>
    public Node barrel;

    /// <summary>The sweet that is ready, in the mouth of the cannon.</summary>
    public Node firePoint;

    public Button fireButton;

    float angle;
    int currentDirection = 1;
    int misses;

    protected override void OnStart() => fireButton.OnPress(FireBullet);

    protected override void OnUpdate()
    {
        angle += currentDirection * rotationSpeed * Time.Delta;
        if (MathF.Abs(angle) >= maxRotationAngle) (angle, currentDirection) = (currentDirection * maxRotationAngle, -currentDirection);
        Node.Angle = angle;
        // Who taps a monster sees where to press.
        if (World.Pointer.HasTouched) fireButton.Pop();
    }

    public bool PointsAt(Vector2 position) => MathF.Abs(90 + angle - Angles.FromDirection(position - Node.Position2D)) < AimTolerance;

    void FireBullet()
    {
        if (!firePoint.IsShown) return;
        firePoint.Hide();
        FbdBulletController.Fire(firePoint, Angles.Direction(90 + angle) * bulletSpeed);
        Sound.Play(Sounds.Shot);
        barrel.LocalPosition2D = new(0, -0.35f);
        barrel.MoveTo(default, 0.2f);
    }

    public void OnEaten()
    {
        misses = Math.Max(misses - 1, 0);
        After(fireRate, LoadSweet);
    }

    public void OnMissed()
    {
        misses = Math.Min(misses + 1, MostCountedMisses);
        var seconds = fetchSeconds * misses;
        After(seconds, LoadSweet);
        fireButton.CoolDown(seconds);
        RollIn(seconds);
    }

    /// <summary>The next sweet comes along the ground, so that one sees what the cannon waits for.</summary>
    void RollIn(float seconds)
    {
        var goal = Node.Position2D - new Vector2(0, 0.5f);
        var sweet = World.SceneRoot.AddChild("Next sweet").At(goal.X - RollingSpeed * seconds, goal.Y).Sprite(Art.Icon("candy"), 0.8f);
        sweet.TurnBy(-120 * seconds, seconds).Ease(Ease.Linear);
        sweet.MoveTo(goal, seconds).Ease(Ease.Linear).Then(sweet.Node.Destroy);
    }

    void LoadSweet()
    {
        firePoint.Show();
        firePoint.Zoom = 0;
        firePoint.ScaleTo(1, 0.2f).Ease(Ease.OutBack);
    }
}
