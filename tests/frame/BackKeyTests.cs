using Whale.Frame;
using Whale.Kit.Showcase;
using Whale.TapGames.BrickBreaker;
using Whale.TapGames.FruitCatch;

namespace Whale.Tests.Frame;

/// <summary>Tests that the arrow on the screen and the back key lead back through the pages of a game, one page at a time.</summary>
public class BackKeyTests
{
    [Fact]
    public void The_arrow_leads_from_a_round_to_the_first_page_and_then_to_the_main_screen()
    {
        var play = OpenWithArrow(new QuizScene());
        Begin(play);
        TapArrow(play);
        TapArrow(play); // The first tap only asks whether to end the round.
        Assert.Contains("数一数", play.Texts); // the title on the game's first page
        TapArrow(play);
        Assert.Equal("MainScene", play.World.SceneName);
    }

    [Fact]
    public void The_arrow_ends_a_round_only_if_the_second_tap_comes_within_five_seconds()
    {
        var play = OpenWithArrow(new QuizScene());
        Begin(play);
        TapArrow(play);
        play.Wait(6);
        TapArrow(play);
        Assert.True(play.Get<Game>().IsPlaying);
        play.Wait(4);
        TapArrow(play);
        Assert.False(play.Get<Game>().IsPlaying);
    }

    [Fact]
    public void The_back_key_asks_before_it_discards_a_round()
    {
        var play = OpenWithArrow(new QuizScene());
        Begin(play);
        PressBackKey();
        Assert.True(play.Get<Game>().IsPlaying);
        PressBackKey();
        Assert.False(play.Get<Game>().IsPlaying);

        void PressBackKey()
        {
            play.Tap(Key.Escape);
            play.Wait(0.5f);
        }
    }

    [Fact]
    public void A_double_click_on_the_arrow_pauses_a_round_without_ending_it()
    {
        const float secondsBetweenClicks = 0.18f;
        var play = OpenWithArrow(new BrickBreakerScene()); // a game with a page for pauses
        Begin(play);
        var arrow = play.Get<TrReturnButton>().returnButton;
        play.Tap(arrow);
        play.Wait(secondsBetweenClicks);
        play.Tap(arrow);
        play.Wait(0.5f);
        Assert.Contains("暂停", play.Texts);

        play.Tap("继续");
        play.Wait(0.5f);
        Assert.True(play.Get<Game>().IsPlaying);
    }

    [Fact]
    public void The_back_key_resumes_a_paused_round_and_the_arrow_leaves_it()
    {
        var play = OpenWithArrow(new FruitCatchScene()); // one of the games in which the key does this
        Begin(play);
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("暂停", play.Texts);
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.DoesNotContain("暂停", play.Texts);
        Assert.True(play.Get<Game>().IsPlaying);

        play.Tap(Key.Escape).Wait(0.5f);
        TapArrow(play);
        Assert.False(play.Get<Game>().IsPlaying);
    }

    [Fact]
    public void The_arrow_asks_before_it_discards_a_drawing()
    {
        var play = OpenWithArrow(new DrawingScene());
        var drawing = play.Get<Drawing>();
        TapArrow(play); // leads back at once, because there is nothing to lose yet
        Assert.Equal(1, drawing.StepsBack);

        drawing.HasUnsavedProgress = true;
        TapArrow(play); // only asks
        Assert.Equal(1, drawing.StepsBack);
        TapArrow(play);
        Assert.Equal(2, drawing.StepsBack);
    }

    /// <summary>Opens a game as the app does, with the arrow in front of it.</summary>
    static Play OpenWithArrow(Scene game)
    {
        ListedScene[] scenes =
        [
            new("MainScene", Title: "", Emoji: "", ListedScene.NotOnMainScreen, Game: "Frame", () => new EmptyScene()),
            new("Game", Title: "", Emoji: "", Category: "协同训练", Game: "Game", () => game),
        ];
        var world = new World(scenes);
        GameShell.AddToGames(world, scenes);
        world.Load("Game");
        return new Play(world);
    }

    static void Begin(Play play)
    {
        play.Tap("开始");
        play.Wait(1);
    }

    static void TapArrow(Play play)
    {
        play.Tap(play.Get<TrReturnButton>().returnButton);
        play.Wait(0.5f);
    }

    sealed class EmptyScene : Scene
    {
        protected override void Build() { }
    }

    sealed class DrawingScene : GameScene
    {
        protected override void Build() => Add<Drawing>();
    }

    sealed class Drawing : Component, IUnsavedProgress
    {
        public bool HasUnsavedProgress { get; set; }

        /// <summary>How often the game was asked to go back.</summary>
        public int StepsBack { get; private set; }

        protected override bool OnBack()
        {
            StepsBack++;
            return true;
        }
    }
}
