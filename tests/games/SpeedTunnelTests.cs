using Whale.Runners.SpeedTunnel;

namespace Whale.Tests.Games;

public class SpeedTunnelTests
{
    readonly Play play = Play.Open(new SpeedTunnelScene());

    vx_GameManager Game => play.Get<vx_GameManager>();
    vx_PlayerController Player => play.Get<vx_PlayerController>();
    Node WhaleNode => Player.Node;
    LevelSides Side => play.Get<vx_ChangerManager>().CurrentSide.Side;

    /// <summary>
    /// The flight lasts 200 s. In this time, every kind of obstacle appears, and the distance between obstacles shrinks to its minimum.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(9)]
    public void A_child_who_looks_for_the_gaps_keeps_flying(int seed)
    {
        const int flightSeconds = 200;
        var flight = Play.WithSeed(seed, () => Play.Open(new SpeedTunnelScene())).Tap("开始");
        var game = flight.Get<vx_GameManager>();
        var pilot = new TunnelPilot(flight);
        for (var second = 0; second < flightSeconds; second++)
        {
            var isFlying = pilot.Fly(1);
            Assert.True(isFlying, $"The flight ended after {second} s with {game.progresiveScore} points.");
            AssertNewObstaclesHaveStars(flight.World);
        }
        Assert.InRange(game.CurrentLevel, 6, 8);
    }

    /// <summary>Checks that an obstacle has all its stars again when the game reuses it, even those that the whale has collected.</summary>
    static void AssertNewObstaclesHaveStars(World world)
    {
        const float newObstacleZ = 20; // Further away than this, the whale hasn't reached an obstacle yet.
        var newObstacles = world.FindAll<vx_Obstacle>().FindAll(obstacle => obstacle.Node.Position.Z > newObstacleZ);
        var stars = newObstacles.SelectMany(obstacle => obstacle.Node.GetAllInChildren<vx_ItemPickUp>());
        Assert.All(stars, star => Assert.True(star.Node.IsActive));
    }

    /// <summary>The left and the right third move the whale along the floor. The middle third flips it to the ceiling.</summary>
    /// <param name="fraction">Horizontal position of the finger, as a fraction of the screen's width.</param>
    [Theory]
    [InlineData(0.33f, -1, LevelSides.Down)]
    [InlineData(0.34f, 0, LevelSides.Up)]
    [InlineData(0.66f, 0, LevelSides.Up)]
    [InlineData(0.67f, 1, LevelSides.Down)]
    public void Each_third_of_the_screen_steers_in_its_own_direction(float fraction, int direction, LevelSides side)
    {
        StartFlight();
        play.Down(PointAt(fraction)).Wait(0.3f);
        Assert.Equal(direction, MathF.Sign(WhaleNode.Position.X));
        Assert.Equal(side, Side);

        play.Up().Wait(0.5f);
        const float whaleOffset = 4.2f; // distance from the middle of the tunnel
        var expectedY = side == LevelSides.Up ? whaleOffset : -whaleOffset;
        Assert.Equal(expectedY, WhaleNode.Position.Y, 0.01f);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(240)]
    public void The_whale_swims_equally_fast_on_any_display(int refreshRate)
    {
        play.UpdateRate = refreshRate;
        StartFlight();
        play.Down(PointAt(1)).Wait(0.15f);
        Assert.InRange(WhaleNode.Position.X, 0.85f, 1.05f);
    }

    /// <summary>Starts a run and waits until the child can steer.</summary>
    void StartFlight() => play.Tap("开始").Wait(1.6f);

    /// <param name="fraction">Horizontal position, as a fraction of the screen's width.</param>
    static Vector2 PointAt(float fraction) => Screen.Size * new Vector2(fraction, 0.5f);

    /// <summary>The first obstacle leaves the middle free, so that a child who is still watching the guide hand doesn't crash.</summary>
    /// <param name="tapFraction">Horizontal position of the tap, as a fraction of the screen's width, or null for no tap.</param>
    [Theory]
    [InlineData(null)]
    [InlineData(0.1f)]
    [InlineData(0.5f)]
    [InlineData(0.9f)]
    public void An_inactive_child_passes_the_first_obstacle_even_after_one_tap(float? tapFraction)
    {
        StartFlight();
        if (tapFraction is { } fraction) play.Tap(PointAt(fraction));
        play.Until(() => play.Get<vx_ObstacleRoot>().Node.Position.Z < -2);
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void A_child_who_holds_for_too_long_or_taps_again_stays_at_the_gap_that_the_guide_hand_shows()
    {
        const float leftGapX = -1.9f;
        StartFlight();
        play.Until(() => play.World.Find<GuideHand>() != null);
        play.Hold(Key.Left, isHeld: true);
        play.Wait(2);
        Assert.Equal(leftGapX, WhaleNode.Position.X, tolerance: 0.01f);

        play.Hold(Key.Left, isHeld: false);
        play.Frames(1).Tap(Key.Left);
        Assert.Equal(leftGapX, WhaleNode.Position.X, tolerance: 0.01f);
    }

    [Fact]
    public void A_child_who_still_steers_at_the_end_of_slow_motion_stays_at_the_gap()
    {
        const float leftGapX = -1.9f;
        StartFlight();
        Game.Level = 2; // without the guide hand, which would have the same effect
        var firstObstacle = play.Get<vx_ObstacleRoot>();
        play.Until(() => firstObstacle.Node.Position.Z < -2);
        play.Get<vx_SlowMotion>().DoSlow(duration: 2, timeScale: 0.1f);
        play.Wait(1).Hold(Key.Left, isHeld: true);
        play.Wait(2);
        Assert.Equal(leftGapX, WhaleNode.Position.X, tolerance: 0.01f);
    }

    /// <summary>The child may have seen a gap on the next wall, to which the hand doesn't lead.</summary>
    [Fact]
    public void A_child_can_steer_away_from_the_guide_hand()
    {
        StartFlight();
        play.Until(() => play.World.Find<GuideHand>() != null);
        // The hand leads only to gaps with a star. Without those on the left, it points to the right.
        var leftStars = play.World.FindAll<vx_ItemPickUp>().FindAll(star => star.Node.Position.X < 0);
        foreach (var star in leftStars) star.Node.Hide();
        play.Frames(1).Hold(Key.Left, isHeld: true);
        play.Wait(0.8f);
        Assert.Equal(LevelSides.Left, Side);
    }

    [Fact]
    public void The_arrow_keys_steer_and_flip_the_whale()
    {
        StartFlight();
        play.Hold(Key.Left, isHeld: true);
        play.Wait(0.3f);
        Assert.InRange(WhaleNode.Position.X, -4, -1);

        play.Tap(Key.Up);
        Assert.Equal(LevelSides.Up, Side);
    }

    [Fact]
    public void One_finger_can_steer_while_another_one_flips_the_whale()
    {
        var left = PointAt(0.1f);
        var middle = PointAt(0.5f);
        StartFlight();
        play.Touch(1, left);
        play.Touch(2, middle).Lift(2).Wait(0.3f);
        Assert.Equal(LevelSides.Up, Side);
        Assert.Equal(-1, Player.MoveDirection);

        // The whale goes straight on without the first finger, although the second one is still on the screen.
        play.Touch(2, middle).Lift(1).Frames(1);
        Assert.Equal(0, Player.MoveDirection);
    }

    [Fact]
    public void Two_quick_taps_flip_the_whale_only_once()
    {
        var middle = PointAt(0.5f);
        StartFlight();
        play.Tap(middle).Tap(middle);
        Assert.Equal(LevelSides.Up, Side);

        play.Wait(0.2f).Tap(middle);
        Assert.Equal(LevelSides.Down, Side);
    }

    [Fact]
    public void Continuous_steering_leads_around_all_corners()
    {
        StartFlight();
        play.Get<vx_ObstaclesManager>().Node.Hide(); // The whale would soon hit an obstacle.
        play.Down(PointAt(0.8f));
        foreach (var nextSide in new[] { LevelSides.Right, LevelSides.Up, LevelSides.Left, LevelSides.Down })
        {
            var previousSide = Side;
            play.Until(() => Side != previousSide);
            Assert.Equal(nextSide, Side);
        }
    }

    [Fact]
    public void Stars_in_quick_succession_are_counted_as_a_combo()
    {
        StartFlight();
        for (var star = 0; star < 4; star++)
        {
            Game.AddPoint();
            play.Wait(0.1f);
        }
        // The first star doesn't count, because it only starts the combo.
        Assert.Contains("COMBO x3", play.Texts);
        play.Wait(0.6f);
        Assert.DoesNotContain("COMBO x3", play.Texts);
    }

    [Fact]
    public void A_collision_ends_the_run_and_the_result_page_shows_the_score()
    {
        Crash();
        var points = Game.progresiveScore;
        Assert.InRange(points, 50, 200);
        Assert.Equal(points, play.World.Settings.GetInt("QM-CD-BestScore-Progresive"));
        // The last score is that of the run before, but this was the first run.
        Assert.False(play.World.Settings.Has("QM-CD-LastScore-Progresive"));

        // The result page shows the score first, and the best score a moment later.
        play.Wait(2);
        Assert.Contains($"{points}", play.Texts);
        play.Wait(2);
        Assert.Contains($"最高分 {points}", play.Texts);
    }

    [Fact]
    public void One_tap_on_the_result_page_starts_the_next_run()
    {
        Crash();
        play.Wait(4).Tap("再玩一次").Wait(0.5f);
        Assert.True(Game.IsPlaying);
        Assert.Equal(0, Game.progresiveScore);
        Assert.Equal(2, Game.PlayTimes);
        Assert.DoesNotContain("撞到了！", play.Texts);
        Assert.True(WhaleNode.IsActiveInTree);
    }

    /// <summary>Lets the whale fly without steering until it hits an obstacle.</summary>
    void Crash()
    {
        if (!Game.IsPlaying) play.Tap("开始");
        play.Until(() => !Game.IsPlaying);
    }

    /// <summary>Obstacles that are in the tunnel when a run ends must be gone in the next one.</summary>
    [Fact]
    public void Each_run_begins_in_an_empty_tunnel()
    {
        foreach (var secondsOnResultPage in new[] { 1.6f, 1.9f, 2.2f, 2.5f, 2.8f, 3.1f, 3.4f, 3.7f })
        {
            Crash();
            play.Wait(secondsOnResultPage).Tap("再玩一次");
            play.Wait(1.4f); // The first obstacle of a run appears after 1.5 s.
            Assert.Empty(play.World.FindAll<vx_ObstacleRoot>());
            play.Wait(2);
            Assert.True(Game.IsPlaying);
        }
    }

    [Fact]
    public void A_screenshot_of_the_result_can_be_saved()
    {
        Crash();
        // The game takes its screenshot when a frame is drawn. In tests this happens only if the test takes a screenshot too.
        play.Screenshot();
        // The button appears 6 s after the crash.
        play.Wait(5.5f);
        Assert.DoesNotContain("保存图片", play.Texts);
        play.Wait(1.6f).Tap("保存图片");
        Assert.Single(Directory.GetFiles(play.World.PictureFolder, "极速隧道_*.png"));
        Assert.Contains("已存到“图片”", play.Texts);
    }

    [Fact]
    public void A_pause_continues_even_if_slow_motion_would_have_ended()
    {
        StartFlight();
        play.Get<vx_SlowMotion>().DoSlow(duration: 2, timeScale: 0.1f);
        play.Wait(1).Tap(Key.Escape).Wait(2);
        var pausedAt = play.World.Time.Now;
        play.Wait(1);
        Assert.Equal(pausedAt, play.World.Time.Now);

        play.Tap("继续").Wait(1);
        Assert.Equal(pausedAt + 1, play.World.Time.Now, 0.1);
    }

    [Fact]
    public void The_back_key_pauses_and_resumes_the_run_and_another_window_pauses_it()
    {
        StartFlight();
        play.Tap(Key.Escape);
        Assert.Contains("暂停", play.Texts);

        play.Tap("继续").Wait(0.1f);
        play.World.ReportFocus(false);
        play.World.ReportFocus(true);
        Assert.True(play.World.Time.IsPaused);

        play.Wait(0.3f).Tap(Key.Escape).Wait(0.3f);
        Assert.False(play.World.Time.IsPaused);
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void The_sound_button_switches_all_sounds_and_is_saved()
    {
        const string soundKey = "QM-CD-Sound";
        play.Tap("声音");
        Assert.Equal(0, play.World.Sound.Volume);
        Assert.Equal(0, SavedOption(soundKey));

        play.Tap("声音");
        Assert.Equal(1, play.World.Sound.Volume);
        Assert.Equal(1, SavedOption(soundKey));
    }

    [Fact]
    public void The_quality_button_switches_the_fog_and_is_saved()
    {
        const string qualityKey = "QM-DC-Quality"; // This key really begins with DC, unlike the others.
        var sky = play.Get<Sky>();
        Assert.Equal(float.PositiveInfinity, sky.FogEnd);

        play.Tap("亮晶晶");
        Assert.Equal(75, sky.FogEnd);
        Assert.Equal(0, SavedOption(qualityKey));

        play.Tap("亮晶晶");
        Assert.Equal(1, SavedOption(qualityKey));
    }

    /// <summary>Returns the saved value of an option, or -1 if the option wasn't saved.</summary>
    int SavedOption(string key) => play.World.Settings.GetInt(key, fallback: -1);

    [Fact]
    public void The_walls_show_an_exact_grating_that_moves_with_the_games_time()
    {
        StartFlight();
        play.Wait(0.2f);
        var wall = play.Get<WallTextureController>().renderers[0];
        var startTime = wall.MotionTime;
        foreach (var seconds in new[] { 0, 0.1f, 0.25f })
        {
            var screenshot = play.Wait(seconds).Screenshot();
            for (var z = -2f; z < 5; z += 0.1f) CheckStripeAt(z, wall, screenshot);
        }
        Assert.InRange(wall.MotionTime - startTime, 0.35f, 0.45f);

        play.Tap(Key.Escape);
        var pausedAt = wall.MotionTime;
        play.Wait(1);
        Assert.Equal(pausedAt, wall.MotionTime);
    }

    /// <summary>Checks that the left wall is black or white at a position along the tunnel, as the grating requires.</summary>
    void CheckStripeAt(float z, Grating wall, Screenshot screenshot)
    {
        // The width of the stripes is given in screen points. The screen is as high as 10 units.
        const float pointsPerUnit = Screen.Height / 10;
        var settings = play.Get<WallTextureController>();
        var stripeWidth = settings.stripeWidth / pointsPerUnit;
        var stripesFromMiddle = (wall.Node.Position.Z - z) / stripeWidth;
        var stripesMoved = settings.motionSpeed * wall.MotionTime;
        var stripe = stripesFromMiddle - stripesMoved;
        var isNearEdge = MathF.Abs(stripe - MathF.Round(stripe)) < 0.15f;
        if (isNearEdge) return; // The pixel may belong to either stripe.

        var isEven = (int)MathF.Floor(stripe) % 2 == 0;
        var expectedColor = isEven ? Color.Black : Color.White;
        const float leftWallX = -5;
        var point = play.Get<Camera>().WorldToScreen(new(leftWallX, 0, z));
        var rowFromTop = Screen.Size.Y - point.Y;
        Assert.Equal(expectedColor, screenshot[(int)point.X, (int)rowFromTop]);
    }

    [Fact]
    public void The_stripes_can_alternate_between_pairs_of_colours()
    {
        StartFlight();
        play.Get<vx_ObstaclesManager>().Node.Hide(); // The whale would soon hit an obstacle.
        var walls = play.Get<WallTextureController>();
        walls.colorGroups = [(Theme.Red, Color.White), (Theme.Blue, Color.White)];
        play.Wait(1);
        var color = walls.renderers[0].First;
        play.Wait(walls.colorGroupInterval);
        var nextColor = walls.renderers[0].First;
        Assert.Equal(color == Theme.Red ? Theme.Blue : Theme.Red, nextColor);
    }

    [Fact]
    public void The_walls_can_show_pictures_in_turn()
    {
        // The game has no pictures for its walls, so this test adds a controller that has some.
        var stripes = play.Get<WallTextureController>();
        var walls = stripes.Node.Add(new WallTextureController
        {
            game = Game,
            wallTracker = stripes.wallTracker,
            renderers = stripes.renderers,
            textures = [Art.Emoji("tropical-fish"), Art.Emoji("octopus")],
        });
        StartFlight();
        Assert.DoesNotContain(walls.renderers, wall => wall.IsEnabled);
        var material = play.Get("Pictures").Get<Model>()!.Material;
        var picture = material.Art;
        play.Wait(walls.switchInterval);
        Assert.NotEqual(picture, material.Art);
        Assert.Contains(material.Art, walls.textures);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: new TunnelPilot(play).Guide, Score: () => Game.progresiveScore)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };
}
