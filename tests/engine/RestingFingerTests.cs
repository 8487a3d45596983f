namespace Whale.Tests.Engine;

/// <summary>Tests that a hand that rests on a touchscreen doesn't disturb the finger that plays.</summary>
public class RestingFingerTests
{
    const ulong Thumb = 1;
    const ulong OtherThumb = 2;
    const ulong PlayingFinger = 3;

    readonly PointerRecorder recorder = new();

    static Vector2 Center => Screen.Size / 2;
    static Vector2 LeftEdge => new(20, Center.Y);
    static Vector2 RightEdge => new(Screen.Size.X - 20, Center.Y);

    [Fact]
    public void Another_finger_acts_as_the_pointer_while_two_trembling_thumbs_rest_on_the_edge()
    {
        var play = OpenCard(Center);
        var input = play.World.Input;
        play.Touch(Thumb, LeftEdge);
        play.Touch(OtherThumb, RightEdge);
        for (var i = 0; i < 60; i++)
        {
            var tremor = new Vector2(i % 2 * 15);
            play.Touch(Thumb, LeftEdge + tremor);
            Assert.False(input.HasActivity);
            Assert.False(input.HasNewActivity);
        }

        // The card has a release hook, so only the first finger can press it.
        play.Touch(PlayingFinger, Center);
        Assert.Equal(["card"], recorder.NodesWith("press"));
        Assert.Equal(Center, input.PointerPosition);

        play.Lift(Thumb);
        Assert.True(input.IsPointerDown);
        play.Lift(PlayingFinger);
        Assert.Equal(["card"], recorder.ClickedNodes);
    }

    [Fact]
    public void A_hand_that_slides_along_the_edge_while_another_finger_plays_doesnt_count()
    {
        var play = OpenCard(Center);
        play.Touch(Thumb, LeftEdge).Frames(1);
        play.Touch(PlayingFinger, Center).Lift(PlayingFinger);
        play.Touch(Thumb, LeftEdge + new Vector2(10, 150));
        Assert.False(play.World.Input.IsAnythingHeld);

        play.Touch(PlayingFinger, Center);
        Assert.Equal(Center, play.World.Input.PointerPosition);
    }

    [Fact]
    public void A_single_finger_can_steer_along_the_edge()
    {
        var play = Play.Scene(_ => { });
        play.Touch(Thumb, LeftEdge).Wait(2).Touch(Thumb, LeftEdge + new Vector2(0, 100));
        Assert.True(play.World.Input.IsPointerDown);
    }

    [Fact]
    public void A_hand_that_rests_anywhere_gives_way_to_the_next_finger()
    {
        var play = OpenCard(Center);
        var besideCard = new Vector2(300, 300);
        play.Touch(Thumb, besideCard).Wait(2);
        play.Touch(PlayingFinger, Center);
        Assert.Equal(["card"], recorder.NodesWith("press"));

        play.Lift(Thumb).Lift(PlayingFinger);
        Assert.Equal(["card"], recorder.ClickedNodes);
    }

    [Fact]
    public void A_finger_that_taps_while_the_mouse_button_is_down_leaves_nothing_pressed()
    {
        var play = Play.Scene(_ => { });
        play.Down(Center).Touch(PlayingFinger, new Vector2(300, 300)).Lift(PlayingFinger).Up();
        Assert.False(play.World.Input.IsAnythingHeld);
    }

    [Fact]
    public void A_finger_that_holds_something_or_has_moved_stays_the_pointer()
    {
        var play = OpenCard(Center);
        var besideCard = new Vector2(300, 300);
        play.Touch(Thumb, Center).Wait(2).Touch(PlayingFinger, besideCard);
        Assert.Equal(Center, play.World.Input.PointerPosition);
        play.Lift(Thumb).Lift(PlayingFinger);

        var end = new Vector2(400, 300);
        play.Touch(Thumb, besideCard).Touch(Thumb, end).Wait(2).Touch(PlayingFinger, Center);
        Assert.Equal(end, play.World.Input.PointerPosition);
    }

    [Theory]
    [InlineData(1366, 768)]
    [InlineData(1280, 1024)] // shows more above and below the logical screen
    [InlineData(3440, 1440)] // shows more beside it
    public void The_edge_is_that_of_the_window(int width, int height)
    {
        var play = Play.Scene(_ => { });
        var world = play.World;
        world.SetWindowSize(new(width, height));
        play.Touch(Thumb, world.ScreenPointAt(new(width / 2, height - 5)));
        play.Touch(OtherThumb, world.ScreenPointAt(new(5, height / 2)));
        Assert.False(world.Input.IsAnythingHeld);

        play.Touch(PlayingFinger, world.ScreenPointAt(new(width / 2, height - 60)));
        Assert.True(world.Input.IsPointerDown);
    }

    [Fact]
    public void A_tap_on_the_edge_counts_but_a_long_rest_doesnt()
    {
        var play = OpenCard(LeftEdge);
        play.Touch(Thumb, LeftEdge).Wait(1.5f).Lift(Thumb);
        Assert.Empty(recorder.Calls);

        play.Touch(Thumb, LeftEdge).Wait(0.6f).Lift(Thumb); // Small children tap as slowly as this.
        Assert.Equal(["card"], recorder.ClickedNodes);
    }

    [Fact]
    public void A_finger_that_moves_away_from_the_edge_counts_from_where_it_came_down()
    {
        var play = OpenCard(LeftEdge);
        play.Touch(Thumb, LeftEdge).Wait(2);
        play.Touch(Thumb, Center);
        play.Frames(1);
        Assert.Equal(["card"], recorder.NodesWith("press"));
        Assert.Equal(Center, play.World.Input.PointerPosition);
    }

    [Fact]
    public void A_finger_that_touches_the_edge_while_a_popup_opens_doesnt_tap_the_popup()
    {
        Node popup = null!;
        var play = Play.Scene(scene =>
        {
            popup = scene.AddCanvas().AddPopup("popup");
            recorder.AddElement(popup, "answer").Position2D = Canvas.ScreenToCanvas(LeftEdge);
        });
        popup.Hide();
        play.Frames(1);
        play.Touch(Thumb, LeftEdge);
        popup.Show();
        play.Frames(2).Lift(Thumb);
        Assert.Empty(recorder.Calls);
    }

    /// <summary>Opens a scene with one UI element, whose centre is at this screen point.</summary>
    Play OpenCard(Vector2 point) =>
        Play.Scene(scene => recorder.AddElement(scene.AddCanvas(), "card").Position2D = Canvas.ScreenToCanvas(point));
}
