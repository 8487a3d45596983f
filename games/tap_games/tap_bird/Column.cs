namespace Whale.TapGames.TapBird;

/// <summary>Two pencils of one colour, with a gap between them.</summary>
public sealed class Column : Component
{
    protected override void OnStart()
    {
        var look = Random.Pick(Props.Pencils);
        foreach (var pencil in Node.Children) pencil.SetPicture(look);
    }
}
