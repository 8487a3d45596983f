namespace Whale.Runners.TrunkRunner;

/// <summary>The animal that the child has picked. It falls where the trunk ends, or when a branch swings up and hits it.</summary>
public sealed class ymxzPlayerController : Component
{
    const float Gravity = 25;
    const float TurnSpeed = 200;

    public Trunk trunk;

    Animal? animal;
    float angle;
    Vector3 fallSpeed;
    bool isFalling;

    public bool isPlayerRunning;

    public Signal PlayerDie { get; } = new();

    ymxzParentPlayerController Carrier => Node.Parent!.Get<ymxzParentPlayerController>()!;

    public void ResetPlayer()
    {
        (isPlayerRunning, isFalling, angle) = (false, false, 180);
        (Node.LocalPosition, Node.LocalRotation) = (default, Angles.FromEuler(0, angle, 0));
        foreach (var old in Node.Children) old.Destroy();
        animal = CharacterManager.Instance!.Current.Look.Instantiate(Node).Get<Animal>();
    }

    public void Roll()
    {
        if (isPlayerRunning) trunk.Roll();
    }

    protected override void OnUpdate()
    {
        if (isFalling) FallOn();
        if (isPlayerRunning) RunOn();
        Carrier.IsMoving = isPlayerRunning;
        if (animal) animal.Pace = isPlayerRunning && !Carrier.isBlockedByBranch || isFalling ? 1 : 0;
    }

    void RunOn()
    {
        angle = MathF.Max(90, angle - TurnSpeed * Time.Delta);
        Node.LocalRotation = Angles.FromEuler(0, angle, 0);
        if (World.Pointer.WasActionPressed) Roll();
        var coin = trunk.CoinInReach;
        if (coin) coin.Take();
        if (trunk.IsHitting) Hit();
        else if (!trunk.SupportsRunner) Fall(Vector3.Zero);
    }

    /// <summary>Throws the animal off the trunk, in the direction in which the branch swings.</summary>
    void Hit()
    {
        Sound.Play(Sounds.Hit);
        Burst.ShowAt(World.SceneRoot, Node.Position + Vector3.UnitY, BurstLook.Puff);
        Fall(new(1, 7, 5 * trunk.Direction));
    }

    void Fall(Vector3 speed)
    {
        (isPlayerRunning, isFalling, fallSpeed) = (false, true, speed);
        PlayerDie.Raise();
    }

    void FallOn()
    {
        fallSpeed.Y -= Gravity * Time.Delta;
        Node.LocalPosition += fallSpeed * Time.Delta;
        Node.LocalRotation *= Angles.FromEuler(300 * Time.Delta, 0, 0);
    }
}
