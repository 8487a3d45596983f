using Whale.TapGames.TapBird;

namespace Whale.Tests.Games;

public class TapBirdTests
{
    const float LongestRound = 120;
    const int Rounds = 6;

    Play play = Play.Open(new TapBirdScene()).Tap("开始").Wait(0.5f);

    internal GameTrial GameTrial => new(play, Fly, () => Game.score) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    GameControl Game => play.Get<GameControl>();
    Bird Bird => play.Get<Bird>();

    [Fact]
    public void A_child_who_looks_ahead_flies_longer_than_one_who_reacts_and_far_longer_than_blind_taps()
    {
        var (planning, reacting, guessing) = (0f, 0f, 0f);
        for (var round = 0; round < Rounds; round++)
        {
            planning += PlayRound(Fly) / Rounds;
            reacting += PlayRound(React) / Rounds;
            guessing += PlayRound(child => child.TapBlindly()) / Rounds;
        }
        Assert.InRange(planning, 100, LongestRound + 1);
        Assert.InRange(reacting, 20, planning);
        Assert.InRange(guessing, 2, reacting / 2);
    }

    [Fact]
    public void The_first_tap_releases_the_bird_and_the_next_one_lifts_it()
    {
        play.Wait(5);
        Assert.False(Game.gameStarted);
        play.Tap(Key.Space).Wait(0.5f);
        Assert.InRange(Bird.Node.Get<Body2D>()!.Velocity.Y, -3, -0.1f);
        play.Tap(Key.Space).Wait(0.1f);
        Assert.InRange(Bird.Node.Get<Body2D>()!.Velocity.Y, 1, 3);
    }

    [Fact]
    public void The_best_score_and_the_mute_setting_are_saved()
    {
        play.World.Settings.Set("点击屏幕重新开始", 3);
        play.Tap(Key.M);
        play = Play.Open(new TapBirdScene(), play.World.Settings);
        Assert.Equal(0, play.World.Sound.Volume);
        Assert.Contains("High Score: 3", play.Texts);
        play.Tap("开始").Wait(0.5f);

        PlayRound(child => child.TapBlindly());
        Assert.Equal(3, play.World.Settings.GetInt("点击屏幕重新开始"));
        PlayRound(Fly);
        Assert.InRange(play.World.Settings.GetInt("点击屏幕重新开始"), 10, 1000);
    }

    void Fly(SimulatedChild child)
    {
        if (!Game.gameStarted || HeightAfter(child.Reaction) < Goal()) child.Tap(Key.Space);
    }

    void React(SimulatedChild child)
    {
        if (Bird.Node.Position2D.Y < Goal() + 0.5f) child.Tap(Key.Space);
    }

    float HeightAfter(float seconds)
    {
        var body = Bird.Node.Get<Body2D>()!;
        var gravity = play.World.Physics2D.Gravity.Y * body.GravityScale;
        return Bird.Node.Position2D.Y + body.Velocity.Y * seconds + gravity * seconds * seconds / 2;
    }

    /// <summary>Returns the height at which the bird should fly: slightly below the centre of the next gap.</summary>
    float Goal()
    {
        var next = play.World.FindAll<Column>().FirstOrDefault(column => column.Node.Position2D.X > Bird.Node.Position2D.X - 1);
        return next && next.Node.Position2D.X < Bird.Node.Position2D.X + 8 ? next.Node.Position2D.Y - 0.7f : 0;
    }

    float PlayRound(Action<SimulatedChild> want)
    {
        play.Tap(Key.Space);
        var child = new SimulatedChild(play);
        var seconds = child.Play(LongestRound, () => want(child), until: () => !Game.gameStarted);
        if (Game.gameStarted) play.Tap(Key.Escape).Wait(0.5f).Tap("开始").Wait(0.5f);
        else play.Wait(2).Tap("再试一次");
        return seconds;
    }
}
