namespace Whale.TapGames.GarbageSorting;

/// <summary>Scatters rubbish. The child wins when all of it is in the correct bins.</summary>
public sealed class ljflGameManager : Game
{
    const float PieceSize = 185;
    const float Gap = 225;
    const float Margin = 130;

    /// <summary>Area for the rubbish, above the bins and below the buttons in the corners.</summary>
    static Rect SpawnArea => new(new(Margin - Screen.Size.X / 2, -60), new(Screen.Size.X / 2 - Margin, 265));

    /// <summary>After this many mistakes with a piece of rubbish, the correct bin moves as a hint.</summary>
    const int Guesses = 2;

    /// <summary>Seconds for which the child can look at the ✕ on a wrong bin, before the correct bin moves as a hint.</summary>
    const float RefusalSeconds = 0.7f;

    const int minTrashCount = 5, maxTrashCount = 10;

    public Node successImage, trashSpawnArea;
    public ljflTrashBin[] bins = [];

    int totalTrashCount;

    public int correctCount { get; private set; }

    protected override void ResetRound()
    {
        correctCount = 0;
        foreach (var piece in trashSpawnArea.Children) piece.Destroy();
    }

    protected override void Begin()
    {
        totalTrashCount = Random.Range(minTrashCount, maxTrashCount + 1);
        foreach (var position in Random.Scatter(totalTrashCount, SpawnArea, Gap)) GenerateTrash(position);
    }

    /// <summary>
    /// Lets the guide hand drag a piece of rubbish to its bin. Pieces that the child has put into a wrong bin come first.
    /// </summary>
    protected override void OnUpdate()
    {
        if (trashSpawnArea.GetAllInChildren<ljflTrashItem>().Where(piece => !piece.isBeingDestroyed).MaxBy(piece => piece.errors) is { } next)
            ShowGuideHand(next, drag: bins[(int)next.trashType].Node.Position2D - next.Node.Position2D);
    }

    void GenerateTrash(Vector2 position)
    {
        var type = (TrashType)Random.Range(0, Props.Kinds.Length);
        var piece = trashSpawnArea.AddElement(Picture(Random.Pick(Props.Kinds[(int)type].Trash), PieceSize)).At(position.X, position.Y)
            .Node.Add(new ljflTrashItem { trashType = type });
        piece.OnDrop(bins, bin => !piece.isBeingDestroyed && Sort(piece, bin));
        piece.Node.UniformScale = 0;
        piece.ScaleTo(1, 0.35f).Ease(Ease.OutBack).Delay(Random.Range(0, 0.4f));
    }

    bool Sort(ljflTrashItem piece, ljflTrashBin bin)
    {
        if (!bin.OnTrashDropped(piece))
        {
            if (++piece.errors >= Guesses) bins[(int)piece.trashType].PunchScale(1.25f).Repeat(6).Delay(RefusalSeconds);
            return false;
        }
        Sound.Play(Sounds.Combo(++correctCount));
        if (correctCount == totalTrashCount) Win(successImage);
        return true;
    }
}
