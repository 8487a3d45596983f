using Whale.TapGames.TapBird;

namespace Whale.Tests.Games;

public class TapBirdTests
{
    /// <summary>Seconds after which a round is stopped, even if the bird is still flying.</summary>
    const float LongestRound = 120;

    /// <summary>Settings key of the best score, in spite of its wording ("tap the screen to start again").</summary>
    const string BestScoreKey = "点击屏幕重新开始";

    readonly Play play = Play.Open(new TapBirdScene()).Tap("开始").Wait(0.5f);

    GameControl Game => play.Get<GameControl>();
    Body2D BirdBody => play.Get<Bird>().Node.Get<Body2D>()!;

    /// <summary>Whether the bird is flying: after the first tap of a round, and until it hits something.</summary>
    bool IsFlying => Game.gameStarted;

    [Fact]
    public void A_child_who_looks_ahead_flies_longer_than_one_who_reacts_and_far_longer_than_blind_taps()
    {
        var player = new TapBirdPlayer(play);
        var planning = new List<float>();
        var reacting = new List<float>();
        var guessing = new List<float>();
        for (var round = 0; round < 6; round++)
        {
            planning.Add(PlayRound(player.LookAhead));
            reacting.Add(PlayRound(player.React));
            guessing.Add(PlayRound(child => child.TapBlindly()));
        }
        Assert.InRange(planning.Average(), 100, LongestRound + 1);
        Assert.InRange(reacting.Average(), 20, planning.Average());
        Assert.InRange(guessing.Average(), 2, reacting.Average() / 2);
    }

    /// <summary>Plays a round, returns the seconds that the bird flew, and opens the next round.</summary>
    float PlayRound(Action<SimulatedChild> act)
    {
        play.Tap(Key.Space);
        var child = new SimulatedChild(play);
        var seconds = child.Play(LongestRound, () => act(child), until: () => !IsFlying);
        if (IsFlying) play.Tap(Key.Escape).Wait(0.5f).Tap("开始").Wait(0.5f); // The time is up, but no result page has opened.
        else play.Wait(2).Tap("再试一次");
        return seconds;
    }

    [Fact]
    public void The_first_tap_releases_the_bird_and_the_next_one_lifts_it()
    {
        play.Wait(5);
        Assert.False(IsFlying);

        play.Tap(Key.Space).Wait(0.5f);
        Assert.InRange(BirdBody.Velocity.Y, -3, -0.1f); // The bird falls.

        play.Tap(Key.Space).Wait(0.1f);
        Assert.InRange(BirdBody.Velocity.Y, 1, 3);
    }

    [Fact]
    public void Only_a_higher_score_replaces_the_best_one()
    {
        var settings = play.World.Settings;
        settings.Set(BestScoreKey, 3);
        PlayRound(child => child.TapBlindly());
        Assert.Equal(3, settings.GetInt(BestScoreKey));

        PlayRound(new TapBirdPlayer(play).LookAhead);
        Assert.InRange(settings.GetInt(BestScoreKey), 10, 1000);
    }

    [Fact]
    public void The_best_score_and_the_sound_settings_are_back_when_the_game_is_opened_again()
    {
        var settings = play.World.Settings;
        settings.Set(BestScoreKey, 3);
        var firstPage = Play.Open(new TapBirdScene(), settings);
        firstPage.Get("Sound volume").Get<Slider>()!.Value = 0.4f;
        firstPage.Tap("开始").Tap(Key.M); // mutes the game

        var reopenedPlay = Play.Open(new TapBirdScene(), settings);
        Assert.Equal(0, reopenedPlay.World.Sound.Volume);
        Assert.Contains("High Score: 3", reopenedPlay.Texts);
        reopenedPlay.Tap("开始").Tap(Key.M); // unmutes the game
        Assert.Equal(0.4f, reopenedPlay.World.Sound.Volume);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: new TapBirdPlayer(play).LookAhead, Score: () => Game.score)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };
}
