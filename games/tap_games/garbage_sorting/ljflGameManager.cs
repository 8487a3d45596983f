namespace Whale.TapGames.GarbageSorting;

/// <summary>
/// Scatters rubbish. The child wins when all of it is in the correct bins. The prefix of the class means 垃圾分类, "sorting rubbish".
/// </summary>
public sealed class ljflGameManager : Game
{
    const float PieceSize = 185;

    /// <summary>Smallest distance between the centres of two pieces of rubbish, if there is enough room.</summary>
    const float PieceDistance = 225;

    /// <summary>Smallest distance of a piece's centre from the left and the right edge of the screen.</summary>
    const float SideMargin = 130;

    /// <summary>After this many mistakes with a piece of rubbish, the correct bin moves as a hint.</summary>
    const int ErrorsBeforeHint = 2;

    /// <summary>Seconds for which the child can look at the ✕ on a wrong bin, before the correct bin moves as a hint.</summary>
    const float RefusalSeconds = 0.7f;

    // Smallest and largest number of pieces of rubbish in a round.
    public int minTrashCount = 5;
    public int maxTrashCount = 10;

    public Node successImage;

    /// <summary>Parent node of all pieces of rubbish.</summary>
    public Node trashSpawnArea;

    /// <summary>The bins, in the order of <see cref="TrashType"/>.</summary>
    public ljflTrashBin[] bins = [];

    int totalTrashCount;

    /// <summary>Number of pieces of rubbish that are in the correct bins.</summary>
    public int correctCount { get; private set; }

    /// <summary>Area for the rubbish, above the bins and below the buttons in the corners.</summary>
    static Rect FreeArea
    {
        get
        {
            var halfWidth = Screen.Size.X / 2 - SideMargin;
            return new(new(-halfWidth, -60), new(halfWidth, 265));
        }
    }

    protected override void ResetRound()
    {
        correctCount = 0;
        foreach (var piece in trashSpawnArea.Children) piece.Destroy();
    }

    protected override void Begin()
    {
        totalTrashCount = Random.Range(minTrashCount, maxTrashCount + 1);
        foreach (var position in Random.Scatter(totalTrashCount, FreeArea, PieceDistance)) GenerateTrash(position);
    }

    /// <summary>
    /// Lets the guide hand drag a piece of rubbish to its bin. The hand chooses the piece that the child has touched last, because a child
    /// who copies the hand late may have taken another piece.
    /// </summary>
    protected override void OnUpdate()
    {
        var remainingPieces = trashSpawnArea.GetAllInChildren<ljflTrashItem>().Where(piece => !piece.isBeingDestroyed);
        var next = remainingPieces.MaxBy(piece => piece.touchTime);
        if (!next) return;
        var offsetToBin = CorrectBin(next).Node.Position2D - next.Node.Position2D;
        ShowGuideHand(next, drag: offsetToBin);
    }

    ljflTrashBin CorrectBin(ljflTrashItem piece) => bins[(int)piece.trashType];

    void GenerateTrash(Vector2 position)
    {
        var type = Random.Range(0, Props.Kinds.Length);
        var look = Random.Pick(Props.Kinds[type].TrashLooks);
        var picture = trashSpawnArea.AddElement(Picture(look, PieceSize)).At(position.X, position.Y);
        var piece = picture.Node.Add(new ljflTrashItem { trashType = (TrashType)type });
        piece.OnDrop(bins, bin => TrySort(piece, bin));

        piece.Node.UniformScale = 0;
        var delay = Random.Range(0, 0.4f); // so that the pieces appear one after another
        piece.ScaleTo(1, 0.35f).Ease(Ease.OutBack).Delay(delay);
    }

    /// <summary>Puts a piece of rubbish into a bin. Returns false if the bin refuses it.</summary>
    bool TrySort(ljflTrashItem piece, ljflTrashBin bin)
    {
        if (piece.isBeingDestroyed) return false;
        var isAccepted = bin.OnTrashDropped(piece);
        if (!isAccepted)
        {
            piece.errorCount++;
            if (piece.errorCount >= ErrorsBeforeHint) HintAt(CorrectBin(piece));
            return false;
        }

        correctCount++;
        Sound.Play(Sounds.Combo(correctCount));
        if (correctCount == totalTrashCount) Win(successImage);
        return true;
    }

    static void HintAt(ljflTrashBin bin) => bin.PunchScale(1.25f).Repeat(6).Delay(RefusalSeconds);
}
