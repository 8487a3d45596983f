namespace Whale.Dichoptic.Wolves;

/// <summary>Hides wolves in a flock. The child has to find them before the time is up.</summary>
public sealed class yqzdlGameManager : Game
{
    /// <summary>Names of the directions of the stripes, in the order of <see cref="yqzdlDifficultyData.Patterns"/>.</summary>
    static readonly string[] DirectionNames = ["垂直方向", "左斜方向", "水平方向", "右斜方向"];

    /// <summary>The flocks from which the child chooses. Set them before the scene creates a button for each of them.</summary>
    public yqzdlDifficultyData[] difficulties = [.. yqzdlDifficultyData.All];

    public Node sheepContainer, victoryPanel, failPanel;
    public Label hintText, remainingWolvesText;
    public Picture hintPatternImage;
    public Stars stars;
    public RoundClock clock;

    int currentLevel;
    int remainingWolves;

    /// <summary>Number of real sheep that the child has tapped by mistake.</summary>
    int wrongTaps;

    /// <summary>Index of the wolves' pattern in <see cref="yqzdlDifficultyData.Patterns"/>.</summary>
    int targetRotationGroup;

    /// <summary>The disguised wolf that the guide hand points at.</summary>
    yqzdlSheep? guidedWolf;

    protected override SoundClip RoundMusic => Tunes.Farm;

    yqzdlDifficultyData Difficulty => difficulties[currentLevel];

    /// <summary>Size of the part of the meadow in which a sheep stands.</summary>
    Vector2 CellSize => BoardArea.Bounds.Size / new Vector2(Difficulty.gridColumns, Difficulty.gridRows);

    Vector2 SheepSize
    {
        get
        {
            var largestWidth = MathF.Min(CellSize.X, CellSize.Y / Props.SheepHeight);
            return new Vector2(1, Props.SheepHeight) * MathF.Min(Difficulty.SheepSize, largestWidth);
        }
    }

    /// <param name="level">Difficulty level, as an index into <see cref="difficulties"/>.</param>
    public void Play(int level)
    {
        currentLevel = level;
        Play();
    }

    protected override void ResetRound()
    {
        foreach (var sheep in sheepContainer.Children) sheep.Destroy();
    }

    protected override void Begin()
    {
        wrongTaps = 0;
        remainingWolves = Random.Range(Difficulty.minWolfCount, Difficulty.maxWolfCount + 1);
        targetRotationGroup = Random.Range(0, Difficulty.Patterns.Length);
        hintText.Text = $"提示：图案是 {DirectionNames[targetRotationGroup]} 的是狼";
        hintPatternImage.Art = Difficulty.Patterns[targetRotationGroup];
        ShowRemaining();
        clock.Begin(Difficulty.gameTime, OnTimeUp);
        GenerateSheep();
        guidedWolf = sheepContainer.GetAllInChildren<yqzdlSheep>().Find(sheep => sheep.isWolf);
        ExpectLateTaps(SlowestReaction);
    }

    /// <summary>Creates the sheep. Nearer ones are rendered in front of the others.</summary>
    void GenerateSheep()
    {
        var animals = Enumerable.Range(0, Difficulty.gridRows * Difficulty.gridColumns).ToArray();
        var positions = Array.ConvertAll(animals, RandomPositionInCell);
        var areWolves = Array.ConvertAll(animals, animal => animal < remainingWolves);
        Random.Shuffle(areWolves);
        var farthestFirst = animals.OrderByDescending(animal => positions[animal].Y);
        foreach (var animal in farthestFirst) AddSheep(positions[animal], areWolves[animal]);
    }

    /// <summary>Returns a random position within the sheep's own cell of the meadow, so that sheep never overlap.</summary>
    Vector2 RandomPositionInCell(int cell)
    {
        var column = cell % Difficulty.gridColumns;
        var row = cell / Difficulty.gridColumns;
        var freeSpace = CellSize - SheepSize;
        var cellBottomLeft = BoardArea.Bounds.Min + CellSize * new Vector2(column, row);
        return cellBottomLeft + SheepSize / 2 + freeSpace * new Vector2(Random.Range(0f, 1), Random.Range(0f, 1));
    }

    void AddSheep(Vector2 position, bool isWolf)
    {
        var patternIndex = isWolf ? targetRotationGroup : RandomWrongPatternIndex();
        var sheep = new yqzdlSheep
        {
            pattern = Difficulty.Patterns[patternIndex],
            isWolf = isWolf,
            looksLeft = Random.Chance(0.5f),
            Clicked = OnSheepClicked,
        };
        sheepContainer.AddElement(Drawing(sheep, SheepSize.X, SheepSize.Y)).At(position.X, position.Y);
        sheep.Node.UniformScale = 0;
        sheep.ScaleTo(1, Random.Range(0.3f, 0.6f)).Ease(Ease.OutBack);
    }

    /// <summary>Returns the index of any pattern except the wolves' one.</summary>
    int RandomWrongPatternIndex() => (targetRotationGroup + Random.Range(1, Difficulty.Patterns.Length)) % Difficulty.Patterns.Length;

    protected override void OnUpdate()
    {
        var isEasiestLevel = currentLevel == 0;
        if (guidedWolf && !guidedWolf.showsFace) ShowGuideHand(guidedWolf, idleSeconds: isEasiestLevel ? 0 : 10);
    }

    void OnSheepClicked(yqzdlSheep sheep)
    {
        if (!IsPlaying) return;
        if (!sheep.isWolf)
        {
            // The child meant the start button or the wolf that was here before.
            if (IsTapLate) return;
            sheep.MarkWrong(Sounds.Sheep);
            wrongTaps++;
            return;
        }

        remainingWolves--;
        sheep.MarkCorrect(Sounds.Wolf);
        sheep.RunAway();
        ExpectLateTaps(SlowestReaction);
        ShowRemaining();
        if (remainingWolves > 0) return;
        stars.SetByWrongTaps(wrongTaps);
        Win(victoryPanel);
    }

    void ShowRemaining() => remainingWolvesText.Text = $"剩余狼：{remainingWolves} 只";

    /// <summary>Reveals the wolves that weren't found.</summary>
    void OnTimeUp()
    {
        foreach (var sheep in sheepContainer.GetAllInChildren<yqzdlSheep>()) sheep.ShowFace();
        Lose(failPanel);
    }
}
