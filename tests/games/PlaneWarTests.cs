using Whale.Shooters.PlaneWar;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class PlaneWarTests
{
    const int Rounds = 6;

    readonly Play play = Play.Open(new PlaneWarScene()).Tap("开始");

    /// <summary>Horizontal position to which the child steers the plane.</summary>
    float goal;

    GameManager Game => play.Get<GameManager>();
    Node Plane => Game.player.Node;
    int Score => int.Parse(Game.scoreText.Text["得分：".Length..]);

    internal GameTrial GameTrial => new(play, ShootOrDodge, () => Score) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    [Fact]
    public void A_child_who_looks_flies_long_and_scores_far_more_than_blind_taps()
    {
        var looking = PlayRounds(ShootOrDodge);
        var guessing = PlayRounds(child => child.TapBlindly());
        Assert.InRange(looking.Seconds, 60 * Rounds, float.MaxValue);
        Assert.InRange(guessing.Score, 0, looking.Score / 4);
    }

    [Fact]
    public void A_resting_plane_is_shot() => Assert.True(BlindPlayerList.IsBeaten("nothing", "PlaneWar"));

    [Fact]
    public void A_second_finger_holds_the_plane_in_place()
    {
        play.Touch(1, new Vector2(600, 300)).Wait(1).Touch(2, new Vector2(900, 300)).Touch(1, new Vector2(1500, 300)).Wait(0.5f);
        Assert.InRange(Plane.Position2D.X, -4, -3);
        play.Lift(2).Wait(0.5f);
        Assert.InRange(Plane.Position2D.X, 4, 6);
    }

    [Fact]
    public void The_plane_flies_to_the_finger()
    {
        var position = new Vector2(3, 1);
        play.Wait(0.5f).Down(play.World.Pointer.WorldToScreen(new(position, 0))).Wait(0.5f);
        Assert.Equal(0, Vector2.Distance(position, Plane.Position2D), 0.01f);
    }

    [Fact]
    public void Waves_never_end_and_surviving_enemies_leave_again()
    {
        Plane.Get<PlayerShooting>()!.IsEnabled = Plane.Get<CircleCollider>()!.IsEnabled = false;
        var most = 0;
        for (var part = 0; part < 20; part++)
        {
            var came = new HashSet<Enemy>();
            for (var second = 0; second < 20; second++) came.UnionWith(play.Wait(1).World.FindAll<Enemy>());
            Assert.InRange(came.Count, 4, 60);
            most = Math.Max(most, Game.Node.Children.Count());
        }
        Assert.InRange(most, 10, 40);
    }

    [Fact]
    public void A_boss_comes_every_twenty_points_even_if_the_last_one_still_flies()
    {
        foreach (var (points, bosses) in new[] { (19, 0), (1, 1), (19, 1), (1, 2) })
        {
            Game.AddScore(points);
            Assert.Equal(bosses, play.World.FindAll<Boss>().Count);
        }
        play.Frames(2);
        play.Get<Boss>().GetDamage(20);
        Assert.Equal(50, Score);
    }

    [Fact]
    public void Each_present_adds_a_shot_up_to_five_and_a_new_round_resets_them()
    {
        foreach (var shots in new[] { 1, 2, 3, 5, 5 })
        {
            play.Wait(1.5f);
            Assert.Equal(shots, play.World.FindAll<Projectile>().GroupBy(shot => MathF.Round(shot.Node.Position2D.Y / 2)).Max(volley => volley.Count()));
            Templates.Powerup.Instantiate(Game.Node, Plane.Position);
        }
        Templates.EnemyShot.Instantiate(Game.Node, Plane.Position + new Vector3(0, 1, 0));
        play.Wait(2);
        Assert.Contains("飞机要修一修", play.Texts);
        play.Tap(Key.Space);
        Assert.Equal((0, 1), (Score, Plane.Get<PlayerShooting>()!.weaponPower));
    }

    (float Seconds, int Score) PlayRounds(Action<SimulatedChild> want)
    {
        var total = (Seconds: 0f, Score: 0);
        for (var round = 1; round <= Rounds; round++)
        {
            var child = new SimulatedChild(play, round);
            total.Seconds += child.Play(300, () => want(child), until: () => !Game.IsPlaying);
            total.Score += Score;
            if (Game.IsPlaying) Game.OnGameOver();
            play.Wait(2).Tap("再飞一次");
        }
        return total;
    }

    /// <summary>Steers the plane with the finger: away from danger, to a present, or below an enemy.</summary>
    void ShootOrDodge(SimulatedChild child)
    {
        var height = Plane.Position2D.Y;
        var enemies = play.World.FindAll<Enemy>().ConvertAll(enemy => enemy.Node);
        var dangers = play.World.FindAll<Projectile>().Where(shot => shot.enemyBullet).Select(shot => shot.Node)
            .Concat(enemies.Where(enemy => enemy.Position2D.Y < 0))
            .Where(danger => danger.Position2D.Y > -5).ToList();
        var prey = play.World.FindAll<Bonus>().Select(present => present.Node)
            .Concat(enemies.Where(enemy => MathF.Abs(enemy.Position2D.X) < 7.5f).OrderBy(enemy => MathF.Abs(enemy.Position2D.X - goal)))
            .FirstOrDefault(node => IsSafe(node.Position2D.X));
        if (prey) goal = prey.Position2D.X;
        else if (!IsSafe(goal)) goal = Enumerable.Range(-15, 31).Select(i => i / 2f).Where(IsSafe).DefaultIfEmpty(0).MinBy(x => MathF.Abs(x - goal));
        child.Hold(Screen.Size / 2 + new Vector2(goal, -3.4f) * 108);

        bool IsSafe(float x) => dangers.TrueForAll(danger => MathF.Abs(danger.Position2D.X - x) > 1.6f && !IsBetween(danger.Position2D, x));

        // Returns whether this danger is in the plane's path to x.
        bool IsBetween(Vector2 danger, float x) =>
            MathF.Abs(danger.Y - 2.7f * child.Reaction - height) < 1.5f && (danger.X - goal) * (danger.X - x) < 0;
    }
}
