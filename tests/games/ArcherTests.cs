using Whale.Shooters.Archer;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class ArcherTests
{
    const float LongestRound = 120;

    readonly Play play = Play.Open(new ArcherScene());

    /// <summary>The enemy that the child wants to shoot.</summary>
    BwEnemy? aim;

    BwGameManager Game => play.Get<BwGameManager>();
    Node Archer => Game.player.Node;
    List<BwEnemy> Enemies => play.World.FindAll<BwEnemy>();
    List<BwArrow> Arrows => play.World.FindAll<BwArrow>();
    int Score => int.Parse(play.Texts.First(text => text.StartsWith("分数"))[4..]);

    internal GameTrial GameTrial => new(play.Tap("开始"), ShootOrDodge, () => Score) { IsOver = () => !Game.IsPlaying };

    [Fact]
    public void A_child_who_looks_wins_levels_and_scores_far_more_than_blind_taps()
    {
        play.Tap("开始");
        for (var round = 1; round <= 5; round++)
        {
            var looking = PlayRound(round, ShootOrDodge);
            Assert.True(looking > 160, $"The first level was lost with {looking} points.");
            Assert.InRange(PlayRound(round, child => child.TapBlindly()), 0, looking / 2);
        }
    }

    [Fact]
    public void Each_level_adds_two_enemies_and_ends_with_a_bonus()
    {
        play.Get<BwLevelManager>().meleeEnemyPercent = 0;
        Game.player.Node.Get<BoxCollider2D>()!.IsEnabled = false;
        play.Tap("开始").Wait(0.9f);
        Assert.Empty(Enemies);
        play.Wait(2.2f);
        Assert.Equal(5, Enemies.Count);
        Assert.Contains(play.Get<GuideHand>().Target, Enemies.Select(enemy => enemy.Node));
        play.Until(() => Arrows.Count > 0);
        foreach (var enemy in Enemies) enemy.Die();
        Assert.Equal(5 * 20 + 100, Score);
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
        play.Get<BwLevelManager>().StopLevel();
        for (var i = 0; i < 2; i++) Templates.MeleeEnemy.Instantiate(Game.Node, new(3, 0, 0)).Get<BwEnemy>()!.moveRange = 0;
        foreach (var left in new[] { 1, 0 })
        {
            play.Tap(Key.Space).Wait(0.3f).Tap(Key.Space);
            Assert.Single(Arrows);
            play.Wait(0.6f);
            Assert.Equal(left, Enemies.Count);
        }
        play.Tap(Key.Space).Wait(2).Tap(Key.Space);
        Assert.Empty(Arrows);
        play.Wait(2).Tap(Key.Space);
        Assert.Single(Arrows);
    }

    [Fact]
    public void An_archer_who_flies_up_and_down_and_shoots_blindly_scores_little() =>
        Assert.True(BlindPlayerList.IsBeaten("Up and Down alternating every 1 s, Space hammered", "Archer"));

    [Fact]
    public void An_enemy_aims_ahead_of_the_moving_archer_and_a_hit_ends_the_game()
    {
        play.Tap("开始");
        play.Get<BwLevelManager>().StopLevel();
        var raccoon = Templates.RangedEnemy.Instantiate(Game.Node, new(6, 0, 0)).Get<BwRangedEnemy>()!;
        (raccoon.moveRange, raccoon.shootInterval, Game.player.moveSpeed) = (0, 0.1f, 1);
        play.Hold(Key.Up, true);
        play.Until(() => Arrows.Count > 0);
        raccoon.shootInterval = 1000;
        var (arrow, flight) = (Arrows[0].Node.Position2D, Arrows[0].Node.Get<Body2D>()!.Velocity);
        var meeting = arrow.Y + flight.Y * (arrow.X - Archer.Position2D.X) / -flight.X;
        Assert.Equal(Archer.Position2D.Y + (arrow.X - Archer.Position2D.X) / -flight.X, meeting, 0.2f);
        play.Wait(5);
        play.Hold(Key.Up, false);
        Assert.False(Game.IsPlaying);

        play.Tap("再试一次").Wait(3.2f);
        Assert.Equal(5, Enemies.Count);
        Assert.Equal((0, 0), (Score, Archer.Position2D.Y));
    }

    int PlayRound(int seed, Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play, seed);
        child.Play(LongestRound, () => want(child), until: () => !Game.IsPlaying);
        var score = Score;
        if (Game.IsPlaying) Game.GameLose();
        play.Wait(2).Tap("再试一次");
        return score;
    }

    /// <summary>
    /// Aims at the nearest enemy that the archer can shoot without getting hit by an arrow. If there is no such enemy, dodges the arrows.
    /// </summary>
    void ShootOrDodge(SimulatedChild child)
    {
        var archer = Archer.Position2D;
        if (!aim || !IsSafe(aim.Node.Position2D.Y))
            aim = Enemies.FindAll(enemy => IsSafe(enemy.Node.Position2D.Y)).MinBy(enemy => MathF.Abs(enemy.Node.Position2D.Y - archer.Y));
        if (aim) child.Hold(aim);
        else if (!IsSafe(archer.Y)) child.Hold(play.World.Pointer.ScreenPositionOf(Archer) + new Vector2(500, archer.Y > 0 ? -200 : 200));

        bool IsSafe(float height) => Arrows.TrueForAll(arrow =>
        {
            var (position, flight) = (arrow.Node.Position2D, arrow.Node.Get<Body2D>()!.Velocity);
            return arrow.isPlayerArrow || MathF.Abs(position.Y + flight.Y * (position.X - archer.X) / -flight.X - height) > 1.3f;
        });
    }
}
