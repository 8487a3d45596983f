namespace Whale.TapGames.TapBird;

/// <summary>
/// Two pencils of one colour, with a gap between them. The more points the child has, the narrower it is. At first the upper one is out of
/// the way: who begins taps too often.
/// </summary>
public sealed class Column : Component
{
    public const int PointsToNarrowest = 40;

    const float NarrowerByPoint = 0.02f;

    /// <summary>How much higher the upper pencil would be where the bird sets off, and how much less with each unit of its way.</summary>
    const float FirstRise = 4, LowerByUnit = 0.06f;

    protected override void OnStart()
    {
        var look = Random.Pick(Props.Pencils);
        var closer = Math.Min(World.Find<GameControl>()!.score, PointsToNarrowest) * NarrowerByPoint;
        var rise = MathF.Max(0, FirstRise - LowerByUnit * Node.Position2D.X);
        foreach (var pencil in Node.Children)
        {
            pencil.SetPicture(look);
            pencil.LocalPosition2D -= new Vector2(0, MathF.CopySign(closer, pencil.LocalPosition2D.Y));
            if (pencil.LocalPosition2D.Y > 0) pencil.LocalPosition2D += new Vector2(0, rise);
        }
    }
}
