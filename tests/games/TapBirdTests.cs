using Whale.TapGames.TapBird;

namespace Whale.Tests.Games;

public class TapBirdTests
{
    /// <summary>Seconds after which a round is stopped, even if the bird is still flying.</summary>
    const float LongestRound = 120;

    const int Rounds = 6;

    /// <summary>Settings key of the best score, in spite of its wording ("tap the screen to start again").</summary>
    const string BestScoreKey = "点击屏幕重新开始";

    Play play = Play.Open(new TapBirdScene()).Tap("开始").Wait(0.5f);

    GameControl Game => play.Get<GameControl>();
    Bird Bird => play.Get<Bird>();

    /// <summary>Whether the bird is flying: after the first tap of a round, and until it hits something.</summary>
    bool IsFlying => Game.gameStarted;

    Vector2 BirdPosition => Bird.Node.Position2D;
    Body2D BirdBody => Bird.Node.Get<Body2D>()!;

    [Fact]
    public void A_child_who_looks_ahead_flies_longer_than_one_who_reacts_and_far_longer_than_blind_taps()
    {
        var planning = 0f;
        var reacting = 0f;
        var guessing = 0f;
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

    /// <summary>Plays a round, returns the seconds that the bird flew, and opens the next round.</summary>
    float PlayRound(Action<SimulatedChild> act)
    {
        play.Tap(Key.Space);
        var child = new SimulatedChild(play);
        var seconds = child.Play(LongestRound, () => act(child), until: () => !IsFlying);
        if (IsFlying) play.Tap(Key.Escape).Wait(0.5f).Tap("开始").Wait(0.5f);
        else play.Wait(2).Tap("再试一次");
        return seconds;
    }

    [Fact]
    public void The_first_tap_releases_the_bird_and_the_next_one_lifts_it()
    {
        play.Wait(5);
        Assert.False(IsFlying);

        play.Tap(Key.Space).Wait(0.5f);
        Assert.InRange(BirdBody.Velocity.Y, -3, -0.1f);

        play.Tap(Key.Space).Wait(0.1f);
        Assert.InRange(BirdBody.Velocity.Y, 1, 3);
    }

    [Fact]
    public void The_best_score_and_the_mute_setting_are_saved()
    {
        var settings = play.World.Settings;
        settings.Set(BestScoreKey, 3);
        play.Tap(Key.M); // mutes the game
        play = Play.Open(new TapBirdScene(), settings);
        Assert.Equal(0, play.World.Sound.Volume);
        Assert.Contains("High Score: 3", play.Texts);

        play.Tap("开始").Wait(0.5f);
        PlayRound(child => child.TapBlindly());
        Assert.Equal(3, play.World.Settings.GetInt(BestScoreKey));

        PlayRound(Fly);
        Assert.InRange(play.World.Settings.GetInt(BestScoreKey), 10, 1000);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: Fly, Score: () => Game.score) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    /// <summary>Flaps if the bird will be too low by the time the child has reacted.</summary>
    void Fly(SimulatedChild child)
    {
        if (!IsFlying || YAfter(child.Reaction) < TargetY()) child.Tap(Key.Space);
    }

    /// <summary>Flaps if the bird is too low now, or almost too low, because it sinks until the child has reacted.</summary>
    void React(SimulatedChild child)
    {
        const float margin = 0.5f;
        if (BirdPosition.Y < TargetY() + margin) child.Tap(Key.Space);
    }

    /// <summary>Returns the bird's vertical position after this many seconds without a flap.</summary>
    float YAfter(float seconds)
    {
        var gravity = play.World.Physics2D.Gravity.Y * BirdBody.GravityScale;
        return BirdPosition.Y + BirdBody.Velocity.Y * seconds + gravity * seconds * seconds / 2;
    }

    /// <summary>
    /// Returns the vertical position at which the bird should fly: slightly below the centre of the next gap, or in the middle
    /// of the screen if the gap is still far away.
    /// </summary>
    float TargetY()
    {
        var columnsAhead = play.World.FindAll<Column>().Where(column => column.Node.Position2D.X > BirdPosition.X - 1);
        var next = columnsAhead.MinBy(column => column.Node.Position2D.X);
        if (!next || next.Node.Position2D.X >= BirdPosition.X + 8) return 0;
        return next.Node.Position2D.Y - 0.7f;
    }
}
