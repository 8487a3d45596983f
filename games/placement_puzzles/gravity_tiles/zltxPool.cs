namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The templates from which tiles are made. No tiles are reused. A cell is one unit wide.</summary>
static class zltxPool
{
    static readonly Template Block = new("Block", node => node.AddPicture(Props.Block, 1));

    static readonly Template Player = new("Player", node =>
    {
        node.Add<StaysUpright>();
        node.AddChild("Look").AddPicture(Props.Player, 0.92f).Order = 2;
    });

    static readonly Template Spike = new("Spike", node => node.AddPicture(Props.Spike, 1));

    static readonly Template EndFlag = new("EndFlag", node =>
    {
        node.Add<StaysUpright>();
        node.AddChild("Look").AddPicture(Props.Flag, 0.95f).Order = 1;
    });

    /// <summary>Returns the template of a tile.</summary>
    public static Template GetTile(TileType type) => type switch
    {
        TileType.Player => Player,
        TileType.Spike => Spike,
        TileType.EndFlag => EndFlag,
        _ => Block,
    };
}
