namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>
/// The tray below the pile. Its seven slots are filled from the left. Three identical tiles vanish, and the remaining tiles close the gap.
/// </summary>
public sealed class FaSlotManager : Component
{
    public const int Slots = 7;
    public const float Step = 112;
    const int Match = 3;
    const float MoveSeconds = 0.1f;

    public Node slots;

    /// <summary>
    /// Tiles in the tray, in the order in which they arrived, so that the child can take back the newest one. Tiles that have vanished
    /// aren't on the list.
    /// </summary>
    readonly List<FaBlock> blocks = [];

    public int Count => blocks.Count;

    /// <summary>Whether the tray is full and doesn't contain three identical tiles.</summary>
    public bool IsGameOver => blocks.Count == Slots && FindMatch() == null;

    /// <summary>Moves a tile to the tray, or returns false if the tray is full.</summary>
    public bool TryAddBlock(FaBlock block)
    {
        if (blocks.Count == Slots) return false;
        blocks.Add(block);
        (block.isInteractable, block.IsInTray) = (false, true);
        block.StopTweens();
        block.Node.SetParent(slots);
        block.Node.UniformScale = 1;
        MoveUp();
        return true;
    }

    /// <summary>Removes three identical tiles from the tray. Returns false if there are none.</summary>
    public bool RemoveMatch()
    {
        if (FindMatch() is not { } match) return false;
        foreach (var block in match)
        {
            blocks.Remove(block);
            block.ShowBurst(look: BurstLook.Stars);
            block.ScaleTo(0, 0.2f).Ease(Ease.InBack).Then(block.Node.Destroy);
        }
        MoveUp();
        return true;
    }

    public FaBlock? UndoLastMove()
    {
        if (blocks.Count == 0) return null;
        var last = blocks[^1];
        blocks.Remove(last);
        last.IsInTray = false;
        return last;
    }

    public void ClearAllSlots()
    {
        foreach (var block in slots.Children) block.Destroy();
        blocks.Clear();
    }

    FaBlock[]? FindMatch() => blocks.GroupBy(block => block.Type).FirstOrDefault(alike => alike.Count() >= Match)?.Take(Match).ToArray();

    void MoveUp()
    {
        for (var i = 0; i < blocks.Count; i++) blocks[i].MoveToLocal(PositionOf(i), MoveSeconds);
    }

    public static Vector2 PositionOf(int slot) => new((slot - (Slots - 1) / 2f) * Step, 0);
}
