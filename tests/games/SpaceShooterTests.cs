using Whale.Dichoptic.SpaceShooter;
using Whale.Engine.Storage;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class SpaceShooterTests
{
    const float ShipSpeed = SpaceShooterPlayer.ShipSpeed;

    /// <summary>Vertical position just above the ship, from which an enemy hits the ship at once.</summary>
    const float AboveShipY = -3.5f;

    readonly Settings settings = new(new MemorySettings());
    readonly Play play;

    public SpaceShooterTests() => play = Play.Open(new SpaceShooterScene(), settings);

    YzGameManager Game => play.Get<YzGameManager>();
    YzPlayerController Ship => play.Get<YzPlayerController>();
    float ShipX => Ship.Node.Position2D.X;
    List<YzBulletController> Bullets => play.World.FindAll<YzBulletController>();
    List<YzEnemyController> Enemies => play.World.FindAll<YzEnemyController>();
    int Score => int.Parse(Game.currentScoreText.Text);

    [Fact]
    public void A_child_who_stops_below_enemies_scores_far_more_than_blind_flying() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "SpaceShooter", againstBlindPlayer: "Left and Right alternating every 1 s");

    [Theory]
    [InlineData(0, 1, 10)] // octopus
    [InlineData(1, 1, 15)] // comet
    [InlineData(2, 3, 30)] // rock
    [InlineData(3, 2, 25)] // alien
    [InlineData(4, 2, 35)] // ghost
    [InlineData(5, 5, 50)] // robot
    public void Each_enemy_takes_its_own_number_of_hits_and_gives_its_own_points(int type, int hits, int points)
    {
        var template = Game.enemyPrefabs[type];
        BeginWithoutEnemies();
        Assert.Equal(hits, CountHitsUntilDestroyed(template));
        Assert.Equal(points, Score);

        Ship.Activate(PowerUpType.DamageBoost);
        play.Wait(1); // until the bullets that were fired before the boost are gone
        var hitsWithDoubleDamage = (int)MathF.Ceiling(hits / 2f);
        Assert.Equal(hitsWithDoubleDamage, CountHitsUntilDestroyed(template));
        Assert.Equal(points * 2, Score);
    }

    /// <summary>Begins a game in which no enemies or power-ups appear by themselves.</summary>
    void BeginWithoutEnemies()
    {
        Game.enemySpawnInterval = 1000;
        Game.powerUpSpawnInterval = 1000;
        play.Tap("右眼").Tap("开始");
    }

    /// <summary>Puts an enemy above the ship, and counts the bullets that hit it until it is destroyed.</summary>
    int CountHitsUntilDestroyed(Template template)
    {
        var enemy = Send(template, y: 4);
        enemy.Get<StraightFlight>()!.Velocity = default;
        enemy.Get<YzEnemyController>()!.bulletPrefab = new Template("Harmless bullet", _ => { });
        var hitCount = 0;
        play.Until(() => !enemy, act: CountHitsInNextFrame);
        return hitCount;

        void CountHitsInNextFrame()
        {
            var bulletsBelow = Bullets.FindAll(bullet => bullet.Node.Position2D.Y < enemy.Position2D.Y);
            play.Frames(1);
            // A bullet below the enemy is only destroyed when it hits the enemy.
            hitCount += bulletsBelow.Count(bullet => !bullet);
        }
    }

    /// <summary>Creates an enemy or a power-up above the ship.</summary>
    Node Send(Template template, float y) => template.Instantiate(Game.Node, new(ShipX, y, 0));

    [Fact]
    public void Power_ups_add_a_second_and_a_third_bullet_to_each_shot()
    {
        BeginWithoutEnemies();
        Assert.Equal(1, BulletsPerShot());
        Catch(PowerUpType.DoubleBullet);
        Assert.Equal(2, BulletsPerShot());
        Catch(PowerUpType.TripleBullet);
        Assert.Equal(3, BulletsPerShot());
    }

    [Fact]
    public void Three_bullets_last_ten_seconds_and_a_power_up_for_two_changes_nothing()
    {
        BeginWithoutEnemies();
        Catch(PowerUpType.TripleBullet);
        play.Wait(6);
        Catch(PowerUpType.DoubleBullet);
        Assert.Equal(3, BulletsPerShot());

        play.Wait(4);
        // The three bullets have ended. If the power-up for two had counted, each shot would still have two.
        Assert.Equal(1, BulletsPerShot());
    }

    void Catch(PowerUpType type)
    {
        var powerUp = Send(Game.powerUpPrefabs[(int)type], y: -3);
        play.Until(() => !powerUp);
    }

    int BulletsPerShot()
    {
        play.Wait(1);
        // Bullets of the same shot are at about the same height.
        var shots = Bullets.GroupBy(bullet => MathF.Round(bullet.Node.Position2D.Y));
        return shots.Max(shot => shot.Count());
    }

    [Fact]
    public void One_collision_ends_the_game_and_the_result_page_opens_a_moment_later()
    {
        BeginWithoutEnemies();
        Game.AddScore(40);
        var enemy = Send(Game.enemyPrefabs[3], AboveShipY);
        play.Wait(1);
        enemy.Get<YzEnemyController>()!.TakeDamage(10); // by a bullet that was already on its way
        Assert.Equal(40, Score);
        Assert.False(Ship.Node.IsActiveInTree);
        Assert.True(enemy.IsActiveInTree); // so that the child sees what has hit the ship
        Assert.DoesNotContain("本次分数: 40", play.Texts);
        play.Wait(1);
        Assert.Contains("本次分数: 40", play.Texts);

        play.Tap("再玩一次").Wait(1);
        Assert.Empty(Enemies);
        Assert.Equal(0, Score);
    }

    [Fact]
    public void Only_a_higher_score_replaces_the_best_one()
    {
        const string bestScoreKey = "YZ_HighScore";
        play.World.Settings.Set(bestScoreKey, 12);
        BeginWithoutEnemies();
        Game.AddScore(40);
        Crash();
        Assert.Contains("最高分数: 40", play.Texts);

        play.Tap("再玩一次").Wait(1);
        Crash(); // without any points
        Assert.Contains("最高分数: 40", play.Texts);
        Assert.Equal(40, play.World.Settings.GetInt(bestScoreKey));

        void Crash()
        {
            Send(Game.enemyPrefabs[0], AboveShipY);
            play.Wait(2);
        }
    }

    [Fact]
    public void Only_the_chosen_eye_sees_the_enemies_and_everything_that_is_shot()
    {
        const string shipBulletTag = "jinbi";
        const string enemyTag = "AI";
        const string enemyBulletTag = "qiang";

        var ghost = Game.enemyPrefabs[4]; // the enemy that shoots soonest
        Game.enemyPrefabs = [ghost];
        foreach (var (eyeName, eye) in new[] { ("左眼", Eye.Left), ("右眼", Eye.Right) })
        {
            // Unlike Tap, Train can change to the other eye.
            play.Train(eyeName).Tap("开始");
            foreach (var tag in new[] { shipBulletTag, enemyTag, enemyBulletTag })
            {
                play.Until(() => play.Tagged(tag).Count > 0);
                Assert.All(play.Tagged(tag), node => Assert.Equal(eye, node.GetInChildren<Picture>()!.Eye));
            }
            Game.GameOver();
            play.Wait(1.5f).Tap("返回");
        }
    }

    [Fact]
    public void The_ship_flies_while_a_button_is_held()
    {
        BeginWithoutEnemies();
        play.Down(Ship.leftMoveButton).Wait(1);
        const float xAfterOneSecond = -ShipSpeed;
        Assert.Equal(xAfterOneSecond, ShipX, 0.2f);
        play.Up().Wait(1);
        Assert.Equal(xAfterOneSecond, ShipX, 0.2f);
    }

    [Fact]
    public void The_ship_can_shoot_only_while_the_space_bar_is_held()
    {
        Game.playerController.autoShoot = false;
        BeginWithoutEnemies();
        play.Wait(2);
        Assert.Empty(Bullets);
        play.Hold(Key.Space, isHeld: true);
        play.Wait(1);
        Assert.NotEmpty(Bullets);
    }

    [Fact]
    public void The_ship_follows_the_arrow_keys_up_to_the_edge_and_then_the_finger()
    {
        BeginWithoutEnemies();
        play.Hold(Key.Right, isHeld: true);
        play.Wait(5);
        const float rightBoundary = 5.5f;
        Assert.Equal(rightBoundary, ShipX);

        play.Hold(Key.Right, isHeld: false);
        var middleOfScreen = Screen.Size / 2;
        play.Down(middleOfScreen).Wait(2);
        Assert.Equal(0, ShipX, 0.1f);
    }

    [Fact]
    public void The_first_enemy_appears_after_two_and_a_half_seconds()
    {
        play.Tap("左眼").Tap("开始").Wait(2);
        Assert.Empty(Enemies);
        play.Wait(0.5f);
        Assert.Single(Enemies);
    }

    [Fact]
    public void The_volumes_are_saved()
    {
        play.Tap("左眼").Tap("音乐"); // switches the music off
        play.Get("Effects volume").Get<Slider>()!.Value = 0.3f;
        play.Wait(0.1f);
        Assert.Equal(0, play.World.Sound.Music.Volume);
        Assert.Equal(1, play.World.Settings.GetInt("YZ_MusicMuted")); // In this game, a stored 1 means off.
        Assert.Equal(0.3f, play.World.Sound.Effects.Volume);

        var reopenedPlay = Play.Open(new SpaceShooterScene(), settings);
        var reopenedSound = reopenedPlay.World.Sound;
        Assert.Equal(0, reopenedSound.Music.Volume);
        Assert.Equal(0.3f, reopenedSound.Effects.Volume);

        // The same button switches the music on again.
        const float usualMusicVolume = 0.7f;
        reopenedPlay.Tap("左眼").Tap("音乐").Wait(0.1f);
        Assert.Equal(usualMusicVolume, reopenedSound.Music.Volume);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("左眼").Tap("开始"), Act: new SpaceShooterPlayer(play).Aim, Score: () => Score)
    {
        IsOver = () => !Game.IsPlaying,
    };
}
