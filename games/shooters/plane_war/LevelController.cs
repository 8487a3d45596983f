namespace Whale.Shooters.PlaneWar;

/// <summary>Creates the waves of enemies, the power-ups, the boss, and the planets in the background.</summary>
public sealed class LevelController : Component
{
    /// <summary>After each series of waves, the enemies get faster by this fraction of their initial speed.</summary>
    const float PaceStep = 0.25f;

    /// <summary>Largest speed multiplier of the enemies. Faster ones would follow each other so closely that they flicker.</summary>
    const float MaxPace = 2.5f;

    /// <summary>Power-ups appear at most this far to the left or right of the middle.</summary>
    const float MaxPowerupX = 5;

    /// <summary>
    /// Power-ups appear at least this far to the left or right of the plane. Otherwise, a child who never steers could get several of them,
    /// and would then shoot every enemy in time.
    /// </summary>
    const float MinPowerupDistance = 2;

    /// <summary>The waves at the start of a round.</summary>
    public EnemyWave[] enemyWaves = [.. Waves.Timeline];

    /// <summary>The waves after <see cref="enemyWaves"/>. They repeat endlessly, and get a little faster each time.</summary>
    public EnemyWave[] endlessWaves = [.. Waves.Endless];

    /// <summary>The boss. <see cref="Templates.Queen"/> creates a stronger or weaker one.</summary>
    public Template bossPrefab = Templates.Boss;

    /// <summary>Seconds between two power-ups.</summary>
    public float timeForNewPowerup = 15;

    /// <summary>Seconds between two planets.</summary>
    public float timeBetweenPlanets = 9;

    /// <summary>Speed at which the planets sink, in units per second.</summary>
    public float planetsSpeed = 0.6f;

    /// <summary>Planets that haven't appeared yet since the list was last filled.</summary>
    readonly List<Template> planetsList = [];

    /// <summary>-1 if the last planet appeared on the left, 1 if it appeared on the right.</summary>
    int planetSide = 1;

    /// <summary>Whether only the wave with the index <see cref="testedWave"/> comes, again and again, while its author tunes it.</summary>
    bool testMode;

    int testedWave;

    /// <summary>Vertical position of the window's upper edge.</summary>
    float TopY => VisibleArea.Window(World).Max.Y;

    public void Begin()
    {
        Stop();
        Run(testMode ? RepeatTestedWave() : SendWaves());
        Every(timeForNewPowerup, DropPowerup);
        // Two planets are visible from the start.
        AddPlanet(y: 2.4f);
        AddPlanet(y: -1.6f);
        Every(timeBetweenPlanets, SendPlanetFromAbove);
    }

    public void Stop()
    {
        StopCoroutines();
        CancelCalls();
    }

    protected override void OnUpdate()
    {
        if (!Input.WasPressedByAuthor(Key.T)) return;
        // The first press tests the first wave, and each further press the next one.
        if (testMode) testedWave++;
        testMode = true;
        Node.Get<GameManager>()!.Play();
    }

    IEnumerator<Wait> RepeatTestedWave()
    {
        EnemyWave[] waves = [.. enemyWaves, .. endlessWaves];
        var wave = waves[testedWave % waves.Length];
        while (true)
        {
            yield return Run(SendEnemies(wave, pace: 1));
            yield return Wait.Seconds(3);
        }
    }

    IEnumerator<Wait> SendWaves()
    {
        var pace = 1f;
        var waves = enemyWaves;
        while (true)
        {
            foreach (var wave in waves)
            {
                yield return Wait.Seconds(wave.timeToStart / pace);
                Run(SendEnemies(wave, pace));
            }
            if (endlessWaves.Length == 0) yield break;
            waves = endlessWaves;
            pace = MathF.Min(pace + PaceStep, MaxPace);
        }
    }

    /// <param name="pace">Speed multiplier of the enemies.</param>
    IEnumerator<Wait> SendEnemies(EnemyWave wave, float pace)
    {
        // The speed is the percentage of the path that an enemy flies per second.
        var flightSeconds = 100 / wave.speed / pace;
        var path = new Curve(wave.pathPoints);
        float? forwardAngle = wave.rotationByPath ? 90 : null; // Without an angle, the enemies stay upright.
        for (var i = 0; i < wave.count; i++)
        {
            var node = wave.enemy.Instantiate(Node, new(path.At(0), 0));
            var enemy = node.Get<Enemy>()!;
            enemy.shotChance = wave.shotChance;
            enemy.shotTimeMin = wave.shotTimeMin;
            enemy.shotTimeMax = wave.shotTimeMax;
            var flight = node.MoveAlong(path, flightSeconds, forwardAngle);
            if (wave.Loop) flight.Repeat();
            else flight.Then(node.Destroy);
            yield return Wait.Seconds(wave.timeBetween / pace);
        }
    }

    public void SpawnBoss()
    {
        const float bossY = 2; // low enough that the labels in the upper corners don't hide the boss
        bossPrefab.Instantiate(Node, new(0, bossY, 0));
        Sound.Play(Sounds.Horn);
    }

    void DropPowerup()
    {
        var planeX = Node.Get<GameManager>()!.player.Node.Position2D.X;
        float x;
        do
        {
            x = Random.Range(-MaxPowerupX, MaxPowerupX);
        }
        while (MathF.Abs(x - planeX) < MinPowerupDistance);
        Templates.Powerup.Instantiate(Node, new(x, TopY + 1, 0));
    }

    void SendPlanetFromAbove() => AddPlanet(TopY + 3);

    /// <summary>Creates a planet, alternately on the left and on the right. Planets repeat only after all of them have appeared.</summary>
    void AddPlanet(float y)
    {
        if (planetsList.Count == 0) planetsList.AddRange(Templates.Planets);
        var planet = Random.Pick(planetsList);
        planetsList.Remove(planet);
        planetSide = -planetSide;
        var x = planetSide * Random.Range(3f, 9);
        planet.Instantiate(Node, new(x, y, 0));
    }
}
