namespace Whale.Characters;

/// <summary>A small, round animal on two feet. It is two units tall and faces forward.</summary>
public sealed class Animal : Component
{
    const float StepsPerSecond = 2.6f;

    /// <summary>Largest angle by which an arm or a leg swings forward or back, in degrees.</summary>
    const float MaxSwingAngle = 55;

    /// <summary>Arms and legs. Those with a direction of 1 swing forward while those with -1 swing back.</summary>
    readonly List<(Node Limb, int Direction)> limbs = [];

    Node body = null!;

    /// <summary>Progress of the current step, in radians.</summary>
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
            // The arm and the leg on the same side swing in opposite directions.
            AddLimb(body, joint: new(side * 0.46f, 0.86f, 0), direction: side);
            AddLimb(Node, joint: new(side * 0.22f, 0.34f, 0), direction: -side);
        }
    }

    void AddLimb(Node parent, Vector3 joint, int direction)
    {
        var limb = parent.AddChild("Limb");
        limb.LocalPosition = joint;
        limb.Add(new Model { Mesh = Kind.Limb });
        limbs.Add((limb, direction));
    }

    protected override void OnUpdate()
    {
        phase = (phase + Time.Delta * StepsPerSecond * Math.Tau) % Math.Tau;
        var swing = (float)Math.Sin(phase) * Pace;
        foreach (var (limb, direction) in limbs) limb.LocalRotation = Angles.FromEuler(swing * direction * MaxSwingAngle, 0, 0);

        // While it runs, the animal bobs, leans forward and sways.
        body.LocalPosition = new(0, MathF.Abs((float)Math.Cos(phase)) * 0.12f * Pace, 0);
        body.LocalRotation = Angles.FromEuler(8 * Pace, 0, swing * 4);
    }
}
