namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>
/// Runs the levels. Each level first shows a picture, and then a sheet on which the child finds all stickers with that picture.
/// </summary>
public sealed class FiGameManager : Game
{
    /// <summary>Seconds for which the child sees the missed pictures before the result page covers them.</summary>
    const float SecondsToResult = 1.2f;

    /// <summary>Distance between the edge of the sheet and the outermost pictures, in screen points.</summary>
    const float SheetMargin = 20;

    /// <summary>Seconds for which the child sees the wanted picture before the sheet appears.</summary>
    public float taskShowTime = 2;

    /// <summary>Time limit of a level, in seconds.</summary>
    public float gameTime = 120;

    /// <summary>Seconds from a win to the next level.</summary>
    public float victoryShowTime = 1;

    // Number of pictures in the first level, including the wanted ones. Each further level has two more, up to the maximum.
    public int initialTotalPictures = 12;
    public int maxTotalPictures = 20;

    // Number of wanted pictures in the first level. Each further level has one more, up to the maximum or until all pictures are wanted.
    public int initialTargetCount = 3;
    public int maxTargetCount = 6;

    /// <summary>Width of a picture in the first level, in screen points.</summary>
    public float initialPictureSize = 168;

    /// <summary>Minimum width of a picture in later levels, in screen points.</summary>
    public float minPictureSize = 112;

    /// <summary>Pictures get narrower by this many screen points with each level.</summary>
    public float sizeShrinkRate = 11;

    /// <summary>
    /// Minimum distance between the centres of two pictures, as a multiple of their width. If the sheet has no room for it, pictures are
    /// closer together.
    /// </summary>
    public float minSpacing = 1.5f;

    /// <summary>A picture that the child has found grows to this scale while it fades out.</summary>
    public float scaleMultiplier = 1.15f;

    /// <summary>Seconds in which a picture that the child has found grows.</summary>
    public float scaleDuration = 0.2f;

    /// <summary>Seconds in which a picture that the child has found fades out.</summary>
    public float fadeOutDuration = 0.3f;

    public Node failPanel, pictureArea, taskCard, remainingCard;

    /// <summary>Praise that appears when the child has found all wanted pictures.</summary>
    public Node completeImage;
    public Picture targetImage, remainingImage;
    public Label levelText, taskText, remainingText;
    public RoundClock clock;

    /// <summary>Number of wanted pictures that the child hasn't found yet.</summary>
    int remainingCount;

    /// <summary>The picture to which the guide hand points if the child finds none for a while.</summary>
    FiPicture? example;

    public int currentLevel { get; private set; } = 1;

    /// <summary>Whether the child has already seen the sheet with the pictures of this level.</summary>
    bool hasSeenSheet;

    int PictureCount => Math.Min(initialTotalPictures + 2 * (currentLevel - 1), maxTotalPictures);
    int TargetCount => Math.Min(initialTargetCount + (currentLevel - 1), Math.Min(maxTargetCount, PictureCount));

    /// <summary>Width of a picture, in screen points.</summary>
    float PictureSize => MathF.Max(initialPictureSize - sizeShrinkRate * (currentLevel - 1), minPictureSize);

    protected override void ResetRound()
    {
        hasSeenSheet = false;
        completeImage.Hide();
        foreach (var picture in pictureArea.Children) picture.Destroy();
    }

    protected override void Begin()
    {
        var album = Albums.Of(currentLevel).ToArray();
        Random.Shuffle(album);
        var wantedPicture = album[0];
        remainingCount = TargetCount;
        targetImage.Art = wantedPicture;
        remainingImage.Art = wantedPicture;
        levelText.Text = $"第 {currentLevel} 关";
        taskText.Text = $"请找出{remainingCount}个";
        ShowRemaining();
        ShowTask(true);
        taskCard.UniformScale = 0.6f;
        taskCard.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        Sound.Play(Sounds.Whoosh);
        After(taskShowTime, () => Search(album));
    }

    /// <param name="album">The wanted picture comes first, and then the other pictures of its set.</param>
    void Search(Art[] album)
    {
        ShowTask(false);
        GeneratePictures(album);
        example = pictureArea.GetAllInChildren<FiPicture>().Find(picture => picture.isTarget);
        hasSeenSheet = true;
        ExpectLateTaps(SlowestReaction);
        clock.Begin(gameTime, LoseLevel);
    }

    protected override void OnUpdate()
    {
        if (example && !example.isFound) ShowGuideHand(example, idleSeconds: 10);
    }

    /// <summary>Shows either the task alone, or the clock and the number of pictures that are left to find.</summary>
    void ShowTask(bool isShown)
    {
        taskCard.IsActive = isShown;
        remainingCard.IsActive = !isShown;
        clock.Node.IsActive = !isShown;
    }

    /// <param name="album">The wanted picture comes first, and then the other pictures of its set.</param>
    void GeneratePictures(Art[] album)
    {
        var count = PictureCount;
        var size = PictureSize;
        var sheetSize = pictureArea.Get<Box>()!.Size;
        var areaOfCenters = Rect.Around(default, sheetSize - new Vector2(size + 2 * SheetMargin));
        var positions = Random.Scatter(count, areaOfCenters, gap: minSpacing * size);

        // Decides at which positions the wanted picture appears.
        var isTargetAt = new bool[count];
        for (var i = 0; i < remainingCount; i++) isTargetAt[i] = true;
        Random.Shuffle(isTargetAt);

        for (var i = 0; i < count; i++)
        {
            var isTarget = isTargetAt[i];
            var art = isTarget ? album[0] : album[Random.Range(1, album.Length)];
            var picture = Drawing(new Sticker { Art = art }, size, size);
            pictureArea.AddElement(picture).At(positions[i].X, positions[i].Y);
            picture.Node.LocalAngle = Random.Range(-15f, 15);
            picture.Node.UniformScale = 0;
            picture.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay(Random.Range(0, 0.3f));
            picture.With(new FiPicture { game = this, isTarget = isTarget });
        }
    }

    public void OnCorrectPictureClick()
    {
        remainingCount--;
        ShowRemaining();
        remainingImage.PunchScale();
        if (remainingCount == 0) WinLevel();
    }

    void ShowRemaining() => remainingText.Text = $"还剩余{remainingCount}个";

    void WinLevel()
    {
        End(next: Play, after: victoryShowTime);
        Sound.Play(Sounds.Win);
        Celebrate();
        completeImage.Show();
        completeImage.UniformScale = 0;
        completeImage.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        currentLevel++;
    }

    void LoseLevel()
    {
        Lose(failPanel, after: SecondsToResult);
        var missedPictures = pictureArea.GetAllInChildren<FiPicture>().Where(picture => picture.isTarget && !picture.isFound);
        foreach (var picture in missedPictures) picture.GrowTo(1.4f);
    }

    /// <summary>
    /// Handles going back during a level. After the child has seen the sheet, this counts as a loss. The method isn't called after the end
    /// of a level.
    /// </summary>
    protected override void GoBack()
    {
        if (hasSeenSheet) LoseLevel();
        else LeaveRound();
    }
}
