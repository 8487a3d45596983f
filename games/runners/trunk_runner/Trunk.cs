namespace Whale.Runners.TrunkRunner;

/// <summary>
/// A tree trunk on which an animal runs. Taps roll the trunk in quarter turns. New pieces appear ahead of the animal, and old ones break
/// off behind.
/// </summary>
public sealed class Trunk : Component
{
    public const float Radius = 0.5f;

    /// <summary>Number of trunk pieces behind the runner at the start of a run.</summary>
    const int InitialPiecesBehind = 10;

    /// <summary>Number of trunk pieces before the first branch.</summary>
    const int PiecesBeforeBranches = InitialPiecesBehind + 16;

    /// <summary>A branch can hit the runner if the distance between them along the tree trunk is smaller than this.</summary>
    const float HitDistance = 0.7f;

    /// <summary>While the trunk rolls, a branch can hit the runner if it is at most this many degrees away from the top.</summary>
    const float HitAngle = 25;

    /// <summary>Tolerance for rounding errors, in degrees. While the trunk is at rest, a branch on top is exactly vertical.</summary>
    const float AngleTolerance = 1;

    /// <summary>Distance by which a piece falls when it breaks off.</summary>
    const float FallDistance = 14;

    /// <summary>Number of pieces that the trunk always has.</summary>
    public int maxNumberOfTrunk = 46;

    /// <summary>Speed at which the trunk rolls, in degrees per second.</summary>
    public float trunkRotatingSpeed = 500;

    /// <summary>Seconds between two pieces that break off when the whole trunk collapses at the end of a run.</summary>
    public float minWaitTime = 0.02f;

    /// <summary>Length of the longest branches.</summary>
    public float maxBranchScale = 1.6f;

    // Every second piece of the trunk is chosen for three branches, two branches, one branch or a coin, each equally often. These are the
    // probabilities that it really gets them. Several branches are rare, because the child may have to roll the trunk more than once.
    public float threeBranchFrequency = 0.03f;
    public float twoBranchFrequency = 0.2f;
    public float oneBranchFrequency = 0.9f;
    public float coinFrequency = 1;

    readonly List<ymxzTrunkController> pieces = [];

    /// <summary>Current rotation in degrees.</summary>
    float angle;

    /// <summary>Rotation in degrees after the current roll: a multiple of 90.</summary>
    float fixedAngle;

    /// <summary>Number of pieces that have been added in this run.</summary>
    int count;

    /// <summary>The runner's position along the trunk.</summary>
    public float RunnerX { get; set; }

    /// <summary>Pieces of the tree trunk break off behind this position.</summary>
    public float BreakOffX { get; set; }

    /// <summary>Direction of the next roll: 1 if the side facing the camera moves up, or -1 if it moves down.</summary>
    public int Direction { get; set; }

    public bool IsRolling => angle != fixedAngle; // each roll ends exactly there

    /// <summary>Distance from the runner to the next branch on top of the trunk, or infinity.</summary>
    public float FreeDistance
    {
        get
        {
            var blockedPiece = pieces.Find(piece => piece.X > RunnerX && piece.HasBranchOnTop(angle, AngleTolerance));
            return blockedPiece ? blockedPiece.X - RunnerX : float.PositiveInfinity;
        }
    }

    /// <summary>Whether a branch is hitting the runner.</summary>
    public bool IsHitting => HasBranchAtRunner(angle, HitAngle);

    /// <summary>Whether the next roll would swing a branch into the runner.</summary>
    public bool WouldRollHit => HasBranchAtRunner(angle + 90 * Direction, AngleTolerance);

    /// <summary>Whether the trunk still reaches under the runner's feet.</summary>
    public bool SupportsRunner => pieces.Count > 0 && pieces[0].X - 0.5f < RunnerX;

    public Coin? CoinInReach => pieces.Find(piece => MathF.Abs(piece.X - RunnerX) <= 0.5f)?.CoinOnTop(angle);

    /// <summary>Returns whether a branch close to the runner would be on top if the trunk had this angle.</summary>
    /// <param name="maxDeviation">Maximum angle between the branch and the top, in degrees.</param>
    bool HasBranchAtRunner(float trunkAngle, float maxDeviation)
    {
        return pieces.Exists(piece => IsAtRunner(piece) && piece.HasBranchOnTop(trunkAngle, maxDeviation));

        bool IsAtRunner(ymxzTrunkController piece) => MathF.Abs(piece.X - RunnerX) < HitDistance;
    }

    /// <summary>Removes the previous trunk and adds the first pieces of a new one.</summary>
    public void Lay()
    {
        Cancel(BreakOff); // the previous trunk may still be collapsing
        foreach (var piece in pieces) piece.Node.Destroy();
        pieces.Clear();
        count = 0;
        angle = 0;
        fixedAngle = 0;
        Direction = 1;
        RunnerX = 0;
        BreakOffX = -InitialPiecesBehind;
        while (pieces.Count < maxNumberOfTrunk) AddPiece();
    }

    /// <summary>Starts a quarter turn, unless one is in progress.</summary>
    public void Roll()
    {
        if (IsRolling) return;
        fixedAngle += 90 * Direction;
        Sound.Play(Sounds.Turn);
    }

    protected override void OnUpdate()
    {
        var maxRotation = trunkRotatingSpeed * Time.Delta;
        angle += Math.Clamp(fixedAngle - angle, -maxRotation, maxRotation);
        Node.LocalRotation = Angles.FromEuler(angle, 0, 0);

        var isCollapsing = IsScheduled(BreakOff);
        if (isCollapsing) return;
        while (pieces[0].X < BreakOffX) BreakOff();
        while (pieces.Count < maxNumberOfTrunk) AddPiece();
    }

    /// <summary>Adds a piece at the far end. Only the light pieces, which are every second one, may have branches or coins.</summary>
    void AddPiece()
    {
        var node = Node.AddChild("Piece");
        node.LocalPosition = new(count - InitialPiecesBehind, 0, 0); // each piece is one unit long
        var piece = node.Add(new ymxzTrunkController { Trunk = this, IsDark = count % 2 == 0 });
        pieces.Add(piece);
        count++;
        var isFarEnough = count > PiecesBeforeBranches;
        if (isFarEnough && !piece.IsDark) Decorate(piece);
    }

    /// <summary>Adds up to three branches, a coin or nothing to a piece of the trunk. One side always stays free for the runner.</summary>
    void Decorate(ymxzTrunkController piece)
    {
        int[] sides = [0, 1, 2, 3];
        Random.Shuffle(sides);
        switch (Random.Range(0, 4))
        {
            case 0 when Random.Chance(threeBranchFrequency):
                piece.AddBranches(sides[..3]);
                break;
            case 1 when Random.Chance(twoBranchFrequency):
                piece.AddBranches(sides[..2]);
                break;
            case 2 when Random.Chance(oneBranchFrequency):
                piece.AddBranches(sides[0]);
                break;
            case 3 when Random.Chance(coinFrequency):
                piece.AddCoin(sides[0]);
                break;
        }
    }

    /// <summary>Breaks off the whole trunk, piece by piece.</summary>
    public void Collapse() => Every(minWaitTime, BreakOff);

    /// <summary>Lets the last piece behind the runner fall.</summary>
    void BreakOff()
    {
        if (pieces.Count == 0) return;
        var piece = pieces[0].Node;
        pieces.RemoveAt(0);
        piece.SetParent(World.SceneRoot); // so that the piece doesn't roll with the trunk
        var lowestPosition = piece.Position + new Vector3(-1, -FallDistance, 0);
        piece.MoveToLocal3D(lowestPosition, seconds: 1).Ease(Ease.In).Then(piece.Destroy);
    }
}
