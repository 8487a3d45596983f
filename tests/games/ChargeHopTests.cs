using Whale.Jumps.ChargeHop;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class ChargeHopTests
{
    static readonly Vector2 Center = new(1200, 500);

    readonly Play play = Play.Open(new ChargeHopScene()).Tap("开始").Wait(1);

    internal GameTrial GameTrial => new(play, Hop, () => Game.score) { IsOver = () => !Game.IsPlaying };

    Dice Dice => play.World.Random;
    GameManager Game => play.Get<GameManager>();
    Player Rabbit => play.Get<Player>();

    [Fact]
    public void A_child_who_presses_longer_for_longer_distances_gets_far_and_taps_get_nowhere()
    {
        var looking = Enumerable.Range(0, 12).Average(_ => PlayRound(Hop));
        var anyhow = Enumerable.Range(0, 12).Average(_ => PlayRound(child => child.Tap(Center, Dice.Range(0.2f, 2))));
        Assert.InRange(looking, 900, 3900);
        Assert.InRange(anyhow, 100, 600);
        Assert.Equal(100, PlayRound(child => child.TapBlindly()));
    }

    [Fact]
    public void No_single_press_fits_all_distances() => Assert.True(BlindPlayerList.IsBeaten("Space held 1 s, free 1 s", "ChargeHop"));

    [Fact]
    public void A_press_of_one_second_reaches_the_next_block_and_three_end_in_the_sea()
    {
        Hold(1).Wait(1.5f);
        Assert.Equal(200, Game.score);
        Assert.True(Rabbit.IsCanJump);
        Hold(3).Wait(1);
        Assert.False(Rabbit.IsCanJump);
        play.Wait(2);
        Assert.Equal(100, Game.score);
        Assert.Equal(default, Rabbit.Node.Position);
    }

    [Fact]
    public void A_tap_on_the_button_charges_a_hop_and_a_later_one_releases_it()
    {
        Tap().Wait(1);
        Tap().Wait(1);
        Assert.Equal(200, Game.score);
        for (var tap = 0; tap < 20; tap++) Tap().Wait(0.1f);
        Assert.Equal((200, false), (Game.score, Rabbit.IsCanJump));
        play.Until(() => Rabbit.IsAimed);
        Tap().Wait(1);
        Assert.Equal(300, Game.score);

        Play Tap() => play.Tap(Rabbit.jumpButton);
    }

    [Fact]
    public void A_finger_that_slips_off_the_button_keeps_charging_the_hop()
    {
        play.Down(Rabbit.jumpButton).Wait(0.1f).MoveTo(Center).Wait(0.9f).Up().Wait(1);
        Assert.Equal(200, Game.score);
    }

    [Fact]
    public void Releasing_when_the_mark_lights_up_reaches_the_next_block()
    {
        for (var block = 1; block <= 8; block++)
        {
            play.Hold(Key.Space, true);
            play.Until(() => Rabbit.IsAimed).Hold(Key.Space, false);
            play.Wait(1.5f);
            Assert.Equal((1 + block) * 100, Game.score);
        }
    }

    Play Hold(float seconds)
    {
        play.Hold(Key.Space, true);
        play.Wait(seconds).Hold(Key.Space, false);
        return play;
    }

    /// <summary>
    /// Jumps to the next platform, but presses slightly too long or too briefly. The faster a child reacts, the smaller this error is.
    /// </summary>
    void Hop(SimulatedChild child)
    {
        if (!Rabbit.IsCanJump) return;
        var platforms = play.Get<PlatformManager>();
        var next = play.World.FindAll<Platform>().First(platform => !platform.IsReached);
        var distance = Vector3.Dot(next.Position - Rabbit.Node.Position, platforms.Direction);
        child.Tap(Center, distance / Player.PLAYER_MODEL_JUMP_LENGTH_SMOOTH_VALUE * (1 + Dice.Range(-0.5f, 0.5f) * child.Reaction));
    }

    int PlayRound(Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play);
        child.Play(90, () => want(child), until: () => !Game.IsPlaying);
        var score = Game.score;
        play.Wait(2);
        return score;
    }
}
