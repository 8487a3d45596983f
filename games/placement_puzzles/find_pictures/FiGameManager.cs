namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>
/// Runs the levels. Each level first shows a picture, and then a sheet on which the child finds all stickers with that picture.
/// </summary>
public sealed class FiGameManager : Game
{
    const float gameTime = 120;
    const float taskShowTime = 2;
    const float victoryShowTime = 1;

    /// <summary>Seconds for which the child sees the missed pictures before the result page covers them.</summary>
    const float LookBack = 1.2f;

    /// <summary>After tapping a wrong picture, the child has to wait this many seconds. The pause discourages tapping at random.</summary>
    const float PenaltyTime = 0.5f;

    /// <summary>Minimum distance between the centres of two pictures, in screen points.</summary>
    const float minSpacing = 84;

    /// <summary>Minimum distance between the centres of two pictures, as a multiple of their size.</summary>
    const float Spacing = 1.5f;

    public Node failPanel, pictureArea, task, remaining, completeImage;
    public Picture targetImage, remainingImage;
    public Label levelText, taskText, remainingText;
    public RoundTimer clock;

    int remainingCount;

    /// <summary>The picture to which the guide hand points if the child finds none for a while.</summary>
    FiPicture? example;

    public int currentLevel { get; private set; } = 1;

    /// <summary>Whether the child can see the sheet with the pictures.</summary>
    bool isSearching;

    static int PicturesOf(int level) => Math.Min(12 + 2 * (level - 1), 20);
    static int TargetsOf(int level) => Math.Min(3 + level - 1, 6);
    static float SizeOf(int level) => MathF.Max(168 - 11 * (level - 1), 112);

    protected override void ResetRound()
    {
        isSearching = false;
        completeImage.Hide();
        foreach (var picture in pictureArea.Children) picture.Destroy();
    }

    protected override void Begin()
    {
        var album = Albums.Of(currentLevel).ToArray();
        Random.Shuffle(album);
        remainingCount = TargetsOf(currentLevel);
        (targetImage.Art, remainingImage.Art) = (album[0], album[0]);
        levelText.Text = $"第 {currentLevel} 关";
        taskText.Text = $"请找出{remainingCount}个";
        ShowRemaining();
        ShowTask(true);
        task.UniformScale = 0.6f;
        task.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        Sound.Play(Sounds.Whoosh);
        After(taskShowTime, () => Search(album));
    }

    void Search(Art[] album)
    {
        ShowTask(false);
        GeneratePictures(album);
        example = pictureArea.GetAllInChildren<FiPicture>().Find(picture => picture.isTarget);
        isSearching = true;
        clock.Begin(gameTime, LoseLevel);
    }

    protected override void OnUpdate() => ShowGuideHand(example && !example.isFound ? example : null, idleSeconds: 10);

    /// <summary>Shows either the task alone, or the clock and the number of pictures that are left to find.</summary>
    void ShowTask(bool isShown)
    {
        task.IsActive = isShown;
        remaining.IsActive = !isShown;
        clock.Node.IsActive = !isShown;
    }

    /// <param name="album">The wanted picture comes first, and then the other pictures of its set.</param>
    void GeneratePictures(Art[] album)
    {
        var size = SizeOf(currentLevel);
        var room = Rect.Around(default, pictureArea.Get<Box>()!.Size - new Vector2(size + 40));
        var positions = Random.Scatter(PicturesOf(currentLevel), room, MathF.Max(minSpacing, Spacing * size));
        var slots = Enumerable.Range(0, positions.Length).ToArray();
        Random.Shuffle(slots);
        for (var i = 0; i < positions.Length; i++)
        {
            var isTarget = slots[i] < remainingCount;
            var art = isTarget ? album[0] : album[Random.Range(1, album.Length)];
            var picture = pictureArea.AddElement(Drawing(new Sticker { Art = art }, size, size)).At(positions[i].X, positions[i].Y);
            picture.Node.LocalAngle = Random.Range(-15f, 15);
            picture.Node.UniformScale = 0;
            picture.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay(Random.Range(0, 0.3f));
            picture.With(new FiPicture { game = this, isTarget = isTarget });
        }
    }

    public void OnCorrectPictureClick(FiPicture found)
    {
        remainingCount--;
        ShowRemaining();
        remainingImage.PunchScale();
        if (remainingCount == 0) WinLevel();
    }

    public void OnWrongPictureClick() => CoolDown(PenaltyTime, pictureArea);

    void ShowRemaining() => remainingText.Text = $"还剩余{remainingCount}个";

    void WinLevel()
    {
        End(Play, victoryShowTime);
        Sound.Play(Sounds.Win);
        Celebrate();
        completeImage.Show();
        completeImage.UniformScale = 0;
        completeImage.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        currentLevel++;
    }

    void LoseLevel()
    {
        LoseUnlessRecord(failPanel, after: LookBack);
        foreach (var picture in pictureArea.GetAllInChildren<FiPicture>().Where(picture => picture.isTarget && !picture.isFound)) picture.GrowTo(1.4f);
    }

    /// <summary>Leaving a level during the search counts as a loss.</summary>
    protected override void GoBack()
    {
        if (isSearching) LoseLevel();
        else LeaveRound();
    }
}
