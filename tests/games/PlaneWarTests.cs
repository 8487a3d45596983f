using Whale.Shooters.PlaneWar;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class PlaneWarTests
{
    const int RoundCount = 6;

    readonly Play play = Play.Open(new PlaneWarScene()).Tap("开始");

    /// <summary>Horizontal position to which the child steers the plane.</summary>
    float goalX;

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: SteerPlane, Score: () => Score)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };

    GameManager Game => play.Get<GameManager>();
    Node Plane => Game.player.Node;
    int Score => int.Parse(Game.scoreText.Text["得分：".Length..]);

    [Fact]
    public void A_child_who_looks_flies_long_and_scores_far_more_than_blind_taps()
    {
        var looking = PlayRounds(SteerPlane);
        var guessing = PlayRounds(child => child.TapBlindly());
        Assert.InRange(looking.Seconds, 60 * RoundCount, float.MaxValue);
        Assert.InRange(guessing.Score, 0, looking.Score / 4);
    }

    /// <summary>Plays some rounds, and returns how long they lasted and how many points the child won, each in total.</summary>
    /// <param name="act">Chooses the child's next action.</param>
    (float Seconds, int Score) PlayRounds(Action<SimulatedChild> act)
    {
        var totalSeconds = 0f;
        var totalScore = 0;
        for (var round = 1; round <= RoundCount; round++)
        {
            var child = new SimulatedChild(play, seed: round);
            totalSeconds += child.Play(300, () => act(child), until: () => !Game.IsPlaying);
            totalScore += Score;
            if (Game.IsPlaying) Game.OnGameOver();
            play.Wait(2).Tap("再飞一次");
        }
        return (totalSeconds, totalScore);
    }

    [Fact]
    public void A_child_scores_far_more_than_a_plane_that_never_moves() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "PlaneWar", againstBlindPlayer: "nothing");

    [Fact]
    public void A_second_finger_holds_the_plane_in_place()
    {
        // The plane flies to the first finger, which is 3.3 units left of the middle.
        play.Touch(1, new Vector2(600, 300)).Wait(1);
        play.Touch(2, new Vector2(900, 300));
        play.Touch(1, new Vector2(1500, 300)).Wait(0.5f);
        Assert.InRange(Plane.Position2D.X, -4, -3);

        play.Lift(2).Wait(0.5f);
        Assert.InRange(Plane.Position2D.X, 4, 6);
    }

    [Fact]
    public void The_plane_flies_to_the_finger()
    {
        var finger = new Vector2(3, 1);
        play.Wait(0.5f);
        play.Down(play.World.Pointer.WorldToScreen(new(finger, 0))).Wait(0.5f);
        Assert.Equal(0, Vector2.Distance(finger, Plane.Position2D), 0.01f);
    }

    [Fact]
    public void Waves_never_end_and_surviving_enemies_leave_again()
    {
        Plane.Get<PlayerShooting>()!.IsEnabled = false;
        Plane.Get<CircleCollider>()!.IsEnabled = false;
        var maxObjectCount = 0;
        for (var part = 0; part < 20; part++)
        {
            var enemies = new HashSet<Enemy>();
            for (var second = 0; second < 20; second++)
            {
                play.Wait(1);
                enemies.UnionWith(play.World.FindAll<Enemy>());
            }
            Assert.InRange(enemies.Count, 4, 60);
            maxObjectCount = Math.Max(maxObjectCount, Game.Node.Children.Count());
        }
        Assert.InRange(maxObjectCount, 10, 40);
    }

    [Fact]
    public void A_boss_comes_every_twenty_points_even_if_the_last_one_still_flies()
    {
        // The total score rises to 19, 20, 39 and 40.
        foreach (var (addedPoints, expectedBosses) in new[] { (19, 0), (1, 1), (19, 1), (1, 2) })
        {
            Game.AddScore(addedPoints);
            Assert.Equal(expectedBosses, play.World.FindAll<Boss>().Count);
        }

        play.Frames(2); // until the bosses have started
        play.Get<Boss>().GetDamage(20);
        Assert.Equal(40 + 10, Score); // A boss is worth 10 points.
    }

    [Fact]
    public void Each_power_up_adds_shots_up_to_five_and_a_new_round_begins_with_one()
    {
        // The third power-up adds two shots, and the fourth none.
        foreach (var expectedShots in new[] { 1, 2, 3, 5, 5 })
        {
            play.Wait(1.5f);
            Assert.Equal(expectedShots, ShotsPerVolley());
            Templates.Powerup.Instantiate(Game.Node, Plane.Position);
        }

        Templates.EnemyShot.Instantiate(Game.Node, Plane.Position + new Vector3(0, 1, 0));
        play.Wait(2);
        Assert.Contains("飞机要修一修", play.Texts);
        play.Tap(Key.Space); // begins the next round
        Assert.Equal(0, Score);
        Assert.Equal(1, Plane.Get<PlayerShooting>()!.weaponPower);
    }

    /// <summary>Returns the size of the largest volley that is flying. Shots of the same volley are at almost the same height.</summary>
    int ShotsPerVolley()
    {
        const float bandHeight = 2; // Shots in the same horizontal band of the screen count as one volley.
        var volleys = play.World.FindAll<Projectile>().GroupBy(shot => MathF.Round(shot.Node.Position2D.Y / bandHeight));
        return volleys.Max(volley => volley.Count());
    }

    /// <summary>
    /// Steers the plane with the finger: away from danger, to a power-up, or below an enemy. The plane shoots by itself.
    /// </summary>
    void SteerPlane(SimulatedChild child)
    {
        var enemies = play.World.FindAll<Enemy>().ConvertAll(enemy => enemy.Node);
        var dangers = FindDangers(enemies);
        var powerUps = play.World.FindAll<Bonus>().ConvertAll(powerUp => powerUp.Node);
        var reachableEnemies = enemies.FindAll(enemy => MathF.Abs(enemy.Position2D.X) < 7.5f);
        var targets = powerUps.Concat(reachableEnemies.OrderBy(enemy => MathF.Abs(enemy.Position2D.X - goalX)));
        var target = targets.FirstOrDefault(node => IsSafe(node.Position2D.X));
        if (target) goalX = target.Position2D.X;
        else if (!IsSafe(goalX)) goalX = NearestSafeX();

        const float pointsPerUnit = 108;
        child.Hold(Screen.Size / 2 + new Vector2(goalX, PlayerMoving.Home.Y) * pointsPerUnit);

        float NearestSafeX()
        {
            var positions = Enumerable.Range(-15, 31).Select(i => i / 2f);
            return positions.Where(IsSafe).DefaultIfEmpty(0).MinBy(x => MathF.Abs(x - goalX));
        }

        bool IsSafe(float x) => !dangers.Exists(danger => Threatens(danger.Position2D, x));

        bool Threatens(Vector2 danger, float x)
        {
            var isAbove = MathF.Abs(danger.X - x) <= 1.6f;
            return isAbove || IsOnPathTo(x, danger, child.Reaction);
        }
    }

    /// <summary>Returns the shots of the enemies, and all enemies that fly low.</summary>
    List<Node> FindDangers(List<Node> enemies)
    {
        var enemyShots = play.World.FindAll<Projectile>().Where(shot => shot.enemyBullet).Select(shot => shot.Node);
        var lowEnemies = enemies.Where(enemy => enemy.Position2D.Y < 0);
        return [.. enemyShots.Concat(lowEnemies).Where(danger => danger.Position2D.Y > -5)];
    }

    /// <summary>Returns whether a danger will be in the plane's path when the plane flies to x after the child's reaction time.</summary>
    bool IsOnPathTo(float x, Vector2 danger, float reactionSeconds)
    {
        const float fallSpeed = 2.7f; // of the enemies' shots
        var futureY = danger.Y - fallSpeed * reactionSeconds;
        var isAtPlaneHeight = MathF.Abs(futureY - Plane.Position2D.Y) < 1.5f;
        // The plane is at goalX, to which the child has steered it before.
        var isBetween = danger.X > MathF.Min(goalX, x) && danger.X < MathF.Max(goalX, x);
        return isAtPlaneHeight && isBetween;
    }
}
