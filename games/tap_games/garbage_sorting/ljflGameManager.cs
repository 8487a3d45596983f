namespace Whale.TapGames.GarbageSorting;

/// <summary>Deals rubbish, and deals anew when all of it is in its bins.</summary>
public sealed class ljflGameManager : Game
{
    const float PieceSize = 185;
    const float Gap = 225;

    /// <summary>Over the bins and below the corners.</summary>
    static readonly Rect SpawnArea = new(new(-960, -60), new(960, 265));

    const int minTrashCount = 5, maxTrashCount = 10;

    public Node successImage, trashSpawnArea;
    public ljflTrashBin[] bins = [];

    int totalTrashCount, correctCount;

    protected override void Prepare()
    {
        correctCount = 0;
        foreach (var piece in trashSpawnArea.Children) piece.Destroy();
    }

    protected override void Begin()
    {
        totalTrashCount = Random.Range(minTrashCount, maxTrashCount + 1);
        foreach (var place in Random.Scatter(totalTrashCount, SpawnArea, Gap)) GenerateTrash(place);
    }

    void GenerateTrash(Vector2 place)
    {
        var type = (TrashType)Random.Range(0, Props.Kinds.Length);
        var piece = trashSpawnArea.Put(Picture(Random.Pick(Props.Kinds[(int)type].Trash), PieceSize)).At(place.X, place.Y)
            .Node.Add(new ljflTrashItem { trashType = type });
        piece.OnDrop(bins, bin => !piece.isBeingDestroyed && Sort(piece, bin));
        piece.Node.Zoom = 0;
        piece.ScaleTo(1, 0.35f).Ease(Ease.OutBack).Delay(Random.Range(0, 0.4f));
    }

    bool Sort(ljflTrashItem piece, ljflTrashBin bin)
    {
        if (!bin.OnTrashDropped(piece)) return false;
        Sound.Play(Sounds.Combo(++correctCount));
        if (correctCount == totalTrashCount) Win(successImage);
        return true;
    }
}
