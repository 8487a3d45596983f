using Whale.Shooters.Archer;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class ArcherTests
{
    const float MaxRoundSeconds = 120;

    readonly Play play = Play.Open(new ArcherScene());

    /// <summary>The enemy that the child wants to shoot.</summary>
    BwEnemy? target;

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: ShootOrDodge, Score: () => Score) { IsOver = () => !Game.IsPlaying };

    BwGameManager Game => play.Get<BwGameManager>();
    BwLevelManager Levels => play.Get<BwLevelManager>();
    Node Archer => Game.player.Node;
    List<BwEnemy> Enemies => play.World.FindAll<BwEnemy>();
    List<BwArrow> Arrows => play.World.FindAll<BwArrow>();

    /// <summary>The score that the game shows, as in "分数: 20".</summary>
    int Score
    {
        get
        {
            var scoreText = play.Texts.First(text => text.StartsWith("分数"));
            return int.Parse(scoreText[4..]);
        }
    }

    [Fact]
    public void A_child_who_looks_wins_levels_and_scores_far_more_than_blind_taps()
    {
        const int maxScoreWithoutWin = 80; // from four of the five enemies in the first level
        play.Tap("开始");
        for (var round = 1; round <= 5; round++)
        {
            var looking = PlayRound(round, ShootOrDodge);
            var guessing = PlayRound(round, child => child.TapBlindly());
            Assert.True(looking > 2 * maxScoreWithoutWin, $"The child won only {looking} points.");
            Assert.InRange(guessing, 0, looking / 2);
        }
    }

    /// <summary>Plays a round, begins the next one, and returns the score.</summary>
    /// <param name="act">Chooses the child's next action.</param>
    int PlayRound(int seed, Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play, seed);
        child.Play(MaxRoundSeconds, () => act(child), until: () => !Game.IsPlaying);
        var score = Score;
        if (Game.IsPlaying) Game.GameLose();
        play.Wait(2).Tap("再试一次");
        return score;
    }

    [Fact]
    public void Each_level_adds_two_enemies_and_ends_with_a_bonus()
    {
        // All enemies are raccoons, and their arrows can't hit the archer.
        Levels.meleeEnemyPercent = 0;
        Archer.Get<BoxCollider2D>()!.IsEnabled = false;

        play.Tap("开始").Wait(0.9f);
        Assert.Empty(Enemies);
        // The first enemy appears after 1 s, and the fifth after 3 s.
        play.Wait(2.2f);
        Assert.Equal(5, Enemies.Count);
        Assert.Contains(play.Get<GuideHand>().Target, Enemies.Select(enemy => enemy.Node));

        play.Until(() => Arrows.Count > 0);
        foreach (var enemy in Enemies) enemy.Die();
        const int raccoonScore = 20;
        const int levelBonus = 100;
        Assert.Equal(5 * raccoonScore + levelBonus, Score);
        Assert.Empty(Arrows);

        play.Wait(1.6f);
        Assert.Contains("关卡: 2", play.Texts);
        play.Wait(4.1f);
        Assert.Equal(7, Enemies.Count);
    }

    [Fact]
    public void One_arrow_flies_at_a_time_and_hits_at_most_one_enemy()
    {
        play.Tap("开始");
        Levels.StopLevel();
        for (var i = 0; i < 2; i++)
        {
            var enemy = Templates.PlainBalloon.Instantiate(Game.Node, new(3, 0, 0)).Get<BwEnemy>()!;
            enemy.moveRange = 0;
        }

        foreach (var expectedEnemies in new[] { 1, 0 })
        {
            play.Tap(Key.Space).Wait(0.3f).Tap(Key.Space);
            Assert.Single(Arrows);
            play.Wait(0.6f);
            Assert.Equal(expectedEnemies, Enemies.Count);
        }

        // The next arrow misses. After it has left the screen, the archer has to wait 2.5 s for another one.
        play.Tap(Key.Space).Wait(2);
        play.Tap(Key.Space); // comes too early
        Assert.Empty(Arrows);
        play.Wait(2).Tap(Key.Space);
        Assert.Single(Arrows);
    }

    [Fact]
    public void An_archer_who_flies_up_and_down_and_shoots_blindly_scores_little() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "Archer", againstBlindPlayer: "Up and Down alternating every 1 s, Space hammered");

    [Fact]
    public void An_enemy_aims_ahead_of_the_moving_archer_and_a_hit_ends_the_game()
    {
        const float archerSpeed = 1;
        play.Tap("开始");
        Levels.StopLevel();
        Game.player.moveSpeed = archerSpeed;
        var raccoon = Templates.BalloonWithRaccoon.Instantiate(Game.Node, new(6, 0, 0)).Get<BwRangedEnemy>()!;
        raccoon.moveRange = 0;
        raccoon.shootInterval = 0.1f;

        play.Hold(Key.Up, isHeld: true);
        play.Until(() => Arrows.Count > 0);
        raccoon.shootInterval = 1000; // no second arrow
        var arrow = Arrows[0].Node;
        var flightSeconds = (arrow.Position2D.X - Archer.Position2D.X) / -arrow.Get<Body2D>()!.Velocity.X;
        var expectedY = Archer.Position2D.Y + archerSpeed * flightSeconds;
        Assert.Equal(expectedY, YAtArcher(arrow), 0.2f);

        play.Wait(5);
        play.Hold(Key.Up, isHeld: false);
        Assert.False(Game.IsPlaying);

        play.Tap("再试一次").Wait(3.2f);
        Assert.Equal(5, Enemies.Count);
        Assert.Equal(0, Score);
        Assert.Equal(0, Archer.Position2D.Y);
    }

    /// <summary>Returns the vertical position at which an enemy's arrow will pass the archer.</summary>
    float YAtArcher(Node arrow)
    {
        var velocity = arrow.Get<Body2D>()!.Velocity;
        return arrow.Position2D.Y + velocity.Y * (arrow.Position2D.X - Archer.Position2D.X) / -velocity.X;
    }

    /// <summary>
    /// Aims at the nearest enemy that the archer can shoot without getting hit by an arrow. If there is no such enemy, dodges the arrows.
    /// </summary>
    void ShootOrDodge(SimulatedChild child)
    {
        if (!target || !IsSafe(target.Node.Position2D.Y)) target = NearestSafeEnemy();
        if (target)
        {
            // The archer flies to the height of the touched enemy, and shoots by itself.
            child.Hold(target);
            return;
        }

        if (IsSafe(Archer.Position2D.Y)) return;
        // The archer flies to the height of the finger, here towards the middle.
        var isInUpperHalf = Archer.Position2D.Y > 0;
        var fingerOffset = new Vector2(500, isInUpperHalf ? -200 : 200); // in screen points, on the right of the archer
        child.Hold(play.World.Pointer.ScreenPositionOf(Archer) + fingerOffset);
    }

    BwEnemy? NearestSafeEnemy()
    {
        var safeEnemies = Enemies.FindAll(enemy => IsSafe(enemy.Node.Position2D.Y));
        return safeEnemies.MinBy(enemy => MathF.Abs(enemy.Node.Position2D.Y - Archer.Position2D.Y));
    }

    /// <summary>Returns whether no arrow would hit the archer at this vertical position.</summary>
    bool IsSafe(float y)
    {
        var enemyArrows = Arrows.FindAll(arrow => !arrow.isPlayerArrow);
        return enemyArrows.TrueForAll(arrow => MathF.Abs(YAtArcher(arrow.Node) - y) > 1.3f);
    }
}
