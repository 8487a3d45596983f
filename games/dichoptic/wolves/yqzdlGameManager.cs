namespace Whale.Dichoptic.Wolves;

/// <summary>Hides wolves in a flock. The child has to find them before the time is up.</summary>
public sealed class yqzdlGameManager : Game
{
    /// <summary>Time limit for finding all wolves in a flock, in seconds.</summary>
    const float gameTime = 60;

    static readonly string[] Directions = ["垂直方向", "左斜方向", "水平方向", "右斜方向"];

    public Node sheepContainer, victoryPanel, failPanel;
    public Label hintText, remainingWolvesText;
    public Picture hintPatternImage;
    public Stars stars;
    public RoundTimer clock;

    int currentLevel;
    int remainingWolves;
    int tappedSheep;

    /// <summary>Index of the wolves' pattern in <see cref="yqzdlDifficultyData.Patterns"/>.</summary>
    int targetRotationGroup;

    /// <summary>The disguised wolf that the guide hand points at.</summary>
    yqzdlSheep? example;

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
        tappedSheep = 0;
        remainingWolves = Random.Range(Flock.MinWolfCount, Flock.MaxWolfCount + 1);
        targetRotationGroup = Random.Range(0, Flock.Patterns.Length);
        hintText.Text = $"提示：图案是 {Directions[targetRotationGroup]} 的是狼";
        hintPatternImage.Art = Flock.Patterns[targetRotationGroup];
        ShowRemaining();
        clock.Begin(gameTime, OnTimeUp);
        GenerateSheep();
        example = sheepContainer.GetAllInChildren<yqzdlSheep>().Find(sheep => sheep.isWolf);
    }

    protected override void OnUpdate() => ShowGuideHand(example && !example.showsFace ? example : null, idleSeconds: currentLevel == 0 ? 0 : 10);

    void ShowRemaining() => remainingWolvesText.Text = $"剩余狼：{remainingWolves} 只";

    /// <summary>Creates the sheep. Nearer ones are rendered in front of the others.</summary>
    void GenerateSheep()
    {
        var positions = Enumerable.Range(0, Flock.Animals).Select(PositionOf).ToArray();
        var wolves = new bool[positions.Length];
        wolves.AsSpan(0, remainingWolves).Fill(true);
        Random.Shuffle(wolves);
        foreach (var (position, isWolf) in positions.Zip(wolves).OrderByDescending(item => item.First.Y))
        {
            var direction = isWolf ? targetRotationGroup : (targetRotationGroup + Random.Range(1, Flock.Patterns.Length)) % Flock.Patterns.Length;
            var sheep = new yqzdlSheep { pattern = Flock.Patterns[direction], isWolf = isWolf, looksLeft = Random.Chance(0.5f), Clicked = OnSheepClicked };
            sheepContainer.AddElement(Drawing(sheep, Flock.SheepSize, Flock.SheepSize * Props.SheepHeight)).At(position.X, position.Y);
            sheep.Node.UniformScale = 0;
            sheep.ScaleTo(1, Random.Range(0.3f, 0.6f)).Ease(Ease.OutBack);
        }
    }

    /// <summary>Returns a random position within the sheep's own cell of the meadow, so that sheep never overlap.</summary>
    Vector2 PositionOf(int sheep)
    {
        var (columns, size) = (Flock.Columns, new Vector2(1, Props.SheepHeight) * Flock.SheepSize);
        var part = BoardArea.Room.Size / new Vector2(columns, Flock.Animals / columns);
        var free = part - size;
        return BoardArea.Room.Min + part * new Vector2(sheep % columns, sheep / columns) + size / 2 + free * new Vector2(Random.Range(0f, 1), Random.Range(0f, 1));
    }

    void OnSheepClicked(yqzdlSheep sheep)
    {
        if (!IsPlaying) return;
        if (!sheep.isWolf)
        {
            sheep.MarkWrong(Sounds.Sheep);
            tappedSheep++;
            return;
        }
        remainingWolves--;
        sheep.MarkCorrect(Sounds.Wolf);
        sheep.RunAway();
        ShowRemaining();
        if (remainingWolves > 0) return;
        stars.SetByWrongTaps(tappedSheep);
        ShowFaces();
        Win(victoryPanel);
    }

    /// <summary>Reveals the wolves that weren't found.</summary>
    void OnTimeUp()
    {
        ShowFaces();
        LoseUnlessRecord(failPanel);
    }

    void ShowFaces()
    {
        foreach (var sheep in sheepContainer.GetAllInChildren<yqzdlSheep>()) sheep.ShowFace();
    }
}
