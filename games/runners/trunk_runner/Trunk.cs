namespace Whale.Runners.TrunkRunner;

/// <summary>
/// A tree trunk on which an animal runs. Taps roll the trunk in quarter turns. New pieces appear ahead of the animal, and old ones break
/// off behind.
/// </summary>
public sealed class Trunk : Component
{
    public const float Radius = 0.5f;

    const int InitialPiecesBehind = 10;
    const int PiecesBeforeBranches = 16;

    /// <summary>Number of trunk pieces before the first pair of branches. Until then branches stand alone, as in the demo.</summary>
    const int PiecesBeforePairs = 45;

    /// <summary>Number of trunk pieces before the first coin. A player who doesn't look at the screen never gets that far.</summary>
    const int PiecesBeforeCoins = 80;

    /// <summary>A branch can hit the runner if the distance between them along the tree trunk is smaller than this.</summary>
    const float Reach = 0.7f;

    const float Depth = 14;

    public const int maxNumberOfTrunk = 46;
    const float trunkRotatingSpeed = 500;
    const float twoBranchFrequency = 0.9f, oneBranchFrequency = 0.9f, coinFrequency = 1;

    readonly List<ymxzTrunkController> pieces = [];
    float angle, fixedAngle;
    int count;

    public float Runner { get; set; }

    /// <summary>Pieces of the tree trunk break off behind this position.</summary>
    public float End { get; set; }

    /// <summary>Direction of the next roll: 1 if the side facing the camera moves up, or -1 if it moves down.</summary>
    public int Direction { get; set; }

    public bool IsRolling => angle != fixedAngle;

    /// <summary>Distance from the runner to the next branch on top of the trunk, or infinity.</summary>
    public float FreeDistance => (pieces.Find(piece => piece.X > Runner && piece.HasBranchOnTop(angle, 1))?.X ?? float.PositiveInfinity) - Runner;

    /// <summary>Whether a branch is hitting the runner.</summary>
    public bool IsHitting => pieces.Exists(piece => MathF.Abs(piece.X - Runner) < Reach && piece.HasBranchOnTop(angle, 25));

    /// <summary>Whether the trunk still reaches under the runner's feet.</summary>
    public bool SupportsRunner => pieces.Count > 0 && pieces[0].X - 0.5f < Runner;

    public Coin? CoinInReach => pieces.Find(piece => MathF.Abs(piece.X - Runner) <= 0.5f)?.CoinOnTop(angle);

    public void Lay()
    {
        Cancel(BreakOff);
        foreach (var piece in pieces) piece.Node.Destroy();
        pieces.Clear();
        (angle, fixedAngle, count, Runner, End, Direction) = (0, 0, 0, 0, -InitialPiecesBehind, 1);
        while (pieces.Count < maxNumberOfTrunk) AddPiece();
    }

    /// <summary>Starts a quarter turn, unless one is in progress.</summary>
    public void Roll()
    {
        if (IsRolling) return;
        fixedAngle += 90 * Direction;
        Sound.Play(Sounds.Turn);
    }

    /// <summary>Breaks off the whole trunk, piece by piece.</summary>
    public void Collapse() => Every(0.02f, BreakOff);

    protected override void OnUpdate()
    {
        angle += Math.Clamp(fixedAngle - angle, -trunkRotatingSpeed * Time.Delta, trunkRotatingSpeed * Time.Delta);
        Node.LocalRotation = Angles.FromEuler(angle, 0, 0);
        if (IsScheduled(BreakOff)) return;
        while (pieces[0].X < End) BreakOff();
        while (pieces.Count < maxNumberOfTrunk) AddPiece();
    }

    void AddPiece()
    {
        var node = Node.AddChild("Piece");
        node.LocalPosition = new(count - InitialPiecesBehind, 0, 0);
        var piece = node.Add(new ymxzTrunkController { Trunk = this, IsDark = count % 2 == 0 });
        pieces.Add(piece);
        count++;
        if (count > InitialPiecesBehind + PiecesBeforeBranches && count % 2 == 0) Decorate(piece);
    }

    /// <summary>
    /// Adds branches, coins or nothing to a piece of the tree trunk. Two branches are always on opposite sides, so that a quarter turn
    /// moves both out of the runner's way.
    /// </summary>
    void Decorate(ymxzTrunkController piece)
    {
        var side = Random.Range(0, 4);
        var opposite = (side + 2) % 4;
        switch (Random.Range(0, 4))
        {
            case 1 when Random.Chance(twoBranchFrequency):
                piece.AddBranches(count > PiecesBeforePairs ? [side, opposite] : [side]);
                break;
            case 2 when Random.Chance(oneBranchFrequency):
                piece.AddBranches(side);
                break;
            case 3 when count > PiecesBeforeCoins && Random.Chance(coinFrequency):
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
        piece.MoveToLocal3D(piece.Position + new Vector3(-1, -Depth, 0), 1).Ease(Ease.In).Then(piece.Destroy);
    }
}
