namespace Whale.Shooters.Archer;

/// <summary>
/// Flies up and down and shoots to the right. The buttons steer it; or the player touches the sky, and it flies to that height. To
/// an enemy that is touched it flies and shoots.
/// </summary>
public sealed class BwPlayer : Component
{
    /// <summary>Units a second.</summary>
    const float arrowSpeed = 15;

    const float minY = -4, maxY = 4;

    /// <summary>Seconds from one arrow to the next.</summary>
    const float shootCooldown = 0.3f;

    /// <summary>How far beside an enemy a finger still means it, and how far beside it the archer begins to shoot.</summary>
    const float Reach = 1.3f, Level = 0.1f;

    /// <summary>Units a second.</summary>
    public float moveSpeed = 5;

    public Figure look;
    public Node bow;
    public Button moveUpButton, moveDownButton, shootButton;

    BwGameManager game = null!;
    double nextShot;

    /// <summary>Whom the player touched, until an arrow was shot there.</summary>
    BwEnemy? target;

    /// <summary>The height to which the archer flies.</summary>
    float? goal;

    /// <summary>Units a second, up or down.</summary>
    public float Speed { get; private set; }

    protected override void OnStart()
    {
        game = World.Find<BwGameManager>()!;
        shootButton.OnPress(() => TryShoot());
    }

    public void ResetPlayer()
    {
        (Node.Position2D, target, goal) = (Node.Position2D with { Y = 0 }, null, null);
        look.GetUp();
    }

    protected override void OnUpdate()
    {
        Speed = game.IsLevelOn ? Steer() * moveSpeed : 0;
        if (Speed == 0) return;
        var (place, last) = (Node.Position2D, Node.Position2D.Y);
        Node.Position2D = place with { Y = Math.Clamp(last + Speed * Time.Delta, minY, maxY) };
        Speed = (Node.Position2D.Y - last) / Time.Delta;
    }

    /// <summary>From -1, down, to 1, up.</summary>
    float Steer()
    {
        var steered = Steering.Between(moveDownButton, moveUpButton);
        if (steered != 0) (target, goal) = (null, null);
        else if (Input.IsPointerDown && !World.Pointer.IsOverInterface) Follow(World.Pointer.ToWorld(Input.Pointer));
        if (target) goal = target.Node.Position2D.Y;
        if (goal is not { } height) return steered;
        var way = Math.Clamp(height, minY, maxY) - Node.Position2D.Y;
        if (target && MathF.Abs(way) < Level && TryShoot()) (target, goal) = (null, null);
        return Math.Clamp(way / (moveSpeed * Time.Delta), -1, 1);
    }

    void Follow(Vector2 finger)
    {
        if (Input.WasPointerPressed) target = World.FindAll<BwEnemy>().Find(enemy => Vector2.Distance(enemy.Node.Position2D, finger) < Reach);
        if (!target) goal = finger.Y;
    }

    bool TryShoot()
    {
        if (!game.IsLevelOn || Time.Now < nextShot) return false;
        nextShot = Time.Now + shootCooldown;
        BwArrow.Shoot(Things.PlayerArrow, game.Node, Node.Position2D + new Vector2(0.8f, 0), new(arrowSpeed, 0));
        Sound.Play(Sounds.Arrow);
        bow.Pop(1.25f);
        return true;
    }

    protected override void OnTouch(Contact contact)
    {
        if (!game.IsLevelOn || contact.Node.Get<BwArrow>() is not { isPlayerArrow: false } arrow) return;
        arrow.Vanish();
        look.Fall();
        ShakeScreen();
        game.GameLose();
    }
}
