namespace Whale.Runners.RoadRunner;

/// <summary>
/// The child's car. It changes lanes when the child swipes to the side or taps another lane, and speeds up for a while after a swipe up or
/// down.
/// </summary>
public sealed class kbscPlayerController : Component
{
    /// <summary>Seconds until the car reaches its full speed.</summary>
    const float RampSeconds = 2;

    const float Boost = 5, MaxBoost = 24;
    const float BoostSeconds = 1, BoostLoss = 15;

    public const float initialSpeed = 40, playerSpeed = 60;

    /// <summary>
    /// Amount of damage that ends the drive. A faster collision does more damage, and one at full speed always ends the drive.
    /// </summary>
    const float initialHealth = 5;

    const float turnTime = 0.3f;
    const float rotateAngle = 15;

    public Road road;
    public kbscGameManager game;
    public SpeedLines particle;

    float lane;
    float health, cruise, boost;
    double boostEnd;

    /// <summary>Whether the current touch is still a tap, not a swipe.</summary>
    bool isTap;

    /// <summary>The visible car. It tumbles away at the end of a drive.</summary>
    public Node? Car { get; private set; }

    public float currentSpeed { get; private set; }
    public bool IsDriving => game.IsPlaying;

    public Signal PlayerDied { get; } = new();

    protected override void OnStart()
    {
        Node.Add<Swipes>().Swiped.Add(Swipe);
        CharacterManager.Instance!.Selected.Add(Dress);
    }

    public void ResetPlayer()
    {
        Dress(CharacterManager.Instance!.Current);
        (Node.Position, Node.Rotation) = (default, Quaternion.Identity);
        (lane, health, boost, cruise, currentSpeed) = (0, initialHealth, 0, initialSpeed, initialSpeed);
    }

    void Dress(Character character)
    {
        if (Car) Car.Destroy();
        Car = Node.AddChild("Car");
        character.Look.Instantiate(Car);
        Car.UniformScale = Vehicles.Size;
        Car.Add(new GroundShadow { Width = 4 });
    }

    protected override void OnUpdate()
    {
        particle.Strength = IsDriving ? MathF.Min(1, boost / Boost) : 0;
        if (!IsDriving) return;
        if (Time.Now > boostEnd) boost = MathF.Max(0, boost - BoostLoss * Time.Delta);
        cruise = MathF.Min(cruise + (playerSpeed - initialSpeed) / RampSeconds * Time.Delta, playerSpeed);
        currentSpeed = cruise + boost;

        if (World.Pointer.WasPressedInWorld) isTap = true;
        if (Input.WasPointerReleased && isTap) TurnTo(LaneAt(Input.PointerPosition));

        var position = Node.Position;
        var step = Road.LaneWidth / turnTime * Time.Delta;
        Node.Position = road.Runner = position + new Vector3(Math.Clamp(lane - position.X, -step, step), 0, currentSpeed * Time.Delta);
        Node.Rotation = Angles.FromEuler(0, Math.Clamp((lane - position.X) / Road.LaneWidth * 2, -1, 1) * rotateAngle, 0);
        if (road.Cars.Find(car => car.IsAt(Node.Position)) is { } car) Hit(car);
    }

    void Swipe(Vector2 direction)
    {
        isTap = false;
        if (!IsDriving) return;
        if (direction.Y != 0)
        {
            (boost, boostEnd) = (MathF.Min(boost + Boost, MaxBoost), Time.Now + BoostSeconds);
            Sound.Play(Sounds.Whoosh);
        }
        if (direction.X != 0) TurnTo(lane + direction.X * Road.LaneWidth);
    }

    void TurnTo(float x)
    {
        isTap = false;
        if (Node.Position.X != lane || x == lane) return;
        var isFree = MathF.Abs(x) <= Road.Edge;
        if (isFree) lane = x;
        Sound.Play(isFree ? Sounds.Turn : Sounds.Knock);
    }

    /// <summary>Returns the lane at a point on the screen, or the nearest one.</summary>
    float LaneAt(Vector2 point) =>
        (from x in Road.Lanes from ahead in Enumerable.Range(0, 12) select new Vector3(x, 0, Node.Position.Z + ahead * 8))
        .MinBy(position => Vector2.Distance(World.Pointer.WorldToScreen(position), point)).X;

    void Hit(kbscCarController other)
    {
        var side = other.Node.Position.X < Node.Position.X ? 1 : -1;
        health -= (currentSpeed - other.Velocity) / 10;
        Burst.ShowAt(Node, Node.Position + new Vector3(0, 1.5f, 2.5f), BurstLook.Puff, width: 9);
        ShakeScreen();
        if (health > 0 && currentSpeed < playerSpeed)
        {
            other.Throw(new(-side * 20, 16, currentSpeed));
            (cruise, boost) = (initialSpeed, 0);
            this.MarkWrong(Sounds.Hit);
            Smoke();
            return;
        }
        other.Throw(new(-side * 8, 12, currentSpeed * 0.9f));
        Car!.SetParent(World.SceneRoot);
        Car.Tumble(new(side * 7, 13, currentSpeed * 0.5f), Random);
        Sound.Play(Sounds.Crash);
        PlayerDied.Raise();
    }

    /// <summary>Adds smoke, which shows that the car can't take much more damage.</summary>
    void Smoke()
    {
        var bonnet = Car!.AddChild("Smoke");
        bonnet.LocalPosition = new(0, 1.5f, 0.7f);
        bonnet.Add(new Burst { Look = BurstLook.Puff, Color = Color.Hex("#5C6480"), Size = new(3), IsEndless = true });
    }
}
