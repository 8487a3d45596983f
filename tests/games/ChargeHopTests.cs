using Whale.Jumps.ChargeHop;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class ChargeHopTests
{
    const int RoundsPerPlayer = 30;
    const int PointsPerBlock = 100;

    /// <summary>Points at the start of a round, because the block on which the rabbit begins counts as well.</summary>
    const int FirstPoints = PointsPerBlock;

    // Fingers on the touchscreen.
    const int Hand = 1;
    const int PlayingFinger = 2;

    /// <summary>Any point of the screen that is outside the button.</summary>
    static readonly Vector2 ScreenPoint = new(1200, 500);

    readonly Play play = Play.Open(new ChargeHopScene()).Tap("开始").Wait(1);

    Dice Dice => play.World.Random;
    GameManager Game => play.Get<GameManager>();
    Player Rabbit => play.Get<Player>();

    [Fact]
    public void A_child_who_presses_longer_for_longer_distances_gets_far_and_taps_get_nowhere()
    {
        var looking = AverageScore(Hop);
        var pressingAtRandom = AverageScore(child => child.Tap(ScreenPoint, seconds: Dice.Range(0.2f, 2)));
        var tapping = PlayRound(child => child.TapBlindly());
        Assert.InRange(looking, 900, 3900);
        Assert.InRange(pressingAtRandom, 100, looking / 2);
        Assert.Equal(FirstPoints, tapping);
    }

    double AverageScore(Action<SimulatedChild> act) => Enumerable.Range(0, RoundsPerPlayer).Average(_ => PlayRound(act));

    int PlayRound(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        const float maxSeconds = 90;
        child.Play(maxSeconds, () => act(child), until: () => !Game.IsPlaying);
        var score = Game.score;
        // The next round begins by itself.
        play.Wait(2);
        return score;
    }

    [Fact]
    public void No_single_press_fits_all_distances()
    {
        // One of the names that BlindPlayer.All gives to its players.
        const string playerWithEqualPresses = "Space held 1 s, free 1 s";
        BlindPlayerList.PlayAndAssertChildWins(game: "ChargeHop", againstBlindPlayer: playerWithEqualPresses);
    }

    [Fact]
    public void A_press_of_one_second_reaches_the_next_block_and_three_end_in_the_sea()
    {
        HoldSpace(1);
        play.Wait(1.5f);
        Assert.Equal(FirstPoints + PointsPerBlock, Game.score);
        Assert.True(Rabbit.IsStanding);

        HoldSpace(3);
        play.Wait(1);
        Assert.False(Rabbit.IsOnBlock);

        // Then the next round begins.
        play.Wait(2);
        Assert.Equal(FirstPoints, Game.score);
        Assert.Equal(default, Rabbit.Node.Position);
    }

    void HoldSpace(float seconds)
    {
        play.Hold(Key.Space, isHeld: true);
        play.Wait(seconds);
        play.Hold(Key.Space, isHeld: false);
    }

    [Fact]
    public void A_tap_on_the_button_charges_a_hop_and_a_later_one_releases_it()
    {
        var button = Rabbit.jumpButton;
        play.Tap(button).Wait(1);
        play.Tap(button).Wait(1);
        Assert.Equal(FirstPoints + PointsPerBlock, Game.score);

        // A tap that follows too quickly doesn't release the hop, but starts the crouch again.
        for (var tap = 0; tap < 20; tap++) play.Tap(button).Wait(0.1f);
        Assert.Equal(FirstPoints + PointsPerBlock, Game.score);
        var isCrouching = Rabbit.IsOnBlock && !Rabbit.IsStanding;
        Assert.True(isCrouching);

        // The rabbit keeps crouching after the last of these taps.
        play.Until(() => Rabbit.IsAimed);
        play.Tap(button).Wait(1);
        Assert.Equal(FirstPoints + 2 * PointsPerBlock, Game.score);
    }

    [Fact]
    public void A_child_can_hop_while_a_hand_rests_on_the_button()
    {
        play.Touch(Hand, Rabbit.jumpButton); // The hand itself starts the first crouch.
        for (var hops = 1; hops <= 3; hops++)
        {
            play.Until(() => Rabbit.IsAimed).Wait(0.2f); // A child needs a moment to react.
            TapButton();
            play.Wait(1);
            Assert.Equal(FirstPoints + hops * PointsPerBlock, Game.score);
            TapButton();
        }

        void TapButton() => play.Touch(PlayingFinger, Rabbit.jumpButton).Lift(PlayingFinger);
    }

    /// <summary>Small children press with several fingers.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.4f)]
    public void A_second_finger_of_the_same_hand_doesnt_shorten_the_hop(float delay)
    {
        play.Touch(PlayingFinger, Rabbit.jumpButton).Wait(delay).Touch(Hand, Rabbit.jumpButton);
        play.Until(() => Rabbit.IsAimed).Lift(PlayingFinger).Lift(Hand).Wait(1);
        Assert.Equal(FirstPoints + PointsPerBlock, Game.score);

        play.Touch(PlayingFinger, ScreenPoint).Wait(delay).Touch(Hand, ScreenPoint + new Vector2(60, 0));
        play.Until(() => Rabbit.IsAimed).Lift(PlayingFinger).Lift(Hand).Wait(1);
        Assert.Equal(FirstPoints + 2 * PointsPerBlock, Game.score);
    }

    [Fact]
    public void A_hand_that_rests_beside_the_button_doesnt_lengthen_the_next_hop()
    {
        var besideHand = ScreenPoint + new Vector2(0, 200);
        play.Touch(Hand, ScreenPoint).Wait(2);
        play.Touch(PlayingFinger, besideHand).Wait(1).Lift(PlayingFinger).Wait(1);
        Assert.Equal(FirstPoints + PointsPerBlock, Game.score);
    }

    [Fact]
    public void A_finger_of_the_other_hand_doesnt_delay_the_hop()
    {
        play.Touch(PlayingFinger, Rabbit.jumpButton).Wait(0.6f).Touch(Hand, ScreenPoint);
        play.Until(() => Rabbit.IsAimed).Lift(PlayingFinger).Wait(1);
        Assert.Equal(FirstPoints + PointsPerBlock, Game.score);
    }

    [Fact]
    public void A_finger_that_slips_off_the_button_keeps_charging_the_hop()
    {
        play.Down(Rabbit.jumpButton).Wait(0.1f);
        play.MoveTo(ScreenPoint).Wait(0.9f);
        play.Up().Wait(1);
        Assert.Equal(FirstPoints + PointsPerBlock, Game.score);
    }

    /// <summary>Children need some time to react to the mark. The game gets harder, but only slowly.</summary>
    [Theory]
    [InlineData(0, 30)]
    [InlineData(SimulatedChild.Delay, 30)]
    [InlineData(1.2f, 5)] // the youngest
    public void Releasing_when_the_mark_lights_up_reaches_the_next_block(float reactionSeconds, int hopCount)
    {
        for (var hops = 1; hops <= hopCount; hops++)
        {
            play.Hold(Key.Space, isHeld: true);
            play.Until(() => Rabbit.IsAimed).Wait(reactionSeconds);
            play.Hold(Key.Space, isHeld: false);
            play.Wait(1.5f);
            Assert.Equal(FirstPoints + hops * PointsPerBlock, Game.score);
        }
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: Hop, Score: () => Game.score) { IsOver = () => !Game.IsPlaying };

    /// <summary>
    /// Jumps to the next platform, but presses slightly too long or too briefly. The faster a child reacts, the smaller this error is.
    /// </summary>
    void Hop(SimulatedChild child)
    {
        if (!Rabbit.IsStanding) return;
        var direction = play.Get<PlatformManager>().Direction;
        var nextPlatform = play.World.FindAll<Platform>().First(platform => !platform.IsReached);
        var distance = Vector3.Dot(nextPlatform.Position - Rabbit.Node.Position, direction);
        var rightSeconds = distance / Rabbit.PLAYER_MODEL_JUMP_LENGTH_SMOOTH_VALUE;
        var error = Dice.Range(-0.5f, 0.5f) * child.Reaction;
        child.Tap(ScreenPoint, rightSeconds * (1 + error));
    }
}
