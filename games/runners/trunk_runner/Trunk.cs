namespace Whale.Runners.TrunkRunner;

/// <summary>A row of pieces that rolls by quarter turns. New ones come ahead, and behind it breaks off.</summary>
public sealed class Trunk : Component
{
    public const float Radius = 0.5f;

    /// <summary>Pieces behind the runner when a run begins, and before the first branch.</summary>
    const int Behind = 10;

    const int Bare = 16;

    /// <summary>Pieces on which a branch stands alone, as on the first page.</summary>
    const int BeforePairs = 45;

    /// <summary>Pieces without coins. Who doesn't look never comes so far.</summary>
    const int BeforeCoins = 80;

    /// <summary>From the runner's middle to a branch that meets it when it swings up.</summary>
    const float Reach = 0.7f;

    const float Depth = 14;

    public const int maxNumberOfTrunk = 46;
    const float trunkRotatingSpeed = 500;
    const float twoBranchFrequency = 0.9f, oneBranchFrequency = 0.9f, coinFrequency = 1;

    readonly List<ymxzTrunkController> pieces = [];
    float angle, fixedAngle;
    int count;

    /// <summary>Where the runner is.</summary>
    public float Runner { get; set; }

    /// <summary>What lies behind this place breaks off.</summary>
    public float End { get; set; }

    /// <summary>Of the next turn: 1 when the front comes up, and -1 when it goes down.</summary>
    public int Direction { get; set; }

    public bool IsRolling => angle != fixedAngle;

    /// <summary>From the runner to the next branch that stands up.</summary>
    public float FreeDistance => (pieces.Find(piece => piece.X > Runner && piece.HasBranchOnTop(angle, 1))?.X ?? float.PositiveInfinity) - Runner;

    /// <summary>Whether a branch that swings up meets the runner.</summary>
    public bool IsHitting => pieces.Exists(piece => MathF.Abs(piece.X - Runner) < Reach && piece.HasBranchOnTop(angle, 25));

    /// <summary>Whether the runner still has ground under its feet.</summary>
    public bool Carries => pieces.Count > 0 && pieces[0].X - 0.5f < Runner;

    public Coin? CoinInReach => pieces.Find(piece => MathF.Abs(piece.X - Runner) <= 0.5f)?.CoinOnTop(angle);

    public void Lay()
    {
        Cancel(BreakOff);
        foreach (var piece in pieces) piece.Node.Destroy();
        pieces.Clear();
        (angle, fixedAngle, count, Runner, End, Direction) = (0, 0, 0, 0, -Behind, 1);
        while (pieces.Count < maxNumberOfTrunk) AddPiece();
    }

    /// <summary>Begins a quarter turn. While one is under way there is no other.</summary>
    public void Roll()
    {
        if (IsRolling) return;
        fixedAngle += 90 * Direction;
        Sound.Play(Sounds.Turn);
    }

    /// <summary>All of it breaks off, piece by piece.</summary>
    public void Collapse() => Every(0.02f, BreakOff);

    protected override void OnUpdate()
    {
        angle += Math.Clamp(fixedAngle - angle, -trunkRotatingSpeed * Time.Delta, trunkRotatingSpeed * Time.Delta);
        Node.LocalRotation = Angles.FromEuler(angle, 0, 0);
        if (IsWaiting(BreakOff)) return;
        while (pieces[0].X < End) BreakOff();
        while (pieces.Count < maxNumberOfTrunk) AddPiece();
    }

    void AddPiece()
    {
        var node = Node.AddChild("Piece");
        node.LocalPosition = new(count - Behind, 0, 0);
        var piece = node.Add(new ymxzTrunkController { Trunk = this, IsDark = count % 2 == 0 });
        pieces.Add(piece);
        count++;
        if (count > Behind + Bare && count % 2 == 0) Decorate(piece);
    }

    /// <summary>Two branches stand opposite each other, so that one roll always frees the way. What has branches has no coins.</summary>
    void Decorate(ymxzTrunkController piece)
    {
        var side = Random.Range(0, 4);
        var opposite = (side + 2) % 4;
        switch (Random.Range(0, 4))
        {
            case 1 when Random.Chance(twoBranchFrequency):
                piece.AddBranches(count > BeforePairs ? [side, opposite] : [side]);
                break;
            case 2 when Random.Chance(oneBranchFrequency):
                piece.AddBranches(side);
                break;
            case 3 when count > BeforeCoins && Random.Chance(coinFrequency):
                piece.AddCoins(side, opposite);
                break;
        }
    }

    void BreakOff()
    {
        if (pieces.Count == 0) return;
        var piece = pieces[0].Node;
        pieces.RemoveAt(0);
        piece.SetParent(World.SceneRoot);
        piece.MoveTo3D(piece.Position + new Vector3(-1, -Depth, 0), 1).Ease(Ease.In).Then(piece.Destroy);
    }
}
