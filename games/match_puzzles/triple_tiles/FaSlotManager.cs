namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>
/// The tray below the pile. Its seven slots are filled from the left. Three identical tiles vanish, and the remaining tiles close the gap.
/// </summary>
public sealed class FaSlotManager : Component
{
    /// <summary>Number of tiles that fit in the tray.</summary>
    public const int SlotCount = 7;

    /// <summary>Distance between the centres of neighbouring slots.</summary>
    public const float Step = 112;

    /// <summary>Number of identical tiles that vanish together.</summary>
    const int TilesPerSet = 3;

    const float MoveSeconds = 0.1f;

    /// <summary>The parent node of the tiles in the tray.</summary>
    public Node slots;

    /// <summary>
    /// Tiles in the tray, in the order in which they arrived, so that the child can take back the newest one. Tiles that have vanished
    /// aren't on the list.
    /// </summary>
    readonly List<FaBlock> blocks = [];

    public int Count => blocks.Count;

    /// <summary>Whether the tray is full and doesn't contain three identical tiles.</summary>
    public bool IsGameOver => blocks.Count == SlotCount && FindMatch() == null;

    /// <summary>Moves a tile to the tray, or returns false if the tray is full.</summary>
    public bool TryAddBlock(FaBlock block)
    {
        if (blocks.Count == SlotCount) return false;
        blocks.Add(block);
        block.isInteractable = false;
        block.IsInTray = true;
        // The tile may still be growing after the start of the level.
        block.StopTweens();
        block.Node.SetParent(slots);
        block.Node.UniformScale = 1;
        MoveTilesToSlots();
        return true;
    }

    /// <summary>Removes three identical tiles from the tray. Returns false if there are none.</summary>
    public bool TryRemoveMatch()
    {
        if (FindMatch() is not { } match) return false;
        foreach (var block in match)
        {
            blocks.Remove(block);
            block.ShowBurst(look: BurstLook.Stars);
            block.ScaleTo(0, 0.2f).Ease(Ease.InBack).Then(block.Node.Destroy);
        }
        MoveTilesToSlots();
        return true;
    }

    /// <summary>Removes the newest tile from the tray and returns it, or null if the tray is empty.</summary>
    public FaBlock? UndoLastMove()
    {
        if (blocks.Count == 0) return null;
        var lastBlock = blocks[^1];
        blocks.Remove(lastBlock);
        lastBlock.IsInTray = false;
        return lastBlock;
    }

    /// <summary>Removes all tiles from the tray.</summary>
    public void ClearAllSlots()
    {
        foreach (var node in slots.Children) node.Destroy();
        blocks.Clear();
    }

    /// <summary>Returns three identical tiles of the tray, or null if there are none.</summary>
    FaBlock[]? FindMatch()
    {
        var identicalBlocks = blocks.GroupBy(block => block.Type).FirstOrDefault(group => group.Count() >= TilesPerSet);
        return identicalBlocks?.Take(TilesPerSet).ToArray();
    }

    /// <summary>Moves the tiles to the first slots, without a gap between them.</summary>
    void MoveTilesToSlots()
    {
        for (var i = 0; i < blocks.Count; i++) blocks[i].MoveToLocal(PositionOf(i), MoveSeconds);
    }

    /// <summary>Returns the position of a slot, relative to the middle of the tray.</summary>
    static Vector2 PositionOf(int slot)
    {
        const float middleSlot = (SlotCount - 1) / 2f;
        return new((slot - middleSlot) * Step, 0);
    }
}
