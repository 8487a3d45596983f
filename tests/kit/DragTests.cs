using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

/// <summary>Tests dragging in the sample game, where fruit belongs into the basket and fish into the sea.</summary>
public class DragTests
{
    // Positions on the screen. SortScene places the basket and the sea relative to the screen's centre, which is at (1200, 540).
    static readonly Vector2 Basket = new(600, 210);
    static readonly Vector2 BasketRim = Basket + new Vector2(-150, 60);
    static readonly Vector2 Sea = new(1800, 210);
    static readonly Vector2 BetweenThem = new(1200, 100);

    /// <summary>The places where fruit doesn't belong.</summary>
    public static TheoryData<Vector2> WrongPlaces => [Sea, BetweenThem];

    readonly Play play = Play.Open(new SortScene());
    readonly Picture fruit;

    /// <summary>Position of the fruit before it is dragged.</summary>
    readonly Vector2 home;

    public DragTests()
    {
        fruit = play.World.FindAll<Picture>().First(picture => picture.Art == Art.Emoji("banana"));
        home = fruit.Node.Position2D;
    }

    [Fact]
    public void A_correct_drop_is_accepted()
    {
        play.Down(fruit).MoveTo(BasketRim).Up();
        Assert.True(fruit.IsDestroyed); // The sample game removes sorted objects.
    }

    [Fact]
    public void A_dragged_object_follows_the_finger()
    {
        play.Down(fruit).MoveTo(Sea);
        var fingerPosition = Sea - Screen.Size / 2;
        Assert.True(Vector2.Distance(fingerPosition, fruit.Node.Position2D) < 1);
    }

    [Theory]
    [MemberData(nameof(WrongPlaces))]
    public void After_a_wrong_drop_an_object_goes_back_even_if_it_is_grabbed_again_on_its_way(Vector2 wrongPlace)
    {
        play.Down(fruit).MoveTo(wrongPlace).Up();
        play.Wait(0.1f); // The fruit is moving back.
        play.Down(fruit).MoveTo(wrongPlace).Up();
        play.Wait(0.5f);
        Assert.Equal(home, fruit.Node.Position2D);
    }

    [Fact]
    public void An_object_goes_back_if_the_window_loses_the_focus_during_a_drag()
    {
        play.Down(fruit).MoveTo(BasketRim);
        play.World.ReportFocus(false);
        play.Frames(1);
        play.World.ReportFocus(true);
        play.Up().Wait(0.5f);
        Assert.False(fruit.IsDestroyed);
        Assert.Equal(home, fruit.Node.Position2D);
    }
}
