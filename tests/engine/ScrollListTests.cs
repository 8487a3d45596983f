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

    /// <summary>The finger of a small child slides by up to 5 mm during a tap. On a usual display, that is 19 pixels.</summary>
    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(1280, 720)]
    [InlineData(800, 450)]
    public void A_button_in_a_list_is_clicked_even_if_the_finger_slides(int windowWidth, int windowHeight)
    {
        play.World.SetWindowSize(new(windowWidth, windowHeight));
        const int pixels = 18;
        var pixelsPerPoint = windowHeight / Screen.Height;
        Slide(pixels / pixelsPerPoint);
        Assert.Equal(1, clicks);
        Assert.Equal(default, list.Position);
    }

    [Fact]
    public void A_list_that_shows_all_its_content_cant_be_dragged()
    {
        const float roundingError = 0.01f;
        list.Content.Size = new(400, ListHeight + roundingError);
        Slide(distance: 150);
        Assert.Equal(1, clicks);
        Assert.Equal(default, list.Position);
    }

    /// <summary>Presses in the centre of the list, moves the finger up, and lifts it.</summary>
    /// <param name="distance">Distance in screen points.</param>
    void Slide(float distance)
    {
        play.Down(Center);
        play.MoveTo(Center + new Vector2(0, distance));
        play.Up();
    }

    [Fact]
    public void A_slow_drag_scrolls_a_list_without_a_jump()
    {
        const int step = 2;
        var positions = new List<float>();
        play.Down(Center);
        for (var y = 0; y <= 100; y += step)
        {
            play.MoveTo(Center + new Vector2(0, y));
            positions.Add(list.Position.Y);
        }
        Assert.True(list.Position.Y > 0);
        var steps = positions.Zip(positions.Skip(1), (previous, next) => next - previous);
        Assert.All(steps, distance => Assert.InRange(distance, 0, step + 0.01f));
    }

    [Fact]
    public void A_list_returns_from_beyond_its_end()
    {
        list.Position = new(0, 5000);
        play.Wait(2);
        Assert.Equal(new Vector2(0, ContentHeight - ListHeight), list.Position);
    }

    /// <summary>An impatient child flings a list on and on, although it has reached its end.</summary>
    [Fact]
    public void Content_beyond_its_end_doesnt_jump_when_a_finger_catches_it()
    {
        play.Down(Center);
        list.Position = new(0, -200);
        play.MoveTo(Center - new Vector2(0, 60));
        // Beyond its end, the content follows the finger only half of the way.
        Assert.Equal(-230, list.Position.Y, 0.01f);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(144)]
    public void A_list_follows_a_finger_that_has_quickly_corrected_its_movement(int updateRate)
    {
        play.UpdateRate = updateRate;
        list.Position = new(0, 1000);
        play.Down(Center);
        // The child searches for a level, and twice moves too far.
        DragTo(y: 300, speed: 1500);
        DragTo(y: 100, speed: 1500);
        DragTo(y: 250, speed: 1500);
        play.Wait(0.5f);
        var position = list.Position.Y;
        DragTo(y: 350, speed: 200);
        Assert.Equal(position + 100, list.Position.Y, 1f);
    }

    /// <summary>Moves the finger evenly to a point above the centre of the list.</summary>
    /// <param name="speed">In screen points per second.</param>
    void DragTo(float y, float speed)
    {
        var start = play.World.Input.PointerPosition;
        var end = Center + new Vector2(0, y);
        var frames = MathF.Round(Vector2.Distance(start, end) / speed * play.UpdateRate);
        for (var frame = 1; frame <= frames; frame++) play.MoveTo(Vector2.Lerp(start, end, frame / frames));
    }

    [Fact]
    public void A_list_turns_back_as_soon_as_the_mouse_wheel_does()
    {
        play.MoveTo(Center);
        for (var notch = 0; notch < 6; notch++) TurnWheel(-1);
        var position = list.Position.Y;
        TurnWheel(1);
        Assert.InRange(list.Position.Y, 1, position - 1);
    }

    void TurnWheel(float notches)
    {
        play.World.Input.TurnWheel(notches);
        play.Frames(3);
    }

    [Fact]
    public void A_second_finger_cant_drag_a_list()
    {
        play.Touch(1, BottomLeft).Touch(1, BottomLeft + new Vector2(200, 200)); // A finger that moves stays the pointer.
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
