namespace Whale.Runners.TrunkRunner;

/// <summary>The animal that the child has picked. It falls where the trunk ends, or when a branch swings up and hits it.</summary>
public sealed class ymxzPlayerController : Component
{
    /// <summary>Acceleration of a falling animal, in units per second squared.</summary>
    const float Gravity = 25;

    /// <summary>Degrees per second with which the animal turns when a run starts.</summary>
    const float TurnSpeed = 200;

    /// <summary>
    /// If the next upright branch is closer than this, the child may already have tapped because of it. Branches further away have only just
    /// come into view.
    /// </summary>
    const float EarlyTapDistance = 8;

    // Rotations of the animal, in degrees.
    const float FacingChild = 180;
    const float FacingRight = 90;

    public ymxzGameManager game;
    public Trunk trunk;

    Animal? animal;

    /// <summary>Rotation in degrees. The animal faces the child before a run, then turns to the right.</summary>
    float angle;

    /// <summary>Velocity of the falling animal, in units per second.</summary>
    Vector3 fallVelocity;

    bool isFalling;

    /// <summary>Whether the child has tapped, but the trunk hasn't begun to roll. See <see cref="RollWhenSafe"/>.</summary>
    bool isRollPlanned;

    public bool isPlayerRunning;

    public Signal PlayerDie { get; } = new();

    /// <summary>Moves the animal along the trunk. This isn't a base class, but a component of the parent node.</summary>
    ymxzParentPlayerController RunnerCarrier => Node.Parent!.Get<ymxzParentPlayerController>()!;

    public void ResetPlayer()
    {
        isPlayerRunning = false;
        isFalling = false;
        isRollPlanned = false;
        angle = FacingChild;
        Node.LocalPosition = default;
        Node.LocalRotation = Angles.FromEuler(0, angle, 0);

        // The child may have picked another animal since the last run.
        foreach (var oldAnimal in Node.Children) oldAnimal.Destroy();
        var pickedCharacter = CharacterManager.Instance!.Current;
        animal = pickedCharacter.Look.Instantiate(Node).Get<Animal>();
    }

    /// <summary>
    /// Rolls the trunk if the animal is running. The roll button calls this at any time. A tap that may only repeat the last one has no
    /// effect, unless another branch is in the way.
    /// </summary>
    public void TryRollTrunk()
    {
        if (!isPlayerRunning || trunk.IsRolling) return;
        var isRepeatedTap = game.IsTapLate && !RunnerCarrier.isBlockedByBranch;
        if (isRepeatedTap) return;
        isRollPlanned = true;
        RollWhenSafe();
    }

    /// <summary>
    /// Rolls the trunk, usually at once. But if the child has tapped because of an upright branch, the roll must not swing another one into
    /// the animal. The trunk then rolls as soon as the animal has passed that other branch.
    /// </summary>
    void RollWhenSafe()
    {
        var isTapForObstacle = trunk.FreeDistance < EarlyTapDistance;
        if (isTapForObstacle && trunk.WouldRollHit) return;
        isRollPlanned = false;
        trunk.Roll();
        game.ExpectLateTaps(Game.UsualReaction);
    }

    protected override void OnUpdate()
    {
        if (isFalling) ContinueFall();
        if (isPlayerRunning) ContinueRun();
        RunnerCarrier.IsRunInProgress = isPlayerRunning;
        var isMovingForward = isPlayerRunning && !RunnerCarrier.isBlockedByBranch;
        if (animal) animal.Pace = isMovingForward || isFalling ? 1 : 0;
    }

    void ContinueRun()
    {
        angle = MathF.Max(FacingRight, angle - TurnSpeed * Time.Delta);
        Node.LocalRotation = Angles.FromEuler(0, angle, 0);
        if (World.Pointer.WasTapOrSpacePressed) TryRollTrunk();
        else if (isRollPlanned) RollWhenSafe();

        var coin = trunk.CoinInReach;
        if (coin && !coin.IsTaken) Take(coin);
        if (trunk.IsHitting) Hit();
        else if (!trunk.SupportsRunner) Fall(Vector3.Zero);
    }

    void Take(Coin coin)
    {
        Burst.ShowAt(World.SceneRoot, coin.Node.Position, BurstLook.Sparkle, width: 3);
        coin.Take();
    }

    /// <summary>Throws the animal off the trunk, in the direction in which the branch swings.</summary>
    void Hit()
    {
        Sound.Play(Sounds.Hit);
        Burst.ShowAt(World.SceneRoot, Node.Position + Vector3.UnitY, BurstLook.Puff);
        Fall(new(1, 7, 5 * trunk.Direction));
    }

    void Fall(Vector3 velocity)
    {
        isPlayerRunning = false;
        isFalling = true;
        fallVelocity = velocity;
        PlayerDie.Raise();
    }

    void ContinueFall()
    {
        fallVelocity.Y -= Gravity * Time.Delta;
        Node.LocalPosition += fallVelocity * Time.Delta;
        var tumbleAngle = 300 * Time.Delta;
        Node.LocalRotation *= Angles.FromEuler(tumbleAngle, 0, 0);
    }
}
