using Whale.Dichoptic.SwingingCannon;

namespace Whale.Tests.Games;

public class SwingingCannonTests
{
    readonly Play play = Play.Open(new SwingingCannonScene());

    MaGameManager Game => play.Get<MaGameManager>();
    List<MaMonsterController> Monsters => play.World.FindAll<MaMonsterController>();
    List<MaBulletController> Balls => play.World.FindAll<MaBulletController>();

    int Score => Game.Score;

    internal GameTrial GameTrial => new(play.Tap("右眼").Tap("开始"), Fire, () => Score);

    [Fact]
    public void A_child_who_fires_at_the_right_moment_hits_most_monsters()
    {
        play.Tap("右眼").Tap("开始");
        var shots = 0;
        play.Until(() => Score >= 300, () =>
        {
            play.Frames(1);
            if (Balls.Count > 0 || !Monsters.Exists(monster => WillBeHit(monster))) return;
            play.Tap(Key.Space);
            shots++;
        });
        Assert.InRange(shots, 30, 36);
        Assert.InRange(play.World.Time.Now, 60, 150);
    }

    /// <summary>While the guide hand taps, the cannon swings slowly, so that even a slow child has time to copy the tap.</summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(1.2f)]
    public void A_tap_shortly_after_the_guide_hand_hits_the_first_monster(float reaction)
    {
        play.Tap("右眼").Tap("开始").Wait(0.5f);
        var hand = play.World.Find<GuideHand>()!;
        play.Until(() => hand.IsTapping).Wait(reaction).Tap(Key.Space).Wait(1.2f);
        Assert.Equal(10, Score);
    }

    [Fact]
    public void A_child_who_waits_scores_several_times_as_much_as_repeated_presses()
    {
        var child = Enumerable.Range(1, 4).Average(seed => PlayThreeMinutes(seed, (child, dice) =>
        {
            if (Balls.Count == 0 && Monsters.Exists(monster => WillBeHit(monster, SimulatedChild.Delay + dice.Range(-0.1f, 0.1f)))) child.Tap(Key.Space);
        }));
        var hammer = Enumerable.Range(1, 4).Average(seed => PlayThreeMinutes(seed, (child, _) => child.Hammer(Key.Space)));
        Assert.True(child > hammer * 3, $"A child who waits scored {child} points, and one who hammers the space bar {hammer}.");

        int PlayThreeMinutes(int seed, Action<SimulatedChild, Dice> want)
        {
            play.Tap(Key.Escape).Wait(0.5f);
            if (play.Texts.Contains("右眼")) play.Tap("右眼").Wait(0.5f);
            play.Tap("开始");
            var (player, dice) = (new SimulatedChild(play, seed), new Dice(seed));
            player.Play(180, () => want(player, dice));
            return Score;
        }
    }

    [Fact]
    public void Each_monster_appears_within_the_cannons_reach()
    {
        (Game.baseMonsterSpawnInterval, Game.minMonsterSpawnInterval) = (0.01f, 0.01f);
        play.Tap("左眼").Tap("开始");
        var seen = new HashSet<MaMonsterController>();
        play.Until(() => seen.Count >= 300, () =>
        {
            play.Frames(1);
            Assert.All(Monsters.Where(seen.Add), monster => Assert.InRange(AngleOf(monster), -71, 71));
        });

        float AngleOf(MaMonsterController monster)
        {
            var offset = monster.Node.Position2D - Game.canonController.Node.Position2D;
            return MathF.Atan2(offset.X, offset.Y) * Angles.ToDegrees;
        }
    }

    [Theory]
    [InlineData(40, 2, 1)]
    [InlineData(50, 1.9f, 1.15f)]
    [InlineData(250, 1.5f, 1.75f)]
    [InlineData(500, 1, 2.5f)]
    [InlineData(900, 0.5f, 2.5f)]
    public void The_difficulty_rises_every_fifty_points_up_to_a_limit(int points, float interval, float speedMultiplier)
    {
        var difficulty = Game.DifficultyAt(points);
        Assert.Equal(interval, difficulty.Interval, 0.001f);
        Assert.Equal(speedMultiplier, difficulty.SpeedMultiplier, 0.001f);
    }

    [Fact]
    public void Two_balls_that_hit_a_monster_together_count_once_and_later_ones_pass()
    {
        BeginWithoutMonsters();
        var monster = Hang(new(0, 3));
        Throw(new(0, 2));
        Throw(new(0, 2));
        play.Wait(0.2f);
        Assert.Equal(10, Score);
        Assert.Empty(Balls);
        Throw(new(0, 2));
        play.Wait(0.3f);
        Assert.Equal(10, Score);
        Assert.Single(Balls);
        play.Wait(0.2f);
        Assert.False(monster);
    }

    [Fact]
    public void The_cannon_swings_back_and_forth_and_fires_where_it_points()
    {
        BeginWithoutMonsters();
        var cannon = Game.canonController;
        var angles = new List<float>();
        for (var i = 0; i < 10 * 60; i++)
        {
            play.Frames(1);
            angles.Add(cannon.Node.LocalAngle > 180 ? cannon.Node.LocalAngle - 360 : cannon.Node.LocalAngle);
        }
        Assert.Equal((-70, 70), (MathF.Round(angles.Min(), 2), MathF.Round(angles.Max(), 2)));
        Assert.Equal(-10, angles[5 * 60 - 1], 1f);

        for (var i = 0; i < 4; i++) play.Tap(Game.fireButton);
        Assert.Single(Balls);
        var (ball, position) = (Balls[0].Node, Balls[0].Node.Position2D);
        play.Wait(0.5f);
        Assert.Equal(5, Vector2.Distance(ball.Position2D, position), 0.3f);
        play.Wait(2.5f);
        Assert.Empty(Balls);
    }

    [Fact]
    public void The_back_key_leads_to_the_start_and_removes_everything_in_flight()
    {
        play.Tap("左眼").Tap("开始").Wait(1).Tap(Key.Space).Tap(Key.Escape);
        Assert.Contains("大炮打怪兽", play.Texts);
        Assert.Empty(Game.Node.Children);
        play.Wait(5).Tap(Key.Space);
        Assert.Empty(Game.Node.Children);
        play.Tap("开始");
        Assert.Equal((1, 0, 0), (Monsters.Count, Balls.Count, Score));
    }

    void BeginWithoutMonsters()
    {
        Game.baseMonsterSpawnInterval = 1000;
        play.Tap("左眼").Tap("开始");
        Monsters.Single().Node.Destroy();
    }

    MaMonsterController Hang(Vector2 position)
    {
        var monster = Game.Make(Game.monsterPrefab, position).Get<MaMonsterController>()!;
        (monster.baseSpeed, monster.speedVariation) = (0, 0);
        play.Frames(1);
        return monster;
    }

    void Throw(Vector2 from) =>
        Game.Make(Game.canonController.bulletPrefab, from).Get<MaBulletController>()!.Initialize(new(0, MaCanonController.bulletSpeed), () => { });

    void Fire(SimulatedChild child)
    {
        if (Balls.Count == 0 && Monsters.Exists(monster => WillBeHit(monster, child.Reaction))) child.Tap(Key.Space);
    }

    /// <summary>Returns whether a ball fired after this many seconds hits the monster, if the monster keeps its velocity.</summary>
    bool WillBeHit(MaMonsterController monster, float wait = 0)
    {
        var (position, now) = (monster.Node.Position2D, play.World.Time.Now);
        if (!monster.IsEnabled || !before.TryGetValue(monster, out var last) || now == last.Time)
        {
            before[monster] = (position, now);
            return false;
        }
        var velocity = (position - last.Position) / (float)(now - last.Time);
        before[monster] = (position, now);
        var cannon = Game.canonController;
        var angle = cannon.AngleIn(wait);
        var direction = Angles.Direction(90 + angle);
        var mouth = cannon.Node.Position2D + direction * cannon.firePoint.LocalPosition2D.Y;
        for (var seconds = 0f; seconds < 0.9f; seconds += 0.02f)
            if (Vector2.Distance(mouth + direction * MaCanonController.bulletSpeed * seconds, position + velocity * (seconds + wait)) < 0.5f) return true;
        return false;
    }

    readonly Dictionary<MaMonsterController, (Vector2 Position, double Time)> before = [];
}
