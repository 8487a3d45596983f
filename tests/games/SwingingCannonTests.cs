using Whale.Dichoptic.SwingingCannon;

namespace Whale.Tests.Games;

public class SwingingCannonTests
{
    const int PointsPerHit = 10;

    readonly Play play = Play.Open(new SwingingCannonScene());

    MaGameManager Game => play.Get<MaGameManager>();
    MaCanonController Cannon => Game.canonController;
    List<MaMonsterController> Monsters => play.World.FindAll<MaMonsterController>();
    List<MaBulletController> Balls => play.World.FindAll<MaBulletController>();

    [Fact]
    public void A_child_who_fires_at_the_right_moment_hits_most_monsters()
    {
        play.Tap("右眼").Tap("开始");
        var player = new SwingingCannonPlayer(play);
        var shotCount = 0;
        const int hits = 30;
        play.Until(() => Game.Score >= hits * PointsPerHit, act: FireIfBallWillHit);
        Assert.InRange(shotCount, hits, hits + 6);
        Assert.InRange(play.World.Time.Now, 60, 150);

        void FireIfBallWillHit()
        {
            play.Frames(1);
            var willHit = player.LookForHit();
            // Just after a hit, the cannon ignores taps.
            if (!willHit || Game.IsTapLate) return;
            play.Tap(Key.Space);
            shotCount++;
        }
    }

    /// <summary>While the guide hand presses, the cannon swings slowly, so that even a slow child has time to do the same.</summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(1.2f)]
    public void A_tap_shortly_after_the_guide_hand_hits_the_first_monster(float reactionSeconds)
    {
        play.Tap("右眼").Tap("开始").Wait(0.5f);
        var hand = play.World.Find<GuideHand>()!;
        play.Until(() => hand.IsPressing);
        play.Wait(reactionSeconds).Tap(Key.Space).Wait(1.2f);
        Assert.Equal(PointsPerHit, Game.Score);
    }

    [Fact]
    public void A_child_who_waits_scores_far_more_than_one_who_keeps_pressing()
    {
        var seeds = Enumerable.Range(1, 16).ToArray();
        var waitingScore = seeds.Average(ScoreOfWaiting);
        var hammeringScore = seeds.Average(ScoreOfHammering);
        Assert.True(
            waitingScore > hammeringScore * 1.5f,
            $"A child who waits scored {waitingScore} points, and one who hammers the space bar {hammeringScore}.");

        int ScoreOfWaiting(int seed)
        {
            var player = new SwingingCannonPlayer(play, reactionErrors: new Dice(seed));
            return PlayThreeMinutes(seed, player.Fire);
        }

        int ScoreOfHammering(int seed) => PlayThreeMinutes(seed, child => child.Hammer(Key.Space));

        int PlayThreeMinutes(int seed, Action<SimulatedChild> act)
        {
            play.Tap(Key.Escape).Wait(0.5f);
            // Only the first game begins with the choice of the eye.
            if (play.Texts.Contains("右眼")) play.Tap("右眼").Wait(0.5f);
            play.Tap("开始");
            var child = new SimulatedChild(play, seed);
            child.Play(180, () => act(child));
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
        play.Until(() => checkedMonsters.Count >= 300, act: CheckNewMonsters);

        void CheckNewMonsters()
        {
            play.Frames(1);
            var newMonsters = Monsters.FindAll(monster => !checkedMonsters.Contains(monster));
            // The cannon reaches 70 degrees to each side, and a new monster has already moved a little.
            Assert.All(newMonsters, monster => Assert.InRange(AngleFromVertical(monster), -71, 71));
            checkedMonsters.UnionWith(newMonsters);
        }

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
        ball.Initialize(velocity: new(0, Cannon.bulletSpeed), onMiss: () => { });
    }

    [Fact]
    public void The_cannon_swings_back_and_forth()
    {
        const int framesPerSecond = World.UpdateRate;
        BeginWithoutMonsters();
        var angles = new List<float>();
        for (var frame = 0; frame < 10 * framesPerSecond; frame++)
        {
            play.Frames(1);
            var angle = Cannon.Node.LocalAngle; // from 0 to 360 degrees
            angles.Add(angle > 180 ? angle - 360 : angle);
        }
        Assert.Equal(-70, angles.Min(), 0.005f);
        Assert.Equal(70, angles.Max(), 0.005f);
        // At 30 degrees per second, the cannon swings from 0 to 70 and back to -10 in five seconds.
        var angleAfterFiveSeconds = angles[5 * framesPerSecond - 1];
        Assert.Equal(-10, angleAfterFiveSeconds, 1f);
    }

    [Fact]
    public void Only_one_ball_flies_at_a_time_until_it_has_left_the_screen()
    {
        BeginWithoutMonsters();
        for (var tap = 0; tap < 4; tap++) play.Tap(Game.fireButton);
        Assert.Single(Balls);

        var ball = Balls[0].Node;
        var firstPosition = ball.Position2D;
        play.Wait(0.5f);
        var distance = Vector2.Distance(ball.Position2D, firstPosition);
        Assert.Equal(Cannon.bulletSpeed * 0.5f, distance, 0.3f);
        play.Wait(2.5f);
        Assert.Empty(Balls);
    }

    [Fact]
    public void The_second_tap_after_a_hit_fires_no_ball()
    {
        BeginWithoutMonsters();
        var muzzle = Cannon.firePoint.Position2D;
        AddMotionlessMonster(muzzle + new Vector2(0, 1));
        play.Tap(Key.Space).Until(() => Game.Score > 0);
        play.Wait(0.3f).Tap(Key.Space);
        Assert.Empty(Balls);
        play.Wait(0.3f).Tap(Key.Space);
        Assert.Single(Balls);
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

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Tap("右眼").Tap("开始");
        return new(play, Act: new SwingingCannonPlayer(play).Fire, Score: () => Game.Score);
    }
}
