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
    static Vector2 BesideCard => new(300, 300);
    static Vector2 RightEdge => new(Screen.Size.X - 20, Center.Y);

    [Fact]
    public void Another_finger_acts_as_the_pointer_while_two_trembling_thumbs_rest_on_the_edge()
    {
        var play = OpenCard(() => Center);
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
        Assert.True(input.IsPointerHeld);
        play.Lift(PlayingFinger);
        Assert.Equal(["card"], recorder.ClickedNodes);
    }

    [Fact]
    public void A_hand_that_slides_along_the_edge_while_another_finger_plays_doesnt_count()
    {
        var play = OpenCard(() => Center);
        play.Touch(Thumb, LeftEdge).Frames(1);
        play.Touch(PlayingFinger, Center).Lift(PlayingFinger);
        play.Touch(Thumb, LeftEdge + new Vector2(10, 150));
        Assert.False(play.World.Input.IsAnythingHeld);

        play.Touch(PlayingFinger, Center);
        Assert.Equal(Center, play.World.Input.PointerPosition);
    }

    [Fact]
    public void A_single_finger_can_steer_along_the_edge_until_another_one_comes_down()
    {
        var play = Play.Scene(_ => { });
        play.Touch(Thumb, LeftEdge).Wait(2).Touch(Thumb, LeftEdge + new Vector2(0, 100));
        Assert.True(play.World.Input.IsPointerHeld);

        play.Touch(PlayingFinger, Center);
        Assert.Equal(Center, play.World.Input.PointerPosition);
    }

    [Fact]
    public void A_hand_that_rests_anywhere_gives_way_to_the_next_finger()
    {
        var play = OpenCard(() => Center);
        var input = play.World.Input;
        play.Touch(Thumb, BesideCard).Touch(OtherThumb, BesideCard + new Vector2(100, 0)).Wait(1);
        play.Touch(PlayingFinger, Center);
        Assert.Equal(["card"], recorder.NodesWith("press"));
        Assert.False(input.WasPointerReleased); // Some games shoot when the finger is lifted.
        Assert.Empty(input.FurtherFingers);

        play.Lift(Thumb).Lift(PlayingFinger);
        Assert.Equal(["card"], recorder.ClickedNodes);
        Assert.False(input.IsAnythingHeld);
    }

    [Theory]
    [InlineData("nothing", true, 1, false)] // steers
    [InlineData("nothing", true, 4, true)] // a hand that has slipped
    [InlineData("card", false, 1, false)] // may be about to drag the card
    [InlineData("card", false, 4, true)] // a hand that rests on the card
    [InlineData("card", true, 4, false)] // drags the card
    [InlineData("card", true, 11, true)] // a finger whose lifting the system has never reported
    public void Only_a_finger_that_may_be_a_resting_hand_gives_way(string touched, bool moves, float seconds, bool givesWay)
    {
        var play = OpenCard(() => Center);
        var start = touched == "nothing" ? BesideCard : play.World.Viewport.ScreenPositionOf(play.Get(touched));
        var end = moves ? start + new Vector2(0, 45) : start;
        play.Touch(Thumb, start).Touch(Thumb, end).Wait(seconds);

        var emptyPoint = new Vector2(600, 800);
        play.Touch(PlayingFinger, emptyPoint).Frames(1);
        Assert.Equal(givesWay ? emptyPoint : end, play.World.Input.PointerPosition);
        Assert.Empty(recorder.ClickedNodes);
    }

    [Fact]
    public void Two_thumbs_can_press_two_buttons_at_the_same_time_while_a_hand_rests()
    {
        const float distance = 200;
        var play = Play.Scene(scene =>
        {
            var canvas = scene.AddCanvas();
            canvas.AddChild("left").Add(new Box { Offset = new(-distance, 0) }).Node.Add<Button>();
            canvas.AddChild("right").Add(new Box { Offset = new(distance, 0) }).Node.Add<Button>();
        });
        play.Touch(PlayingFinger, BesideCard).Wait(1);
        play.World.Input.Touch(Thumb, Center - new Vector2(distance, 0));
        play.World.Input.Touch(OtherThumb, Center + new Vector2(distance, 0));
        play.Frames(1);
        Assert.All(play.World.FindAll<Button>(), button => Assert.True(button.IsHeld));
    }

    [Fact]
    public void A_hand_that_rests_on_a_button_doesnt_block_it_for_other_fingers()
    {
        var presses = 0;
        var (play, button) = SingleControl.Open<Button>();
        button.Pressed.Add(() => presses++);
        play.Touch(Thumb, button).Touch(OtherThumb, button).Wait(1);
        const int pressesOfHand = 1; // Its two fingers came down together.
        Assert.Equal(pressesOfHand, presses);

        const int taps = 3;
        for (var tap = 0; tap < taps; tap++)
        {
            play.Touch(PlayingFinger, button).Wait(0.1f);
            play.Lift(PlayingFinger).Wait(0.1f);
        }
        Assert.Equal(pressesOfHand + taps, presses);
        Assert.True(button.IsHeld);
    }

    [Fact]
    public void A_hand_that_rests_on_a_button_leaves_the_game_to_the_next_finger()
    {
        var (play, button) = SingleControl.Open<Button>();
        play.Touch(Thumb, button).Wait(0.5f).Touch(PlayingFinger, BesideCard);
        Assert.True(play.World.Pointer.IsHeldInWorld);
        Assert.Equal(BesideCard, play.World.Input.PointerPosition);

        // The child may also steer with the button, so it stays pressed.
        play.Lift(PlayingFinger);
        Assert.True(button.IsHeld);
        play.Lift(Thumb);
        Assert.False(button.IsHeld);
    }

    [Fact]
    public void A_finger_that_plays_isnt_interrupted_when_a_hand_that_rested_on_a_button_is_lifted()
    {
        var (play, button) = SingleControl.Open<Button>();
        play.Touch(Thumb, button).Wait(4).Touch(PlayingFinger, BesideCard).Wait(0.5f).Lift(Thumb);
        Assert.True(play.World.Pointer.IsHeldInWorld);
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(2)]
    public void The_palm_below_a_thumb_that_steers_with_a_button_doesnt_steer_when_the_thumb_is_lifted(float delay)
    {
        const int palm = 4;
        var (play, button) = SingleControl.Open<Button>();
        play.Touch(Thumb, button).Wait(delay).Touch(palm, BesideCard).Wait(0.5f).Lift(Thumb);
        Assert.False(play.World.Pointer.IsHeldInWorld);
    }

    [Theory]
    [InlineData(true, 0.2f, false)] // another finger of the same hand
    [InlineData(true, 0.5f, true)] // the other hand
    [InlineData(false, 0.2f, false)]
    [InlineData(false, 0.5f, true)]
    public void A_child_who_taps_with_several_fingers_of_a_hand_taps_once(bool isFirstOnButton, float delay, bool tapsAgain)
    {
        var (play, button) = SingleControl.Open<Button>();
        if (isFirstOnButton) play.Touch(Thumb, button);
        else play.Touch(Thumb, BesideCard + new Vector2(100, 0));
        play.Wait(delay).Touch(PlayingFinger, BesideCard);
        Assert.Equal(tapsAgain, play.World.Pointer.WasTapped);
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.25f)]
    public void Thumbs_that_take_turns_quickly_keep_tapping(float secondsBetweenTaps)
    {
        var play = Play.Scene(_ => { });
        var taps = 0;
        play.Touch(Thumb, BesideCard);
        for (var i = 0; i < 10; i++)
        {
            // Each thumb is lifted only after the other one has come down.
            var (next, last) = i % 2 == 0 ? (OtherThumb, Thumb) : (Thumb, OtherThumb);
            play.Touch(next, Center);
            if (play.World.Pointer.WasTapped) taps++;
            play.Wait(0.05f).Lift(last).Wait(secondsBetweenTaps - 0.05f);
        }
        // The other taps follow too soon, and could come from the same hand.
        Assert.InRange(taps, 3, 5);
    }

    [Fact]
    public void A_hand_taps_once_even_if_its_first_finger_is_lifted_before_the_last_one_comes_down()
    {
        var play = Play.Scene(_ => { });
        play.Touch(1, Center).Wait(0.05f).Touch(2, Center + new Vector2(45, 25));
        play.Wait(0.05f).Lift(1);
        play.Touch(3, Center + new Vector2(-40, 30));
        Assert.False(play.World.Pointer.WasTapped);
    }

    [Fact]
    public void Quick_taps_of_one_finger_all_count()
    {
        var play = Play.Scene(_ => { });
        for (var tap = 0; tap < 3; tap++)
        {
            play.Touch(PlayingFinger, Center);
            Assert.True(play.World.Pointer.WasTapped);
            play.Lift(PlayingFinger).Wait(0.1f);
        }
    }

    [Fact]
    public void A_finger_that_has_given_way_counts_again_when_it_moves()
    {
        var play = Play.Scene(_ => { });
        var input = play.World.Input;
        play.Touch(Thumb, BesideCard).Wait(1).Touch(PlayingFinger, Center);
        var nextPoint = BesideCard + new Vector2(100, 0);
        play.Touch(Thumb, nextPoint).Frames(1);
        Assert.Equal(nextPoint, input.PointerPosition);

        play.Lift(PlayingFinger);
        Assert.True(input.IsPointerHeld);
    }

    [Fact]
    public void A_finger_that_taps_while_the_mouse_button_is_down_leaves_nothing_pressed()
    {
        var play = Play.Scene(_ => { });
        play.Down(Center).Touch(PlayingFinger, BesideCard).Lift(PlayingFinger).Up();
        Assert.False(play.World.Input.IsAnythingHeld);
    }

    [Fact]
    public void The_mouse_works_while_a_hand_rests_on_the_touchscreen()
    {
        var play = OpenCard(() => Center);
        play.Touch(Thumb, BesideCard).Wait(1).Tap(Center);
        Assert.Equal(["card"], recorder.ClickedNodes);
    }

    [Fact]
    public void A_wrist_on_the_touchpad_doesnt_disturb_the_finger_that_plays()
    {
        var play = OpenCard(() => Center);
        play.Touch(Thumb, Center).MoveTo(BesideCard).Tap(BesideCard);
        Assert.Equal(Center, play.World.Input.PointerPosition);
        play.Lift(Thumb);
        Assert.Equal(["card"], recorder.ClickedNodes);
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
        Assert.True(world.Input.IsPointerHeld);
    }

    [Fact]
    public void A_tap_on_the_edge_counts_but_a_long_rest_doesnt()
    {
        var play = OpenCard(() => LeftEdge);
        play.Touch(Thumb, LeftEdge).Wait(1.5f).Lift(Thumb);
        Assert.Empty(recorder.Calls);

        play.Touch(Thumb, LeftEdge).Wait(0.6f).Lift(Thumb); // Small children tap as slowly as this.
        Assert.Equal(["card"], recorder.ClickedNodes);
    }

    [Fact]
    public void A_finger_that_moves_away_from_the_edge_counts_from_where_it_came_down()
    {
        var play = OpenCard(() => LeftEdge);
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
    /// <param name="point">Returns the card's position. It depends on the screen, whose size is set when the scene opens.</param>
    Play OpenCard(Func<Vector2> point) =>
        Play.Scene(scene => recorder.AddElement(scene.AddCanvas(), "card").Position2D = Canvas.ScreenToCanvas(point()));
}
