using Whale.Dichoptic.SpaceShooter;
using Whale.Engine.Storage;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class SpaceShooterTests
{
    readonly Settings settings = new(new MemorySettings());
    readonly Play play;

    public SpaceShooterTests() => play = Play.Open(new SpaceShooterScene(), settings);

    YzGameManager Game => play.Get<YzGameManager>();
    YzPlayerController Ship => play.Get<YzPlayerController>();
    List<YzBulletController> Bullets => play.World.FindAll<YzBulletController>();
    int Score => int.Parse(play.Get<YzGameManager>().currentScoreText.Text);

    internal GameTrial GameTrial => new(play.Tap("左眼").Tap("开始"), Aim, () => Score) { IsOver = () => !Game.IsPlaying };

    [Fact]
    public void A_child_who_stops_below_enemies_scores_three_times_as_much_as_blind_flying() =>
        Assert.True(BlindPlayerList.IsBeaten("Left and Right alternating every 1 s", "SpaceShooter"));

    [Theory]
    [InlineData(0, 1, 10)]
    [InlineData(1, 1, 15)]
    [InlineData(2, 3, 30)]
    [InlineData(3, 2, 25)]
    [InlineData(4, 2, 35)]
    [InlineData(5, 5, 50)]
    public void Each_enemy_takes_its_own_number_of_hits_and_gives_its_own_points(int type, int hits, int points)
    {
        BeginWithoutEnemies();
        Assert.Equal(hits, CountHits());
        Assert.Equal(points, Score);
        Ship.Activate(PowerUpType.DamageBoost);
        play.Wait(1);
        Assert.Equal((hits + 1) / 2, CountHits());
        Assert.Equal(points * 2, Score);

        int CountHits()
        {
            var enemy = Send(Game.enemyPrefabs[type], height: 4);
            enemy.Get<StraightFlight>()!.Velocity = default;
            enemy.Get<YzEnemyController>()!.bulletPrefab = new Template("Nothing", _ => { });
            var count = 0;
            play.Until(() => !enemy, () =>
            {
                var flying = Bullets.FindAll(bullet => bullet.Node.Position2D.Y < enemy.Position2D.Y);
                play.Frames(1);
                count += flying.Count(bullet => !bullet);
            });
            return count;
        }
    }

    [Fact]
    public void A_power_up_lasts_ten_seconds_and_three_bullets_replace_two()
    {
        BeginWithoutEnemies();
        Assert.Equal(1, BulletsAtOnce());
        Catch(PowerUpType.DoubleBullet);
        Assert.Equal(2, BulletsAtOnce());
        Catch(PowerUpType.TripleBullet);
        play.Wait(6);
        Catch(PowerUpType.DoubleBullet);
        Assert.Equal(3, BulletsAtOnce());
        play.Wait(4);
        Assert.Equal(1, BulletsAtOnce());

        void Catch(PowerUpType type)
        {
            var powerUp = Send(Game.powerUpPrefabs[(int)type], height: -3);
            play.Until(() => !powerUp);
        }

        int BulletsAtOnce() => play.Wait(1).World.FindAll<YzBulletController>().GroupBy(bullet => MathF.Round(bullet.Node.Position2D.Y)).Max(volley => volley.Count());
    }

    [Fact]
    public void One_collision_ends_the_game_and_the_best_score_is_saved()
    {
        settings.Set("YZ_HighScore", 12);
        BeginWithoutEnemies();
        Game.AddScore(40);
        play.Wait(5);
        var enemy = Send(Game.enemyPrefabs[3], height: -3.5f);
        play.Wait(1);
        Assert.True(enemy.IsActiveInTree && !Ship.Node.IsActiveInTree);
        Assert.DoesNotContain("本次分数: 40", play.Texts);
        play.Wait(1);
        Assert.Contains("本次分数: 40", play.Texts);
        Assert.Contains("最高分数: 40", play.Texts);

        play.Tap("再玩一次").Wait(1);
        Assert.Empty(Game.Node.GetAllInChildren<YzEnemyController>());
        Assert.Equal(0, Score);
        Send(Game.enemyPrefabs[0], height: -3.5f);
        play.Wait(2);
        Assert.Contains("最高分数: 40", play.Texts);
        Assert.Equal(40, play.World.Settings.GetInt("YZ_HighScore"));
    }

    [Fact]
    public void Only_the_chosen_eye_sees_the_enemies_and_everything_that_is_shot()
    {
        var shooting = Game.enemyPrefabs[4];
        foreach (var (name, eye) in new[] { ("左眼", Eye.Left), ("右眼", Eye.Right) })
        {
            Game.enemyPrefabs = [shooting];
            play.Train(name).Tap("开始");
            foreach (var tag in new[] { "jinbi", "AI", "qiang" })
            {
                play.Until(() => play.Tagged(tag).Count > 0);
                Assert.All(play.Tagged(tag), node => Assert.Equal(eye, node.GetInChildren<Picture>()!.Eye));
            }
            Game.GameOver();
            play.Wait(1.5f).Tap("换只眼睛练");
        }
    }

    [Fact]
    public void The_ship_follows_held_buttons_keys_and_the_finger()
    {
        BeginWithoutEnemies();
        play.Down(Ship.leftMoveButton).Wait(1);
        Assert.Equal(-5, Ship.Node.Position2D.X, 0.2f);
        play.Up().Wait(1);
        Assert.Equal(-5, Ship.Node.Position2D.X, 0.2f);
        play.Down(Screen.Size / 2).Wait(2);
        Assert.Equal(0, Ship.Node.Position2D.X, 0.1f);
        play.Up().World.Input.Press(Key.Right);
        play.Wait(5);
        Assert.Equal(5.5f, Ship.Node.Position2D.X);
    }

    [Fact]
    public void The_first_enemy_appears_after_two_seconds()
    {
        play.Tap("左眼").Tap("开始").Wait(1);
        Assert.Empty(play.World.FindAll<YzEnemyController>());
        play.Wait(1);
        Assert.Single(play.World.FindAll<YzEnemyController>());
    }

    [Fact]
    public void The_volumes_are_saved()
    {
        play.Tap("左眼").Tap("音乐");
        play.Get<YzAudioManager>().sfxSlider.Value = 0.3f;
        play.Wait(0.1f);
        Assert.Equal((0, 0.3f), (play.World.Sound.Music.Volume, play.World.Sound.Effects.Volume));

        var next = Play.Open(new SpaceShooterScene(), settings);
        Assert.Equal((0, 0.3f), (next.World.Sound.Music.Volume, next.World.Sound.Effects.Volume));
        next.Tap("左眼").Tap("音乐").Wait(0.1f);
        Assert.Equal(0.7f, next.World.Sound.Music.Volume);
    }

    /// <summary>Begins a game in which no enemies or power-ups appear by themselves.</summary>
    void BeginWithoutEnemies()
    {
        (Game.enemySpawnInterval, Game.powerUpSpawnInterval) = (1000, 1000);
        play.Tap("右眼").Tap("开始");
    }

    Node Send(Template template, float height) => template.Instantiate(Game.Node, new(Ship.Node.Position2D.X, height, 0));

    /// <summary>Moves the ship below the lowest enemy that it can still reach in time.</summary>
    void Aim(SimulatedChild child)
    {
        var ship = Ship.Node.Position2D;
        var next = play.World.FindAll<YzEnemyController>().Select(enemy => enemy.Node).Where(IsInTime).MinBy(enemy => enemy.Position2D.Y);
        if (next && MathF.Abs(OffsetTo(next)) > 0.4f) child.Tap(OffsetTo(next) < 0 ? Key.Left : Key.Right, MathF.Abs(OffsetTo(next)) / 5);

        float OffsetTo(Node enemy) => enemy.Position2D.X - ship.X;

        bool IsInTime(Node enemy) =>
            (enemy.Position2D.Y - ship.Y - 1.5f) / enemy.Get<YzEnemyController>()!.type.speed > child.Reaction + MathF.Abs(OffsetTo(enemy)) / 5;
    }
}
