namespace Whale.TapGames.RisingBall;

/// <summary>A ring around the tower. The ball falls through its gaps, and the round ends if the ball lands on a red part.</summary>
public sealed class Platform : Component
{
    /// <summary>Number of parts in each ring.</summary>
    public const int PartCount = 12;

    public const float DegreesPerPart = 360f / PartCount;

    /// <summary>
    /// The parts around the tower. The first part is below the ball until the tower is rotated. A rotation to the right brings the next
    /// parts below the ball.
    /// </summary>
    public required PlatformPart[] Parts { get; init; }

    public required Material HarmlessMaterial { get; init; }

    protected override void OnCreate()
    {
        for (var i = 0; i < PartCount; i++)
        {
            if (Parts[i] == PlatformPart.Gap) continue;
            var isRed = Parts[i] == PlatformPart.Red;
            var part = Node.AddChild(isRed ? "Enmy" : "Bar");
            part.LocalRotation = Angles.FromEuler(0, i * DegreesPerPart, 0);
            part.Add(isRed
                ? new Model { Mesh = Props.SpikyPart, Material = Props.RedMaterial }
                : new Model { Mesh = Props.PartOfRing, Material = HarmlessMaterial });
        }
    }

    /// <summary>Returns the part that is below the ball.</summary>
    /// <param name="towerAngle">Rotation of the tower to the right, in degrees.</param>
    public PlatformPart PartAt(float towerAngle)
    {
        // The first part is centred on 0 degrees, so it begins half a part earlier.
        var angleFromFirstPart = Angles.Wrap(towerAngle + DegreesPerPart / 2);
        return Parts[(int)(angleFromFirstPart / DegreesPerPart)];
    }

    /// <summary>
    /// Returns by how many parts the tower has to rotate to bring the next gap below the ball. The number is positive for a rotation to the
    /// right, and negative for one to the left. If possible, no red part passes below the ball.
    /// </summary>
    /// <param name="towerAngle">Rotation of the tower to the right, in degrees. A harmless or a red part has to be below the ball.</param>
    public int StepsToGap(float towerAngle)
    {
        var right = PathToGap(towerAngle, direction: 1);
        var left = PathToGap(towerAngle, direction: -1);
        var isRightBetter = CostOf(right) <= CostOf(left);
        return isRightBetter ? right.Steps : -left.Steps;
    }

    /// <summary>Rates a path to a gap. A path past a red part costs more than any path without one.</summary>
    static int CostOf((int Steps, bool PassesRed) path) => path.PassesRed ? path.Steps + PartCount : path.Steps;

    /// <param name="direction">1 rotates the tower to the right, and -1 to the left.</param>
    (int Steps, bool PassesRed) PathToGap(float towerAngle, int direction)
    {
        var degreesPerStep = direction * DegreesPerPart;
        var steps = 1;
        var passesRed = false;
        while (true)
        {
            var part = PartAt(towerAngle + steps * degreesPerStep);
            if (part == PlatformPart.Gap) return (steps, passesRed);
            if (part == PlatformPart.Red) passesRed = true;
            steps++;
        }
    }

    /// <summary>Lets the parts fly apart and shrink, then destroys the platform.</summary>
    public void Vanish()
    {
        foreach (var part in Node.Children)
        {
            var outerPosition = Vector3.Transform(new Vector3(0, -1, -2.5f), part.LocalRotation);
            part.MoveToLocal3D(outerPosition, 0.4f);
        }
        Node.ScaleTo(0, 0.4f).Ease(Ease.In).Then(Node.Destroy);
    }
}
