namespace Whale.TapGames.FrogTongue;

/// <summary>Places one wave of insects after another around the frog, and counts the insects that it catches.</summary>
public sealed class zhcGameManager : Game
{
    /// <summary>Seconds between two waves.</summary>
    const float NextWaveDelay = 0.5f;

    const int GuidedWaves = 2;

    /// <summary>Number of insects in each wave. The last wave repeats, and has a bomb as well.</summary>
    public int[] difficultyLevels = [1, 2, 3, 4, 5, 6];

    /// <summary>
    /// Distance of the insects from the frog. It has to be shorter than the frog's tongue, and the window may show only five units above
    /// and below the frog.
    /// </summary>
    public float spawnRadius = 4;

    public Template[] insects = [];
    public Template bomb;
    public zhcFrog frog;
    public Label scoreText;

    /// <summary>Number of waves that the frog has finished.</summary>
    int wave;

    int currentScore;

    protected override void OnCreate() => frog.Caught.Add(CatchInsect);

    protected override void ResetRound()
    {
        wave = 0;
        frog.IsEnabled = false;
        SetScore(0);
        ClearInsects();
    }

    protected override void Begin()
    {
        frog.IsEnabled = true;
        SpawnInsects();
    }

    /// <summary>In the first waves, the frog waits in front of each insect while the guide hand shows that it is time to tap.</summary>
    protected override void OnUpdate()
    {
        if (wave >= GuidedWaves) return;
        var insectInFront = Node.GetAllInChildren<zhcInsect>().Find(prey => !prey.IsBomb && frog.CanCatch(prey.Node));
        if (insectInFront) ShowGuideHand(insectInFront);
        frog.IsWaiting = insectInFront && IsGuided;
    }

    void SpawnInsects()
    {
        var lastLevel = difficultyLevels.Length - 1;
        var level = Math.Min(wave, lastLevel);
        var insectCount = difficultyLevels[level];
        var hasBomb = level == lastLevel;
        var preyCount = hasBomb ? insectCount + 1 : insectCount;
        var angleBetween = 360f / preyCount;
        for (var i = 0; i < insectCount; i++) Spawn(Random.Pick(insects), i * angleBetween);
        if (hasBomb) Spawn(bomb, insectCount * angleBetween);
    }

    /// <param name="angle">Direction from the frog, in degrees.</param>
    void Spawn(Template template, float angle)
    {
        var position = Angles.Direction(angle) * spawnRadius;
        template.Instantiate(Node, new Vector3(position, 0));
    }

    void ClearInsects()
    {
        foreach (var insect in Node.Children) insect.Destroy();
    }

    /// <summary>Counts an insect, or subtracts a point for the bomb.</summary>
    void CatchInsect(zhcInsect caught)
    {
        if (!IsPlaying) return;
        var points = caught.IsBomb ? -1 : 1;
        SetScore(Math.Max(0, currentScore + points));
        scoreText.PunchScale();
        if (caught.IsBomb) Explode(caught);
        else Swallow(caught);
        caught.Node.Destroy();

        var remainingPrey = Node.GetAllInChildren<zhcInsect>(); // without the caught one, because it is destroyed
        var isInsectLeft = remainingPrey.Exists(prey => !prey.IsBomb);
        if (!isInsectLeft) NextDifficulty();
    }

    void SetScore(int newScore)
    {
        currentScore = newScore;
        scoreText.Text = $"{currentScore}";
    }

    void Swallow(zhcInsect insect)
    {
        insect.ShowFloatingText("+1");
        Sound.Play(Sounds.Eat);
    }

    void Explode(zhcInsect caughtBomb)
    {
        caughtBomb.ShowFloatingText("-1", Theme.Red);
        var smoke = Burst.ShowAt(World.SceneRoot, caughtBomb.Node.Position, BurstLook.Puff, Theme.Ink, width: 5);
        smoke.Order = 4; // in front of the frog
        ShakeScreen();
        Sound.Play(Sounds.Explosion);
    }

    /// <summary>Removes a bomb that wasn't eaten, and starts the next wave of insects.</summary>
    void NextDifficulty()
    {
        ClearInsects();
        wave++;
        Sound.Play(Sounds.Frog);
        After(NextWaveDelay, SpawnInsects);
    }
}
