namespace Whale.Runners.TrunkRunner;

/// <summary>
/// A piece of the trunk, one unit long. Its four sides are numbered: 0 is the top, 1 the back, 2 the bottom and 3 the front.
/// </summary>
public sealed class ymxzTrunkController : Component
{
    static readonly Color Shade = new(0.93f, 0.9f, 0.88f);

    readonly List<int> branches = [];
    readonly List<(Coin Coin, int Side)> coins = [];

    public required Trunk Trunk { get; init; }

    /// <summary>Whether the piece is darker. Dark and light pieces alternate, so that the child sees how fast they pass.</summary>
    public required bool IsDark { get; init; }

    public float X => Node.LocalPosition.X;

    /// <param name="angle">Current rotation of the trunk, in degrees.</param>
    /// <param name="slack">Maximum angle between the branch and the top, in degrees.</param>
    public bool HasBranchOnTop(float angle, float slack) => branches.Exists(side => IsOnTop(side, angle, slack));

    public Coin? CoinOnTop(float angle) => coins.Find(item => item.Coin && IsOnTop(item.Side, angle, 45)).Coin;

    public void AddBranches(params ReadOnlySpan<int> sides)
    {
        foreach (var side in sides)
        {
            branches.Add(side);
            Mount(side, 0).Add(new ymxzBranchController { Trunk = Trunk });
        }
    }

    public void AddCoins(params ReadOnlySpan<int> sides)
    {
        foreach (var side in sides) coins.Add((Mount(side, 1).Add<Coin>(), side));
    }

    protected override void OnCreate() => Node.Add(new Model { Mesh = Props.Piece, Tint = IsDark ? Shade : Color.White });

    static bool IsOnTop(int side, float angle, float slack) => Angles.Wrap(side * 90 + angle + slack) <= slack * 2;

    Node Mount(int side, float height)
    {
        var mount = Node.AddChild("Mount");
        mount.LocalRotation = Angles.FromEuler(side * 90, 0, 0);
        mount.LocalPosition = Vector3.Transform(Vector3.UnitY * (Trunk.Radius + height), mount.LocalRotation);
        return mount;
    }
}
