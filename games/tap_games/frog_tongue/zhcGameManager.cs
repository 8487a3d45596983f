namespace Whale.TapGames.FrogTongue;

/// <summary>Sets one wave of insects after another around the frog, and counts what it catches.</summary>
public sealed class zhcGameManager : Single<zhcGameManager>
{
    const float NextWaveDelay = 0.5f;

    /// <summary>How many insects each wave has. The last one comes again and again, with a bomb among them.</summary>
    static readonly int[] difficultyLevels = [1, 2, 3, 4, 5, 6];

    readonly List<zhcInsect> currentInsects = [];
    int currentDifficultyIndex;
    int currentScore;
    bool isGameRunning;

    public Template[] insects = [];
    public Template bomb;
    public zhcUIManager screens;
    public float spawnRadius = 4;

    public void StartGame()
    {
        (currentScore, currentDifficultyIndex, isGameRunning) = (0, 0, true);
        screens.UpdateScore(0);
        screens.ShowGamePanel();
        SpawnInsects();
    }

    public void BackToMain()
    {
        isGameRunning = false;
        Cancel(SpawnInsects);
        ClearInsects();
        screens.ShowStartPanel();
    }

    void SpawnInsects()
    {
        var count = difficultyLevels[currentDifficultyIndex];
        var hasBomb = currentDifficultyIndex == difficultyLevels.Length - 1;
        var step = 360f / (hasBomb ? count + 1 : count);
        for (var i = 0; i < count; i++) Spawn(Random.Pick(insects), i * step);
        if (hasBomb) Spawn(bomb, count * step);
    }

    void Spawn(Template kind, float angle)
    {
        var node = kind.Make(World.SceneRoot, new Vector3(Angles.Direction(angle) * spawnRadius, 0));
        currentInsects.Add(node.Get<zhcInsect>()!);
    }

    void ClearInsects()
    {
        foreach (var insect in currentInsects) insect.Node.Destroy();
        currentInsects.Clear();
    }

    /// <summary>A tongue brought it home.</summary>
    public void CatchInsect(zhcInsect caught)
    {
        if (!isGameRunning) return;
        currentInsects.Remove(caught);
        currentScore = Math.Max(0, currentScore + (caught.IsBomb ? -1 : 1));
        screens.UpdateScore(currentScore);
        if (caught.IsBomb) Explode(caught);
        else Swallow(caught);
        caught.Node.Destroy();
        if (currentInsects.TrueForAll(left => left.IsBomb)) NextDifficulty();
    }

    void Swallow(zhcInsect caught)
    {
        caught.Say("+1");
        Sound.Play(Sounds.Eat);
    }

    void Explode(zhcInsect caught)
    {
        caught.Say("-1", Theme.Red);
        Burst.At(World.SceneRoot, caught.Node.Position, BurstLook.Puff, Theme.Ink, 5).Order = 4;
        ShakeScreen();
        Sound.Play(Sounds.Explosion);
    }

    /// <summary>Whoever left the bomb alone has done well: it goes away by itself.</summary>
    void NextDifficulty()
    {
        ClearInsects();
        currentDifficultyIndex = Math.Min(currentDifficultyIndex + 1, difficultyLevels.Length - 1);
        Sound.Play(Sounds.Frog);
        After(NextWaveDelay, SpawnInsects);
    }
}
