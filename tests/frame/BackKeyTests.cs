using Whale.Frame;
using Whale.Kit.Showcase;
using Whale.TapGames.BrickBreaker;

namespace Whale.Tests.Frame;

/// <summary>Tests that the arrow on the screen and the back key lead back through the pages of a game, one page at a time.</summary>
public class BackKeyTests
{
    [Fact]
    public void The_arrow_goes_back_page_by_page_and_asks_before_it_discards_a_round()
    {
        var play = Open(new QuizScene());
        play.Tap("开始").Wait(0.5f);
        var game = play.Get<QuizGame>();

        TapArrow(play);
        Assert.True(game.IsPlaying);
        // The round ends only if a second tap follows within three seconds.
        play.Wait(4);
        TapArrow(play);
        Assert.True(game.IsPlaying);
        TapArrow(play);
        Assert.Contains("数一数", play.Texts); // the title on the game's first page

        TapArrow(play);
        Assert.Equal("MainScene", play.World.SceneName);
    }

    [Fact]
    public void The_back_key_asks_before_it_discards_a_round()
    {
        var play = Open(new QuizScene());
        play.Tap("开始").Wait(0.5f);
        var game = play.Get<QuizGame>();
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.True(game.IsPlaying);
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.False(game.IsPlaying);
    }

    [Fact]
    public void A_double_click_on_the_arrow_pauses_a_round_without_ending_it()
    {
        var play = Open(new BrickBreakerScene());
        play.Tap("开始").Wait(1);
        var arrow = Arrow(play);
        play.Tap(arrow).Wait(0.18f).Tap(arrow).Wait(0.5f);
        Assert.Contains("暂停", play.Texts);
        play.Tap("继续").Wait(0.5f);
        Assert.True(play.Get<Game>().IsPlaying);
    }

    [Fact]
    public void The_arrow_asks_before_it_discards_a_drawing()
    {
        var play = Open(new Drawing());
        var paper = play.Get<Paper>();
        TapArrow(play);
        Assert.Equal(1, paper.StepsBack);

        paper.HasUnsavedProgress = true;
        TapArrow(play);
        Assert.Equal(1, paper.StepsBack);
        TapArrow(play);
        Assert.Equal(2, paper.StepsBack);
    }

    static void TapArrow(Play play) => play.Tap(Arrow(play)).Wait(0.5f);

    static Button Arrow(Play play) => play.Get<TrReturnButton>().returnButton;

    static Play Open(Scene game)
    {
        // The tests only check the main scene's name, so any other scene can replace it. If it belonged to the tested game, it would get a
        // back button too.
        ListedScene[] scenes =
        [
            new("MainScene", Title: "", Emoji: "", Category: ListedScene.NotOnMainScreen, Game: "Frame", () => new Drawing()),
            new("Game", Title: "", Emoji: "", Category: "协同训练", Game: "Game", () => game),
        ];
        var world = new World(scenes);
        GameShell.AddToGames(world, scenes);
        world.Load("Game");
        return new Play(world);
    }

    sealed class Drawing : GameScene
    {
        protected override void Build() => Add<Paper>();
    }

    sealed class Paper : Component, IUnsavedProgress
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
