namespace Whale.Jumps.TwoBalls;

/// <summary>Two balls on a rod, which rotate and fall. A tap lifts them a little, unless they are already too high.</summary>
public sealed class sqtzPlayerController : Component
{
    /// <summary>After a tap, the balls rise for this many seconds before gravity slows them down.</summary>
    const float PushSeconds = 0.1f;

    public const float gravity = 7;

    public static readonly Vector3 StartPosition = new(0, 2, 0);

    const float StartAngle = 30;

    /// <summary>
    /// Taps work only below a certain height. Each tap lowers it by this many units, so that the balls have to fall on through the gates.
    /// </summary>
    const float HeightLostByPush = 0.5f;

    /// <summary>While the balls wait above a gate, they are about this far from it.</summary>
    const float WaitingHeight = 2;

    /// <summary>The balls fit through a narrow gate if the rod is at most this many degrees from upright when they get there.</summary>
    const float MaxTilt = 37;

    /// <summary>While the balls wait, the rod rotates until it will be at most this many degrees from upright in the gate.</summary>
    const float MaxTiltAfterLeap = 22.5f;

    /// <summary>Upward speed after a tap, in units per second. Above 6, the game gets very hard.</summary>
    public float moveSpeed = 4;

    /// <summary>Speed at which the rod rotates, in degrees per second. Above 90, the balls hardly fit through the narrow gates.</summary>
    public float angularSpeed = 60;

    /// <summary>
    /// Maximum fall speed in units per second, slow enough for a child to follow. For a slower game, also reduce
    /// <see cref="angularSpeed"/>, because the rod has to stay upright all the way through a gate.
    /// </summary>
    public float topSpeed = 2.3f;

    public sqtzGameManager game;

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

    /// <summary>Whether the balls would hit a narrow gate just below them if the child didn't tap.</summary>
    public bool WillHitGate => MathF.Abs(TiltAfter(WaitingHeight / topSpeed)) > MaxTilt;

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
        if (World.Pointer.WasTapOrSpacePressed && !game.IsTapLate)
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
        game.ExpectLateTaps(); // The second tap of a double tap would lift the balls too far.
        Sound.Play(Sounds.Jump);
    }

    /// <summary>Rotates the waiting balls so that they will fit through the gate after the next tap.</summary>
    void PrepareLeap()
    {
        var tiltInGate = TiltAfter(SecondsFromTapToGate());
        var rotation = 2 * angularSpeed * Time.Delta;
        if (tiltInGate < -MaxTiltAfterLeap) spinner.LocalAngle += rotation;
        else if (tiltInGate > MaxTiltAfterLeap) spinner.LocalAngle -= rotation;
    }

    /// <summary>Returns how far the rod will be from upright after this many seconds, from -90 to 90 degrees.</summary>
    float TiltAfter(float seconds) => (Angle + angularSpeed * seconds) % 180 - 90;

    /// <summary>Returns the seconds for which the waiting balls will rise after a tap, and then fall to the gate.</summary>
    float SecondsFromTapToGate()
    {
        // The balls rise at a constant speed at first. Then gravity slows them down.
        var brakingSeconds = moveSpeed / gravity;
        var riseHeight = moveSpeed * PushSeconds + moveSpeed * brakingSeconds / 2;

        // They fall faster and faster until they reach their top speed.
        var accelerationSeconds = topSpeed / gravity;
        var accelerationDistance = topSpeed * accelerationSeconds / 2;
        var distanceAtTopSpeed = riseHeight + WaitingHeight - accelerationDistance;
        return PushSeconds + brakingSeconds + accelerationSeconds + distanceAtTopSpeed / topSpeed;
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
