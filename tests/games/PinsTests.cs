using Whale.TapGames.Pins;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class PinsTests
{
    /// <summary>Seconds that a pin takes to reach the disc.</summary>
    const float FlightSeconds = 0.15f;

    /// <summary>Two pins in the disc touch if there are fewer than this many degrees between them.</summary>
    const float PinDegrees = 16;

    readonly Play play = Play.Open(new PinsScene()).Tap("开始");

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: FillGap, Score: () => Score) { IsOver = () => !Game.IsPlaying };

    JfGameManager Game => play.Get<JfGameManager>();
    int Score => int.Parse(Game.scoreText.Text);

    List<Pin> PinsInDisc => Game.circle.Node.GetAllInChildren<Pin>();

    /// <summary>Whether a full disc was replaced. The new one has fewer pins than the child has fired.</summary>
    bool HasNewDisc
    {
        get
        {
            var pinsThatHaveArrived = Score - 1; // The last pin may still be flying.
            return PinsInDisc.Count < pinsThatHaveArrived;
        }
    }

    [Fact]
    public void A_child_who_waits_for_a_gap_places_many_more_pins_than_blind_taps()
    {
        var looking = new List<int>();
        var guessing = new List<int>();
        for (var round = 0; round < 5; round++)
        {
            looking.Add(PlayGame(FillGap));
            guessing.Add(PlayGame(child => child.TapBlindly()));
        }
        Assert.InRange(looking.Average(), 12, 40);
        Assert.InRange(guessing.Average(), 1, looking.Average() / 2);
        BlindPlayerList.PlayAndAssertChildWins(game: "Pins", againstBlindPlayer: "Space every 1.5 s");
    }

    [Fact]
    public void The_next_pin_is_ready_one_second_after_a_shot_and_a_collision_stops_the_disc()
    {
        play.Tap(Key.Space).Wait(0.8f);
        Assert.DoesNotContain("太快了！", play.Texts);
        play.Tap(Key.Space);
        Assert.Equal(1, Score);
        Assert.Contains("太快了！", play.Texts);

        play.Wait(0.5f);
        TurnPinToBottom();
        play.Tap(Key.Space).Wait(0.6f);
        Assert.Equal(2, Score);
        Assert.False(Game.IsPlaying);

        play.Wait(2).Tap("再试一次");
        Assert.Equal(0, Score);
        Assert.Single(play.World.FindAll<Pin>()); // the next pin, which waits to be fired
    }

    [Fact]
    public void A_full_disc_is_replaced_and_the_count_continues()
    {
        var firstSpeed = Game.circle.speed;
        var child = new SimulatedChild(play);
        child.Play(120, () => FillGap(child), until: () => HasNewDisc);
        Assert.InRange(Score, 10, 20); // The disc is full when all gaps are below 40 degrees, which takes at least ten pins.

        play.Wait(1);
        Assert.True(Game.IsPlaying);
        Assert.Single(play.World.FindAll<Pin>()); // again only the next pin

        play.Tap(Key.Escape).Tap("开始");
        Assert.Equal(firstSpeed, Game.circle.speed);
        Assert.Equal(0, Score);
    }

    /// <summary>Stops the disc with its only pin at the bottom, where the next pin will hit it.</summary>
    void TurnPinToBottom()
    {
        Game.circle.speed = 0;
        Game.circle.Node.LocalAngle = 360 - PinsInDisc.Single().Node.LocalAngle;
    }

    /// <summary>Fires the next pin if it will hit the disc at a free position.</summary>
    void FillGap(SimulatedChild child)
    {
        if (Game.spawnPoint.GetInChildren<Pin>() is not { } nextPin) return;
        var isFlying = nextPin.Node.LocalPosition2D != default;
        if (isFlying) return;

        var secondsUntilHit = child.Reaction + FlightSeconds;
        var discAngle = Game.circle.Node.LocalAngle + Game.circle.speed * secondsUntilHit;
        // The next pin hits the disc at 0 degrees.
        var pinAngles = PinsInDisc.ConvertAll(pin => Angles.Wrap(discAngle + pin.Node.LocalAngle));
        var isFree = pinAngles.TrueForAll(angle => angle is > PinDegrees and < 360 - PinDegrees);
        if (isFree) child.Tap(Key.Space);
    }

    /// <summary>Plays a round, returns the score and starts the next round.</summary>
    int PlayGame(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => act(child), until: () => !Game.IsPlaying);
        var score = Score;
        play.Tap(Key.Escape).Tap("开始");
        return score;
    }
}
