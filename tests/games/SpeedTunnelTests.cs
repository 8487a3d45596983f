using Whale.Runners.SpeedTunnel;

namespace Whale.Tests.Games;

public class SpeedTunnelTests
{
    readonly Play play = Play.Open(new SpeedTunnelScene());

    internal GameTrial GameTrial => new(play.Tap("开始"), new TunnelPilot(play).Guide, () => Game.progresiveScore) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    vx_GameManager Game => play.Get<vx_GameManager>();
    Node Whale => play.Get<vx_PlayerController>().Node;
    LevelSides Side => play.Get<vx_ChangerManager>().CurrentSide.Side;

    /// <summary>
    /// The flight lasts 200 s. In this time, every kind of obstacle appears, and the distance between obstacles shrinks to its minimum.
    /// </summary>
    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    [InlineData(6)]
    public void A_child_who_looks_for_the_gaps_keeps_flying(int seed)
    {
        var world = new World([new("Test", "Test", () => new SpeedTunnelScene())], seed: seed);
        world.Load("Test");
        var flight = new Play(world).Tap("开始");
        var pilot = new TunnelPilot(flight);
        for (var second = 0; second < 200; second++)
        {
            Assert.True(pilot.Fly(1), $"The flight ended after {second} s with {flight.Get<vx_GameManager>().progresiveScore} points.");
            Assert.DoesNotContain(Arriving(world).SelectMany(obstacle => obstacle.GetAllInChildren<vx_ItemPickUp>()), star => !star.Node.IsActive);
        }
        Assert.InRange(flight.Get<vx_GameManager>().CurrentLevel, 6, 8);
    }

    static IEnumerable<Node> Arriving(World world) =>
        world.FindAll<vx_Obstacle>().Select(obstacle => obstacle.Node).Where(obstacle => obstacle.Position.Z > 20);

    [Theory]
    [InlineData(0.33f, -1, LevelSides.Down)]
    [InlineData(0.34f, 0, LevelSides.Up)]
    [InlineData(0.66f, 0, LevelSides.Up)]
    [InlineData(0.67f, 1, LevelSides.Down)]
    public void Each_third_of_the_screen_steers_in_its_own_direction(float fraction, int direction, LevelSides side)
    {
        Start().Down(At(fraction)).Wait(0.3f);
        Assert.Equal((direction, side), (MathF.Sign(Whale.Position.X), Side));
        play.Up().Wait(0.5f);
        Assert.Equal(side == LevelSides.Up ? 4.2f : -4.2f, Whale.Position.Y, 0.01f);
    }

    /// <summary>The first obstacle leaves the middle free, so that a child who is still watching the guide hand doesn't crash.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData(0.1f)]
    [InlineData(0.5f)]
    [InlineData(0.9f)]
    public void An_inactive_child_passes_the_first_obstacle_even_after_one_tap(float? fraction)
    {
        Start();
        if (fraction is { } third) play.Tap(At(third));
        play.Until(() => play.Get<vx_ObstacleRoot>().Node.Position.Z < -2);
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void The_arrow_keys_steer_and_flip_the_whale()
    {
        Start().Hold(Key.Left, true);
        play.Wait(0.3f);
        Assert.InRange(Whale.Position.X, -4, -1);
        play.Tap(Key.Up);
        Assert.Equal(LevelSides.Up, Side);
    }

    [Fact]
    public void One_finger_can_steer_while_another_one_flips_the_whale()
    {
        Start().Touch(1, At(0.1f)).Touch(2, At(0.5f)).Lift(2).Wait(0.3f);
        Assert.Equal((LevelSides.Up, -1), (Side, play.Get<vx_PlayerController>().MoveDirection));
        play.Touch(2, At(0.5f)).Lift(1).Frames(1);
        Assert.Equal(0, play.Get<vx_PlayerController>().MoveDirection);
    }

    [Fact]
    public void Two_quick_taps_flip_the_whale_only_once()
    {
        Start().Tap(At(0.5f)).Tap(At(0.5f));
        Assert.Equal(LevelSides.Up, Side);
        play.Wait(0.2f).Tap(At(0.5f));
        Assert.Equal(LevelSides.Down, Side);
    }

    [Fact]
    public void Continuous_steering_leads_around_all_corners()
    {
        Start().Down(At(0.8f));
        foreach (var next in new[] { LevelSides.Right, LevelSides.Up, LevelSides.Left, LevelSides.Down })
        {
            var before = Side;
            for (var frame = 0; frame < 90 && Side == before; frame++) play.Frames(1);
            Assert.Equal(next, Side);
        }
    }

    [Fact]
    public void Stars_in_quick_succession_are_counted_as_a_combo()
    {
        Start();
        for (var star = 0; star < 4; star++)
        {
            Game.AddPoint();
            play.Wait(0.1f);
        }
        Assert.Contains("COMBO x3", play.Texts);
        play.Wait(0.6f);
        Assert.DoesNotContain("COMBO x3", play.Texts);
    }

    [Fact]
    public void A_collision_ends_the_run_and_one_tap_starts_the_next()
    {
        Crash();
        var points = Game.progresiveScore;
        Assert.InRange(points, 50, 200);
        Assert.Equal(points, play.World.Settings.GetInt("QM-CD-BestScore-Progresive"));
        Assert.False(play.World.Settings.Has("QM-CD-LastScore-Progresive"));
        play.Wait(2);
        Assert.Contains($"{points}", play.Texts);
        play.Wait(2);
        Assert.Contains($"最高 {points}", play.Texts);

        play.Tap("再玩一次").Wait(0.5f);
        Assert.Equal((true, 0, 2), (Game.IsPlaying, Game.progresiveScore, Game.PlayTimes));
        Assert.DoesNotContain("撞到了！", play.Texts);
        Assert.True(Whale.IsActiveInTree);
    }

    /// <summary>Obstacles that are in the tunnel when a run ends must be gone in the next one.</summary>
    [Fact]
    public void Each_run_begins_in_an_empty_tunnel()
    {
        for (var pause = 1.6f; pause < 4; pause += 0.3f)
        {
            Crash();
            play.Wait(pause).Tap("再玩一次").Wait(1.4f);
            Assert.Empty(play.World.FindAll<vx_ObstacleRoot>());
            play.Wait(2);
            Assert.True(Game.IsPlaying);
        }
    }

    [Fact]
    public void A_screenshot_of_the_result_can_be_saved()
    {
        Crash();
        play.Wait(5.5f).Screenshot();
        Assert.DoesNotContain("保存图片", play.Texts);
        play.Wait(0.6f).Screenshot();
        play.Wait(1).Tap("保存图片");
        Assert.Single(Directory.GetFiles(play.World.PictureFolder, "极速隧道_*.png"));
        Assert.Contains("已存到 Pictures", play.Texts);
    }

    [Fact]
    public void A_pause_continues_even_if_slow_motion_would_have_ended()
    {
        Start();
        play.Get<vx_SlowMotion>().DoSlow(2, 0.1f);
        play.Wait(1).Tap(Key.Escape).Wait(2);
        var now = play.World.Time.Now;
        play.Wait(1);
        Assert.Equal(now, play.World.Time.Now);
        play.Tap("继续").Wait(1);
        Assert.Equal(now + 1, play.World.Time.Now, 0.1);
    }

    [Fact]
    public void The_back_key_or_another_window_pauses_the_run()
    {
        Start().Tap(Key.Escape);
        Assert.Contains("暂停", play.Texts);
        play.Tap("继续").Wait(0.1f).World.Focus(false);
        play.World.Focus(true);
        play.Wait(0.3f).Tap(Key.Escape).Wait(0.3f).Get("开始");
        Assert.False(Game.IsPlaying);
    }

    [Fact]
    public void The_options_are_saved()
    {
        Assert.Equal(75, play.Get<Sky>().FogEnd);
        play.Tap("声音").Tap("亮晶晶");
        Assert.Equal(float.PositiveInfinity, play.Get<Sky>().FogEnd);
        var settings = play.World.Settings;
        Assert.Equal((0, 1, 0f), (settings.GetInt("QM-CD-Sound", 1), settings.GetInt("QM-DC-Quality"), play.World.Sound.Volume));
        play.Tap("声音").Tap("亮晶晶");
        Assert.Equal((1, 0, 1f), (settings.GetInt("QM-CD-Sound"), settings.GetInt("QM-DC-Quality", 1), play.World.Sound.Volume));
    }

    [Fact]
    public void The_walls_show_an_exact_grating_that_moves_with_the_games_time()
    {
        Start().Wait(0.2f).Screenshot();
        var (camera, walls) = (play.Get<Camera>(), play.Get<WallTextureController>());
        var (center, width) = (walls.renderers[0].Node.Position.Z, WallTextureController.stripeWidth / 108);
        var start = walls.renderers[0].MotionTime;
        foreach (var seconds in new[] { 0, 0.1f, 0.25f })
        {
            var screenshot = play.Wait(seconds).Screenshot();
            for (var z = -2f; z < 5; z += 0.1f)
            {
                var stripe = (center - z) / width - WallTextureController.motionSpeed * walls.renderers[0].MotionTime;
                if (MathF.Abs(stripe - MathF.Round(stripe)) < 0.15f) continue;
                var point = camera.WorldToScreen(new(-5, 0, z));
                var color = (int)MathF.Floor(stripe) % 2 == 0 ? Color.Black : Color.White;
                Assert.Equal(color, screenshot[(int)point.X, (int)(Screen.Size.Y - point.Y)]);
            }
        }
        Assert.InRange(walls.renderers[0].MotionTime - start, 0.35f, 0.45f);

        play.Tap(Key.Escape);
        start = walls.renderers[0].MotionTime;
        play.Wait(1);
        Assert.Equal(start, walls.renderers[0].MotionTime);
    }

    static Vector2 At(float fraction) => Screen.Size * new Vector2(fraction, 0.5f);

    Play Start() => play.Tap("开始").Wait(1.6f);

    /// <summary>Lets the whale fly without steering until it hits an obstacle.</summary>
    void Crash()
    {
        if (!Game.IsPlaying) play.Tap("开始");
        play.Until(() => !Game.IsPlaying);
    }
}
