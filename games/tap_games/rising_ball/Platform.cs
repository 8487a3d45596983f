namespace Whale.TapGames.RisingBall;

/// <summary>A ring around the tower. The ball falls through its gaps, and the round ends if the ball lands on a red part.</summary>
public sealed class Platform : Component
{
    public const int Count = 12;

    public const float Degrees = 360f / Count;

    /// <summary>The parts around the tower. The first part is below the ball until the tower is rotated.</summary>
    public required PlatformPart[] Parts { get; init; }

    public required Material Bar { get; init; }

    protected override void OnCreate()
    {
        for (var i = 0; i < Count; i++)
        {
            if (Parts[i] == PlatformPart.Gap) continue;
            var part = Node.AddChild($"{Parts[i]}");
            part.LocalRotation = Angles.FromEuler(0, i * Degrees, 0);
            part.Add(Parts[i] == PlatformPart.Bar
                ? new Model { Mesh = Props.PartOfRing, Material = Bar }
                : new Model { Mesh = Props.SpikyPart, Material = Props.Enemy });
        }
    }

    /// <summary>Returns the part that is below the ball.</summary>
    /// <param name="turned">Rotation of the tower in degrees.</param>
    public PlatformPart PartAt(float turned) => Parts[(int)(Angles.Wrap(Degrees / 2 - turned) / Degrees) % Count];

    /// <summary>Returns how many steps the tower has to rotate to bring a gap below the ball. Negative numbers mean left.</summary>
    public int StepsToGap(float turned)
    {
        var (right, left) = (Steps(1), Steps(-1));
        return right <= left ? right % Count : -(left % Count);

        int Steps(int direction)
        {
            var (steps, detour) = (1, 0);
            for (PlatformPart part; (part = PartAt(turned - direction * steps * Degrees)) != PlatformPart.Gap; steps++)
                if (part == PlatformPart.Enmy) detour = Count;
            return steps + detour;
        }
    }

    public void Vanish()
    {
        foreach (var part in Node.Children) part.MoveToLocal3D(Vector3.Transform(new Vector3(0, -1, -2.5f), part.LocalRotation), 0.4f);
        Node.ScaleTo(0, 0.4f).Ease(Ease.In).Then(Node.Destroy);
    }
}
