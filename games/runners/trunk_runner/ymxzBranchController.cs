namespace Whale.Runners.TrunkRunner;

/// <summary>A branch with blossoms. It grows out of the trunk when it comes into view.</summary>
sealed class ymxzBranchController : Component
{
    /// <summary>The branch grows when the runner is this close.</summary>
    const float GrowingDistance = 15;

    /// <summary>Length of the branch before it grows.</summary>
    const float BudLength = 0.3f;

    Node stem = null!;
    Node blossoms = null!;
    bool isGrown;

    public required Trunk Trunk { get; init; }

    protected override void OnCreate()
    {
        stem = Node.AddChild("Stem");
        stem.Add(new Model { Mesh = Props.BranchStem });
        blossoms = Node.AddChild("Blossoms");
        blossoms.Add(new Model { Mesh = Props.Blossoms });
        SetLength(BudLength);
    }

    protected override void OnUpdate()
    {
        if (isGrown || Node.Position.X > Trunk.RunnerX + GrowingDistance) return;
        isGrown = true;
        var fullLength = Random.Range(1.1f, Trunk.maxBranchScale);
        this.Animate(BudLength, fullLength, seconds: 1, SetLength).Ease(Ease.OutBack);
    }

    void SetLength(float length)
    {
        stem.LocalScale = new(1, length, 1);
        blossoms.LocalPosition = new(0, length, 0);
        blossoms.UniformScale = MathF.Min(length, 1);
    }
}
