namespace Whale.TapGames.GarbageSorting;

/// <summary>Eats what belongs into it.</summary>
public sealed class ljflTrashBin : Component
{
    public required TrashType binType;

    /// <summary>Returns whether it took the piece.</summary>
    public bool OnTrashDropped(ljflTrashItem piece)
    {
        if (piece.trashType != binType)
        {
            Node.Refuse();
            return false;
        }
        Node.Pop();
        Node.Burst(Props.Kinds[(int)binType].Color);
        piece.BeEaten(Node);
        return true;
    }
}
