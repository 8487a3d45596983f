using Whale.Vision.RedBlue;
using Whale.Vision.RingAndFish;

namespace Whale.Tests.Vision;

public class RingAndFishTests
{
    jhtyFish? wanted;

    internal GameTrial GameTrial
    {
        get
        {
            var play = Begin();
            return new(play, child => Catch(play, child, child.Reaction / 2), () => play.Get<jhtyGameManager>().Score);
        }
    }

    [Fact]
    public void The_halves_of_the_ring_separate_half_as_far_in_the_game_as_in_the_test()
    {
        var play = Open();
        var test = play.Get<RangeTest>();
        Assert.Contains("当前检测集合范围", play.Texts);
        play.Tap(test.StartButton).Wait(RangeTest.Together + 2).Tap(test.PauseButton).Wait(5).Tap(test.PauseButton).Wait(1).Tap(test.ConfirmButton);
        Assert.Contains("当前检测散开范围", play.Texts);
        play.Tap(test.StartButton).Wait(RangeTest.Together + 1).Tap(test.ConfirmButton).Wait(RangeTest.Farewell);

        var halves = play.Get<jhtyGameManager>().ring.halves;
        var positions = new List<float>();
        for (var i = 0; i < 60; i++)
        {
            play.Wait(0.1f);
            // The left eye sees only the blue half. When this half is on the right, the eyes converge.
            positions.Add(halves.Blue.Node.LocalPosition.X);
            Assert.Equal(-positions[^1], halves.Red.Node.LocalPosition.X);
        }
        Assert.Equal((Eye.Left, Eye.Right), (halves.Blue.Eye, halves.Red.Eye));
        Assert.Equal(60, positions.Max(), 3f);
        Assert.Equal(-20, positions.Min(), 3f);
    }

    [Fact]
    public void A_child_who_goes_back_or_catches_nothing_can_be_measured_again()
    {
        var play = Begin().Wait(15);
        Assert.DoesNotContain("重新检测", play.Texts);
        play.Wait(6).Tap("重新检测").Wait(0.6f).Tap("重新检测");
        Assert.Contains("当前检测集合范围", play.Texts);
        play = Begin().Wait(3).Tap(Key.Escape);
        Assert.Contains("当前检测集合范围", play.Texts);
        play.Wait(30);
        Assert.Empty(play.World.FindAll<jhtyFish>());
    }

    [Fact]
    public void The_guide_hand_catches_fish_without_points_until_the_child_has_caught_one()
    {
        var play = Begin();
        var game = play.Get<jhtyGameManager>();
        var first = play.World.FindAll<jhtyFish>();
        play.Until(() => !first.TrueForAll(fish => fish));
        Assert.True(play.Wait(40).World.FindAll<jhtyFish>().Count >= 4, "The guide hand has caught too many fish.");
        play.Tap(game.ring).Wait(1);
        Assert.Equal((0, true), (game.Score, HasHand()));

        var child = new SimulatedChild(play);
        child.Play(60, () => Catch(play, child, SimulatedChild.Delay / 2), until: () => game.Score > 0);
        play.Wait(3);
        Assert.False(HasHand());

        bool HasHand() => game.gamePanel.Children.Any(node => node.Name == "Hand");
    }

    [Fact]
    public void A_child_who_holds_the_ring_like_the_guide_hand_catches_the_fish()
    {
        var play = Begin();
        var game = play.Get<jhtyGameManager>();
        play.Until(() => game.ring.IsShowing).Wait(0.9f);
        play.Down(Hand(game.ring.Node));
        for (var frame = 0; frame < 60; frame++) play.MoveTo(Hand(game.fishSpawner.Nearest(game.ring.Node.LocalPosition2D)!));
        Assert.NotEqual(0, game.Score);

        // Returns where the guide hand would hold the ring if the ring surrounded this node.
        Vector2 Hand(Node node) => play.World.Pointer.ScreenPositionOf(node) + jhtyCircleController.Grip;
    }

    [Fact]
    public void The_score_is_shown_after_five_minutes()
    {
        var play = Begin();
        var child = new SimulatedChild(play);
        child.Play(305, () => Catch(play, child, SimulatedChild.Delay / 2));
        Assert.Contains($"最终分数: {play.Get<jhtyGameManager>().Score}", play.Texts);
        Assert.Empty(play.World.FindAll<jhtyFish>());
        play.Tap("再玩一次");
        Assert.Equal(0, play.Get<jhtyGameManager>().Score);
        play.Wait(299).Until(() => !play.Get<jhtyGameManager>().IsPlaying);
        Assert.False(play.World.FindNode("Confetti"), "Confetti falls although no fish was caught.");
    }

    [Fact]
    public void A_hasty_child_repeats_the_eye_tests_before_the_next_round()
    {
        var play = Open();
        var test = play.Get<RangeTest>();
        for (var round = 0; round < 2; round++)
        {
            play.Tap(test.StartButton);
            // The first two answers come too early and only restart the test.
            for (var answer = 0; answer < 3; answer++) play.Wait(0.5f).Tap(test.ConfirmButton);
        }
        var game = play.Wait(RangeTest.Farewell).Get<jhtyGameManager>();
        Assert.True(game.IsPlaying);

        play.Until(() => !game.IsPlaying).Wait(2).Tap("再玩一次");
        Assert.Contains("当前检测集合范围", play.Texts);
    }

    [Fact]
    public void Only_a_child_who_looks_catches_many_fish()
    {
        var scores = new Dictionary<string, float>
        {
            ["good"] = Score(SimulatedChild.GoodDelay, (play, player) => Catch(play, player, SimulatedChild.GoodDelay / 2)),
            ["child"] = Score(SimulatedChild.Delay, (play, player) => Catch(play, player, SimulatedChild.Delay / 2)),
            ["blind"] = Score(0, (_, player) => player.TapBlindly()),
            ["waving"] = Score(0, (play, player) => player.Hold(Screen.Size / 2 + Wave(play.World.Time.Now))),
            ["slowly"] = Score(0, (play, player) => player.Hold(Screen.Size / 2 + Wave(play.World.Time.Now / 8))),
        };
        Assert.True(
            scores["good"] > scores["child"] && scores["child"] >= 3 * MathF.Max(scores["slowly"], MathF.Max(scores["blind"], scores["waving"])),
            $"A child who looks should score three times as much as the players who don't: {string.Join(", ", scores)}");

        static Vector2 Wave(double time) => new(900 * MathF.Sin((float)time * 2.3f), 300 * MathF.Sin((float)time * 5.1f));
    }

    /// <summary>Opens the exercise on a display whose pixels are 0.2 mm wide.</summary>
    static Play Open()
    {
        var play = Play.Open(new RingAndFishScene());
        play.World.Ruler.PixelWidth = 0.2f;
        return play;
    }

    /// <summary>Completes the two eye tests, after which the game begins.</summary>
    internal static Play Begin()
    {
        var play = Open();
        var test = play.Get<RangeTest>();
        for (var round = 0; round < 2; round++) play.Tap(test.StartButton).Wait(RangeTest.Together + 1.5f).Tap(test.ConfirmButton);
        return play.Wait(RangeTest.Farewell);
    }

    /// <summary>Drags the ring to the nearest fish, and then follows that fish.</summary>
    /// <param name="lead">Seconds by which the child aims ahead of the fish.</param>
    void Catch(Play play, SimulatedChild player, float lead)
    {
        if (!wanted || !play.World.FindAll<jhtyFish>().Contains(wanted)) wanted = play.World.FindAll<jhtyFish>()
            .MinBy(fish => Vector2.Distance(fish.Node.Position2D, play.Get<jhtyGameManager>().ring.Node.Position2D));
        if (wanted) player.Hold(Screen.Size / 2 + wanted.Node.Position2D + new Vector2(wanted.Velocity * lead, 0));
    }

    static float Score(float delay, Action<Play, SimulatedChild> act)
    {
        var play = Begin();
        var player = new SimulatedChild(play, delay: delay);
        player.Play(150, () => act(play, player));
        return play.Get<jhtyGameManager>().Score;
    }
}
