namespace Whale.TapGames.TapBird;

/// <summary>Two pencils of one colour, with a gap between them. The more points the child has, the narrower it is.</summary>
public sealed class Column : Component
{
    const float NarrowerByPoint = 0.02f, NarrowestBy = 0.8f;

    protected override void OnStart()
    {
        var look = Random.Pick(Props.Pencils);
        var closer = MathF.Min(World.Find<GameControl>()!.score * NarrowerByPoint, NarrowestBy);
        foreach (var pencil in Node.Children)
        {
            pencil.SetPicture(look);
            pencil.LocalPosition2D -= new Vector2(0, MathF.CopySign(closer, pencil.LocalPosition2D.Y));
        }
    }
}
