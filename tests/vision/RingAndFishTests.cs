using Whale.Vision.RedBlue;
using Whale.Vision.RingAndFish;

namespace Whale.Tests.Vision;

public class RingAndFishTests
{
    /// <summary>The fish that the simulated child is trying to catch.</summary>
    jhtyFish? chosenFish;

    /// <summary>How a simulated child plays. <c>./bench --blind-players</c> finds this method by reflection.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        var play = Begin();
        var game = play.Get<jhtyGameManager>();
        return new(play, Act: child => Catch(play, child), Score: () => game.Score);
    }

    [Fact]
    public void The_copies_of_the_ring_separate_half_as_far_in_the_game_as_in_the_test()
    {
        var play = Open();
        var test = play.Get<RangeTest>();
        Assert.Contains("当前检测集合范围", play.Texts);

        // The pictures rest for `FusionSeconds` before they move apart. They also rest during the pause.
        const float secondsBeforePause = 2;
        const float secondsAfterPause = 1;
        play.Tap(test.StartButton).Wait(RangeTest.FusionSeconds + secondsBeforePause);
        play.Tap(test.PauseButton).Wait(5);
        play.Tap(test.PauseButton).Wait(secondsAfterPause);
        play.Tap(test.ConfirmButton);
        Assert.Contains("当前检测散开范围", play.Texts);

        play.Tap(test.StartButton).Wait(RangeTest.FusionSeconds + 1);
        play.Tap(test.ConfirmButton).Wait(RangeTest.SecondsBeforeGame);

        var copies = play.Get<jhtyGameManager>().ring.copies;
        Assert.Equal(Eye.Left, copies.Blue.Eye);
        Assert.Equal(Eye.Right, copies.Red.Eye);
        var offsets = new List<float>();
        for (var i = 0; i < 60; i++)
        {
            play.Wait(0.1f);
            // The left eye looks at the blue copy. If this copy is on the right, the two lines of sight cross, so the eyes converge.
            var offset = copies.Blue.Node.LocalPosition.X;
            Assert.Equal(-offset, copies.Red.Node.LocalPosition.X);
            offsets.Add(offset);
        }
        const float convergence = (secondsBeforePause + secondsAfterPause) * RangeTest.Speed;
        const float divergence = 1 * RangeTest.Speed;
        Assert.Equal(convergence / 2, offsets.Max(), tolerance: 3f);
        Assert.Equal(-divergence / 2, offsets.Min(), tolerance: 3f);
    }

    [Fact]
    public void A_child_who_goes_back_or_catches_nothing_can_be_measured_again()
    {
        var play = Begin().Wait(15);
        Assert.DoesNotContain("重新检测", play.Texts);
        play.Wait(6);
        play.Tap("重新检测").Wait(0.6f).Tap("重新检测"); // The second tap confirms the first.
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
        var firstFish = play.World.FindAll<jhtyFish>();
        play.Until(() => firstFish.Exists(fish => !fish)); // until one of them has been caught
        play.Wait(40);
        Assert.True(play.World.FindAll<jhtyFish>().Count >= 4, "The guide hand has caught too many fish.");

        play.Tap(game.ring).Wait(1); // A tap catches nothing, so the hand returns.
        Assert.Equal(0, game.Score);
        Assert.True(HasHand());

        var child = new SimulatedChild(play);
        child.Play(60, () => Catch(play, child), until: () => game.Score > 0);
        play.Wait(3);
        Assert.False(HasHand());

        bool HasHand() => game.gamePanel.Children.Any(node => node.Name == "Hand");
    }

    [Fact]
    public void A_child_who_holds_the_ring_like_the_guide_hand_catches_the_fish()
    {
        var play = Begin();
        var game = play.Get<jhtyGameManager>();
        play.Until(() => game.ring.IsGuided).Wait(0.9f); // The guide hand has moved the ring most of the way to a fish.
        play.Down(HandPositionFor(game.ring.Node));
        for (var frame = 0; frame < 60; frame++)
        {
            var fish = game.fishSpawner.NearestFish(game.ring.Node.LocalPosition2D)!;
            play.MoveTo(HandPositionFor(fish)); // takes one frame
        }
        Assert.NotEqual(0, game.Score);

        // Returns where the guide hand would hold the ring if the ring surrounded this node.
        Vector2 HandPositionFor(Node node) => play.World.Pointer.ScreenPositionOf(node) + jhtyCircleController.GripOffset;
    }

    [Fact]
    public void The_score_is_shown_after_five_minutes()
    {
        var play = Begin();
        var game = play.Get<jhtyGameManager>();
        var child = new SimulatedChild(play);
        child.Play(305, () => Catch(play, child));
        Assert.Contains($"最终分数: {game.Score}", play.Texts);
        Assert.Empty(play.World.FindAll<jhtyFish>());

        play.Tap("再玩一次");
        Assert.Equal(0, game.Score);
        play.Wait(299).Until(() => !game.IsPlaying); // A round lasts 300 s.
        Assert.False(play.World.FindNode("Confetti"), "Confetti falls although no fish was caught.");
    }

    [Fact]
    public void A_hasty_child_repeats_the_eye_tests_before_the_next_round()
    {
        var play = Open();
        var test = play.Get<RangeTest>();
        for (var eyeTest = 0; eyeTest < 2; eyeTest++)
        {
            play.Tap(test.StartButton);
            // All three answers are hasty. The first two only restart the test, but the third one counts.
            for (var answer = 0; answer < 3; answer++) play.Wait(0.5f).Tap(test.ConfirmButton);
        }
        play.Wait(RangeTest.SecondsBeforeGame);
        var game = play.Get<jhtyGameManager>();
        Assert.True(game.IsPlaying);

        play.Until(() => !game.IsPlaying).Wait(2).Tap("再玩一次");
        Assert.Contains("当前检测集合范围", play.Texts);
    }

    [Fact]
    public void Only_a_child_who_looks_catches_many_fish()
    {
        var quickScore = ScoreOf(SimulatedChild.GoodDelay, Catch);
        var usualScore = ScoreOf(SimulatedChild.Delay, Catch);
        var tappingScore = ScoreOf(0, (_, player) => player.TapBlindly());
        var wavingScore = ScoreOf(0, (play, player) => player.Hold(WavingFinger(play.World.Time.Now)));
        var slowWavingScore = ScoreOf(0, (play, player) => player.Hold(WavingFinger(play.World.Time.Now / 8)));

        Assert.True(quickScore > usualScore, $"A quick child scores {quickScore}, and a slow one {usualScore}.");
        var bestBlindScore = MathF.Max(tappingScore, MathF.Max(wavingScore, slowWavingScore));
        Assert.True(usualScore >= 3 * bestBlindScore, $"A child who looks scores only {usualScore}, and one who doesn't {bestBlindScore}.");

        static Vector2 WavingFinger(double time)
        {
            var offset = new Vector2(900 * MathF.Sin((float)time * 2.3f), 300 * MathF.Sin((float)time * 5.1f));
            return Screen.Size / 2 + offset;
        }
    }

    /// <summary>Lets a player play for 150 seconds.</summary>
    /// <param name="delay">Reaction time in seconds.</param>
    static float ScoreOf(float delay, Action<Play, SimulatedChild> act)
    {
        var play = Begin();
        var player = new SimulatedChild(play, delay: delay);
        player.Play(150, () => act(play, player));
        return play.Get<jhtyGameManager>().Score;
    }

    /// <summary>Completes the two eye tests, after which the game begins.</summary>
    internal static Play Begin()
    {
        var play = Open();
        var test = play.Get<RangeTest>();
        for (var round = 0; round < 2; round++)
        {
            play.Tap(test.StartButton).Wait(RangeTest.FusionSeconds + 1.5f);
            play.Tap(test.ConfirmButton);
        }
        return play.Wait(RangeTest.SecondsBeforeGame);
    }

    /// <summary>Opens the exercise on a display whose pixels are 0.2 mm wide.</summary>
    static Play Open()
    {
        var play = Play.Open(new RingAndFishScene());
        play.World.Ruler.PixelWidth = 0.2f;
        return play;
    }

    /// <summary>Drags the ring to the nearest fish, and then follows that fish.</summary>
    void Catch(Play play, SimulatedChild player)
    {
        var allFish = play.World.FindAll<jhtyFish>();
        if (!chosenFish || !allFish.Contains(chosenFish))
        {
            var ring = play.Get<jhtyGameManager>().ring;
            chosenFish = allFish.MinBy(fish => Vector2.Distance(fish.Node.Position2D, ring.Node.Position2D));
        }
        if (!chosenFish) return;

        // The child aims a little ahead of the fish, but doesn't fully make up for the reaction time.
        var aheadSeconds = player.Reaction / 2;
        var aim = chosenFish.Node.Position2D + new Vector2(chosenFish.Velocity * aheadSeconds, 0);
        player.Hold(Screen.Size / 2 + aim); // The fish's position is relative to the centre of the screen.
    }
}
