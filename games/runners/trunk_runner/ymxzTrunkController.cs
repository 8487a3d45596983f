namespace Whale.Runners.TrunkRunner;

/// <summary>
/// A single piece of the <see cref="Trunk"/>, one unit long. Its four sides are numbered: 0 is the top, 1 the back, 2 the bottom and 3 the
/// front.
/// </summary>
public sealed class ymxzTrunkController : Component
{
    static readonly Color DarkTint = new(0.93f, 0.9f, 0.88f);

    /// <summary>Sides that have a branch.</summary>
    readonly List<int> branches = [];

    Coin? coin;

    /// <summary>Side on which the coin is, if there is one.</summary>
    int coinSide;

    public required Trunk Trunk { get; init; }

    /// <summary>Whether the piece is darker. Dark and light pieces alternate, so that the child sees how fast they pass.</summary>
    public required bool IsDark { get; init; }

    /// <summary>Position of the piece's middle along the trunk.</summary>
    public float X => Node.LocalPosition.X;

    protected override void OnCreate() => Node.Add(new Model { Mesh = Props.Piece, Tint = IsDark ? DarkTint : Color.White });

    public void AddBranches(params ReadOnlySpan<int> sides)
    {
        foreach (var side in sides)
        {
            branches.Add(side);
            AddMount(side, height: 0).Add(new ymxzBranchController { Trunk = Trunk });
        }
    }

    public void AddCoin(int side)
    {
        coin = AddMount(side, height: 1).Add<Coin>();
        coinSide = side;
    }

    /// <summary>Adds a node on one side of the trunk. The node's y axis points away from the trunk.</summary>
    /// <param name="height">Distance from the bark.</param>
    Node AddMount(int side, float height)
    {
        var mount = Node.AddChild("Mount");
        mount.LocalRotation = Angles.FromEuler(side * 90, 0, 0);
        mount.LocalPosition = Vector3.Transform(Vector3.UnitY * (Trunk.Radius + height), mount.LocalRotation);
        return mount;
    }

    /// <param name="trunkAngle">Current rotation of the trunk, in degrees.</param>
    /// <param name="maxDeviation">Maximum angle between the branch and the top, in degrees.</param>
    public bool HasBranchOnTop(float trunkAngle, float maxDeviation) => branches.Exists(side => IsOnTop(side, trunkAngle, maxDeviation));

    /// <summary>Returns the coin if it is on top of the trunk, or null if there is none or the child has taken it.</summary>
    public Coin? CoinOnTop(float trunkAngle) => coin && IsOnTop(coinSide, trunkAngle, maxDeviation: 45) ? coin : null;

    static bool IsOnTop(int side, float trunkAngle, float maxDeviation)
    {
        // Wrap returns no negative angles. So the range from -maxDeviation to maxDeviation is shifted to begin at 0.
        var angleFromTop = side * 90 + trunkAngle;
        var shiftedAngle = Angles.Wrap(angleFromTop + maxDeviation);
        return shiftedAngle <= maxDeviation * 2;
    }
}
