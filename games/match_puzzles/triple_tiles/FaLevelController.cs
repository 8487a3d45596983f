namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>The pile of tiles, which has several layers. The child can take a tile if no tile of the next layer covers it.</summary>
public sealed class FaLevelController : Component
{
    /// <summary>Number of layers.</summary>
    public const int FloorCount = 3;

    /// <summary>Distance between the centres of neighbouring tiles.</summary>
    const float Step = 100;

    /// <summary>Each layer is shifted by this distance to the right and up from the layer below.</summary>
    const float FloorShift = 80;

    /// <summary>Largest scale of the pile, so that the tiles of a small pile don't become huge.</summary>
    const float MaxScale = 1.7f;

    /// <summary>Size of the area that the pile may fill.</summary>
    static readonly Vector2 MaxPileSize = new(1860, 620);

    /// <summary>The parent node of all <see cref="floors"/>.</summary>
    public Node floorParent;

    /// <summary>The parent nodes of each layer's tiles, from the bottom up.</summary>
    public Node[] floors = [];

    readonly List<FaBlock> activeBlocks = [];

    /// <summary>The tiles in the pile, without those in the tray.</summary>
    public IReadOnlyList<FaBlock> Blocks => activeBlocks;

    /// <summary>Returns the position of a tile before the pile is centred and scaled.</summary>
    public static Vector2 PositionOf(FaBlockData block) => new Vector2(block.x, block.y) * Step + new Vector2(FloorShift * block.floor);

    /// <summary>Returns whether the upper tile lies on the lower one, so that the child can't take the lower one yet.</summary>
    public static bool Covers(FaBlockData upper, FaBlockData lower) => upper.floor == lower.floor + 1 && Overlap(upper, lower);

    /// <summary>Returns whether two tiles of different layers overlap by more than their edges.</summary>
    public static bool Overlap(FaBlockData block, FaBlockData other)
    {
        var offset = PositionOf(block) - PositionOf(other);
        var distance = MathF.Max(MathF.Abs(offset.X), MathF.Abs(offset.Y));
        return distance < FaBlock.Side * 0.8f;
    }

    /// <param name="clicked">Called when the child taps a tile in the pile.</param>
    public void LoadLevel(IReadOnlyList<FaBlockData> blocks, Action<FaBlock> clicked)
    {
        var positions = blocks.Select(PositionOf).ToArray();
        var min = positions.Aggregate(Vector2.Min);
        var max = positions.Aggregate(Vector2.Max);
        var center = (min + max) / 2;
        var pileSize = max - min + new Vector2(FaBlock.Side);
        var largestFittingScale = MaxPileSize / pileSize;
        floorParent.UniformScale = MathF.Min(MaxScale, MathF.Min(largestFittingScale.X, largestFittingScale.Y));

        for (var i = 0; i < blocks.Count; i++)
        {
            var block = new FaBlock { Data = blocks[i], Home = positions[i] - center, Clicked = clicked };
            var floor = floors[block.Data.floor];
            floor.AddElement(Drawing(block, FaBlock.Side, FaBlock.Side)).At(block.Home.X, block.Home.Y);
            activeBlocks.Add(block);

            // The tiles appear one after the other.
            block.Node.UniformScale = 0;
            block.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay(0.012f * i);
        }
        UpdateBlocksClickableState();
    }

    public void ClearBlocks()
    {
        foreach (var block in activeBlocks) block.Node.Destroy();
        activeBlocks.Clear();
    }

    /// <summary>Removes a tile from the pile, after the child has moved it to the tray.</summary>
    public void RemoveBlock(FaBlock block)
    {
        activeBlocks.Remove(block);
        UpdateBlocksClickableState();
    }

    /// <summary>Moves a tile from the tray back to its position in the pile.</summary>
    public void PutBack(FaBlock block)
    {
        activeBlocks.Add(block);
        block.Node.SetParent(floors[block.Data.floor]);
        block.MoveToLocal(block.Home, 0.3f);
        block.ScaleTo(1, 0.3f);
        UpdateBlocksClickableState();
    }

    void UpdateBlocksClickableState()
    {
        foreach (var block in activeBlocks)
        {
            var isCovered = activeBlocks.Exists(other => Covers(other.Data, block.Data));
            block.isInteractable = !isCovered;
        }
    }
}
