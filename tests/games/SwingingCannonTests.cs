using Whale.Dichoptic.SwingingCannon;

namespace Whale.Tests.Games;

public class SwingingCannonTests
{
    const int PointsPerHit = 10;

    readonly Play play = Play.Open(new SwingingCannonScene());

    /// <summary>Last known position of each monster and its time, to estimate the velocity.</summary>
    readonly Dictionary<MaMonsterController, (Vector2 Position, double Time)> lastSeen = [];

    MaGameManager Game => play.Get<MaGameManager>();
    MaCanonController Cannon => Game.canonController;
    List<MaMonsterController> Monsters => play.World.FindAll<MaMonsterController>();
    List<MaBulletController> Balls => play.World.FindAll<MaBulletController>();

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("右眼").Tap("开始"), Act: Fire, Score: () => Game.Score);

    void Fire(SimulatedChild child)
    {
        if (TrackAndPredictHit(child.Reaction)) child.Tap(Key.Space);
    }

    /// <summary>
    /// Remembers where all monsters are now, and returns whether a ball fired after this many seconds hits one of them. There can be only
    /// one ball at a time.
    /// </summary>
    bool TrackAndPredictHit(float delay = 0)
    {
        if (Balls.Count > 0) return false;
        // Each monster has to be tracked, so this doesn't stop at the first hit.
        var hits = Monsters.ConvertAll(monster => TrackAndPredictHit(monster, delay));
        return hits.Contains(true);
    }

    /// <summary>
    /// Remembers where the monster is now, and returns whether a ball fired after this many seconds hits it. The monster's velocity is
    /// estimated from its position in the previous call.
    /// </summary>
    bool TrackAndPredictHit(MaMonsterController monster, float delay)
    {
        var now = play.World.Time.Now;
        var position = monster.Node.Position2D;
        var isKnown = lastSeen.TryGetValue(monster, out var last);
        lastSeen[monster] = (position, now);
        var wasHit = !monster.IsEnabled;
        if (wasHit || !isKnown || now == last.Time) return false;
        var velocity = (position - last.Position) / (float)(now - last.Time);

        var direction = Angles.Direction(90 + Cannon.AngleAfter(delay));
        var muzzlePosition = Cannon.Node.Position2D + direction * Cannon.firePoint.LocalPosition2D.Y;
        // Compares the positions of the ball and the monster at many moments of the flight.
        const float maxFlightSeconds = 0.9f;
        const float hitDistance = 0.5f;
        for (var flightSeconds = 0f; flightSeconds < maxFlightSeconds; flightSeconds += 0.02f)
        {
            var ballPosition = muzzlePosition + direction * MaCanonController.bulletSpeed * flightSeconds;
            var monsterPosition = position + velocity * (flightSeconds + delay);
            if (Vector2.Distance(ballPosition, monsterPosition) < hitDistance) return true;
        }
        return false;
    }

    [Fact]
    public void A_child_who_fires_at_the_right_moment_hits_most_monsters()
    {
        play.Tap("右眼").Tap("开始");
        var shotCount = 0;
        play.Until(() => Game.Score >= 30 * PointsPerHit, act: () =>
        {
            play.Frames(1);
            if (!TrackAndPredictHit()) return;
            play.Tap(Key.Space);
            shotCount++;
        });
        Assert.InRange(shotCount, 30, 36);
        Assert.InRange(play.World.Time.Now, 60, 150);
    }

    /// <summary>While the guide hand presses, the cannon swings slowly, so that even a slow child has time to do the same.</summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(1.2f)]
    public void A_tap_shortly_after_the_guide_hand_hits_the_first_monster(float reactionSeconds)
    {
        play.Tap("右眼").Tap("开始").Wait(0.5f);
        var hand = play.World.Find<GuideHand>()!;
        play.Until(() => hand.IsPressing).Wait(reactionSeconds).Tap(Key.Space).Wait(1.2f);
        Assert.Equal(PointsPerHit, Game.Score);
    }

    [Fact]
    public void A_child_who_waits_scores_several_times_as_much_as_repeated_presses()
    {
        int[] seeds = [1, 2, 3, 4];
        var waitingScore = seeds.Average(seed => PlayThreeMinutes(seed, FireWhenAimed));
        var hammeringScore = seeds.Average(seed => PlayThreeMinutes(seed, (child, _) => child.Hammer(Key.Space)));
        Assert.True(
            waitingScore > hammeringScore * 3,
            $"A child who waits scored {waitingScore} points, and one who hammers the space bar {hammeringScore}.");

        void FireWhenAimed(SimulatedChild child, Dice dice)
        {
            if (Balls.Count > 0) return;
            // For each monster, the child misjudges their own reaction time by up to 0.1 s.
            var hits = Monsters.ConvertAll(monster => TrackAndPredictHit(monster, child.Reaction + dice.Range(-0.1f, 0.1f)));
            if (hits.Contains(true)) child.Tap(Key.Space);
        }

        int PlayThreeMinutes(int seed, Action<SimulatedChild, Dice> act)
        {
            play.Tap(Key.Escape).Wait(0.5f);
            // Only the first game begins with the choice of the eye.
            if (play.Texts.Contains("右眼")) play.Tap("右眼").Wait(0.5f);
            play.Tap("开始");
            var child = new SimulatedChild(play, seed);
            var dice = new Dice(seed);
            child.Play(180, () => act(child, dice));
            return Game.Score;
        }
    }

    [Fact]
    public void Each_monster_appears_within_the_cannons_reach()
    {
        Game.baseMonsterSpawnInterval = 0.01f;
        Game.minMonsterSpawnInterval = 0.01f;
        play.Tap("左眼").Tap("开始");
        var checkedMonsters = new HashSet<MaMonsterController>();
        play.Until(() => checkedMonsters.Count >= 300, act: () =>
        {
            play.Frames(1);
            var newMonsters = Monsters.FindAll(monster => !checkedMonsters.Contains(monster));
            checkedMonsters.UnionWith(newMonsters);
            // The cannon reaches 70 degrees to each side, and a new monster has already moved a little.
            Assert.All(newMonsters, monster => Assert.InRange(AngleFromVertical(monster), -71, 71));
        });

        float AngleFromVertical(MaMonsterController monster)
        {
            var offset = monster.Node.Position2D - Cannon.Node.Position2D;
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
        var monster = AddMotionlessMonster(new(0, 3));
        var belowMonster = new Vector2(0, 2);

        ThrowUp(belowMonster);
        ThrowUp(belowMonster);
        play.Wait(0.2f);
        Assert.Equal(PointsPerHit, Game.Score);
        Assert.Empty(Balls);

        ThrowUp(belowMonster);
        play.Wait(0.3f);
        Assert.Equal(PointsPerHit, Game.Score);
        Assert.Single(Balls);

        play.Wait(0.2f);
        var isDestroyed = !monster;
        Assert.True(isDestroyed);
    }

    [Fact]
    public void The_cannon_swings_back_and_forth_and_fires_where_it_points()
    {
        const int framesPerSecond = 60;

        BeginWithoutMonsters();
        var angles = new List<float>();
        for (var frame = 0; frame < 10 * framesPerSecond; frame++)
        {
            play.Frames(1);
            var angle = Cannon.Node.LocalAngle;
            angles.Add(angle > 180 ? angle - 360 : angle);
        }
        Assert.Equal(-70, angles.Min(), 0.005f);
        Assert.Equal(70, angles.Max(), 0.005f);
        // At 30 degrees per second, the cannon swings to 70 degrees and back by 80 in the first 5 s.
        Assert.Equal(-10, angles[5 * framesPerSecond - 1], 1f);

        for (var i = 0; i < 4; i++) play.Tap(Game.fireButton);
        Assert.Single(Balls);
        var ball = Balls[0].Node;
        var firstPosition = ball.Position2D;
        play.Wait(0.5f);
        var distance = Vector2.Distance(ball.Position2D, firstPosition);
        Assert.Equal(MaCanonController.bulletSpeed * 0.5f, distance, 0.3f);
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
        Assert.Single(Monsters);
        Assert.Empty(Balls);
        Assert.Equal(0, Game.Score);
    }

    void BeginWithoutMonsters()
    {
        Game.baseMonsterSpawnInterval = 1000;
        play.Tap("左眼").Tap("开始");
        Monsters.Single().Node.Destroy();
    }

    MaMonsterController AddMotionlessMonster(Vector2 position)
    {
        var monster = Game.CreateFlyingObject(Game.monsterPrefab, position).Get<MaMonsterController>()!;
        monster.baseSpeed = 0;
        monster.speedVariation = 0;
        play.Frames(1);
        return monster;
    }

    void ThrowUp(Vector2 from)
    {
        var ball = Game.CreateFlyingObject(Cannon.bulletPrefab, from).Get<MaBulletController>()!;
        ball.Initialize(velocity: new(0, MaCanonController.bulletSpeed), onMiss: () => { });
    }
}
