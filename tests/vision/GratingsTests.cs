using Whale.Engine.Storage;
using Whale.Media.VideoPlayer;
using Whale.Tests.Engine;
using Whale.Tests.Flashes;
using Whale.Vision.Gratings;

namespace Whale.Tests.Vision;

public class GratingsTests
{
    const int FramesOfOne = 180;
    static readonly (Color, Color) BlackWhite = (Color.Black, Color.White);
    static readonly (Color, Color) RedYellow = (new(1, 0, 0), new(1, 235 / 255f, 4 / 255f));

    [Fact]
    public void Each_grating_of_a_cycle_is_shown_for_three_seconds()
    {
        var play = Play.Scene(_ => Backgrounds.Gratings(difficulty: 1));
        var grating = play.Get<Grating>();
        int[] swapping = [0, 2, 6, 7, 11, 12, 0, 2, 16, 17, 18, 19];
        int[] patterns = [.. swapping, .. swapping, 0, 2, 20, 21, 24, 25, .. swapping];
        var clock = 0;
        for (var i = 0; i < patterns.Length * 2; i++)
        {
            var (index, pattern) = (i % patterns.Length, patterns[i % patterns.Length]);
            var (motion, speed) = pattern switch
            {
                0 or 2 => (GratingMotion.Blink, 1f),
                24 or 25 => (GratingMotion.Blink, 1.5f),
                _ when index is >= 12 and < 30 => (GratingMotion.Turn, 0.7854f),
                _ => (GratingMotion.Still, 2f),
            };
            var (first, second) = i % 2 == 0 ? BlackWhite : RedYellow;
            for (var frame = 0; frame < FramesOfOne; frame++)
            {
                var isSwapped = motion == GratingMotion.Still && frame / 30 % 2 != 0;
                Assert.Equal(
                    (i, frame, pattern, motion, 50f, speed, isSwapped ? second : first, isSwapped ? first : second),
                    (i, frame, (int)grating.Pattern, grating.Motion, grating.StripeWidth, grating.Speed, grating.First, grating.Second));
                if (motion != GratingMotion.Still) Assert.Equal(clock++ / 60f, grating.MotionTime, tolerance: 1e-4);
                play.Frames(1);
            }
        }
    }

    public static TheoryData<string, float, Action<Node>> Playlists => new()
    {
        { "简单", 126, _ => Backgrounds.Gratings(difficulty: 0) },
        { "中等", 126, _ => Backgrounds.Gratings(difficulty: 1) },
        { "困难", 126, _ => Backgrounds.Gratings(difficulty: 2) },
        { "over films", 168, LayOverFilm },
    };

    /// <summary>Checks that no grating flashes fast enough to cause a seizure.</summary>
    [Theory]
    [MemberData(nameof(Playlists))]
    public void No_point_of_a_grating_flashes_more_than_three_times_a_second(string name, float seconds, Action<Node> build)
    {
        var play = Play.Scene(build);
        var grating = play.Get<Grating>();
        var positions = (Vector2[])[new(1200, 900), new(1200, 540), new(-1190, 320), new(1150, 0), new(0, 900), new(-5, 530), new(600, -400), new(70, 30)];
        var seen = positions.Select(_ => new ScreenCell()).ToArray();
        var most = 0;
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            foreach (var (i, position) in positions.Index())
            {
                var (x, y) = GratingRules.ToPattern(grating, position);
                var isSecond = GratingRules.Of(grating.Pattern)(x, y) != GratingRules.IsSwapped(grating);
                seen[i].See(ScreenCell.LightOf(isSecond ? grating.Second : grating.First));
                most = Math.Max(most, Math.Max(seen[i].Light.Changes, seen[i].Red.Changes));
            }
            play.Frames(1);
        }
        Assert.True(most is > 2 and <= 6, $"{name}: a point became light or dark {most} times within a second.");
    }

    [Fact]
    public void The_stripes_lie_behind_the_game_and_swap_colours_after_half_a_second()
    {
        var play = Play.Scene(root =>
        {
            root.AddChild("Thing").Add(new RoundedPanel { Size = new(2), Color = RedYellow.Item1, Radius = 0 });
            Backgrounds.Gratings(difficulty: 2);
        });
        foreach (var (begin, end) in (ReadOnlySpan<(float, float)>)[(6.1f, 0), (0.4f, 1)])
        {
            var screenshot = play.Wait(begin).Screenshot();
            Assert.Equal(RedYellow.Item1, screenshot[screenshot.Width / 2, screenshot.Height / 2]);
            for (var x = 0; x < screenshot.Width; x++)
                Assert.Equal((x, (x / 30 + end) % 2 == 0 ? Color.Black : Color.White), (x, screenshot[x, 100]));
        }
    }

    [Fact]
    public void The_first_page_offers_three_gratings_before_its_own_button()
    {
        var begin = default(Button)!;
        var play = Play.Scene(_ =>
        {
            Backgrounds.ChoiceOfGratings();
            Pages(Panel("一", begin = Button("开始").Sized(1800, 700)));
        });
        Assert.Empty(play.World.FindAll<Grating>());
        Assert.True(play.Get("Hand").IsActiveInTree);
        foreach (var (choice, width) in (ReadOnlySpan<(string, float)>)[("简单", 80), ("困难", 30), ("中等", 50)])
        {
            Assert.False(begin.IsUsable);
            play.Wait(0.5f).Tap(choice);
            var position = begin.Node.Position2D;
            play.Wait(7);
            Assert.True(begin.IsUsable);
            // The panel with this button doesn't move while the child looks at it.
            Assert.Equal(position, begin.Node.Position2D);
            Assert.Null(play.World.FindVisible("Hand"));
            var grating = Assert.Single(play.World.FindAll<Grating>());
            Assert.Equal((width, GratingPattern.Stripes), (grating.StripeWidth, grating.Pattern));
            play.Tap(play.Get<OvBackgroundSystem>().chooseButton);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_round_is_paused_and_hidden_while_the_child_chooses_a_background(bool isMoving)
    {
        var (button, clock, round) = (default(Button)!, default(RoundTimer)!, default(Node)!);
        var play = Play.Scene(_ =>
        {
            button = isMoving ? Backgrounds.ChoiceOfGratings().chooseButton : Backgrounds.ChoiceOfStripes().tuichuButton;
            Pages(Panel("一"), round = Layer(clock = RoundTimer()));
        });
        Assert.False(play.World.Time.IsPaused, "The example beside the first choice doesn't move, because the game is paused.");
        play.Tap("困难").Wait(1).Tap(button).Wait(1);
        round.Open(); // A page can open while the child is choosing a background, for example after a download.
        clock.Begin(60, () => { });
        play.Wait(1);
        var (left, width) = (clock.SecondsLeft, Width());
        play.Tap(button).Wait(9);
        Assert.True(play.Get<GuideHand>().IsVisible, "The guide hand doesn't appear while the game is paused.");
        play.Tap(Key.Escape);
        Assert.DoesNotContain("困难", play.Texts);
        Assert.InRange(clock.SecondsLeft, left - 0.1f, left);
        Assert.Equal(width, Width());
        play.Wait(1);
        Assert.InRange(clock.SecondsLeft, left - 1.2f, left - 0.9f);

        float Width() => Assert.Single(play.World.FindAll<Grating>()).StripeWidth;
    }

    static void LayOverFilm(Node root)
    {
        var grating = root.AddChild("Film").Add(new Canvas()).Node.AddChild("Grating").Add(new Grating { Size = Screen.Size });
        grating.Node.Add(new BfGratingController { grating = grating });
    }

    [Fact]
    public void The_chosen_stripes_return_until_the_child_chooses_others()
    {
        var settings = new Settings(new MemorySettings());
        Open().Tap("困难");
        var play = Open();
        Assert.Equal(30, Assert.Single(play.World.FindAll<Grating>()).StripeWidth);
        play.Tap(play.Get<qiehuanbeijing>().tuichuButton);
        Assert.Contains("困难", play.Texts);
        Assert.Contains("困难", Open().Texts);

        Play Open() => Play.Scene(_ => Backgrounds.ChoiceOfStripes(), settings);
    }
}
