using static Whale.Tests.Engine.SingleControl;

namespace Whale.Tests.Engine;

/// <summary>Tests a list that is 400 points high, and contains one long button.</summary>
public class ScrollListTests
{
    const float ListHeight = 400;
    const float ContentHeight = 3000;

    readonly Play play;
    readonly ScrollList list;
    readonly Button item;
    int clicks;

    public ScrollListTests()
    {
        (play, list) = Open<ScrollList>();
        list.Node.Get<Box>()!.Size = new(400, ListHeight);
        list.Content.Size = new(400, ContentHeight);
        item = list.Content.Node.AddChild("Item").Add(new Box { Size = new(400, ContentHeight) }).Node.Add<Button>();
        item.Clicked.Add(() => clicks++);
    }

    [Fact]
    public void A_dragged_list_glides_on_and_stops()
    {
        play.Down(Center);
        for (var y = 0; y <= 150; y += 30) play.MoveTo(Center + new Vector2(0, y));
        play.Up();
        var positionAtRelease = list.Position.Y;
        play.Wait(3);
        // The list has glided on, but not to its end.
        Assert.InRange(list.Position.Y, positionAtRelease + 100, 2000);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void A_list_returns_from_beyond_its_end()
    {
        list.Position = new(0, 5000);
        play.Wait(2);
        Assert.Equal(new Vector2(0, ContentHeight - ListHeight), list.Position);
    }

    [Fact]
    public void A_second_finger_cant_drag_a_list()
    {
        play.Touch(1, BottomLeft);
        play.Touch(2, Center);
        play.Touch(2, Center + new Vector2(0, 100));
        play.Lift(2);
        Assert.Equal(default, list.Position);
    }

    [Fact]
    public void The_mouse_wheel_scrolls_a_list_on_a_popup_but_nothing_behind_the_popup()
    {
        list.Node.Get<Box>()!.IsModal = true; // as on a popup
        play.MoveTo(Center);
        play.World.Input.TurnWheel(-1);
        play.Frames(1);
        Assert.True(list.Position.Y > 0);
        var wheelForGame = play.World.Input.Wheel;
        Assert.Equal(0, wheelForGame);
    }
}
