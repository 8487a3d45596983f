using Whale.Jumps.SlashDots;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class SlashDotsTests
{
    const float LapSpeed = 72, Reach = 0.3f, JumpSeconds = 0.15f;

    readonly Play play = Play.Open(new SlashDotsScene());
    float angle, speed;

    internal GameTrial GameTrial => new(play.Tap("开始"), SlashAhead, () => play.World.Settings.GetInt("LEVEL", 1)) { Seconds = 300 };

    GameManager Game => play.Get<GameManager>();
    List<DotManager> Dots => play.World.FindAll<DotManager>();

    int LastLevel
    {
        get => play.World.Settings.GetInt("LEVEL_PLAYED", 1);
        set => play.World.Settings.Set("LEVEL_PLAYED", value);
    }

    [Fact]
    public void A_child_who_looks_wins_levels_much_faster_than_blind_taps()
    {
        var (looking, blind) = (0f, 0f);
        foreach (var level in new[] { 1, 2, 3, 6, 12, 14, 20, 39, 44, 120 })
        {
            looking += SecondsToWin(level, isLooking: true);
            blind += SecondsToWin(level, isLooking: false);
        }
        Assert.True(looking < 400 && looking < blind / 2, $"A child who looks needed {looking} s for all levels, and one who taps blindly {blind}.");
    }

    [Fact]
    public void Leaving_during_slow_motion_restores_the_normal_speed()
    {
        play.Tap("开始").Until(() => play.World.Time.Scale < 1);
        Game.LeaveRound();
        play.Wait(1).Tap("开始").Wait(1);
        Assert.Equal(1, play.World.Time.Scale);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(5, true)]
    public void An_inactive_child_sees_the_demo_again_if_no_guide_hand_helps(int level, bool isShown)
    {
        LastLevel = level;
        play.Tap("开始").Wait(10);
        Assert.Equal(isShown, play.World.Find<Demo>() is { });
    }

    [Theory]
    [InlineData("Space hammered")]
    [InlineData("Space held 2.5 s, free 0.3 s")]
    public void Blind_slashes_hit_few_fruits(string player) => Assert.True(BlindPlayerList.IsBeaten(player, "SlashDots"));

    [Fact]
    public void Every_level_has_large_fruits_and_no_thorn_close_to_one()
    {
        for (var number = 1; number <= Level.maxLevel; number++)
        {
            var dots = new Level(number).Dots(new Dice(number), failures: 0);
            var fruits = dots.FindAll(dot => !dot.isBlack);
            Assert.True(fruits.Count >= (number < 12 ? 1 : 4), $"Level {number} has {fruits.Count} fruits.");
            Assert.True(number == 1 || dots.Count > fruits.Count, $"Level {number} has no thorn.");
            foreach (var dot in dots)
            {
                Assert.True(dot.Size >= 1.75f, $"Level {number} has a dot whose size is only {dot.Size}.");
                Assert.DoesNotContain(dots, other => other.Position != dot.Position && Vector2.Distance(other.Position, dot.Position) < (other.isBlack == dot.isBlack ? 1.7f : 3));
            }
        }
    }

    [Fact]
    public void A_thorn_ends_the_try_and_repeated_failures_reduce_the_thorns()
    {
        LastLevel = 5000;
        play.Tap("开始");
        Assert.Contains("Level 1200 / 1200", play.Texts);
        play.Tap(Key.Escape);
        LastLevel = 12;
        play.Tap("开始");
        for (var failures = 0; failures < 3; failures++)
        {
            Assert.Equal(failures < 2 ? 4 : 3, Dots.Count(dot => dot.isBlack));
            play.Wait(2.5f);
            Game.GameOverLogic(Dots.First(dot => dot.isBlack));
            play.Tap(Key.Space).Wait(3);
        }
        Assert.True(Game.IsPlaying);
        play.Tap(Key.Escape).Wait(5);
        Assert.Equal((false, 0), (Game.IsPlaying, Dots.Count));
    }

    [Fact]
    public void Even_the_shortest_touch_sends_the_kitten_out_to_the_ring() =>
        play.Tap("开始").Wait(1).Tap(Key.Space).Until(() => Game.player.LocalPosition2D.Y > Level.Radius - 0.01f);

    [Fact]
    public void A_tap_on_the_way_back_doesnt_send_the_kitten_out_again()
    {
        play.Tap("开始").Wait(1);
        var heightOnMelon = Game.player.LocalPosition2D.Y;
        play.Tap(Key.Space).Wait(JumpSeconds * 1.4f);
        play.Tap(Key.Space).Wait(JumpSeconds);
        Assert.Equal(heightOnMelon, Game.player.LocalPosition2D.Y, 0.01f);
    }

    [Fact]
    public void A_slashed_fruit_falls_from_its_position_while_the_ring_keeps_turning()
    {
        play.Tap("开始").Wait(2.5f);
        var position = Dots[0].Node.Position2D;
        Game.GameOverLogic(Dots[0]);
        Game.obstaclesParent.StopTweens();
        Game.obstaclesParent.LocalAngle += 90;
        play.Wait(0.2f);
        Assert.All(play.World.SceneRoot.Children.Where(node => node.Name == "Half"), half => Assert.InRange(Vector2.Distance(half.Position2D, position), 0, 1));
    }

    float SecondsToWin(int level, bool isLooking)
    {
        LastLevel = level;
        play.World.Settings.Set("LEVEL", level);
        play.Tap("开始");
        var child = new SimulatedChild(play);
        var seconds = child.Play(120, isLooking ? () => SlashAhead(child) : child.TapBlindly, until: () => LastLevel > level);
        play.Tap(Key.Escape);
        return seconds;
    }

    void SlashAhead(SimulatedChild child)
    {
        var now = Angles.Difference(angle, Game.obstaclesParent.LocalAngle) * 10;
        if (Game.IsPlaying && SecondsToHold(child, now, (now - speed) * 10) is > 0 and var hold) child.Tap(Key.Space, hold);
        (angle, speed) = (Game.obstaclesParent.LocalAngle, now);
    }

    /// <summary>Returns how long to hold the key so that the kitten reaches a fruit.</summary>
    float SecondsToHold(SimulatedChild child, float ringSpeed, float ringGrowth)
    {
        var direction = Game.player.LocalScale.X < 0 ? 1 : -1;
        var angle = Game.rotatePlayer.LocalAngle;
        var lapLeft = direction > 0 ? 360 - angle : angle;
        return Array.Find([0.1f, 0.25f, 0.4f, 0.6f, 0.9f, 1.3f], hold =>
            Dots.Exists(dot => !dot.isBlack && Meets(dot, hold, -0.35f)) && !Dots.Exists(dot => dot.isBlack && Meets(dot, hold, 0.5f)));

        bool Meets(DotManager dot, float hold, float margin)
        {
            for (var t = 0f; t < hold + JumpSeconds; t += 0.02f)
                if (Vector2.Distance(dot.Node.Position2D, Kitten(t, hold)) < dot.Node.Get<CircleCollider>()!.Radius + Reach + margin) return true;
            return false;
        }

        // Returns the kitten's position relative to the centre of the ring. The kitten reverses its direction at the top of the ring.
        Vector2 Kitten(float t, float hold)
        {
            var fraction = t < hold ? Ease.Out(MathF.Min(1, t / JumpSeconds)) : MathF.Min(1, hold / JumpSeconds) * (1 - Ease.Out((t - hold) / JumpSeconds));
            t += child.Reaction;
            var lap = LapSpeed * t < lapLeft ? LapSpeed * t : 2 * lapLeft - LapSpeed * t;
            return Angles.Direction(90 + angle + direction * lap - (ringSpeed + ringGrowth * t / 2) * t) * float.Lerp(4.19f, Level.Radius, fraction);
        }
    }
}
