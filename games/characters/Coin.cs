namespace Whale.Characters;

/// <summary>A gold coin in 3D, about one unit wide. It spins and bobs until it is taken.</summary>
public sealed class Coin : Component
{
    const double SpinDegreesPerSecond = 200;

    /// <summary>Largest distance by which the coin bobs up and down, once per second.</summary>
    const float BobDistance = 0.25f;

    static readonly Material Polished = new() { Shine = 0.8f, SelfIllumination = 0.3f };

    static readonly Mesh CoinMesh = Mesh.Join(
        Mesh.Cylinder.Scaled(1.1f, 0.22f, 1.1f).Painted(Color.Hex("#FFC22E")),
        Mesh.Cylinder.Scaled(0.75f, 0.28f, 0.75f).Painted(Color.Hex("#FFE27A"))).Rotated(90, 0, 0);

    Node look = null!;

    public bool IsTaken { get; private set; }

    protected override void OnCreate()
    {
        look = Node.AddChild("Look");
        look.Add(new Model { Mesh = CoinMesh, Material = Polished });
    }

    protected override void OnUpdate()
    {
        var spinAngle = (float)(Time.Now * SpinDegreesPerSecond % 360);
        look.LocalRotation = Angles.FromEuler(0, spinAngle, 0);
        if (IsTaken) return;
        var phase = (float)(Time.Now % 1 * Math.Tau);
        look.LocalPosition = new(0, BobDistance * MathF.Sin(phase), 0);
    }

    /// <summary>Adds the coin to the child's coins, and makes the coin fly up.</summary>
    public void Take()
    {
        if (IsTaken) return;
        IsTaken = true;
        Sound.Play(Sounds.Coin);
        CoinManager.Instance!.AddCoins(1);
        // Otherwise the coin would turn with its parent, such as a rolling trunk.
        Node.SetParent(World.SceneRoot);
        Node.MoveToLocal3D(Node.Position + Vector3.UnitY * 15, seconds: 1).Ease(Ease.In).Then(Node.Destroy);
    }
}
