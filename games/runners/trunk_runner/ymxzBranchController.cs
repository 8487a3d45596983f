namespace Whale.Runners.TrunkRunner;

/// <summary>A branch with blossoms. It grows out of the trunk when it comes into view.</summary>
sealed class ymxzBranchController : Component
{
    const float Sight = 15;
    const float Bud = 0.3f;

    Node stem = null!, blossoms = null!;
    bool isGrown;

    public required Trunk Trunk { get; init; }

    protected override void OnCreate()
    {
        stem = Node.AddChild("Stem");
        stem.Add(new Model { Mesh = Props.Stem });
        blossoms = Node.AddChild("Blossoms");
        blossoms.Add(new Model { Mesh = Props.Blossoms });
        SetLength(Bud);
    }

    protected override void OnUpdate()
    {
        if (isGrown || Node.Position.X > Trunk.Runner + Sight) return;
        isGrown = true;
        this.Animate(Bud, Random.Range(1.1f, 1.6f), 1, SetLength).Ease(Ease.OutBack);
    }

    void SetLength(float length)
    {
        stem.LocalScale = new(1, length, 1);
        blossoms.LocalPosition = new(0, length, 0);
        blossoms.UniformScale = MathF.Min(length, 1);
    }
}
