namespace Whale.TapGames.RisingBall;

/// <summary>A ring of twelve parts: some are missing, and some are better not touched.</summary>
public sealed class Platform : Component
{
    public const int Count = 12;

    public const float Degrees = 360f / Count;

    /// <summary>Counted the way in which the tower turns, from where the ball is.</summary>
    public required Part[] Parts { get; init; }

    public required Surface Bar { get; init; }

    protected override void OnCreate()
    {
        for (var i = 0; i < Count; i++)
        {
            if (Parts[i] == Part.Gap) continue;
            var part = Node.AddChild($"{Parts[i]}");
            part.LocalRotation = Angles.Turn(0, i * Degrees, 0);
            part.Add(Parts[i] == Part.Bar
                ? new Model { Mesh = Props.PartOfRing, Surface = Bar }
                : new Model { Mesh = Props.ThornyPart, Surface = Props.Enemy });
        }
    }

    /// <summary>What the ball meets when the tower is turned so far.</summary>
    public Part PartAt(float turned) => Parts[(int)(Angles.Wrap(Degrees / 2 - turned) / Degrees) % Count];

    /// <summary>
    /// How many parts the finger turns to the right, or to the left (below 0), to bring the nearest gap to the ball: past nothing red, if
    /// there is such a way.
    /// </summary>
    public int WayToGap(float turned)
    {
        var (right, left) = (Steps(1), Steps(-1));
        return right <= left ? right % Count : -(left % Count);

        int Steps(int way)
        {
            var (steps, detour) = (1, 0);
            for (Part part; (part = PartAt(turned - way * steps * Degrees)) != Part.Gap; steps++)
                if (part == Part.Enmy) detour = Count;
            return steps + detour;
        }
    }

    public void Vanish()
    {
        foreach (var part in Node.Children) part.MoveTo3D(Vector3.Transform(new Vector3(0, -1, -2.5f), part.LocalRotation), 0.4f);
        Node.ScaleTo(0, 0.4f).Ease(Ease.In).Then(Node.Destroy);
    }
}
