namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>The pile of tiles, which has several layers. The child can take a tile if no tile of the next layer covers it.</summary>
public sealed class FaLevelController : Component
{
    public const int Floors = 3;

    /// <summary>
    /// Distance between neighbouring tiles. Each layer is shifted by <c>FloorShift</c> to the right and up from the layer below.
    /// </summary>
    const float Step = 100, FloorShift = 80;

    /// <summary>Size of the area that the pile may fill.</summary>
    static readonly Vector2 Room = new(1860, 620);

    /// <summary>Largest scale of the pile, so that the tiles of a small pile don't become huge.</summary>
    const float MaxZoom = 1.7f;

    public Node heap;
    public Node[] floors = [];

    readonly List<FaBlock> activeBlocks = [];

    public IReadOnlyList<FaBlock> Blocks => activeBlocks;

    public static Vector2 PositionOf(FaBlockData block) => new Vector2(block.x, block.y) * Step + new Vector2(FloorShift * block.floor);

    public void LoadLevel(int level, Action<FaBlock> clicked)
    {
        var blocks = FaLevelLoader.LoadLevel(level);
        var positions = blocks.Select(PositionOf).ToArray();
        var (min, max) = (positions.Aggregate(Vector2.Min), positions.Aggregate(Vector2.Max));
        var center = (min + max) / 2;
        var fit = Room / (max - min + new Vector2(FaBlock.Side));
        heap.UniformScale = MathF.Min(MaxZoom, MathF.Min(fit.X, fit.Y));
        for (var i = 0; i < blocks.Count; i++)
        {
            var block = new FaBlock { Data = blocks[i], Home = positions[i] - center, Clicked = clicked };
            floors[blocks[i].floor].AddElement(Drawing(block, FaBlock.Side, FaBlock.Side)).At(block.Home.X, block.Home.Y);
            activeBlocks.Add(block);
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

    public void Take(FaBlock block)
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
            block.isInteractable = !activeBlocks.Exists(other => FaLevelLoader.Covers(other.Data, block.Data));
    }
}
