using Whale.Media.VideoPlayer;
using Whale.Tests.Engine;
using Whale.Vision.Gratings;

namespace Whale.Tests.Vision;

/// <summary>Tests the moving gratings in the background of a game.</summary>
public class GratingsTests
{
    const int FramesPerSecond = 60;

    /// <summary>Each pattern is shown for three seconds in black and white, and then for three seconds in red and yellow.</summary>
    const int FramesPerGrating = 3 * FramesPerSecond;

    /// <summary>A cycle consists of 42 gratings.</summary>
    const int CycleSeconds = 42 * 3;

    static readonly (Color First, Color Second) BlackWhite = (Color.Black, Color.White);
    static readonly (Color First, Color Second) RedYellow = (new(1, 0, 0), new(1, 235 / 255f, 4 / 255f));

    /// <summary>A pattern of a cycle, as a <see cref="Grating"/> shows it.</summary>
    sealed record ShownPattern(GratingPattern Pattern, GratingMotion Motion, float Speed);

    static readonly ShownPattern BlinkingColor = new(GratingPattern.Plain, GratingMotion.Blink, Speed: 1);

    /// <summary>Patterns that swap their two colours instead of moving.</summary>
    static readonly ShownPattern[] StillPatterns =
    [
        BlinkingColor,
        new(GratingPattern.Stripes, GratingMotion.Still, Speed: 2),
        new(GratingPattern.Checks, GratingMotion.Still, Speed: 2),
        BlinkingColor,
        new(GratingPattern.Dots, GratingMotion.Still, Speed: 2),
        new(GratingPattern.Diamonds, GratingMotion.Still, Speed: 2),
    ];

    const float EighthOfTurn = 0.7854f; // in radians

    static readonly ShownPattern[] MovingPatterns =
    [
        BlinkingColor,
        new(GratingPattern.Stripes, GratingMotion.Turn, EighthOfTurn),
        new(GratingPattern.Checks, GratingMotion.Turn, EighthOfTurn),
        BlinkingColor,
        new(GratingPattern.Dots, GratingMotion.Turn, EighthOfTurn),
        new(GratingPattern.Diamonds, GratingMotion.Turn, EighthOfTurn),
        BlinkingColor,
        new(GratingPattern.Rays, GratingMotion.Turn, EighthOfTurn),
        new(GratingPattern.Circles, GratingMotion.Blink, Speed: 1.5f),
    ];

    static readonly ShownPattern[] Cycle = [.. StillPatterns, .. MovingPatterns, .. StillPatterns];

    [Fact]
    public void Each_grating_of_a_cycle_is_shown_for_three_seconds()
    {
        var play = Play.Scene(_ => Backgrounds.AddMovingGratings(difficulty: 1));
        for (var cycle = 1; cycle <= 2; cycle++)
        {
            foreach (var shown in Cycle)
            {
                AssertShownForThreeSeconds(shown, (int)shown.Pattern, BlackWhite, play);
                AssertShownForThreeSeconds(shown, NumberInRedYellow(shown.Pattern), RedYellow, play);
            }
        }
    }

    /// <summary>
    /// Returns the number with which the exercise selects a pattern in red and yellow. It is the next number after that of the same pattern
    /// in black and white. Only the plain colours have three numbers: 0 for black, 1 for white and 2 for red.
    /// </summary>
    static int NumberInRedYellow(GratingPattern pattern) => pattern == GratingPattern.Plain ? 2 : (int)pattern + 1;

    static void AssertShownForThreeSeconds(ShownPattern shown, int patternNumber, (Color First, Color Second) colors, Play play)
    {
        var grating = play.Get<Grating>();
        for (var frame = 0; frame < FramesPerGrating; frame++)
        {
            Assert.Equal(patternNumber, (int)grating.Pattern);
            Assert.Equal(shown.Motion, grating.Motion);
            Assert.Equal(shown.Speed, grating.Speed);
            Assert.Equal(50, grating.StripeWidth); // the width for difficulty 1

            // Blinking gratings swap their colours by themselves, without changing `First` and `Second`.
            var halfSeconds = frame / (FramesPerSecond / 2);
            var isSwapped = shown.Motion == GratingMotion.Still && halfSeconds % 2 != 0;
            Assert.Equal(isSwapped ? colors.Second : colors.First, grating.First);
            Assert.Equal(isSwapped ? colors.First : colors.Second, grating.Second);
            play.Frames(1);
        }
    }

    [Fact]
    public void A_cycle_that_is_not_repeated_ends_with_its_last_grating()
    {
        var play = Play.Scene(_ => Backgrounds.AddMovingGratings().loopPlayback = false);
        play.Wait(CycleSeconds + 10);
        Assert.Equal(NumberInRedYellow(GratingPattern.Diamonds), (int)play.Get<Grating>().Pattern);
    }

    [Fact]
    public void The_motion_continues_from_one_moving_grating_to_the_next()
    {
        var play = Play.Scene(_ => Backgrounds.AddMovingGratings(difficulty: 1));
        var grating = play.Get<Grating>();
        var movingFrames = 0;
        var gratingsPerCycle = Cycle.Length * 2; // each pattern in two pairs of colours
        var framesPerCycle = gratingsPerCycle * FramesPerGrating;
        for (var frame = 0; frame < 2 * framesPerCycle; frame++)
        {
            if (grating.Motion != GratingMotion.Still)
            {
                Assert.Equal((float)movingFrames / FramesPerSecond, grating.MotionTime, tolerance: 1e-4);
                movingFrames++;
            }
            play.Frames(1);
        }
    }

    /// <summary>Gratings, with the number of seconds that a whole cycle takes.</summary>
    public static TheoryData<string, int, Action<Node>> Cycles => new()
    {
        { "简单", CycleSeconds, _ => Backgrounds.AddMovingGratings(difficulty: 0) },
        { "中等", CycleSeconds, _ => Backgrounds.AddMovingGratings(difficulty: 1) },
        { "困难", CycleSeconds, _ => Backgrounds.AddMovingGratings(difficulty: 2) },
        { "over films", 42 * 4, AddGratingOverFilm },
    };

    static void AddGratingOverFilm(Node root)
    {
        var canvas = root.AddChild("Film").Add(new Canvas());
        var grating = canvas.Node.AddChild("Grating").Add(new Grating { Size = Screen.Size });
        grating.Node.Add(new BfGratingController { grating = grating });
    }

    /// <summary>Checks that no grating flashes fast enough to cause a seizure.</summary>
    [Theory]
    [MemberData(nameof(Cycles))]
    public void No_point_of_a_grating_flashes_more_than_three_times_a_second(string name, int seconds, Action<Node> build)
    {
        var play = Play.Scene(build);
        var watcher = new GratingWatcher(play.Get<Grating>());
        for (var frame = 0; frame < seconds * FramesPerSecond; frame++)
        {
            watcher.See();
            play.Frames(1);
        }

        const int changesPerFlash = 2; // to light and back to dark
        var changes = watcher.MaxChanges;
        Assert.True(changes > changesPerFlash, $"{name}: the test doesn't see how the gratings change.");
        Assert.True(changes <= 3 * changesPerFlash, $"{name}: a point became light or dark {changes} times within a second.");
    }

    /// <summary>On most displays, no frame begins exactly when a grating ends.</summary>
    [Theory]
    [InlineData(59.95)]
    [InlineData(60.02)]
    [InlineData(143.98)]
    [InlineData(165)] // Frames begin when a grating ends, but rounding errors make some of them a little too early.
    public void No_colour_appears_for_only_a_moment(double refreshRate)
    {
        var play = Play.Scene(_ => Backgrounds.AddMovingGratings());
        var grating = play.Get<Grating>();
        var look = Look();
        var lookStart = play.World.Time.Now;
        while (play.World.Time.Now < CycleSeconds)
        {
            play.Frame(1 / refreshRate);
            if (Look() == look) continue;
            var visibleSeconds = play.World.Time.Now - lookStart;
            Assert.True(visibleSeconds > 0.3, $"{look} was visible for {visibleSeconds:0.000} s only.");
            look = Look();
            lookStart = play.World.Time.Now;
        }

        (GratingPattern Pattern, Color First, bool IsSwapped) Look() =>
            (grating.Pattern, grating.First, GratingRules.AreColorsSwapped(grating));
    }

    [Theory]
    [InlineData(59.83)]
    [InlineData(59.95)]
    public void After_a_quarter_of_an_hour_the_gratings_still_change_on_time(double refreshRate)
    {
        const double sevenCycles = 7 * CycleSeconds;
        var play = Play.Scene(_ => Backgrounds.AddMovingGratings());
        var grating = play.Get<Grating>();
        PlayUntil(sevenCycles - 0.1);
        Assert.Equal(NumberInRedYellow(GratingPattern.Diamonds), (int)grating.Pattern); // the last grating of a cycle
        PlayUntil(sevenCycles + 0.1);
        Assert.Equal(GratingPattern.Plain, grating.Pattern); // the first one

        void PlayUntil(double seconds)
        {
            while (play.World.Time.Now < seconds) play.Frame(1 / refreshRate);
        }
    }

    [Fact]
    public void The_stripes_swap_colours_after_half_a_second()
    {
        var play = Play.Scene(_ => Backgrounds.AddMovingGratings(difficulty: 2));
        play.Wait(6.1f); // Two plain backgrounds are shown for three seconds each before the first stripes.
        AssertStripes(Color.Black, Color.White, play.Screenshot());
        play.Wait(0.4f);
        AssertStripes(Color.White, Color.Black, play.Screenshot());
    }

    static void AssertStripes(Color first, Color second, Screenshot screenshot)
    {
        const int stripeWidth = 30;
        for (var x = 0; x < screenshot.Width; x++)
        {
            var stripe = x / stripeWidth;
            var isFirst = stripe % 2 == 0;
            Assert.Equal(isFirst ? first : second, screenshot[x, 100]);
        }
    }

    [Fact]
    public void The_gratings_lie_behind_the_game()
    {
        var red = new Color(1, 0, 0);
        var play = Play.Scene(root =>
        {
            root.AddChild("Thing").Add(new RoundedPanel { Size = new(2), Color = red, Radius = 0 });
            Backgrounds.AddMovingGratings();
        });
        var screenshot = play.Screenshot();
        Assert.Equal(red, screenshot[screenshot.Width / 2, screenshot.Height / 2]);
    }
}
