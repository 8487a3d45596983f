namespace Whale.Characters;

/// <summary>A small, round animal on two feet. It is two units tall and faces forward.</summary>
public sealed class Animal : Component
{
    const float StepsPerSecond = 2.6f;
    const float Swing = 55;

    Node body = null!;
    readonly List<(Node Limb, int Side)> limbs = [];
    double phase;

    public required AnimalKind Kind { get; init; }

    /// <summary>How fast the animal runs, from 0 (standing) to 1.</summary>
    public float Pace { get; set; }

    protected override void OnCreate()
    {
        body = Node.AddChild("Body");
        body.Add(new Model { Mesh = Kind.Body });
        foreach (var side in new[] { -1, 1 })
        {
            AddLimb(body, new(side * 0.46f, 0.86f, 0), side);
            AddLimb(Node, new(side * 0.22f, 0.34f, 0), -side);
        }
    }

    protected override void OnUpdate()
    {
        phase = (phase + Time.Delta * StepsPerSecond * Math.Tau) % Math.Tau;
        var swing = (float)Math.Sin(phase) * Pace;
        foreach (var (limb, side) in limbs) limb.LocalRotation = Angles.FromEuler(swing * side * Swing, 0, 0);
        body.LocalPosition = new(0, MathF.Abs((float)Math.Cos(phase)) * 0.12f * Pace, 0);
        body.LocalRotation = Angles.FromEuler(8 * Pace, 0, swing * 4);
    }

    void AddLimb(Node parent, Vector3 joint, int side)
    {
        var limb = parent.AddChild("Limb");
        limb.LocalPosition = joint;
        limb.Add(new Model { Mesh = Kind.Limb });
        limbs.Add((limb, side));
    }
}
