using Whale.Dichoptic.SpaceShooter;
using Whale.Engine.Storage;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class SpaceShooterTests
{
    /// <summary>Units per second.</summary>
    const float ShipSpeed = 5;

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
    public void A_child_who_stops_below_enemies_scores_three_times_as_much_as_blind_flying() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "SpaceShooter", againstBlindPlayer: "Left and Right alternating every 1 s");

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
        // Bullets that were fired before the boost fly past.
        play.Wait(1);
        var hitsWithDoubleDamage = (hits + 1) / 2;
        Assert.Equal(hitsWithDoubleDamage, CountHits());
        Assert.Equal(points * 2, Score);

        // Puts an enemy above the ship, and counts the bullets that hit it until it is destroyed.
        int CountHits()
        {
            var enemy = Send(Game.enemyPrefabs[type], y: 4);
            enemy.Get<StraightFlight>()!.Velocity = default;
            enemy.Get<YzEnemyController>()!.bulletPrefab = new Template("Nothing", _ => { });
            var hitCount = 0;
            play.Until(() => !enemy, act: () =>
            {
                var bulletsBelow = Bullets.FindAll(bullet => bullet.Node.Position2D.Y < enemy.Position2D.Y);
                play.Frames(1);
                // A bullet below the enemy is only destroyed when it hits the enemy.
                hitCount += bulletsBelow.Count(bullet => !bullet);
            });
            return hitCount;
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

        // The triple bullets are over by now. The double ones would still last for some seconds if they hadn't been ignored.
        play.Wait(4);
        Assert.Equal(1, BulletsAtOnce());

        void Catch(PowerUpType type)
        {
            var powerUp = Send(Game.powerUpPrefabs[(int)type], y: -3);
            play.Until(() => !powerUp);
        }

        // Bullets that were fired at once are at about the same height.
        int BulletsAtOnce()
        {
            play.Wait(1);
            var volleys = Bullets.GroupBy(bullet => MathF.Round(bullet.Node.Position2D.Y));
            return volleys.Max(volley => volley.Count());
        }
    }

    [Fact]
    public void One_collision_ends_the_game_and_the_best_score_is_saved()
    {
        play.World.Settings.Set("YZ_HighScore", 12);
        BeginWithoutEnemies();
        Game.AddScore(40);
        play.Wait(5);

        // The enemy stays visible for a moment before the result page opens.
        var enemy = Send(Game.enemyPrefabs[3], AboveShipY);
        play.Wait(1);
        Assert.True(enemy.IsActiveInTree);
        Assert.False(Ship.Node.IsActiveInTree);
        Assert.DoesNotContain("本次分数: 40", play.Texts);
        play.Wait(1);
        Assert.Contains("本次分数: 40", play.Texts);
        Assert.Contains("最高分数: 40", play.Texts);

        play.Tap("再玩一次").Wait(1);
        Assert.Empty(Enemies);
        Assert.Equal(0, Score);

        Send(Game.enemyPrefabs[0], AboveShipY);
        play.Wait(2);
        Assert.Contains("最高分数: 40", play.Texts);
        Assert.Equal(40, play.World.Settings.GetInt("YZ_HighScore"));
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
            // Unlike Tap, Train also confirms the change to the other eye.
            play.Train(eyeName).Tap("开始");
            foreach (var tag in new[] { shipBulletTag, enemyTag, enemyBulletTag })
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
        const float xAfterOneSecond = -ShipSpeed;
        Assert.Equal(xAfterOneSecond, ShipX, 0.2f);
        play.Up().Wait(1);
        Assert.Equal(xAfterOneSecond, ShipX, 0.2f);

        var middleOfScreen = Screen.Size / 2;
        play.Down(middleOfScreen).Wait(2);
        Assert.Equal(0, ShipX, 0.1f);

        play.Up().World.Input.Press(Key.Right);
        play.Wait(5);
        const float rightBoundary = 5.5f;
        Assert.Equal(rightBoundary, ShipX);
    }

    [Fact]
    public void The_first_enemy_appears_after_two_seconds()
    {
        play.Tap("左眼").Tap("开始").Wait(1);
        Assert.Empty(Enemies);
        play.Wait(1);
        Assert.Single(Enemies);
    }

    [Fact]
    public void The_volumes_are_saved()
    {
        play.Tap("左眼").Tap("音乐"); // switches the music off
        play.Get<YzAudioManager>().sfxSlider.Value = 0.3f;
        play.Wait(0.1f);
        Assert.Equal(0, play.World.Sound.Music.Volume);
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

    /// <summary>Begins a game in which no enemies or power-ups appear by themselves.</summary>
    void BeginWithoutEnemies()
    {
        Game.enemySpawnInterval = 1000;
        Game.powerUpSpawnInterval = 1000;
        play.Tap("右眼").Tap("开始");
    }

    /// <summary>Creates an enemy or a power-up above the ship.</summary>
    Node Send(Template template, float y) => template.Instantiate(Game.Node, new(ShipX, y, 0));

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("左眼").Tap("开始"), Act: Aim, Score: () => Score) { IsOver = () => !Game.IsPlaying };

    /// <summary>Moves the ship below the lowest enemy that it can still reach in time.</summary>
    void Aim(SimulatedChild child)
    {
        var target = Enemies.Where(IsReachable).MinBy(enemy => enemy.Node.Position2D.Y);
        if (!target) return;
        var offset = OffsetTo(target);
        var isBelowTarget = MathF.Abs(offset) <= 0.4f;
        if (!isBelowTarget) child.Tap(offset < 0 ? Key.Left : Key.Right, SecondsTo(target));

        float OffsetTo(YzEnemyController enemy) => enemy.Node.Position2D.X - ShipX;

        float SecondsTo(YzEnemyController enemy) => MathF.Abs(OffsetTo(enemy)) / ShipSpeed;

        // Whether the ship can be below the enemy before the enemy has come too close.
        bool IsReachable(YzEnemyController enemy)
        {
            const float safetyDistance = 1.5f;
            var distanceLeft = enemy.Node.Position2D.Y - Ship.Node.Position2D.Y - safetyDistance;
            return distanceLeft / enemy.type.speed > child.Reaction + SecondsTo(enemy);
        }
    }
}
