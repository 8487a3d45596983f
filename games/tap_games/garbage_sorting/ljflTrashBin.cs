namespace Whale.TapGames.GarbageSorting;

/// <summary>A bin that eats what belongs in it.</summary>
public sealed class ljflTrashBin : Component
{
    public required TrashType binType;

    /// <summary>Eats a piece of rubbish if it belongs in this bin. Otherwise refuses it and returns false.</summary>
    public bool OnTrashDropped(ljflTrashItem piece)
    {
        if (piece.trashType != binType)
        {
            Node.MarkWrong();
            return false;
        }

        Node.PunchScale();
        Node.ShowBurst(Props.Kinds[(int)binType].Color);
        piece.FallInto(Node);
        return true;
    }
}
