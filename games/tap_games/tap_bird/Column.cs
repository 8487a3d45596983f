namespace Whale.TapGames.TapBird;

/// <summary>Two pencils of one colour, with a gap between them. The more points the child has, the narrower it is.</summary>
public sealed class Column : Component
{
    public const int PointsToNarrowest = 40;

    const float NarrowerByPoint = 0.02f;

    protected override void OnStart()
    {
        var look = Random.Pick(Props.Pencils);
        var closer = Math.Min(World.Find<GameControl>()!.score, PointsToNarrowest) * NarrowerByPoint;
        foreach (var pencil in Node.Children)
        {
            pencil.SetPicture(look);
            pencil.LocalPosition2D -= new Vector2(0, MathF.CopySign(closer, pencil.LocalPosition2D.Y));
        }
    }
}
