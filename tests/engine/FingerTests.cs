namespace Whale.Tests.Engine;

/// <summary>Tests what further fingers can do, and what counts as a tap in a game with a single action.</summary>
public class FingerTests
{
    /// <summary>A screen point where none of the tests has an object.</summary>
    static readonly Vector2 EmptyPoint = new(100, 100);

    /// <summary>Positions of the pointer when the object was pressed and clicked.</summary>
    readonly List<Vector2> tapPositions = [];

    static Vector2 Center => Screen.Size / 2;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_object_can_be_tapped_while_another_finger_is_down(bool isOnCanvas)
    {
        var play = OpenTappable(isOnCanvas);
        play.Touch(1, EmptyPoint);
        play.Touch(2, Center);
        Assert.Equal([Center], tapPositions); // the press

        play.Lift(2);
        Assert.Equal([Center, Center], tapPositions); // the press and the click
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_second_finger_that_leaves_an_object_doesnt_click_it(bool isOnCanvas)
    {
        var play = OpenTappable(isOnCanvas);
        play.Touch(1, EmptyPoint);
        play.Touch(2, Center);
        play.Touch(2, EmptyPoint); // The finger is already down, so it slides there.
        play.Lift(2);
        Assert.Equal([Center], tapPositions); // only the press
    }

    [Fact]
    public void Two_fingers_of_a_hand_click_a_button_once()
    {
        var clicks = 0;
        var (play, button) = SingleControl.Open<Button>();
        button.Clicked.Add(() => clicks++);
        for (var press = 1; press <= 3; press++)
        {
            play.Touch(1, button).Touch(2, button).Wait(0.1f);
            play.Lift(1).Lift(2).Wait(0.1f);
            Assert.Equal(press, clicks);
        }
    }

    [Fact]
    public void A_tap_on_a_button_where_another_finger_rests_clicks_it_once()
    {
        var clicks = 0;
        var (play, button) = SingleControl.Open<Button>();
        button.Clicked.Add(() => clicks++);
        play.Touch(1, button).Wait(1);
        play.Touch(2, button).Lift(2);
        play.Lift(1);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Two_fingers_of_a_hand_click_a_button_even_if_the_first_one_slides_off()
    {
        var clicks = 0;
        var (play, button) = SingleControl.Open<Button>();
        button.Clicked.Add(() => clicks++);
        play.Touch(1, button).Touch(2, button);
        play.Touch(1, EmptyPoint);
        play.Lift(2).Lift(1);
        Assert.Equal(1, clicks);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Two_fingers_of_a_hand_tap_an_object_once(bool isOnCanvas)
    {
        var play = OpenTappable(isOnCanvas);
        play.Touch(1, Center).Touch(2, Center + new Vector2(10, 0)).Wait(0.1f);
        play.Lift(1).Lift(2);
        const int pressAndClick = 2;
        Assert.Equal(pressAndClick, tapPositions.Count);
    }

    [Theory]
    [InlineData(0.1f, 0)]
    [InlineData(1, 2)] // the press and the click
    public void Two_fingers_that_bring_the_window_back_tap_the_game_only_if_they_stay_down(float seconds, int taps)
    {
        var play = OpenTappable(isOnCanvas: false);
        play.World.ReportFocus(false);
        play.Wait(1).World.ReportFocus(true);
        play.World.Input.Touch(1, Center);
        play.World.Input.Touch(2, Center + new Vector2(10, 0));
        play.Frames(1);
        Assert.Empty(play.World.Pointer.FingersInWorld);
        play.Wait(seconds).Lift(1).Lift(2);
        Assert.Equal(taps, tapPositions.Count);
    }

    [Fact]
    public void A_hand_that_brings_the_window_back_and_stays_down_taps_the_game()
    {
        var play = Play.Scene(_ => { });
        play.World.ReportFocus(false);
        play.Wait(1).World.ReportFocus(true);
        // The first finger counts as a resting hand once the second one has come down.
        play.Touch(1, Center).Wait(0.1f).Touch(2, Center + new Vector2(80, 0));
        play.Until(() => play.World.Pointer.WasTapped);
    }

    [Fact]
    public void Only_the_first_finger_presses_an_object_that_follows_it()
    {
        var recorder = new PointerRecorder();
        // An object with a release hook, such as this recorder, may follow the pointer until the release. Only the first finger moves the
        // pointer, so the object ignores all others.
        var play = Play.Scene(scene => recorder.AddElement(scene.AddCanvas(), "slingshot"));
        play.Touch(1, EmptyPoint).Touch(1, EmptyPoint + new Vector2(50, 0)); // A finger that moves stays the pointer.
        play.Touch(2, Center);
        play.Lift(2);
        Assert.Empty(recorder.Calls);

        play.Lift(1);
        play.Touch(2, Center); // is now the only finger
        Assert.Contains("slingshot press", recorder.Calls);
    }

    [Fact]
    public void A_finger_on_the_UI_doesnt_trigger_the_games_action()
    {
        var play = OpenTappable(isOnCanvas: true);
        play.Down(Center);
        Assert.False(play.World.Pointer.WasTapOrSpacePressed);
    }

    [Fact]
    public void A_finger_beside_the_UI_triggers_the_games_action()
    {
        var play = OpenTappable(isOnCanvas: true);
        var pointer = play.World.Pointer;
        play.Down(EmptyPoint);
        Assert.True(pointer.WasTapOrSpacePressed);

        play.Frames(1);
        Assert.False(pointer.WasTapOrSpacePressed);
        Assert.True(pointer.IsTapOrSpaceHeld);

        play.Up();
        Assert.False(pointer.IsTapOrSpaceHeld);
    }

    [Fact]
    public void The_space_bar_triggers_the_games_action()
    {
        var play = Play.Scene(_ => { });
        play.Hold(Key.Space, isHeld: true);
        play.Frames(1);
        Assert.True(play.World.Pointer.WasTapOrSpacePressed);

        play.Frames(1);
        Assert.True(play.World.Pointer.IsTapOrSpaceHeld);
    }

    /// <summary>Opens a scene with a UI element or an object of the world in the centre of the screen.</summary>
    Play OpenTappable(bool isOnCanvas) => Play.Scene(scene =>
    {
        var node = isOnCanvas
            ? scene.AddCanvas().AddChild("Card").Add<Box>().Node
            : scene.AddChild("Apple").Add<CircleCollider>().Node;
        node.Add(new TapRecorder(tapPositions));
    });

    sealed class TapRecorder(List<Vector2> positions) : Component
    {
        protected override void OnPointerPress() => positions.Add(Input.PointerPosition);
        protected override void OnPointerClick() => positions.Add(Input.PointerPosition);
    }
}
