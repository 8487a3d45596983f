using Whale.TapGames.Pins;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class PinsTests
{
    const float FlightSeconds = 0.15f;

    readonly Play play = Play.Open(new PinsScene()).Tap("开始");

    JfGameManager Game => play.Get<JfGameManager>();
    int Score => int.Parse(Game.scoreText.Text);

    internal GameTrial GameTrial => new(play, FillGap, () => Score) { IsOver = () => !Game.IsPlaying };

    [Fact]
    public void A_child_who_waits_for_a_gap_places_many_more_pins_than_blind_taps()
    {
        var (looking, guessing) = (new List<int>(), new List<int>());
        for (var round = 0; round < 5; round++)
        {
            looking.Add(PlayGame(FillGap));
            guessing.Add(PlayGame(child => child.TapBlindly()));
        }
        Assert.InRange(looking.Average(), 12, 40);
        Assert.InRange(guessing.Average(), 1, looking.Average() / 2);
        Assert.True(BlindPlayerList.IsBeaten("Space every 1.5 s", "Pins"));
    }

    [Fact]
    public void A_second_pin_takes_a_second_and_a_collision_stops_the_disc()
    {
        play.Tap(Key.Space).Wait(0.8f);
        Assert.DoesNotContain("太快了！", play.Texts);
        play.Tap(Key.Space);
        Assert.Equal(1, Score);
        Assert.Contains("太快了！", play.Texts);
        Game.circle.speed = 0;
        play.Wait(0.5f);
        Game.circle.Node.LocalAngle = 360 - Game.circle.Node.GetAllInChildren<Pin>().Single().Node.LocalAngle;
        play.Tap(Key.Space).Wait(0.6f);
        Assert.Equal((2, false), (Score, Game.IsPlaying));
        play.Wait(2).Tap("再试一次");
        Assert.Equal((0, 1), (Score, play.World.FindAll<Pin>().Count));
    }

    [Fact]
    public void A_full_disc_is_replaced_and_the_count_continues()
    {
        var (speed, stuck) = (Game.circle.speed, 0);
        var child = new SimulatedChild(play);
        child.Play(120, () => FillGap(child), until: () => stuck > (stuck = Game.circle.Node.GetAllInChildren<Pin>().Count));
        Assert.InRange(Score, 9, 20);
        play.Wait(1);
        Assert.Equal((true, 1), (Game.IsPlaying, play.World.FindAll<Pin>().Count));
        play.Tap(Key.Escape).Tap("开始");
        Assert.Equal((speed, 0), (Game.circle.speed, Score));
    }

    /// <summary>Fires the next pin if it will hit the disc at a free position.</summary>
    void FillGap(SimulatedChild child)
    {
        if (Game.spawnPoint.GetInChildren<Pin>() is not { } next || next.Node.LocalPosition2D != default) return;
        var turned = Game.circle.Node.LocalAngle + Game.circle.speed * (child.Reaction + FlightSeconds);
        if (Game.circle.Node.GetAllInChildren<Pin>().TrueForAll(pin => Angles.Wrap(turned + pin.Node.LocalAngle) is > 16 and < 344)) child.Tap(Key.Space);
    }

    int PlayGame(Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => want(child), until: () => !Game.IsPlaying);
        var score = Score;
        play.Tap(Key.Escape).Tap("开始");
        return score;
    }
}
