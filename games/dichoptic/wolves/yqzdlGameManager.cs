namespace Whale.Dichoptic.Wolves;

/// <summary>Hides wolves in a flock. The child has to find them before the time is up.</summary>
public sealed class yqzdlGameManager : Game
{
    /// <summary>Time limit for finding all wolves in a flock, in seconds.</summary>
    const float gameTime = 60;

    /// <summary>Names of the directions of the stripes, in the order of <see cref="yqzdlDifficultyData.Patterns"/>.</summary>
    static readonly string[] DirectionNames = ["垂直方向", "左斜方向", "水平方向", "右斜方向"];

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

    yqzdlDifficultyData Flock => yqzdlDifficultyData.All[currentLevel];

    /// <param name="level">Difficulty level, as an index into <see cref="yqzdlDifficultyData.All"/>.</param>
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
        remainingWolves = Random.Range(Flock.MinWolfCount, Flock.MaxWolfCount + 1);
        targetRotationGroup = Random.Range(0, Flock.Patterns.Length);
        hintText.Text = $"提示：图案是 {DirectionNames[targetRotationGroup]} 的是狼";
        hintPatternImage.Art = Flock.Patterns[targetRotationGroup];
        ShowRemaining();
        clock.Begin(gameTime, OnTimeUp);
        GenerateSheep();
        guidedWolf = sheepContainer.GetAllInChildren<yqzdlSheep>().Find(sheep => sheep.isWolf);
    }

    /// <summary>Creates the sheep. Nearer ones are rendered in front of the others.</summary>
    void GenerateSheep()
    {
        var positions = Enumerable.Range(0, Flock.AnimalCount).Select(RandomPositionInCell).ToArray();
        var areWolves = Enumerable.Range(0, Flock.AnimalCount).Select(animal => animal < remainingWolves).ToArray();
        Random.Shuffle(areWolves);
        var animals = positions.Zip(areWolves, (position, isWolf) => (position, isWolf));
        var farthestFirst = animals.OrderByDescending(animal => animal.position.Y);
        foreach (var (position, isWolf) in farthestFirst) AddSheep(position, isWolf);
    }

    /// <summary>Returns a random position within the sheep's own cell of the meadow, so that sheep never overlap.</summary>
    Vector2 RandomPositionInCell(int cell)
    {
        var column = cell % Flock.Columns;
        var row = cell / Flock.Columns;
        var rowCount = Flock.AnimalCount / Flock.Columns;
        var cellSize = BoardArea.Bounds.Size / new Vector2(Flock.Columns, rowCount);
        var sheepSize = new Vector2(1, Props.SheepHeight) * Flock.SheepSize;
        var freeSpace = cellSize - sheepSize;

        var cellBottomLeft = BoardArea.Bounds.Min + cellSize * new Vector2(column, row);
        return cellBottomLeft + sheepSize / 2 + freeSpace * new Vector2(Random.Range(0f, 1), Random.Range(0f, 1));
    }

    void AddSheep(Vector2 position, bool isWolf)
    {
        var patternIndex = isWolf ? targetRotationGroup : RandomWrongPatternIndex();
        var sheep = new yqzdlSheep
        {
            pattern = Flock.Patterns[patternIndex],
            isWolf = isWolf,
            looksLeft = Random.Chance(0.5f),
            Clicked = OnSheepClicked,
        };
        sheepContainer.AddElement(Drawing(sheep, Flock.SheepSize, Flock.SheepSize * Props.SheepHeight)).At(position.X, position.Y);
        sheep.Node.UniformScale = 0;
        sheep.ScaleTo(1, Random.Range(0.3f, 0.6f)).Ease(Ease.OutBack);
    }

    /// <summary>Returns the index of any pattern except the wolves' one.</summary>
    int RandomWrongPatternIndex() => (targetRotationGroup + Random.Range(1, Flock.Patterns.Length)) % Flock.Patterns.Length;

    protected override void OnUpdate()
    {
        var isDisguised = guidedWolf && !guidedWolf.showsFace;
        var isEasiestLevel = currentLevel == 0;
        TryShowGuideHand(isDisguised ? guidedWolf : null, idleSeconds: isEasiestLevel ? 0 : 10);
    }

    void OnSheepClicked(yqzdlSheep sheep)
    {
        if (!IsPlaying) return;
        if (!sheep.isWolf)
        {
            sheep.MarkWrong(Sounds.Sheep);
            wrongTaps++;
            return;
        }

        remainingWolves--;
        sheep.MarkCorrect(Sounds.Wolf);
        sheep.RunAway();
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
