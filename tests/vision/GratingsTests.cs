using Whale.Engine.Storage;
using Whale.Media.VideoPlayer;
using Whale.Tests.Engine;
using Whale.Tests.Flashes;
using Whale.Vision.Gratings;

namespace Whale.Tests.Vision;

public class GratingsTests
{
    const int FramesPerGrating = 180;

    /// <summary>Gratings that don't move swap their two colours after this many frames.</summary>
    const int FramesPerSwap = 30;

    static readonly (Color, Color) BlackWhite = (Color.Black, Color.White);
    static readonly (Color, Color) RedYellow = (new(1, 0, 0), new(1, 235 / 255f, 4 / 255f));

    [Fact]
    public void Each_grating_of_a_cycle_is_shown_for_three_seconds()
    {
        const float eighthOfTurn = 0.7854f; // in radians
        GratingPattern[] group =
        [
            GratingPattern.Plain, GratingPattern.Stripes, GratingPattern.Checks,
            GratingPattern.Plain, GratingPattern.Dots, GratingPattern.Diamonds,
        ];
        GratingPattern[] patterns = [.. group, .. group, GratingPattern.Plain, GratingPattern.Rays, GratingPattern.Circles, .. group];
        var play = Play.Scene(_ => Backgrounds.AddMovingGratings(difficulty: 1));
        var grating = play.Get<Grating>();
        var motionFrames = 0; // of all gratings that have moved so far, because their time continues from one to the next
        const int cycles = 2;
        for (var i = 0; i < patterns.Length * 2 * cycles; i++)
        {
            // Each pattern appears in black and white, and then in red and yellow.
            var isRedYellow = i % 2 != 0;
            var (first, second) = isRedYellow ? RedYellow : BlackWhite;
            var index = i / 2 % patterns.Length;
            var pattern = patterns[index];
            // In red and yellow, the same pattern has another number.
            var patternNumber = isRedYellow ? NumberInRedYellow(pattern) : (int)pattern;
            // The cycle begins and ends with a group of still patterns, whose colours the controller swaps. The patterns between them
            // rotate. A blinking grating swaps its colours by itself, without changing `First` and `Second`.
            var isRotating = index >= group.Length && index < patterns.Length - group.Length;
            var (motion, speed) = pattern switch
            {
                GratingPattern.Plain => (GratingMotion.Blink, 1f),
                GratingPattern.Circles => (GratingMotion.Blink, 1.5f),
                _ when isRotating => (GratingMotion.Turn, eighthOfTurn),
                _ => (GratingMotion.Still, 2f),
            };
            for (var frame = 0; frame < FramesPerGrating; frame++)
            {
                Assert.Equal(patternNumber, (int)grating.Pattern);
                Assert.Equal(motion, grating.Motion);
                Assert.Equal(speed, grating.Speed);
                Assert.Equal(50, grating.StripeWidth);

                var isSwapped = motion == GratingMotion.Still && frame / FramesPerSwap % 2 != 0;
                Assert.Equal(isSwapped ? second : first, grating.First);
                Assert.Equal(isSwapped ? first : second, grating.Second);

                if (motion != GratingMotion.Still)
                {
                    Assert.Equal(motionFrames / 60f, grating.MotionTime, tolerance: 1e-4);
                    motionFrames++;
                }
                play.Frames(1);
            }
        }

        // The number after a black and white pattern is the same pattern in red and yellow. Only plain colours are numbered one by one:
        // black is 0, white 1 and red 2.
        static int NumberInRedYellow(GratingPattern pattern) => pattern == GratingPattern.Plain ? 2 : (int)pattern + 1;
    }

    public static TheoryData<string, float, Action<Node>> Playlists
    {
        get
        {
            // Each playlist is checked for a whole cycle.
            const float gratingsSeconds = 42 * 3; // 42 gratings for 3 s each
            const float filmGratingsSeconds = 42 * 4; // 42 gratings for 4 s each
            return new()
            {
                { "简单", gratingsSeconds, _ => Backgrounds.AddMovingGratings(difficulty: 0) },
                { "中等", gratingsSeconds, _ => Backgrounds.AddMovingGratings(difficulty: 1) },
                { "困难", gratingsSeconds, _ => Backgrounds.AddMovingGratings(difficulty: 2) },
                { "over films", filmGratingsSeconds, AddGratingOverFilm },
            };
        }
    }

    /// <summary>Checks that no grating flashes fast enough to cause a seizure.</summary>
    [Theory]
    [MemberData(nameof(Playlists))]
    public void No_point_of_a_grating_flashes_more_than_three_times_a_second(string name, float seconds, Action<Node> build)
    {
        var play = Play.Scene(build);
        var grating = play.Get<Grating>();
        // Points at many distances from the centre, from the corner of the largest window (2400 x 1800 points) to the middle. When a
        // pattern rotates, its outer parts move faster.
        Vector2[] positions =
        [
            new(1200, 900), new(1200, 540), new(-1190, 320), new(1150, 0),
            new(0, 900), new(-5, 530), new(600, -400), new(70, 30),
        ];
        var points = positions.Select(_ => new ScreenCell()).ToArray();
        var maxChanges = 0;
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            foreach (var (position, point) in positions.Zip(points))
            {
                var color = ColorAt(grating, position);
                point.See(ScreenCell.LightOf(color)); // updates both `Light` and `Red`
                maxChanges = Math.Max(maxChanges, point.Light.Changes);
                maxChanges = Math.Max(maxChanges, point.Red.Changes);
            }
            play.Frames(1);
        }
        // A flash is two changes: to light and back to dark.
        Assert.True(maxChanges > 2, $"{name}: the test doesn't see how the gratings change.");
        Assert.True(maxChanges <= 6, $"{name}: a point became light or dark {maxChanges} times within a second.");
    }

    static void AddGratingOverFilm(Node root)
    {
        var canvas = root.AddChild("Film").Add(new Canvas());
        var grating = canvas.Node.AddChild("Grating").Add(new Grating { Size = Screen.Size });
        grating.Node.Add(new BfGratingController { grating = grating });
    }

    static Color ColorAt(Grating grating, Vector2 position)
    {
        var (x, y) = GratingRules.ToPattern(grating, position);
        var isSecondPartAt = GratingRules.Of(grating.Pattern);
        var isInSecondPart = isSecondPartAt(x, y);
        var (firstPart, secondPart) = GratingRules.AreColorsSwapped(grating) ? (grating.Second, grating.First) : (grating.First, grating.Second);
        return isInSecondPart ? secondPart : firstPart;
    }

    [Fact]
    public void The_stripes_lie_behind_the_game_and_swap_colours_after_half_a_second()
    {
        const int stripeWidth = 30;
        var red = new Color(1, 0, 0);
        var play = Play.Scene(root =>
        {
            root.AddChild("Thing").Add(new RoundedPanel { Size = new(2), Color = red, Radius = 0 });
            Backgrounds.AddMovingGratings(difficulty: 2);
        });

        // Two plain backgrounds are shown for three seconds each before the first stripes.
        play.Wait(6.1f);
        AssertStripes(Color.Black, Color.White);

        play.Wait(0.4f);
        AssertStripes(Color.White, Color.Black);

        void AssertStripes(Color first, Color second)
        {
            var screenshot = play.Screenshot();
            Assert.Equal(red, screenshot[screenshot.Width / 2, screenshot.Height / 2]);
            for (var x = 0; x < screenshot.Width; x++)
            {
                var isFirst = x / stripeWidth % 2 == 0;
                Assert.Equal(isFirst ? first : second, screenshot[x, 100]);
            }
        }
    }

    [Fact]
    public void The_first_page_offers_three_gratings_before_its_own_button()
    {
        var startButton = default(Button)!;
        var play = Play.Scene(_ =>
        {
            Backgrounds.AddChoiceOfGratings();
            Pages(Panel("一", startButton = Button("开始").Sized(1800, 700)));
        });
        Assert.Empty(play.World.FindAll<Grating>());
        Assert.True(play.Get("Hand").IsActiveInTree);

        (string Choice, float StripeWidth)[] choices = [("简单", 80), ("困难", 30), ("中等", 50)];
        foreach (var (choice, stripeWidth) in choices)
        {
            Assert.False(startButton.IsUsable);
            play.Wait(0.5f).Tap(choice);
            var position = startButton.Node.Position2D;
            play.Wait(7); // until the first stripes appear
            Assert.True(startButton.IsUsable);
            // The panel with this button doesn't move while the child looks at it.
            Assert.Equal(position, startButton.Node.Position2D);
            Assert.Null(play.World.FindByNameOrText("Hand"));

            var grating = Assert.Single(play.World.FindAll<Grating>());
            Assert.Equal(stripeWidth, grating.StripeWidth);
            Assert.Equal(GratingPattern.Stripes, grating.Pattern);
            play.Tap(play.Get<OvBackgroundSystem>().chooseButton);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_round_is_paused_and_hidden_while_the_child_chooses_a_background(bool isMoving)
    {
        var reopenButton = default(Button)!;
        var clock = default(RoundClock)!;
        var round = default(Node)!;
        var play = Play.Scene(_ =>
        {
            reopenButton = isMoving ? Backgrounds.AddChoiceOfGratings().chooseButton : Backgrounds.AddChoiceOfStripes().tuichuButton;
            clock = RoundClock();
            round = Layer(clock);
            Pages(Panel("一"), round);
        });
        Assert.False(play.World.Time.IsPaused, "The game is paused, so the example beside the first choice doesn't move.");
        play.Tap("困难").Wait(1);

        play.Tap(reopenButton).Wait(1);
        round.Open(); // A page can open while the child is choosing a background, for example after a download. This closes the choice.
        clock.Begin(60, () => { });
        play.Wait(1);
        var secondsLeft = clock.SecondsLeft;
        var stripeWidth = StripeWidth();

        play.Tap(reopenButton).Wait(9); // Opens the choice again. The hand appears after eight seconds.
        Assert.True(play.Get<GuideHand>().IsVisible, "The guide hand doesn't appear while the game is paused.");
        play.Tap(Key.Escape);
        Assert.DoesNotContain("困难", play.Texts);
        Assert.InRange(clock.SecondsLeft, secondsLeft - 0.1f, secondsLeft);
        Assert.Equal(stripeWidth, StripeWidth());

        play.Wait(1);
        Assert.InRange(clock.SecondsLeft, secondsLeft - 1.2f, secondsLeft - 0.9f);

        float StripeWidth() => Assert.Single(play.World.FindAll<Grating>()).StripeWidth;
    }

    [Fact]
    public void The_chosen_stripes_return_until_the_child_chooses_others()
    {
        var settings = new Settings(new MemorySettings());
        Open().Tap("困难");

        var play = Open();
        Assert.Equal(30, Assert.Single(play.World.FindAll<Grating>()).StripeWidth);

        var stripes = play.Get<qiehuanbeijing>();
        play.Tap(stripes.tuichuButton); // opens the choice again
        Assert.Contains("困难", play.Texts);
        Assert.Contains("困难", Open().Texts);

        Play Open() => Play.Scene(_ => Backgrounds.AddChoiceOfStripes(), settings);
    }
}
