namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>Shows the map of a level, with plants and animals beside it. The caterpillar isn't part of the garden.</summary>
public sealed class Garden : Component
{
    const float PlantSize = 0.75f;

    /// <summary>
    /// Plants and animals beside the map. <c>OffsetX</c> is the distance from the map in cells, negative on the left. <c>HeightFraction</c>
    /// is the vertical position, from 0 at the bottom of the map to 1 at the top.
    /// </summary>
    static readonly (string Emoji, float OffsetX, float HeightFraction)[] Plants =
    [
        ("sunflower", -1.2f, 0.2f), ("tulip", -1.2f, 0.75f), ("mushroom", -2.3f, 0.4f), ("hibiscus", -3.4f, 0.85f),
        ("snail", 1.2f, 0.15f), ("tulip", 1.2f, 0.7f), ("blossom", 2.3f, 0.4f), ("lady-beetle", 3.4f, 0.8f),
    ];

    public void Clear()
    {
        foreach (var node in Node.Children) node.Destroy();
    }

    /// <param name="safeDistance">
    /// Plants and animals further than this from the map's centre don't fit on the screen, so they are left out.
    /// </param>
    public void Build(CubeMap map, float safeDistance)
    {
        foreach (var cell in map.Cells)
        {
            AddModel(cell, Props.GrassPatch, Props.GrassPatchColor);
            if (map.IsWall(cell)) AddModel(cell, Props.Crate, Props.CrateColor);
            if (map.IsThorn(cell)) AddModel(cell, Props.Thorn, Props.ThornColor).TurnBy(360, 9).Ease(Ease.Linear).Repeat();
        }
        AddPlants(map, safeDistance);
        AddStar(map.Star);
    }

    Node AddModel(Cell cell, Mesh mesh, Color color)
    {
        var node = Node.AddChild("Thing").At(cell.X, cell.Y);
        node.Add(new Model { Mesh = mesh, Tint = color, Material = Props.Polished });
        return node;
    }

    void AddPlants(CubeMap map, float safeDistance)
    {
        foreach (var (emoji, offsetX, heightFraction) in Plants)
        {
            var distanceFromCenter = (map.Width - 1) / 2f + MathF.Abs(offsetX);
            if (distanceFromCenter + PlantSize / 2 > safeDistance) continue;

            var mapEdgeX = offsetX < 0 ? 0 : map.Width - 1;
            var plant = Node.AddChild(emoji);
            plant.LocalPosition = new(offsetX + mapEdgeX, heightFraction * (map.Height - 1), 0.5f);
            plant.AddPicture(Art.Emoji(emoji), PlantSize);
        }
    }

    void AddStar(Cell cell)
    {
        var star = Node.AddChild("Star");
        star.LocalPosition = new(cell.X, cell.Y, -0.1f);
        star.AddPicture(Art.Emoji("glowing-star"), 1);
        star.ScaleTo(1.2f, 0.5f).PingPong().Repeat();
    }
}
