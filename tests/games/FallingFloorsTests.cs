using Whale.Jumps.FallingFloors;

namespace Whale.Tests.Games;

public class FallingFloorsTests
{
    /// <summary>A round ends after this many seconds, even if the panda still walks.</summary>
    const float MaxRoundSeconds = 120;

    const int RoundsPerPlayer = 8;

    readonly Play play = Play.Open(new FallingFloorsScene()).Tap("开始");
    readonly FallingFloorsPlayer player;

    public FallingFloorsTests() => player = new(play);

    NsGameManager Game => play.Get<NsGameManager>();
    NsPlayer Panda => play.Get<NsPlayer>();
    NsPlatformGenerator Generator => play.Get<NsPlatformGenerator>();

    [Fact]
    public void A_child_who_walks_towards_the_next_floor_gets_far_and_blind_steps_dont()
    {
        var looking = AverageScore(player.WalkOff);
        var runningRight = AverageScore(child => child.Hold(Key.Right));
        var tappingBlindly = AverageScore(child => child.TapBlindly());
        Assert.InRange(looking, 25, 60);
        Assert.InRange(runningRight, 0, 5);
        Assert.InRange(tappingBlindly, 0, 10);
    }

    double AverageScore(Action<SimulatedChild> act) => Enumerable.Range(0, RoundsPerPlayer).Average(_ => PlayRound(act));

    /// <summary>Plays one round, starts the next one, and returns the score.</summary>
    int PlayRound(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(MaxRoundSeconds, () => act(child), until: () => !Game.IsPlaying);
        var score = Game.currentScore;
        if (Game.IsPlaying) play.Tap(Key.Escape);
        play.Wait(2).Tap("再试一次");
        return score;
    }

    [Fact]
    public void The_panda_moves_with_the_floor_on_which_it_stands()
    {
        // All floors move from side to side.
        Generator.normal = Generator.moving;
        Generator.bouncy = Generator.moving;
        Generator.deadly = Generator.moving;
        play.Tap(Key.Escape).Wait(0.5f).Tap("再试一次").Wait(2);
        // Usually, the floors rise only after the panda has left the first one.
        Generator.Rise();

        var floor = Generator.Platforms.First().Node;
        var offsetBefore = Panda.Node.Position2D - floor.Position2D;
        play.Wait(2);
        var offsetAfter = Panda.Node.Position2D - floor.Position2D;
        Assert.InRange(Vector2.Distance(offsetBefore, offsetAfter), 0, 0.1f);
    }

    [Fact]
    public void A_floor_takes_the_panda_up_to_the_spikes_which_end_the_round()
    {
        Generator.Rise(); // The panda never leaves the first floor.
        play.Until(() => !Game.IsPlaying).Wait(2);
        Assert.Contains("最终层数: 0", play.Texts);
    }

    [Fact]
    public void A_bouncy_floor_touched_after_the_fall_doesnt_throw_the_panda_in_the_next_round()
    {
        Panda.Die();
        Panda.Throw(8); // as a bouncy floor does
        play.Wait(2).Tap("再试一次").Wait(0.2f);
        // The panda has only dropped a little from where each round begins, at height 0.
        Assert.InRange(Panda.Node.Position2D.Y, -1, 0);
    }

    [Fact]
    public void A_held_arrow_is_ignored_after_landing_until_it_is_pressed_again()
    {
        play.Wait(1);
        var shownKey = ShownKey();
        var otherKey = shownKey == Key.Left ? Key.Right : Key.Left;
        play.Hold(shownKey, isHeld: true);
        WaitForLanding();
        Assert.False(WalksOn());

        // If both arrows are held, the newer one counts.
        play.Hold(otherKey, isHeld: true);
        Assert.True(WalksOn());

        play.Hold(otherKey, isHeld: false);
        play.Hold(shownKey, isHeld: false);
        play.Wait(0.1f);
        play.Hold(shownKey, isHeld: true);
        Assert.True(WalksOn());
    }

    /// <summary>Returns the arrow key of the button at which the guide hand points.</summary>
    Key ShownKey()
    {
        var shownButton = play.Get<GuideHand>().Target.GetInParents<Button>();
        return shownButton == Panda.leftButton ? Key.Left : Key.Right;
    }

    /// <summary>Waits for a moment, and returns whether the panda has moved sideways.</summary>
    bool WalksOn()
    {
        var previousX = Panda.Node.Position2D.X;
        play.Wait(0.1f);
        return Panda.Node.Position2D.X != previousX;
    }

    [Fact]
    public void The_panda_keeps_walking_after_a_landing_if_a_finger_leads_it()
    {
        play.Wait(1);
        var screenEdge = ShownKey() == Key.Right ? 1900 : 20;
        play.Down(new Vector2(screenEdge, 540));
        WaitForLanding();
        Assert.True(WalksOn());
    }

    void WaitForLanding()
    {
        play.Until(() => Panda.figure.IsInAir);
        play.Until(() => !Panda.figure.IsInAir);
    }

    /// <summary>A panda that bounces lands several times on the same floor.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_held_arrow_is_ignored_only_for_a_moment_after_the_first_landing_on_a_floor(bool isBouncy)
    {
        play.Wait(1);
        if (isBouncy) MakeNextFloorBouncy();
        play.Hold(ShownKey(), isHeld: true);
        WaitForLanding();
        Assert.False(WalksOn());
        play.Wait(1.1f);
        Assert.True(WalksOn());
    }

    void MakeNextFloorBouncy()
    {
        var nextFloor = Generator.PlatformBelow(Panda)!.Node;
        Generator.bouncy.Instantiate(Generator.Node, nextFloor.Position);
        nextFloor.Destroy();
    }

    [Theory]
    [InlineData(Key.Left)]
    [InlineData(Key.Right)]
    public void A_child_who_walks_on_at_once_doesnt_fall_before_the_next_floor_has_been_visible_for_a_while(Key key)
    {
        play.Wait(1);
        var firstKey = ShownKey();
        play.Hold(firstKey, isHeld: true);
        WaitForLanding();
        play.Hold(firstKey, isHeld: false);
        play.Frames(1);

        play.Hold(key, isHeld: true);
        var lowerEdge = VisibleArea.Window(play.World).Min.Y;
        play.Until(() => Generator.PlatformBelow(Panda)?.Node.Position2D.Y > lowerEdge);
        play.Wait(NsGameManager.SlowestReaction - 0.1f);
        Assert.False(Panda.figure.IsInAir);
        play.Wait(0.3f);
        Assert.True(Panda.figure.IsInAir);
    }

    /// <param name="firstTapFrame">The bounces have a rhythm of their own, so it matters when the taps begin.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(7)]
    [InlineData(14)]
    [InlineData(21)]
    [InlineData(28)]
    [InlineData(35)]
    public void Short_taps_lead_a_bouncing_panda_under_the_floor_beside_it(int firstTapFrame)
    {
        const int framesBetweenTaps = 42;
        const int framesPerTap = 6;
        play.Wait(1);
        foreach (var floor in Generator.Platforms.ToArray()) floor.Node.Destroy();
        Generator.normal.Instantiate(Generator.Node, new(0, -1, 0));
        // The panda bounces on this lower floor, beside the end of the upper one.
        Generator.bouncy.Instantiate(Generator.Node, new(3.2f, -3.3f, 0));
        var floorEnd = NsPlatform.Width / 2;
        Panda.Node.Position2D = new(floorEnd + 0.6f, 0);

        for (var frame = 0; frame < 4 * play.UpdateRate; frame++)
        {
            var framesSinceTap = (frame + framesBetweenTaps - firstTapFrame) % framesBetweenTaps;
            play.Hold(Key.Left, isHeld: framesSinceTap < framesPerTap);
            play.Frames(1);
        }
        Assert.InRange(Panda.Node.Position2D.X, -floorEnd, floorEnd);
    }

    [Fact]
    public void The_panda_collects_a_coin_as_soon_as_its_ear_touches_it()
    {
        play.Wait(1);
        var besideEar = Panda.Node.Position + new Vector3(0.85f, 0, 0);
        var coin = Game.coin.Instantiate(Game.Node, besideEar).Get<NsCoin>()!;
        var isCollected = false;
        coin.Collected = () => isCollected = true;
        play.Wait(0.1f);
        Assert.True(isCollected);
    }

    [Fact]
    public void A_falling_panda_is_still_visible_when_the_round_ends()
    {
        play.Until(() => !Game.IsPlaying, TapRightQuickly);
        play.Screenshot(); // The result page shows a part of this frame, so the panda has to be visible in it.
        Assert.InRange(Panda.Node.Position2D.Y, -5, -3); // The lower edge of the window is at -5.
        play.Wait(2);
        Assert.Contains("再试一次", play.Texts);

        // Releases the arrow for one frame again and again, so that the panda doesn't stop after a landing.
        void TapRightQuickly()
        {
            var isReleased = play.World.Time.Frame % 20 == 0;
            play.Hold(Key.Right, isHeld: !isReleased);
            play.Frames(1);
        }
    }

    [Fact]
    public void A_quick_child_can_leave_even_the_fastest_floors_before_they_reach_the_spikes()
    {
        const int rounds = 10;
        const float fastestSpeed = 2;
        var meanScore = Enumerable.Range(1, rounds).Average(PlayRound);
        Assert.InRange(meanScore, 6, 30);

        static int PlayRound(int seed)
        {
            var tests = Play.WithSeed(seed, () => new FallingFloorsTests());
            tests.play.Get<NsPlatformGenerator>().platformSpeed = fastestSpeed;
            var child = new SimulatedChild(tests.play, seed, SimulatedChild.GoodDelay);
            child.Play(60, () => tests.player.WalkOff(child), until: () => !tests.Game.IsPlaying);
            return tests.Game.currentScore;
        }
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: player.WalkOff, Score: () => Game.currentScore) { IsOver = () => !Game.IsPlaying };
}
