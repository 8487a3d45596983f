using Whale.Shooters.RivalShooter;

namespace Whale.Tests.Games;

public class RivalShooterTests
{
    const int Rounds = 12;

    readonly Play play = Play.Open(new RivalShooterScene()).Tap("开始");

    /// <summary>Horizontal position to which the child steers the ship.</summary>
    float goal;

    FjGameManager Game => play.Get<FjGameManager>();
    FjPlayerController Ship => Game.playerController;
    int Score => int.Parse(Game.scoreText.Text["分数: ".Length..]);

    /// <summary>Number of points still needed to beat the rival.</summary>
    int Missing => int.Parse(Game.rivalText.Text.Split(' ')[1][..^1]);

    internal GameTrial GameTrial => new(play, ShootOrDodge, () => Score) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    [Fact]
    public void A_child_who_looks_flies_for_a_minute_and_scores_far_more_than_blind_taps()
    {
        var looking = PlayRounds(ShootOrDodge);
        var slow = PlayRounds(ShootOrDodge, delay: 1.2f);
        var guessing = PlayRounds(child => child.TapBlindly());
        Assert.True(looking.Seconds >= 60 * Rounds, $"A child who looks flew for only {looking.Seconds} s in {Rounds} rounds.");
        Assert.True(looking.Score > slow.Score, $"A child scored only {looking.Score} points, and a slower one {slow.Score}.");
        Assert.InRange(guessing.Score, 0, looking.Score / 3);
    }

    [Fact]
    public void A_beaten_rival_is_replaced_and_the_ship_improves_with_the_score()
    {
        StopSpawning();
        var lead = Missing;
        Assert.InRange(lead, 50, 149);
        for (var score = 1; score <= 150; score++)
        {
            var rival = Game.rivalText.Text.Split(' ')[0];
            Game.AddScore(1);
            Assert.Equal(score switch { >= 150 => 4, >= 50 => 3, >= 15 => 2, _ => 1 }, Ship.currentLevel);
            if (score == lead) Assert.Equal($"{rival} 0分", Game.rivalText.Text);
            if (score == lead + 1) Assert.InRange(Missing, 49, 148);
        }
    }

    [Fact]
    public void Power_ups_last_for_the_round_and_a_shield_absorbs_one_collision()
    {
        StopSpawning();
        foreach (var seconds in new[] { 0.5f, 0.4f, 0.32f, 0.256f, 0.2048f, 0.16384f, 0.16384f })
        {
            Assert.InRange(ShotsIn(4), (int)(3.7f / seconds), (int)(4 / seconds) + 1);
            Ship.ApplyPowerUp(FjPowerUpType.FireRate);
        }
        Ship.ApplyPowerUp(FjPowerUpType.DoubleFire);
        Templates.PowerUps[(int)FjPowerUpType.Shield].Instantiate(Game.Node, Ship.Node.Position);
        play.Wait(0.1f);
        Assert.Empty(play.World.FindAll<FjPowerUp>());
        Touch();
        Assert.True(Game.IsPlaying);
        Touch();
        Assert.False(Game.IsPlaying);

        play.Wait(2).Tap(Key.Space);
        StopSpawning();
        Assert.Equal((0, 1), (Score, Ship.currentLevel));
        Assert.InRange(ShotsIn(4), 7, 9);

        void Touch()
        {
            Templates.Meteor.Instantiate(Game.Node, Ship.Node.Position + new Vector3(0, 2, 0));
            play.Wait(1);
        }
    }

    [Fact]
    public void Lasers_pass_through_enemies_that_stop_bullets()
    {
        StopSpawning();
        foreach (var height in new[] { -1f, 0, 1 }) Templates.Enemies[0].Instantiate(Game.Node, new(0, height, 0)).Get<FjEnemy>()!.speed = 0;
        play.Wait(0.6f);
        Assert.Equal(3, play.World.FindAll<FjEnemy>().Count);
        Ship.ApplyPowerUp(FjPowerUpType.Laser);
        play.Wait(0.9f);
        Assert.Empty(play.World.FindAll<FjEnemy>());
    }

    int ShotsIn(float seconds)
    {
        var before = play.World.FindAll<FjBullet>();
        var seen = new HashSet<FjBullet>();
        for (var end = play.World.Time.Now + seconds; play.World.Time.Now < end; play.Frames(1)) seen.UnionWith(play.World.FindAll<FjBullet>());
        return seen.Except(before).Count();
    }

    void StopSpawning()
    {
        play.Get<FjEnemySpawner>().StopSpawning();
        foreach (var node in Game.Node.Children) node.Destroy();
    }

    (float Seconds, int Score) PlayRounds(Action<SimulatedChild> want, float delay = SimulatedChild.Delay)
    {
        var total = (Seconds: 0f, Score: 0);
        for (var round = 1; round <= Rounds; round++)
        {
            var child = new SimulatedChild(play, round, delay);
            total.Seconds += child.Play(300, () => want(child), until: () => !Game.IsPlaying);
            total.Score += Score;
            Game.GameOver();
            play.Wait(2).Tap("再飞一次");
        }
        return total;
    }

    /// <summary>Steers the ship with the finger: away from danger, to a power-up, or below the nearest enemy.</summary>
    void ShootOrDodge(SimulatedChild child)
    {
        var nodes = play.Tagged(Templates.Obstacle);
        var prey = play.World.FindAll<FjPowerUp>().Select(present => present.Node)
            .Concat(nodes.Where(node => node.Get<FjEnemy>() != null && node.Position2D.Y > 1.5f).OrderBy(node => node.Position2D.Y))
            .FirstOrDefault(node => IsSafe(node.Position2D.X));
        if (prey) goal = prey.Position2D.X;
        else if (!IsSafe(goal)) goal = Enumerable.Range(-9, 19).Select(i => i / 2f).Where(IsSafe).DefaultIfEmpty(0).MinBy(x => MathF.Abs(x - goal));
        child.Hold(Screen.Size / 2 + new Vector2(goal, -2) * 108);

        bool IsSafe(float x) => nodes.TrueForAll(node =>
            node.Position2D.Y is > 1.3f or < -4.8f || MathF.Abs(node.Position2D.X - x) > 1.9f && !IsBetween(node, x));

        // Returns whether the ship would hit the object while flying sideways to this x coordinate.
        bool IsBetween(Node node, float x) => node.Position2D.Y < -0.5f && (node.Position2D.X - goal) * (node.Position2D.X - x) < 0;
    }
}
