namespace Whale.Shooters.PlaneWar;

/// <summary>Creates the waves of enemies, the presents, the boss, and the planets in the background.</summary>
public sealed class LevelController : Component
{
    /// <summary>After each series of waves, the enemies get faster by this fraction of their initial speed.</summary>
    const float PaceStep = 0.25f;

    /// <summary>Seconds between two presents, and between two planets.</summary>
    const float timeForNewPowerup = 15, timeBetweenPlanets = 9;

    readonly List<Template> planetsList = [];
    int side = 1;

    float Top => VisibleArea.Window(World).Max.Y;

    public void Begin()
    {
        Stop();
        Run(SendWaves());
        Every(timeForNewPowerup, DropPowerup);
        foreach (var height in (ReadOnlySpan<float>)[2.4f, -1.6f]) SendPlanet(height);
        Every(timeBetweenPlanets, SendPlanet);
    }

    public void Stop()
    {
        StopCoroutines();
        CancelCalls();
    }

    IEnumerator<Wait> SendWaves()
    {
        var pace = 1f;
        for (var waves = Waves.Timeline; ; (waves, pace) = (Waves.Endless, pace + PaceStep))
            foreach (var wave in waves)
            {
                yield return Wait.Seconds(wave.timeToStart / pace);
                Run(Send(wave, pace));
            }
    }

    IEnumerator<Wait> Send(EnemyWave wave, float pace)
    {
        for (var i = 0; i < wave.count; i++)
        {
            var enemy = wave.enemy.Instantiate(Node, new(wave.Path.At(0), 0));
            enemy.Get<Enemy>()!.shotChance = wave.shotChance;
            var flight = enemy.MoveAlong(wave.Path, 100 / wave.speed / pace, forwardAngle: 90);
            if (wave.Loop) flight.Repeat();
            else flight.Then(enemy.Destroy);
            yield return Wait.Seconds(wave.timeBetween / pace);
        }
    }

    public void SpawnBoss()
    {
        Templates.Boss.Instantiate(Node, new(0, 2, 0));
        Sound.Play(Sounds.Horn);
    }

    void DropPowerup() => Templates.Powerup.Instantiate(Node, new(Random.Range(-5f, 5), Top + 1, 0));

    void SendPlanet() => SendPlanet(Top + 3);

    /// <summary>Creates a planet, alternately on the left and on the right. Planets repeat only after all of them have appeared.</summary>
    void SendPlanet(float height)
    {
        if (planetsList.Count == 0) planetsList.AddRange(Templates.Planets);
        var planet = Random.Pick(planetsList);
        planetsList.Remove(planet);
        side = -side;
        planet.Instantiate(Node, new(side * Random.Range(3f, 9), height, 0));
    }
}
