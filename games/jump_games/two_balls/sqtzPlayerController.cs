namespace Whale.Jumps.TwoBalls;

/// <summary>Two balls on a rod, which rotate and fall. A tap lifts them a little, unless they are already too high.</summary>
public sealed class sqtzPlayerController : Component
{
    const float PushSeconds = 0.1f;

    /// <summary>Maximum fall speed in units per second, slow enough for a child to follow.</summary>
    public const float topSpeed = 2.3f;

    public const float gravity = 7;

    /// <summary>Upward speed after a tap, in units per second.</summary>
    public const float moveSpeed = 4;

    /// <summary>Degrees per second.</summary>
    public const float angularSpeed = 60;

    public static readonly Vector3 StartPosition = new(0, 2, 0);

    /// <summary>
    /// Taps work only below a certain height. Each tap lowers that height by this many units, so that the balls can't stay up forever.
    /// </summary>
    const float LostByPush = 0.5f;

    Node spinner = null!;
    float pushLeft, top;

    /// <summary>Upward speed in units per second.</summary>
    public float Speed { get; private set; }

    /// <summary>Whether the balls turn, fall and react to taps.</summary>
    public bool isAlive { get; private set; }

    /// <summary>Whether the balls stay where they are until the next tap.</summary>
    public bool isWaiting { get; set; }

    public float Angle => spinner.LocalAngle;

    /// <summary>Whether the balls are low enough for a tap to work.</summary>
    public bool CanPush => Node.Position.Y < top;

    public Signal PlayerDied { get; } = new();

    Color MainColor => Twins.MainColor(CharacterManager.Instance!.CurrentCharacterIndex);

    protected override void OnCreate()
    {
        Node.Add(new Body3D { Type = BodyType.Kinematic });
        spinner = Node.AddChild("Spinner");
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var ball = spinner.AddChild("Ball");
            ball.LocalPosition = new(side * Twins.Reach, 0, 0);
            ball.Add(new SphereCollider { Radius = Twins.BallWidth * 0.42f, IsTrigger = true });
            ball.Add(new Trail { Width = Twins.BallWidth * 0.7f, Seconds = 0.35f });
        }
    }

    protected override void OnStart() => CharacterManager.Instance!.Selected.Add(Dress);

    /// <summary>Moves the balls to their starting position, and gives them the look that the child has chosen.</summary>
    public void Prepare()
    {
        (isAlive, isWaiting, Speed, pushLeft, top, spinner.LocalAngle, Node.Position) = (false, false, 0, 0, StartPosition.Y, 30, StartPosition);
        Dress(CharacterManager.Instance!.Current);
    }

    void Dress(Character character)
    {
        if (spinner.FindChild("Look") is { } old) old.Destroy();
        var look = character.Look.Instantiate(spinner);
        (look.Name, look.UniformScale, look.LocalRotation, look.LocalPosition) = ("Look", Twins.Zoom, Angles.FromEuler(0, 180, 0), new(0, -Twins.Zoom, 0));
        foreach (var trail in spinner.GetAllInChildren<Trail>())
        {
            trail.Colors = [MainColor.WithAlpha(0.5f), MainColor.WithAlpha(0)];
            trail.Clear();
        }
    }

    public void Begin() => isAlive = true;

    protected override void OnUpdate()
    {
        if (!isAlive) return;
        if (World.Pointer.WasActionPressed && CanPush) Push();
        if (isWaiting)
        {
            PrepareLeap();
            return;
        }
        spinner.LocalAngle += angularSpeed * Time.Delta;
        pushLeft -= Time.Delta;
        if (pushLeft <= 0) Speed = MathF.Max(-topSpeed, Speed - gravity * Time.Delta);
        Node.Position += new Vector3(0, Speed * Time.Delta, 0);
    }

    /// <summary>Rotates the waiting balls so that they will fit through the gate after the next tap.</summary>
    void PrepareLeap()
    {
        var angle = spinner.LocalAngle % 180;
        if (angle is < 105 or > 150) spinner.LocalAngle += 2 * angularSpeed * Time.Delta * (angle < 105 ? 1 : -1);
    }

    void Push()
    {
        (Speed, pushLeft, isWaiting) = (moveSpeed, PushSeconds, false);
        top -= LostByPush;
        Sound.Play(Sounds.Jump);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!isAlive) return;
        if (contact.OtherNode.Get<Coin>() is { } coin) coin.Take();
        else if (contact.OtherNode.Tag == "Obstacle") Die();
    }

    /// <summary>Breaks the rod, and lets the balls fly apart.</summary>
    void Die()
    {
        isAlive = false;
        spinner.AddChild("Shards").Add(new Burst3D { Tint = MainColor }).Node.DestroyAfter(Burst3D.Seconds);
        foreach (var part in spinner.FindChild("Look")!.Children)
        {
            var offset = new Vector3(MathF.Sign(part.Position.X - Node.Position.X) * 5, 0, -3);
            var from = part.Position;
            part.Animate(0, 1, 1, t => part.Position = from + offset * t + Vector3.UnitY * (7 * t - 16 * t * t)).Ease(Ease.Linear);
        }
        PlayerDied.Raise();
    }
}
