using Whale.Shooters.RivalShooter;

namespace Whale.Tests.Games;

public class RivalShooterTests
{
    const int RoundCount = 24;

    readonly Play play = Play.Open(new RivalShooterScene()).Tap("开始");

    FjGameManager Game => play.Get<FjGameManager>();
    FjPlayerController Ship => Game.playerController;
    List<FjEnemy> Enemies => play.World.FindAll<FjEnemy>();
    List<FjBullet> Bullets => play.World.FindAll<FjBullet>();
    int Score => int.Parse(Game.scoreText.Text["分数: ".Length..]);

    /// <summary>Number of points by which the rival is ahead. The game shows it as in "上一名：小明 80分".</summary>
    int RivalLead => int.Parse(Game.rivalText.Text.Split(' ')[1].TrimEnd('分'));

    [Fact]
    public void A_child_who_looks_flies_for_a_minute_and_scores_far_more_than_blind_taps()
    {
        var looking = PlayRounds(new RivalShooterPlayer(play).ShootOrDodge);
        var slow = PlayRounds(new RivalShooterPlayer(play).ShootOrDodge, isSlow: true);
        var guessing = PlayRounds(child => child.TapBlindly());
        var secondsPerRound = looking.Seconds / RoundCount;
        Assert.True(secondsPerRound >= 60, $"A child who looks flew for only {secondsPerRound} s.");
        Assert.True(looking.Score > slow.Score, $"A child scored only {looking.Score} points, and a slow one {slow.Score}.");
        Assert.InRange(guessing.Score, 0, looking.Score / 3);
    }

    /// <summary>Plays several rounds. Returns their total duration and the total score.</summary>
    /// <param name="act">Chooses the child's next action.</param>
    /// <param name="isSlow">Whether the child is as slow and makes as many mistakes as the youngest.</param>
    (float Seconds, int Score) PlayRounds(Action<SimulatedChild> act, bool isSlow = false)
    {
        var totalSeconds = 0f;
        var totalScore = 0;
        for (var round = 1; round <= RoundCount; round++)
        {
            var child = isSlow ? SimulatedChild.Slow(play, seed: round) : new SimulatedChild(play, seed: round);
            totalSeconds += child.Play(300, () => act(child), until: () => !Game.IsPlaying);
            totalScore += Score;
            if (Game.IsPlaying) Game.GameOver(); // after 300 s
            play.Wait(2).Tap("再飞一次");
        }
        return (totalSeconds, totalScore);
    }

    [Fact]
    public void A_beaten_rival_is_replaced_with_the_next_point()
    {
        const int minInitialLead = 50;
        const int maxInitialLead = 149;
        StopSpawning();
        Assert.InRange(RivalLead, minInitialLead, maxInitialLead);

        Game.AddScore(RivalLead);
        Assert.Equal(0, RivalLead); // The beaten rival is still shown.
        Game.AddScore(1);
        // This point already counts against the lead of the next rival.
        Assert.InRange(RivalLead, minInitialLead - 1, maxInitialLead - 1);
    }

    [Theory]
    [InlineData(15, 2)]
    [InlineData(50, 3)]
    [InlineData(150, 4)]
    public void The_ship_improves_at_certain_scores(int score, int level)
    {
        StopSpawning();
        Game.AddScore(score - 1);
        Assert.Equal(level - 1, Ship.currentLevel);
        Game.AddScore(1);
        Assert.Equal(level, Ship.currentLevel);
    }

    /// <summary>Removes all enemies, meteors and power-ups, and lets no others appear.</summary>
    void StopSpawning()
    {
        play.Get<FjEnemySpawner>().StopSpawning();
        foreach (var node in Game.Node.Children) node.Destroy();
    }

    [Fact]
    public void A_ship_that_steers_to_the_first_power_up_doesnt_hit_the_first_meteor()
    {
        for (var round = 1; round <= 100; round++)
        {
            var powerUp = play.Get<FjPowerUp>();
            play.Down(powerUp);
            play.Until(() => !powerUp || !Game.IsPlaying, act: PlayFrameWithoutEnemies);
            Assert.True(Game.IsPlaying, $"The ship hit the meteor in round {round}.");
            play.Up();
            Game.GameOver();
            play.Wait(2).Tap("再飞一次");
        }
    }

    void PlayFrameWithoutEnemies()
    {
        foreach (var enemy in Enemies) enemy.Node.Destroy();
        play.Frames(1);
    }

    [Fact]
    public void A_ship_that_has_crashed_catches_nothing()
    {
        Game.GameOver();
        play.Wait(0.2f);
        var powerUp = play.Get<FjPowerUp>();
        powerUp.Node.Position2D = Ship.Node.Position2D;
        play.Wait(0.2f);
        Assert.True(powerUp);
    }

    [Fact]
    public void The_first_five_power_ups_for_faster_shots_count()
    {
        const int maxPowerUps = 5;
        StopSpawning();
        var secondsBetweenShots = 0.5f;
        for (var powerUpCount = 0; powerUpCount <= maxPowerUps + 1; powerUpCount++)
        {
            const float secondsPerFrame = 1f / World.UpdateRate;
            var maxSecondsBetweenShots = secondsBetweenShots + secondsPerFrame; // because a shot can come one frame late
            var minShots = (int)(4 / maxSecondsBetweenShots);
            var maxShots = (int)(4 / secondsBetweenShots) + 1;
            Assert.InRange(CountShotsInFourSeconds(), minShots, maxShots);

            Ship.ApplyPowerUp(FjPowerUpType.FireRate);
            if (powerUpCount < maxPowerUps) secondsBetweenShots *= 0.8f;
        }
    }

    int CountShotsInFourSeconds()
    {
        var oldBullets = Bullets;
        var allBullets = new HashSet<FjBullet>();
        var end = play.World.Time.Now + 4;
        while (play.World.Time.Now < end)
        {
            allBullets.UnionWith(Bullets);
            play.Frames(1);
        }
        return allBullets.Except(oldBullets).Count();
    }

    [Fact]
    public void A_shield_absorbs_one_collision()
    {
        StopSpawning();
        Templates.PowerUps[(int)FjPowerUpType.Shield].Instantiate(Game.Node, Ship.Node.Position);
        play.Wait(0.1f);
        Assert.Empty(play.World.FindAll<FjPowerUp>());
        HitShipWithMeteor();
        Assert.True(Game.IsPlaying);
        HitShipWithMeteor();
        Assert.False(Game.IsPlaying);
    }

    void HitShipWithMeteor()
    {
        Templates.Meteor.Instantiate(Game.Node, Ship.Node.Position + new Vector3(0, 2, 0));
        play.Wait(1);
    }

    [Fact]
    public void The_next_round_begins_without_the_points_and_power_ups_of_the_last_one()
    {
        StopSpawning();
        Game.AddScore(20); // enough for the second level
        Ship.ApplyPowerUp(FjPowerUpType.FireRate);
        Ship.ApplyPowerUp(FjPowerUpType.DoubleFire);
        HitShipWithMeteor();
        play.Wait(2).Tap(Key.Space); // begins the next round

        StopSpawning();
        Assert.Equal(0, Score);
        Assert.Equal(1, Ship.currentLevel);
        Assert.InRange(CountShotsInFourSeconds(), 7, 9); // one shot every 0.5 s
    }

    [Fact]
    public void Lasers_pass_through_enemies_that_stop_bullets()
    {
        StopSpawning();
        // Three enemies hover above the ship, one behind the other. Each survives one hit.
        foreach (var y in new[] { -1f, 0, 1 })
        {
            var enemy = Templates.Enemies[0].Instantiate(Game.Node, new(0, y, 0));
            enemy.Get<FjEnemy>()!.speed = 0;
        }

        // The first bullet hits only the lowest enemy.
        play.Wait(0.6f);
        Assert.Equal([1, 2, 2], Enemies.Select(enemy => enemy.health).Order());

        Ship.ApplyPowerUp(FjPowerUpType.Laser);
        play.Wait(0.9f);
        Assert.Empty(Enemies);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: new RivalShooterPlayer(play).ShootOrDodge, Score: () => Score)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };
}
