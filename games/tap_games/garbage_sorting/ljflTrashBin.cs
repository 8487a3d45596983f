namespace Whale.TapGames.GarbageSorting;

/// <summary>A bin that eats what belongs in it.</summary>
public sealed class ljflTrashBin : Component
{
    public required TrashType binType;

    /// <summary>Returns whether the bin accepts the piece of rubbish.</summary>
    public bool OnTrashDropped(ljflTrashItem piece)
    {
        if (piece.trashType != binType)
        {
            Node.MarkWrong();
            return false;
        }
        Node.PunchScale();
        Node.ShowBurst(Props.Kinds[(int)binType].Color);
        piece.BeEaten(Node);
        return true;
    }
}
