namespace Whale.Jumps.TwoBalls;

/// <summary>Two balls on a rod, which rotate and fall. A tap lifts them a little, unless they are already too high.</summary>
public sealed class sqtzPlayerController : Component
{
    /// <summary>After a tap, the balls rise for this many seconds before gravity slows them down.</summary>
    const float PushSeconds = 0.1f;

    /// <summary>Maximum fall speed in units per second, slow enough for a child to follow.</summary>
    public const float topSpeed = 2.3f;

    public const float gravity = 7;

    public static readonly Vector3 StartPosition = new(0, 2, 0);

    const float StartAngle = 30;

    /// <summary>
    /// Taps work only below a certain height. Each tap lowers it by this many units, so that the balls have to fall on through the gates.
    /// </summary>
    const float HeightLostByPush = 0.5f;

    // If the child taps while the rod's angle is in this range, the balls fit through the gate when they come down again.
    const float MinLeapAngle = 105;
    const float MaxLeapAngle = 150;

    /// <summary>Upward speed after a tap, in units per second. Above 6, the game gets very hard.</summary>
    public float moveSpeed = 4;

    /// <summary>Speed at which the rod rotates, in degrees per second. Above 90, the balls hardly fit through the narrow gates.</summary>
    public float angularSpeed = 60;

    Node spinner = null!;

    /// <summary>Seconds until gravity affects the balls again.</summary>
    float pushSecondsLeft;

    /// <summary>Taps work only below this height.</summary>
    float maxPushHeight;

    /// <summary>Upward speed in units per second.</summary>
    public float Speed { get; private set; }

    /// <summary>Whether the balls turn, fall and react to taps.</summary>
    public bool isAlive { get; set; }

    /// <summary>Whether the balls stay where they are until the next tap.</summary>
    public bool isWaiting { get; set; }

    /// <summary>Angle of the rod.</summary>
    public float Angle => spinner.LocalAngle;

    /// <summary>Whether the balls are low enough for a tap to work.</summary>
    public bool CanPush => Node.Position.Y < maxPushHeight;

    public Signal PlayerDied { get; } = new();

    static Color MainColor => BallPairs.MainColor(CharacterManager.Instance!.CurrentCharacterIndex);

    protected override void OnCreate()
    {
        Node.Add(new Body3D { Type = BodyType.Kinematic });
        spinner = Node.AddChild("Spinner");
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var ball = spinner.AddChild("Ball");
            ball.LocalPosition = new(side * BallPairs.HalfRodLength, 0, 0);
            ball.Add(new SphereCollider { Radius = BallPairs.BallWidth * 0.42f, IsTrigger = true });
            ball.Add(new Trail { Width = BallPairs.BallWidth * 0.7f, Seconds = 0.35f });
        }
    }

    protected override void OnStart() => CharacterManager.Instance!.Selected.Add(Dress);

    /// <summary>Moves the balls to their starting position, and gives them the look that the child has chosen.</summary>
    public void Prepare()
    {
        isAlive = false;
        isWaiting = false;
        Speed = 0;
        pushSecondsLeft = 0;
        maxPushHeight = StartPosition.Y;
        spinner.LocalAngle = StartAngle;
        Node.Position = StartPosition;
        Dress(CharacterManager.Instance!.Current);
    }

    void Dress(Character character)
    {
        if (spinner.FindChild("Look") is { } oldLook) oldLook.Destroy();
        var look = character.Look.Instantiate(spinner);
        look.Name = "Look";
        // The model is two units wide. It faces away from the camera, and its origin is below the balls.
        look.UniformScale = BallPairs.HalfPairWidth;
        look.LocalRotation = Angles.FromEuler(0, 180, 0);
        look.LocalPosition = new(0, -BallPairs.HalfPairWidth, 0);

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
        if (World.Pointer.WasTapOrSpacePressed)
        {
            if (CanPush) Push();
            else this.PunchScale(); // The balls are too high to rise, but the child sees that the tap has arrived.
        }
        if (isWaiting)
        {
            PrepareLeap();
            return;
        }

        spinner.LocalAngle += angularSpeed * Time.Delta;
        pushSecondsLeft -= Time.Delta;
        // A push can end during a frame. Gravity then affects the balls only for the rest of it, so that a tap lifts them equally high on
        // each display.
        var fallSeconds = Math.Clamp(-pushSecondsLeft, 0, Time.Delta);
        Speed = MathF.Max(-topSpeed, Speed - gravity * fallSeconds);
        Node.Position += new Vector3(0, Speed * Time.Delta, 0);
    }

    void Push()
    {
        Speed = moveSpeed;
        pushSecondsLeft = PushSeconds;
        isWaiting = false;
        maxPushHeight -= HeightLostByPush;
        Sound.Play(Sounds.Jump);
    }

    /// <summary>Rotates the waiting balls so that they will fit through the gate after the next tap.</summary>
    void PrepareLeap()
    {
        var angle = spinner.LocalAngle % 180;
        var rotation = 2 * angularSpeed * Time.Delta;
        if (angle < MinLeapAngle) spinner.LocalAngle += rotation;
        else if (angle > MaxLeapAngle) spinner.LocalAngle -= rotation;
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
        var shards = spinner.AddChild("Shards");
        shards.Add(new Burst3D { Tint = MainColor });
        shards.DestroyAfter(Burst3D.Seconds);
        foreach (var part in spinner.FindChild("Look")!.Children) FlingAway(part);
        PlayerDied.Raise();
    }

    /// <summary>Lets a ball fly up a little, to its side and towards the camera, and then fall. The rod stays in the middle.</summary>
    void FlingAway(Node part)
    {
        var start = part.Position;
        var side = MathF.Sign(start.X - Node.Position.X); // 0 for the rod
        var offset = new Vector3(side * 5, 0, -3);
        part.Animate(from: 0, to: 1, seconds: 1, MovePart).Ease(Ease.Linear);

        void MovePart(float progress)
        {
            var height = 7 * progress - 16 * progress * progress;
            part.Position = start + offset * progress + Vector3.UnitY * height;
        }
    }
}
