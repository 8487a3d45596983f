using Whale.TapGames.Pins;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class PinsTests
{
    const string TooFast = "太快了！";

    readonly Play play = Play.Open(new PinsScene()).Tap("开始");
    readonly PinsPlayer player;

    public PinsTests() => player = new(play);

    JfGameManager Game => play.Get<JfGameManager>();
    int Score => int.Parse(Game.scoreText.Text);
    List<Pin> PinsInDisc => Game.circle.Node.GetAllInChildren<Pin>();

    [Fact]
    public void A_child_who_waits_for_a_gap_places_many_more_pins_than_blind_taps()
    {
        var looking = new List<int>();
        var guessing = new List<int>();
        // Blind taps are lucky now and then, so it takes many rounds to compare the two.
        for (var round = 0; round < 20; round++)
        {
            looking.Add(PlayRound(player.FillGap));
            guessing.Add(PlayRound(child => child.TapBlindly()));
        }
        Assert.InRange(looking.Average(), 12, 40);
        Assert.InRange(guessing.Average(), 1, looking.Average() / 2);
    }

    /// <summary>Plays a round, returns the score and starts the next round.</summary>
    int PlayRound(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => act(child), until: () => !Game.IsPlaying);
        var score = Score;
        Game.LeaveRound();
        play.Frames(1).Tap("开始");
        return score;
    }

    [Fact]
    public void Shooting_in_a_rhythm_doesnt_get_far() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "Pins", againstBlindPlayer: "Space every 1.5 s");

    [Fact]
    public void A_hand_that_rests_on_the_button_doesnt_block_taps_beside_it()
    {
        play.Touch(1, Game.fireButton).Wait(3); // This fires the first pin.
        play.Touch(2, Screen.Size / 2);
        Assert.Equal(2, Score);
    }

    [Fact]
    public void The_next_pin_is_ready_one_second_after_a_shot()
    {
        play.Tap(Key.Space).Wait(0.8f);
        Assert.DoesNotContain(TooFast, play.Texts);
        play.Tap(Key.Space);
        Assert.Contains(TooFast, play.Texts);
        Assert.Equal(1, Score);

        play.Wait(0.5f);
        play.Tap(Key.Space);
        Assert.DoesNotContain(TooFast, play.Texts);
        Assert.Equal(2, Score);
    }

    [Fact]
    public void A_pin_that_hits_another_one_ends_the_round()
    {
        play.Tap(Key.Space).Wait(1.3f);
        play.Tap(Key.Space);
        TurnPinToBottom(); // The disc can be stopped only now, because each shot changes its speed.
        play.Wait(0.6f);
        Assert.False(Game.IsPlaying);

        play.Wait(2);
        play.Tap("再试一次");
        Assert.Equal(0, Score);
        AssertDiscIsEmpty();
    }

    /// <summary>Stops the disc with its only pin at the bottom, where the next pin will hit it.</summary>
    void TurnPinToBottom()
    {
        Game.circle.speed = 0;
        Game.circle.Node.LocalAngle = 360 - PinsInDisc.Single().Node.LocalAngle;
    }

    [Fact]
    public void Pins_that_stay_in_the_disc_never_touch()
    {
        const float minDegreesBetweenPins = 6.5f; // At this distance, their flames touch.
        for (var discAngle = -40; discAngle <= 0; discAngle++)
        {
            play.Tap(Key.Space).Wait(1.3f);
            Game.circle.Node.LocalAngle = discAngle - PinsInDisc.Single().Node.LocalAngle;
            play.Tap(Key.Space).Wait(0.5f);
            if (Game.IsPlaying)
            {
                var pinAngles = PinsInDisc.ConvertAll(pin => pin.Node.LocalAngle);
                var degreesBetweenPins = MathF.Abs(Angles.Difference(pinAngles[0], pinAngles[1]));
                Assert.True(degreesBetweenPins > minDegreesBetweenPins, $"There are only {degreesBetweenPins} degrees between two pins.");
            }
            Game.LeaveRound();
            play.Frames(1).Tap("开始");
        }
    }

    [Fact]
    public void A_full_disc_is_replaced_and_the_count_continues()
    {
        var child = new SimulatedChild(play);
        child.Play(120, () => player.FillGap(child), until: HasNewDisc);
        Assert.InRange(Score, 10, 20); // The disc is full when no gap has 40 degrees or more. Nine pins aren't enough for that.

        play.Wait(1);
        Assert.True(Game.IsPlaying);
        AssertDiscIsEmpty();

        // The first disc has all pins that the child has fired, except for one that may still be flying.
        bool HasNewDisc() => PinsInDisc.Count < Score - 1;
    }

    [Fact]
    public void The_discs_speed_changes_with_each_shot_but_not_while_the_child_aims()
    {
        var firstSpeed = Game.circle.speed;
        play.Tap(Key.Space);
        var speedAfterShot = Game.circle.speed;
        Assert.NotEqual(firstSpeed, speedAfterShot);

        play.Wait(1);
        Assert.Equal(speedAfterShot, Game.circle.speed);

        play.Tap(Key.Escape).Tap("开始");
        Assert.Equal(firstSpeed, Game.circle.speed);
        Assert.Equal(0, Score);
    }

    void AssertDiscIsEmpty()
    {
        Assert.Empty(PinsInDisc);
        Assert.Single(play.World.FindAll<Pin>()); // the next pin, which waits to be fired
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: player.FillGap, Score: () => Score) { IsOver = () => !Game.IsPlaying };
}
