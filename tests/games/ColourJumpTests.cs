using Whale.Jumps.ColourJump;

namespace Whale.Tests.Games;

public class ColourJumpTests
{
    /// <summary>A run ends after this many seconds, even if the jellyfish still swims.</summary>
    const float MaxRunSeconds = 120;

    const int RunsPerPlayer = 32;

    readonly Play play = Play.Open(new ColourJumpScene()).Tap("开始");
    readonly ColourJumpPlayer player;

    public ColourJumpTests() => player = new(play);

    Manager Game => play.Get<Manager>();
    Player Jellyfish => play.Get<Player>();

    [Fact]
    public void A_child_who_waits_for_a_free_path_gets_much_higher_than_blind_taps()
    {
        var looking = AverageScore(player.SwimWhenFree);
        var tappingBlindly = AverageScore(child => child.TapBlindly());
        var hammering = AverageScore(child => child.Hammer(Key.Space));
        Assert.InRange(looking, 40, 100);
        Assert.InRange(tappingBlindly, 0, looking / 2.5f);
        Assert.InRange(hammering, 0, looking / 2.5f);
    }

    float AverageScore(Action<SimulatedChild> act) => Enumerable.Range(0, RunsPerPlayer).Average(_ => PlayRun(act));

    /// <summary>Plays one run, starts the next one, and returns the score.</summary>
    float PlayRun(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(MaxRunSeconds, () => act(child), until: () => !Game.IsPlaying);
        var score = Game.score;
        if (Game.IsPlaying) play.Tap(Key.Escape).Wait(0.5f).Tap("开始");
        else play.Wait(2).Tap("再试一次");
        return score;
    }

    [Fact]
    public void The_jellyfish_stays_on_the_rock_until_the_first_tap_of_each_run()
    {
        play.Wait(10);
        Assert.True(Game.IsPlaying);
        var heightOnRock = Jellyfish.Node.Position2D.Y;

        PlayRun(child => child.TapBlindly());
        play.Wait(4);
        Assert.Equal(0, Game.score);
        Assert.Equal(heightOnRock, Jellyfish.Node.Position2D.Y);
    }

    [Fact]
    public void The_greatest_height_is_saved_and_shown_on_the_first_page()
    {
        const float previousBest = 5;
        var settings = play.World.Settings;
        settings.Set("HighScore", previousBest);
        var score = PlayRun(player.SwimWhenFree);
        var best = MathF.Max(score, previousBest);
        Assert.Equal(best, settings.GetFloat("HighScore"));

        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains($"最高分: {best:0}", play.Texts);
    }

    [Fact]
    public void The_sound_setting_is_saved()
    {
        play.Tap(Key.Escape).Wait(0.5f); // to the first page
        play.Tap("音效：开");
        Assert.Equal(0, play.World.Sound.Volume);
        Assert.Equal(0, play.World.Settings.GetInt("SoundEnabled", 1));
    }

    [Fact]
    public void A_new_pufferfish_doesnt_jump_to_another_position_in_its_second_frame()
    {
        play.Get<Spawner>().InitializeObstacles();
        play.Frames(1);
        var fish = play.Get<HorizontalMovement>().Node;
        var firstX = fish.Position2D.X;
        play.Frames(1);
        Assert.Equal(firstX, fish.Position2D.X, 0.1f);
    }

    [Fact]
    public void A_whole_ring_of_urchins_is_visible_above_the_jellyfish_even_while_it_rises()
    {
        // From a jellyfish that touches the lowest urchin to the top of the highest one.
        const float ringHeight = 6.1f;
        for (var tap = 0; tap < 3; tap++)
        {
            // The camera lags behind most while the jellyfish is fast.
            play.Tap(Key.Space).Wait(0.3f);
            var topOfScreen = VisibleArea.Window(play.World).Max.Y;
            var visibleHeight = topOfScreen - Jellyfish.Node.Position2D.Y;
            Assert.True(visibleHeight > ringHeight, $"Only {visibleHeight} units are visible.");
            play.Wait(0.3f);
        }
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: player.SwimWhenFree, Score: () => Game.score) { IsOver = () => !Game.IsPlaying };
}
