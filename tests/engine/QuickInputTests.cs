namespace Whale.Tests.Engine;

/// <summary>Tests several presses and releases within one frame, and presses that the system reports repeatedly.</summary>
public class QuickInputTests
{
    /// <summary>A screen point where none of the tests has an element.</summary>
    static readonly Vector2 EmptyPoint = new(10, 10);

    readonly PointerRecorder recorder = new();

    static Vector2 Center => Screen.Size / 2;

    [Fact]
    public void A_tap_within_one_frame_is_handled()
    {
        var play = OpenCard();
        play.World.Input.MoveMouse(Center);
        PressAndRelease(play.World.Input);
        play.Frames(1);
        Assert.Equal(["card enter", "card press", "card release", "card click"], recorder.Calls);
    }

    [Fact]
    public void A_tap_counts_even_if_the_pointer_moves_away_in_the_same_frame()
    {
        var play = OpenCard();
        play.Down(Center);
        play.World.Input.ReleaseMouse();
        play.World.Input.MoveMouse(EmptyPoint);
        play.Frames(2);
        Assert.Contains("card click", recorder.Calls);
        Assert.Equal(EmptyPoint, play.World.Input.PointerPosition);
    }

    [Fact]
    public void Several_clicks_within_one_frame_all_count()
    {
        const float distance = 200;
        var play = Play.Scene(scene =>
        {
            var canvas = scene.AddCanvas();
            recorder.AddElement(canvas, "left", x: -distance);
            recorder.AddElement(canvas, "right", x: distance);
        });
        var input = play.World.Input;
        input.MoveMouse(Center - new Vector2(distance, 0));
        PressAndRelease(input);
        input.MoveMouse(Center + new Vector2(distance, 0));
        PressAndRelease(input);
        input.MoveMouse(EmptyPoint);
        play.Frames(3);
        Assert.Equal(["left", "right"], recorder.ClickedNodes);
    }

    [Fact]
    public void Several_key_presses_within_one_frame_all_count()
    {
        var play = Play.Scene(_ => { });
        var input = play.World.Input;
        for (var i = 0; i < 3; i++)
        {
            input.Press(Key.Space);
            input.Release(Key.Space);
        }

        var presses = 0;
        for (var frame = 0; frame < 5; frame++)
        {
            play.Frames(1);
            if (input.WasPressed(Key.Space)) presses++;
        }
        Assert.Equal(3, presses);
    }

    [Fact]
    public void Repeated_events_of_the_pointer_count_as_one_press_and_one_release()
    {
        var play = OpenCard();
        for (var i = 0; i < 3; i++) play.Down(Center);
        Assert.Single(recorder.Calls, "card press");

        var releases = 0;
        for (var i = 0; i < 3; i++)
        {
            play.Up();
            if (play.World.Input.WasPointerReleased) releases++;
        }
        Assert.Equal(1, releases);
        Assert.Single(recorder.Calls, "card release");
    }

    [Fact]
    public void Repeated_events_of_the_pointer_release_a_button_once()
    {
        var (play, button) = SingleControl.Open<Button>();
        var releases = 0;
        button.Released.Add(() => releases++);
        play.Down(button);
        for (var i = 0; i < 3; i++) play.Up();
        Assert.Equal(1, releases);
    }

    [Fact]
    public void Repeated_events_of_a_key_release_it_and_its_button_once()
    {
        var (play, button) = SingleControl.Open<Button>();
        var buttonReleases = 0;
        button.Shortcuts = [Key.Space];
        button.Released.Add(() => buttonReleases++);
        play.Hold(Key.Space, isHeld: true);
        play.Frames(1);

        var keyReleases = 0;
        for (var i = 0; i < 3; i++)
        {
            play.Hold(Key.Space, isHeld: false);
            play.Frames(1);
            if (play.World.Input.WasReleased(Key.Space)) keyReleases++;
        }
        Assert.Equal(1, keyReleases);
        Assert.Equal(1, buttonReleases);
    }

    /// <summary>Opens a scene with one element in the centre of the screen.</summary>
    Play OpenCard() => Play.Scene(scene => recorder.AddElement(scene.AddCanvas(), "card"));

    static void PressAndRelease(Input input)
    {
        input.PressMouse();
        input.ReleaseMouse();
    }
}
