namespace Whale.Runners.TrunkRunner;

/// <summary>
/// A branch that grows out of the trunk when it comes into view. It blossoms only on top, where it can block the runner. Elsewhere it has
/// small leaves, because a child may take blossoms behind the trunk for an obstacle.
/// </summary>
sealed class ymxzBranchController : Component
{
    /// <summary>The branch grows when the runner is this close.</summary>
    const float GrowingDistance = 15;

    /// <summary>Length of the branch before it grows.</summary>
    const float BudLength = 0.3f;

    Node stem = null!;

    /// <summary>The blossoms or leaves at the end of the branch.</summary>
    Model crown = null!;

    bool isGrown;

    public required Trunk Trunk { get; init; }

    protected override void OnCreate()
    {
        stem = Node.AddChild("Stem");
        stem.Add(new Model { Mesh = Props.BranchStem });
        crown = Node.AddChild("Crown").Add(new Model { Mesh = Props.Leaves });
        SetLength(BudLength);
    }

    protected override void OnUpdate()
    {
        ShowCrown();
        if (isGrown || Node.Position.X > Trunk.RunnerX + GrowingDistance) return;
        isGrown = true;
        var fullLength = Random.Range(1.1f, Trunk.maxBranchScale);
        this.Animate(BudLength, fullLength, seconds: 1, SetLength).Ease(Ease.OutBack);
    }

    void ShowCrown()
    {
        // While the trunk is at rest, the branch points up, down, to the front or to the back.
        var direction = Vector3.Transform(Vector3.UnitY, Node.Rotation);
        var isOnTop = direction.Y > 0.5f;
        crown.Mesh = isOnTop ? Props.Blossoms : Props.Leaves;
    }

    void SetLength(float length)
    {
        stem.LocalScale = new(1, length, 1);
        crown.Node.LocalPosition = new(0, length, 0);
        crown.Node.UniformScale = MathF.Min(length, 1);
    }
}
