using Whale.Shooters.PlaneWar;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class PlaneWarTests
{
    readonly Play play = Play.Open(new PlaneWarScene()).Tap("开始");

    GameManager Game => play.Get<GameManager>();
    Node Plane => Game.player.Node;
    int Score => int.Parse(Game.scoreText.Text["得分：".Length..]);

    [Fact]
    public void A_child_who_looks_flies_long_and_scores_far_more_than_blind_taps()
    {
        var looking = PlayRounds(new PlaneWarPlayer(play).SteerPlane);
        Assert.True(looking.MeanSeconds >= 60);

        var guessing = PlayRounds(child => child.TapBlindly());
        Assert.InRange(guessing.MeanScore, 0, looking.MeanScore / 4);
    }

    (float MeanSeconds, float MeanScore) PlayRounds(Action<SimulatedChild> act)
    {
        const int rounds = 6;
        var totalSeconds = 0f;
        var totalScore = 0f;
        for (var round = 1; round <= rounds; round++)
        {
            var child = new SimulatedChild(play, seed: round);
            totalSeconds += child.Play(300, () => act(child), until: () => !Game.IsPlaying);
            totalScore += Score;
            if (Game.IsPlaying) Game.OnGameOver(); // The plane has survived.
            play.Wait(2);
            play.Tap("再飞一次");
        }
        return (totalSeconds / rounds, totalScore / rounds);
    }

    [Fact]
    public void A_child_scores_far_more_than_a_plane_that_never_moves() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "PlaneWar", againstBlindPlayer: "nothing");

    [Fact]
    public void The_plane_flies_to_the_finger()
    {
        var finger = new Vector2(3, -3.2f);
        play.Wait(0.5f);
        play.Down(play.World.Viewport.WorldToScreen(new(finger, 0))).Wait(1);
        var distance = Vector2.Distance(finger, Plane.Position2D);
        Assert.Equal(0, distance, tolerance: 0.01f);
    }

    [Fact]
    public void A_child_who_touches_the_first_ladybird_shoots_it_from_below()
    {
        play.Wait(5);
        var ladybird = play.Get<Enemy>();
        play.Until(() => ladybird.IsDestroyed, act: () => play.Down(ladybird));
        Assert.True(Game.IsPlaying);
        Assert.Equal(1, Score);
    }

    [Fact]
    public void The_youngest_can_dodge_a_boss_that_they_touch()
    {
        const float reactionSeconds = 1.2f;
        const float dodgeSeconds = 0.3f;
        var bossPosition = new Vector3(0, 2, 0);
        play.Down(play.World.Viewport.WorldToScreen(bossPosition)).Wait(1); // until the plane is below the finger

        Templates.EnemyShot.Instantiate(Game.Node, bossPosition);
        var shotTime = play.World.Time.Now;
        play.Until(() => !Game.IsPlaying);
        var flightSeconds = play.World.Time.Now - shotTime;
        Assert.True(flightSeconds > reactionSeconds + dodgeSeconds, $"The shot hit the plane after {flightSeconds} s.");
    }

    [Fact]
    public void The_wave_that_an_author_tests_repeats_without_any_other()
    {
        RepeatWave(2);
        var secondWave = Whale.Shooters.PlaneWar.Waves.Timeline[1];
        var enemies = new HashSet<Enemy>();
        while (enemies.Count <= secondWave.count) // until the wave comes again
        {
            if (play.Texts.Contains("再飞一次")) play.Tap("再飞一次"); // The wave also stays for the next round.
            play.Wait(0.1f);
            enemies.UnionWith(play.World.FindAll<Enemy>());
        }
        Assert.All(enemies, enemy => Assert.Equal(secondWave.enemy.Name, enemy.Node.Name));
    }

    /// <summary>Lets only this wave come, again and again.</summary>
    /// <param name="number">1 for the first wave.</param>
    void RepeatWave(int number)
    {
        AuthorTools.AddTo(play.World);
        for (var press = 1; press <= number; press++) play.Tap(Key.T);
    }

    [Fact]
    public void The_beetles_of_the_ninth_wave_shoot_only_from_above_the_middle()
    {
        RepeatWave(9);
        LetEnemiesSurvive();
        var shots = new HashSet<Projectile>();
        while (shots.Count < 6) // until the wave has come several times
        {
            play.Wait(0.1f);
            shots.UnionWith(play.World.FindAll<Projectile>());
        }
        Assert.All(shots, shot => Assert.InRange(shot.Node.Position2D.X, -3, 3));
    }

    /// <summary>From now on, the plane neither shoots nor gets hit, so the round never ends.</summary>
    void LetEnemiesSurvive()
    {
        Plane.Get<PlayerShooting>()!.IsEnabled = false;
        Plane.Get<CircleCollider>()!.IsEnabled = false;
    }

    [Fact]
    public void The_butterflies_of_the_tenth_wave_stay_upright_in_every_curve()
    {
        RepeatWave(10);
        LetEnemiesSurvive();
        play.Wait(6);
        var butterflies = play.World.FindAll<Enemy>();
        Assert.Equal(4, butterflies.Count);
        Assert.All(butterflies, butterfly => Assert.Equal(0, butterfly.Node.LocalAngle));
    }

    [Fact]
    public void A_second_finger_holds_the_plane_in_place()
    {
        var left = new Vector2(600, 300);
        var middle = new Vector2(900, 300);
        var right = new Vector2(1500, 300);
        play.Touch(1, middle).Touch(1, left).Wait(1);
        play.Touch(2, middle);
        play.Touch(1, right).Wait(0.5f);
        Assert.InRange(Plane.Position2D.X, -4, -3); // The plane is still on the left.

        play.Lift(2).Wait(0.5f);
        Assert.InRange(Plane.Position2D.X, 4, 6);
    }

    [Fact]
    public void The_plane_follows_the_finger_while_a_hand_rests_on_the_screen()
    {
        var hand = new Vector2(1500, 300);
        var finger = new Vector2(600, 300);
        play.Touch(1, hand).Wait(1);
        play.Touch(2, finger).Wait(0.5f);
        Assert.InRange(Plane.Position2D.X, -4, -3);
    }

    [Fact]
    public void Waves_never_end_and_surviving_enemies_leave_again()
    {
        LetEnemiesSurvive();
        var maxObjectCount = 0;
        for (var part = 0; part < 20; part++)
        {
            var enemies = CollectEnemies(seconds: 20);
            Assert.InRange(enemies.Count, 4, 60);
            maxObjectCount = Math.Max(maxObjectCount, Game.Node.Children.Count());
        }
        Assert.InRange(maxObjectCount, 10, 40); // If enemies stayed, this number would keep growing.
    }

    /// <summary>Returns all enemies that are visible at some time during the next seconds.</summary>
    HashSet<Enemy> CollectEnemies(int seconds)
    {
        var enemies = new HashSet<Enemy>();
        for (var second = 0; second < seconds; second++)
        {
            play.Wait(1);
            enemies.UnionWith(play.World.FindAll<Enemy>());
        }
        return enemies;
    }

    /// <param name="expectedBosses">Number of all bosses so far, because nobody beats them.</param>
    [Theory]
    [InlineData(19, 0)]
    [InlineData(20, 1)]
    [InlineData(39, 1)]
    [InlineData(40, 2)]
    public void A_boss_comes_every_twenty_points_even_if_the_last_one_still_flies(int score, int expectedBosses)
    {
        for (var point = 0; point < score; point++) Game.AddScore(1);
        Assert.Equal(expectedBosses, play.World.FindAll<Boss>().Count);
    }

    [Fact]
    public void A_boss_is_worth_ten_points()
    {
        Game.AddScore(20);
        play.Frames(2); // until the boss has started
        play.Get<Boss>().GetDamage(20);
        Assert.Equal(20 + 10, Score);
    }

    [Fact]
    public void Each_power_up_adds_shots_up_to_five()
    {
        // The third power-up adds two shots, and the fourth none.
        foreach (var expectedShots in new[] { 1, 2, 3, 5, 5 })
        {
            play.Wait(1.5f);
            Assert.Equal(expectedShots, ShotsPerVolley());
            var besideWing = Plane.Position + new Vector3(1.7f, 0, 0); // The wing touches the power-up.
            Templates.Powerup.Instantiate(Game.Node, besideWing);
        }
    }

    /// <summary>Returns the number of shots in the last volley. They are still the lowest ones, at almost the same height.</summary>
    int ShotsPerVolley()
    {
        const float maxHeightDifference = 1;
        var heights = play.World.FindAll<Projectile>().ConvertAll(shot => shot.Node.Position2D.Y);
        return heights.Count(height => height < heights.Min() + maxHeightDifference);
    }

    /// <summary>With several power-ups, a plane that never moves would shoot every enemy in time.</summary>
    [Fact]
    public void No_power_up_falls_onto_a_plane_that_doesnt_move()
    {
        const float secondsBetweenPowerUps = 15;
        Plane.Get<CircleCollider>()!.IsEnabled = false; // so that the round never ends
        play.Wait(1);
        for (var powerUp = 0; powerUp < 20; powerUp++)
        {
            play.Wait(secondsBetweenPowerUps);
            var distanceX = MathF.Abs(play.Get<Bonus>().Node.Position2D.X - Plane.Position2D.X);
            Assert.InRange(distanceX, 2, 5);
        }
    }

    [Fact]
    public void A_shot_ends_the_round_and_the_next_one_begins_without_power_ups()
    {
        Templates.Powerup.Instantiate(Game.Node, Plane.Position);
        play.Wait(1.5f);
        Assert.Equal(2, Plane.Get<PlayerShooting>()!.weaponPower);
        Game.AddScore(1);

        var abovePlane = Plane.Position + new Vector3(0, 1, 0);
        Templates.EnemyShot.Instantiate(Game.Node, abovePlane);
        play.Wait(2);
        Assert.Contains("飞机要修一修", play.Texts);

        play.Tap(Key.Space); // begins the next round
        Assert.Equal(0, Score);
        Assert.Equal(1, Plane.Get<PlayerShooting>()!.weaponPower);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: new PlaneWarPlayer(play).SteerPlane, Score: () => Score)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };
}
