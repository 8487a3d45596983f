namespace Whale.TapGames.FrogTongue;

/// <summary>Places one wave of insects after another around the frog, and counts the insects that it catches.</summary>
public sealed class zhcGameManager : Game
{
    const float NextWaveDelay = 0.5f;

    /// <summary>Number of insects in each wave. The last wave repeats, and has a bomb as well.</summary>
    static readonly int[] difficultyLevels = [1, 2, 3, 4, 5, 6];

    const float spawnRadius = 4;

    int wave, currentScore;

    public Template[] insects = [];
    public Template bomb;
    public zhcFrog frog;
    public Label scoreText;

    protected override void OnCreate() => frog.Caught.Add(CatchInsect);

    protected override void ResetRound()
    {
        (wave, frog.IsEnabled) = (0, false);
        ShowScore(0);
        ClearInsects();
    }

    protected override void Begin()
    {
        frog.IsEnabled = true;
        SpawnInsects();
    }

    void SpawnInsects()
    {
        var index = Math.Min(wave, difficultyLevels.Length - 1);
        var (count, hasBomb) = (difficultyLevels[index], index == difficultyLevels.Length - 1);
        var step = 360f / (hasBomb ? count + 1 : count);
        for (var i = 0; i < count; i++) Spawn(Random.Pick(insects), i * step);
        if (hasBomb) Spawn(bomb, count * step);
    }

    void Spawn(Template kind, float angle) => kind.Instantiate(Node, new Vector3(Angles.Direction(angle) * spawnRadius, 0));

    void ClearInsects()
    {
        foreach (var insect in Node.Children) insect.Destroy();
    }

    void CatchInsect(zhcInsect caught)
    {
        if (!IsPlaying) return;
        ShowScore(Math.Max(0, currentScore + (caught.IsBomb ? -1 : 1)));
        scoreText.PunchScale();
        if (caught.IsBomb) Explode(caught);
        else Swallow(caught);
        caught.Node.Destroy();
        if (Node.GetAllInChildren<zhcInsect>().TrueForAll(left => left.IsBomb)) NextDifficulty();
    }

    void ShowScore(int score) => scoreText.Text = $"{currentScore = score}";

    void Swallow(zhcInsect caught)
    {
        caught.ShowFloatingText("+1");
        Sound.Play(Sounds.Eat);
    }

    void Explode(zhcInsect caught)
    {
        caught.ShowFloatingText("-1", Theme.Red);
        Burst.ShowAt(World.SceneRoot, caught.Node.Position, BurstLook.Puff, Theme.Ink, 5).Order = 4;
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
