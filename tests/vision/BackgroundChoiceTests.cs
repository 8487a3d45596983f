using Whale.Engine.Storage;
using Whale.Vision.Gratings;

namespace Whale.Tests.Vision;

/// <summary>Tests how the child chooses the background of a game: moving gratings in some games, and static stripes in others.</summary>
public class BackgroundChoiceTests
{
    const string WideStripes = "简单"; // "easy"
    const string MediumStripes = "中等"; // "medium"
    const string NarrowStripes = "困难"; // "hard"

    /// <summary>The text on the start button of the game's first page.</summary>
    const string StartText = "开始";

    // Widths of these stripes in screen points.
    const float WideWidth = 80;
    const float MediumWidth = 50;
    const float NarrowWidth = 30;

    [Theory]
    [InlineData(WideStripes, WideWidth)]
    [InlineData(MediumStripes, MediumWidth)]
    [InlineData(NarrowStripes, NarrowWidth)]
    public void The_first_page_offers_three_gratings_before_its_own_button(string choice, float stripeWidth)
    {
        var play = OpenGame(withGratings: true);
        Assert.Empty(play.World.FindAll<Grating>());
        Assert.NotNull(play.World.Find<GuideHand>());
        Assert.DoesNotContain(StartText, play.Texts);

        play.Wait(0.5f).Tap(choice);
        play.Wait(7); // until the first stripes appear
        Assert.Null(play.World.Find<GuideHand>());
        Assert.Contains(StartText, play.Texts);
        var grating = VisibleGrating(play);
        Assert.Equal(GratingPattern.Stripes, grating.Pattern);
        Assert.Equal(stripeWidth, grating.StripeWidth);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_child_can_choose_another_background_on_the_first_page(bool withGratings)
    {
        var play = OpenGame(withGratings).Tap(WideStripes).Wait(1);
        Assert.Equal(WideWidth, VisibleGrating(play).StripeWidth);
        play.Tap(ReopenButton(play)).Wait(1);
        Assert.DoesNotContain(StartText, play.Texts);
        play.Tap(NarrowStripes).Wait(1);
        Assert.Equal(NarrowWidth, VisibleGrating(play).StripeWidth);
    }

    [Fact]
    public void The_first_page_keeps_its_place_after_the_choice()
    {
        var startButton = default(Button)!;
        var play = Play.Scene(_ =>
        {
            Backgrounds.AddChoiceOfGratings();
            // The button is much larger than the choice, so the panel around it has to grow.
            Pages(Panel("一", startButton = Button(StartText).Sized(1800, 700)));
        });
        play.Wait(0.5f); // until the page stands still after it has opened
        play.Tap(WideStripes);
        var position = startButton.Node.Position2D;
        play.Wait(1);
        Assert.Equal(position, startButton.Node.Position2D);
    }

    [Fact]
    public void The_bright_first_page_fades_to_the_dark_stripes()
    {
        var play = OpenGame(withGratings: false);
        Display.WithCrossfade(() =>
        {
            var brightnessBefore = BrightnessOfCorner();
            play.Tap(WideStripes);
            var brightnessDuringFade = BrightnessOfCorner();
            play.Wait(0.2f);
            var brightnessAfterwards = BrightnessOfCorner();
            Assert.InRange(brightnessDuringFade, brightnessAfterwards + 0.1f, brightnessBefore - 0.1f);
        });

        float BrightnessOfCorner() => play.Screenshot()[0, 0].G;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_game_isnt_paused_during_the_first_choice_so_its_demo_moves(bool withGratings)
    {
        var play = OpenGame(withGratings);
        Assert.False(play.World.Time.IsPaused);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_round_is_paused_while_the_child_chooses_another_background(bool withGratings)
    {
        var play = OpenGame(withGratings).Tap(NarrowStripes);
        var clock = BeginRound(play);
        play.Wait(1);
        var secondsLeft = clock.SecondsLeft;

        play.Tap(ReopenButton(play)).Wait(9); // The guide hand appears after 8 s.
        Assert.True(play.Get<GuideHand>().IsVisible, "The guide hand doesn't appear while the game is paused.");
        play.Tap(Key.Escape);
        Assert.InRange(clock.SecondsLeft, secondsLeft - 0.1f, secondsLeft);
        play.Wait(1);
        Assert.InRange(clock.SecondsLeft, secondsLeft - 1.2f, secondsLeft - 0.9f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_background_stays_the_same_if_the_child_goes_back_without_a_choice(bool withGratings)
    {
        var play = OpenGame(withGratings).Tap(NarrowStripes);
        BeginRound(play);
        play.Wait(1).Tap(ReopenButton(play)).Wait(1).Tap(Key.Escape);
        Assert.DoesNotContain(NarrowStripes, play.Texts);
        Assert.Equal(NarrowWidth, VisibleGrating(play).StripeWidth);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_page_that_opens_during_the_choice_closes_it(bool withGratings)
    {
        var play = OpenGame(withGratings).Tap(NarrowStripes).Wait(1);
        play.Tap(ReopenButton(play)).Wait(1);
        BeginRound(play); // for example after a download
        play.Wait(1);
        Assert.DoesNotContain(NarrowStripes, play.Texts);
        Assert.Equal(NarrowWidth, VisibleGrating(play).StripeWidth);
    }

    /// <summary>Opens a game that has a first page, and another page for its rounds.</summary>
    /// <param name="withGratings">Whether the child chooses between moving gratings. Otherwise, they choose between static stripes.</param>
    static Play OpenGame(bool withGratings) => Play.Scene(_ =>
    {
        if (withGratings) Backgrounds.AddChoiceOfGratings();
        else Backgrounds.AddChoiceOfStripes();
        Pages(
            Panel("一", Button(StartText)),
            Layer(RoundClock()));
    });

    /// <summary>Opens the page for rounds, and returns its clock.</summary>
    static RoundClock BeginRound(Play play)
    {
        var clock = play.Get<RoundClock>();
        var roundPage = clock.Node.Parent!;
        roundPage.Open();
        clock.Begin(60, () => { });
        return clock;
    }

    /// <summary>Returns the button that opens the choice again.</summary>
    static Button ReopenButton(Play play)
    {
        var gratings = play.World.Find<OvBackgroundSystem>();
        return gratings ? gratings.chooseButton : play.Get<qiehuanbeijing>().tuichuButton;
    }

    static Grating VisibleGrating(Play play) => Assert.Single(play.World.FindAll<Grating>());

    [Fact]
    public void The_chosen_stripes_return_until_the_child_chooses_others()
    {
        var settings = new Settings(new MemorySettings());
        Open().Tap(NarrowStripes);

        var play = Open();
        Assert.Equal(NarrowWidth, VisibleGrating(play).StripeWidth);
        play.Tap(ReopenButton(play));
        Assert.Contains(NarrowStripes, play.Texts);

        // Opening the choice has deleted the saved one. The child leaves the game without choosing again, so the next start asks.
        Assert.Contains(NarrowStripes, Open().Texts);

        Play Open() => Play.Scene(_ => Backgrounds.AddChoiceOfStripes(), settings);
    }
}
