using Whale.Dichoptic.Tadpole;

namespace Whale.Tests.Kit;

/// <summary>Tests that the demo from the first page appears again during a round if the child does nothing.</summary>
public class ReturningDemoTests
{
    readonly SampleGame game = new();
    readonly WavingDemo demo = new();

    // ---- When it appears ----

    [Fact]
    public void An_inactive_child_sees_the_demo_from_time_to_time()
    {
        var play = Play.Open(new TadpoleScene()).Wait(0.5f);
        var demoNode = play.Get<Demo>().Node;

        // The demo appears after 7 seconds without a touch, and disappears again after 6 more.
        play.Tap("开始").Wait(6);
        Assert.False(demoNode.IsActiveInTree);
        play.Wait(2);
        Assert.True(demoNode.IsActiveInTree);

        play.Wait(5.5f);
        Assert.False(demoNode.IsActiveInTree);
        play.Wait(8);
        Assert.True(demoNode.IsActiveInTree);
    }

    [Fact]
    public void The_demo_disappears_at_a_touch()
    {
        var play = Play.Open(new TadpoleScene()).Wait(0.5f);
        var demoNode = play.Get<Demo>().Node;
        play.Tap("开始").Wait(8);
        Assert.True(demoNode.IsActiveInTree);

        play.Tap(Key.Space);
        Assert.False(demoNode.IsActiveInTree);
    }

    [Theory]
    [InlineData(1, true)] // appears after 7 seconds
    [InlineData(3, false)] // would appear only after 20 seconds
    public void A_child_who_has_hardly_touched_the_game_sees_the_demo_early(int touches, bool isShown)
    {
        var play = Play.Open(new TadpoleScene()).Wait(0.5f).Tap("开始").Wait(1);
        for (var i = 0; i < touches; i++) play.Tap(Key.Space);
        play.Wait(8);
        Assert.Equal(isShown, play.World.FindAll<Demo>().Count > 0);
    }

    [Fact]
    public void The_demo_doesnt_return_while_the_guide_hand_shows_what_to_do()
    {
        var play = Open(() => Panel("", DrawDemo(), PlayButton()));
        play.Wait(0.5f).Tap("Play");
        game.Updated = () => game.ShowGuideHand(game.gamePanel);
        play.Wait(20);
        Assert.False(demo.Node.IsActiveInTree);

        game.Updated = () => { };
        play.Wait(3);
        Assert.True(demo.Node.IsActiveInTree);
    }

    [Fact]
    public void The_demo_returns_early_after_a_round_without_a_touch()
    {
        var play = Open(() => Layer(DrawDemo().At(Anchor.Right), PlayButton()));
        play.Tap("Play").Wait(3);
        game.ContinueToNext();
        // The next round begins after 1.3 seconds, and the demo appears 1.5 seconds later, when the objects of the round are there.
        play.Wait(2.5f);
        Assert.False(demo.Node.IsActiveInTree);
        play.Wait(1);
        Assert.True(demo.Node.IsActiveInTree);
    }

    [Fact]
    public void The_demo_returns_late_after_a_won_round()
    {
        var play = Open(() => Layer(DrawDemo().At(Anchor.Right), PlayButton()));
        play.Tap("Play").Tap(Key.Space);
        game.WinAndContinue();
        // The next round begins after 1.3 seconds, and the demo appears 20 seconds later.
        play.Wait(17);
        Assert.False(demo.Node.IsActiveInTree);
        play.Wait(6);
        Assert.True(demo.Node.IsActiveInTree);
    }

    // ---- Where it appears ----

    [Fact]
    public void The_demo_returns_without_its_page_and_covers_nothing_of_the_game()
    {
        var play = Open(() => Panel("", Row(DrawDemo(), PlayButton())));
        play.Wait(0.5f).Tap("Play").Wait(9);
        Assert.DoesNotContain("Play", play.Texts);
        Assert.True(demo.Node.IsActiveInTree);
        foreach (var element in game.gamePanel.Children) AssertNotCovered(element);
    }

    [Fact]
    public void The_demo_is_back_in_its_place_when_its_page_opens_again()
    {
        var play = Open(() => Panel("", Row(DrawDemo(), PlayButton())));
        play.Wait(0.5f);
        var positionOnPage = demo.Node.Position2D;
        play.Tap("Play").Wait(9);
        Assert.NotEqual(positionOnPage, demo.Node.Position2D);

        play.Tap(Key.Escape).Wait(0.5f);
        Assert.True(demo.Node.IsActiveInTree);
        Assert.Equal(positionOnPage, demo.Node.Position2D);
    }

    [Fact]
    public void The_demo_covers_a_picture_rather_than_a_button()
    {
        var play = Open(() => Panel("", DrawDemo(), PlayButton()));
        play.Wait(0.5f);
        // These two fill the lower half of the screen. The picture takes more of it than the button.
        var answer = game.gamePanel.AddElement(Button("Answer").Sized(800, 500)).At(-540, -280);
        game.gamePanel.AddElement(Drawing(new RoundedPanel(), 1000, 500)).At(440, -280);
        play.Tap("Play").Wait(9);
        AssertNotCovered(answer.Node);
    }

    [Fact]
    public void The_demo_is_close_to_buttons_rather_than_on_a_picture()
    {
        var play = Open(() => Panel("", DrawDemo(), PlayButton()));
        play.Wait(0.5f);
        // Between the buttons and the picture, there is just enough room for the demo.
        var buttons = Enumerable.Range(1, 3).Select(number => Button($"{number}").Sized(600, 100));
        game.gamePanel.AddElement(Row([.. buttons])).At(0, -60);
        var picture = game.gamePanel.AddElement(Drawing(new RoundedPanel(), 1900, 150)).At(0, -465);
        play.Tap("Play").Wait(9);
        AssertNotCovered(picture.Node);
    }

    Play Open(Func<Node> buildFirstPage) => Play.Scene(scene => game.BuildInUpperHalf(scene, buildFirstPage));

    WavingDemo DrawDemo() => Drawing(demo, 400, 300);

    Button PlayButton() => Button("Play", click: game.Play);

    void AssertNotCovered(Node element)
    {
        var elementArea = VisibleArea.OnCanvas(element);
        var demoArea = VisibleArea.OnCanvas(demo.Node);
        Assert.False(elementArea.Overlaps(demoArea), $"The demo covers {element}.");
    }

    sealed class WavingDemo : Demo
    {
        protected override void Draw(Painter painter) => DrawHand(painter, default);
    }
}
