namespace Whale.Runners.RoadRunner;

/// <summary>
/// The child's car. It changes lanes when the child swipes to the side or taps another lane, and speeds up for a while after a swipe up or
/// down.
/// </summary>
public sealed class kbscPlayerController : Component
{
    /// <summary>Maximum of the additional speed after several swipes up or down.</summary>
    const float MaxBoost = 24;

    /// <summary>Seconds until the additional speed decreases.</summary>
    const float BoostSeconds = 1;

    /// <summary>Speed at the start of a drive, in units per second.</summary>
    public float initialSpeed = 40;

    /// <summary>
    /// Highest speed without a boost, in units per second. For a slower drive, also lower <see cref="initialSpeed"/> and the speeds of the
    /// other cars in <see cref="Road"/>.
    /// </summary>
    public float playerSpeed = 60;

    /// <summary>
    /// Determines how quickly the car's speed changes. The car's <see cref="Acceleration"/>, <see cref="BoostPerSwipe"/> and
    /// <see cref="BoostLoss"/> are proportional to this value.
    /// </summary>
    public float increaseSpeedFactor = 150;

    /// <summary>
    /// Amount of damage that ends the drive. A faster collision does more damage, and one at full speed always ends the drive.
    /// </summary>
    public float initialHealth = 5;

    /// <summary>Maximum steering angle of the car, in degrees.</summary>
    public float rotateAngle = 15;

    public Road road;
    public kbscGameManager game;

    /// <summary>The speed lines around the car.</summary>
    public SpeedLines particle;

    /// <summary>Horizontal position of the lane in which the car drives, or to which it is moving.</summary>
    float laneX;

    float health;

    /// <summary>Speed of the car without the boost.</summary>
    float cruiseSpeed;

    /// <summary>Additional speed because of swipes up or down.</summary>
    float boost;

    /// <summary>Time from which the boost decreases.</summary>
    double boostEnd;

    /// <summary>Whether the current touch can still end as a tap. False once it has become a swipe.</summary>
    bool mayBeTap;

    /// <summary>The visible car. It tumbles away at the end of a drive.</summary>
    public Node? Car { get; private set; }

    public float currentSpeed { get; private set; }
    public bool IsDriving => game.IsPlaying;

    /// <summary>Acceleration at the start of a drive, in units per second squared.</summary>
    float Acceleration => increaseSpeedFactor / 15;

    /// <summary>Additional speed after a swipe up or down. Several swipes add up.</summary>
    float BoostPerSwipe => increaseSpeedFactor / 30;

    /// <summary>The additional speed decreases by this much per second.</summary>
    float BoostLoss => increaseSpeedFactor / 10;

    public Signal PlayerDied { get; } = new();

    protected override void OnStart()
    {
        Node.Add<Swipes>().Swiped.Add(Swipe);
        CharacterManager.Instance!.Selected.Add(ReplaceCar);
    }

    public void ResetPlayer()
    {
        ReplaceCar(CharacterManager.Instance!.Current);
        Node.Position = default;
        Node.Rotation = Quaternion.Identity;
        laneX = 0;
        mayBeTap = false; // a finger may have been down at the end of the last drive
        health = initialHealth;
        boost = 0;
        cruiseSpeed = initialSpeed;
        currentSpeed = initialSpeed;
    }

    void ReplaceCar(Character character)
    {
        if (Car) Car.Destroy();
        Car = Node.AddChild("Car");
        character.Look.Instantiate(Car);
        Car.UniformScale = Vehicles.ScaleOnRoad;
        Car.Add(new GroundShadow { Width = 4 });
    }

    // ---- Driving ----

    protected override void OnUpdate()
    {
        particle.Strength = IsDriving ? MathF.Min(1, boost / BoostPerSwipe) : 0;
        if (!IsDriving) return;
        UpdateSpeed();
        if (World.Pointer.WasPressedInWorld) mayBeTap = true;
        if (Input.WasPointerReleased)
        {
            if (mayBeTap) TurnTo(LaneAt(Input.PointerPosition));
            mayBeTap = false; // the next touch may begin on a button
        }
        Drive();
        if (road.Cars.Find(car => car.IsAt(Node.Position)) is { } car) Hit(car);
    }

    void UpdateSpeed()
    {
        if (Time.Now > boostEnd) boost = MathF.Max(0, boost - BoostLoss * Time.Delta);
        cruiseSpeed = MathF.Min(cruiseSpeed + Acceleration * Time.Delta, playerSpeed);
        currentSpeed = cruiseSpeed + boost;
    }

    void Drive()
    {
        var position = Node.Position;
        var offsetToLane = laneX - position.X;
        var maxStep = Road.LaneWidth / road.turnTime * Time.Delta;
        var newPosition = position + new Vector3(Math.Clamp(offsetToLane, -maxStep, maxStep), 0, currentSpeed * Time.Delta);
        road.PlayerPosition = newPosition;
        Node.Position = newPosition;

        // Steers fully until the car is half a lane away from its new lane.
        var steering = Math.Clamp(offsetToLane / Road.LaneWidth * 2, -1, 1);
        Node.Rotation = Angles.FromEuler(0, steering * rotateAngle, 0);
    }

    void Swipe(Vector2 direction)
    {
        mayBeTap = false;
        if (!IsDriving) return;
        if (direction.Y != 0)
        {
            boost = MathF.Min(boost + BoostPerSwipe, MaxBoost);
            boostEnd = Time.Now + BoostSeconds;
            Sound.Play(Sounds.Whoosh);
        }
        if (direction.X != 0) TurnTo(laneX + direction.X * Road.LaneWidth);
    }

    /// <summary>Changes to the lane at this horizontal position, unless the car is already changing lanes.</summary>
    void TurnTo(float x)
    {
        var isTurning = Node.Position.X != laneX; // the last step of a lane change ends exactly there
        if (isTurning || x == laneX) return;
        var isOnRoad = MathF.Abs(x) <= Road.OuterLaneX;
        if (isOnRoad) laneX = x;
        Sound.Play(isOnRoad ? Sounds.Turn : Sounds.Knock);
    }

    /// <summary>Returns the horizontal position of the lane at a point on the screen, or of the nearest lane.</summary>
    float LaneAt(Vector2 screenPoint)
    {
        // Compares the point with several positions in each lane, up to 88 units ahead of the car.
        var positions =
            from x in Road.Lanes
            from step in Enumerable.Range(0, 12)
            select new Vector3(x, 0, Node.Position.Z + step * 8);
        return positions.MinBy(position => Vector2.Distance(World.Viewport.WorldToScreen(position), screenPoint)).X;
    }

    // ---- Collisions ----

    void Hit(kbscCarController other)
    {
        // Direction away from the other car, which flies to the opposite side: 1 for right, or -1 for left.
        var side = other.Node.Position.X < Node.Position.X ? 1 : -1;
        var collisionSpeed = currentSpeed - other.Velocity;
        health -= collisionSpeed / 10;
        Burst.ShowAt(Node, Node.Position + new Vector3(0, 1.5f, 2.5f), BurstLook.Puff, width: 9);
        ShakeScreen();

        var isAtFullSpeed = currentSpeed >= playerSpeed;
        var canGoOn = health > 0 && !isAtFullSpeed;
        if (canGoOn)
        {
            other.Throw(new(-side * 20, 16, currentSpeed));
            cruiseSpeed = initialSpeed;
            boost = 0;
            this.MarkWrong(Sounds.Hit);
            AddSmoke();
            return;
        }

        other.Throw(new(-side * 8, 12, currentSpeed * 0.9f));
        Car!.SetParent(World.SceneRoot); // so that the car tumbles on its own
        Car.Tumble(new(side * 7, 13, currentSpeed * 0.5f), Random);
        Car.Add(new Wreck { Road = road });
        Sound.Play(Sounds.Crash);
        PlayerDied.Raise();
    }

    /// <summary>Adds smoke, which shows that the car can't take much more damage.</summary>
    void AddSmoke()
    {
        var bonnet = Car!.AddChild("Smoke");
        bonnet.LocalPosition = new(0, 1.5f, 0.7f);
        bonnet.Add(new Burst { Look = BurstLook.Puff, Color = Color.Hex("#5C6480"), Size = new(3), IsEndless = true });
    }
}
