using static Whale.Tests.Engine.SingleControl;

namespace Whale.Tests.Engine;

public class ButtonTests
{
    /// <summary>The events that the buttons have reported, such as "pressed" and "clicked".</summary>
    readonly List<string> reports = [];

    // ---- Clicks ----

    [Fact]
    public void A_held_button_is_released_when_the_pointer_leaves()
    {
        var (play, _) = OpenReportingButton();
        play.Down(Center);
        play.MoveTo(BottomLeft);
        Assert.Equal(["pressed", "released"], reports);
    }

    [Theory]
    [InlineData(40, true)] // A child's finger rolls like this during a tap.
    [InlineData(80, false)]
    public void A_finger_that_slides_off_a_button_keeps_it_pressed_if_it_stays_near(float distanceFromEdge, bool staysPressed)
    {
        var (play, button) = OpenReportingButton();
        var edge = Center + new Vector2(button.Node.Get<Box>()!.Size.X / 2, 0);
        play.Down(edge - new Vector2(1, 0)).MoveTo(edge + new Vector2(distanceFromEdge, 0));
        Assert.Equal(staysPressed, button.IsHeld);
        Assert.False(play.World.Pointer.IsHeldInWorld); // An object that follows the finger must not move to the button.

        play.Up();
        Assert.Equal(staysPressed, reports.Contains("clicked"));
    }

    [Fact]
    public void A_held_button_is_released_when_it_is_hidden()
    {
        var (play, button) = OpenReportingButton();
        play.Down(Center);
        button.Node.Hide();
        Assert.Equal(["pressed", "released"], reports);
    }

    [Fact]
    public void A_disabled_button_or_group_ignores_clicks()
    {
        var (play, button) = OpenReportingButton();
        button.IsInteractable = false;
        play.Tap(Center);
        Assert.Empty(reports);

        button.IsInteractable = true;
        var group = button.Node.Parent!.Add(new FadeGroup { IsInteractable = false });
        play.Tap(Center);
        Assert.Empty(reports);

        group.IsInteractable = true;
        play.Tap(Center);
        Assert.Contains("clicked", reports);
    }

    [Fact]
    public void A_destroyed_listener_isnt_called()
    {
        var (play, button) = Open<Button>();
        var bell = play.World.SceneRoot.AddChild("Bell").Add(new Bell());
        button.Clicked.Add(bell.Ring);
        button.Clicked.Add(bell.Destroy);
        button.Clicked.Add(bell.Ring);
        play.Tap(Center);
        Assert.Equal(1, bell.Rings);
    }

    sealed class Bell : Component
    {
        public int Rings { get; private set; }

        public void Ring() => Rings++;
    }

    // ---- Keys ----

    [Fact]
    public void Each_shortcut_key_of_a_button_clicks_it()
    {
        var (play, button) = OpenReportingButton();
        button.Shortcuts = [Key.Up, Key.Left];
        play.Tap(Key.Left);
        Assert.Equal(["pressed", "released", "clicked"], reports);
        play.Tap(Key.Up);
        Assert.Equal(2, reports.Count(report => report == "clicked"));
    }

    [Fact]
    public void The_pointer_doesnt_disturb_a_button_that_is_held_with_a_key()
    {
        var (play, button) = OpenReportingButton();
        button.Shortcuts = [Key.Left];
        play.World.Input.Press(Key.Left);
        play.Tap(BottomLeft);
        play.MoveTo(Center);
        play.MoveTo(BottomLeft);
        Assert.True(button.IsHeld);

        play.World.Input.Release(Key.Left);
        play.Frames(1);
        Assert.False(button.IsHeld);
        Assert.Single(reports, "clicked");
    }

    [Fact]
    public void A_key_doesnt_reach_a_covered_button()
    {
        var (play, button) = OpenReportingButton();
        button.Shortcuts = [Key.Left];
        var cover = button.Node.Parent!.AddChild("Cover").Add(new Box { Size = Screen.Size, BlocksPointer = true });
        play.Tap(Key.Left);
        Assert.Empty(reports);

        cover.Node.Destroy();
        play.Tap(Key.Left);
        Assert.Contains("clicked", reports);
    }

    [Fact]
    public void A_key_doesnt_press_a_button_in_a_disabled_group()
    {
        var (play, button) = OpenReportingButton();
        button.Shortcuts = [Key.Left];
        button.Node.Parent!.Add(new FadeGroup { IsInteractable = false });
        play.Tap(Key.Left);
        Assert.Empty(reports);
    }

    [Fact]
    public void A_button_stays_pressed_until_all_its_keys_are_released()
    {
        var (play, button) = OpenReportingButton();
        button.Shortcuts = [Key.Space, Key.Up];
        play.World.Input.Press(Key.Space);
        play.Tap(Key.Up);
        play.Tap(Center);
        Assert.True(button.IsHeld);
        Assert.DoesNotContain("released", reports);

        play.World.Input.Release(Key.Space);
        play.Frames(1);
        Assert.False(button.IsHeld);
        Assert.Single(reports, "released");
    }

    [Fact]
    public void A_button_stays_pressed_until_the_finger_is_lifted()
    {
        var (play, button) = OpenReportingButton();
        button.Shortcuts = [Key.Up];
        play.Down(button);
        play.Tap(Key.Up);
        Assert.True(button.IsHeld);
        Assert.DoesNotContain("released", reports);

        play.Up();
        Assert.False(button.IsHeld);
        Assert.Single(reports, "released");
    }

    [Fact]
    public void A_key_press_is_ignored_if_its_button_disappears_in_the_same_frame()
    {
        var (play, button) = Open<Button>();
        var otherButton = AddButtonBeside(button);
        otherButton.Shortcuts = [Key.Space];
        button.Clicked.Add(otherButton.Node.Destroy);
        play.Down(button);
        // Play.Up() runs the next frame, which handles the key together with the click.
        play.World.Input.Press(Key.Space);
        play.Up();
        Assert.Empty(reports);
    }

    // ---- Several fingers ----

    [Fact]
    public void A_button_is_released_when_its_last_finger_leaves()
    {
        var (play, button) = OpenReportingButton();
        var otherButton = AddButtonBeside(button);
        play.Touch(1, button);
        play.Touch(2, button);
        play.Lift(1);
        Assert.True(button.IsHeld);

        reports.Clear();
        play.Touch(2, otherButton); // The finger is already down, so this moves it.
        Assert.Equal(["released"], reports);

        // The finger didn't press the other button, so lifting it there isn't a click.
        play.Lift(2);
        Assert.Equal(["released"], reports);
    }

    [Fact]
    public void A_second_finger_clicks_another_button()
    {
        var (play, button) = OpenReportingButton();
        var otherButton = AddButtonBeside(button);
        play.Touch(1, button);
        play.Touch(2, otherButton);
        play.Lift(2);
        Assert.Equal(["pressed", "other clicked"], reports);
    }

    [Fact]
    public void Each_short_tap_of_each_finger_counts()
    {
        var (play, button) = Open<Button>();
        var otherButton = AddButtonBeside(button);
        var otherPosition = play.World.Viewport.ScreenPositionOf(otherButton.Node);
        play.Touch(1, button);
        // Fingers 2 to 4 tap within a single frame.
        for (ulong finger = 2; finger <= 4; finger++)
        {
            play.World.Input.Touch(finger, otherPosition);
            play.World.Input.Lift(finger);
        }
        play.Frames(1);
        Assert.Equal(["other clicked", "other clicked", "other clicked"], reports);
        Assert.True(button.IsHeld);
    }

    // ---- The window and the scene change ----

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Fingers_and_keys_are_released_when_the_window_or_the_scene_changes(bool changesScene)
    {
        var (play, button) = OpenReportingButton();
        var input = play.World.Input;
        button.Node.Parent!.KeepForever(); // Reloading the scene must not destroy the button.
        play.Touch(1, BottomLeft); // This finger acts as the pointer. Further fingers are handled separately.
        play.Touch(2, button);
        play.Hold(Key.Left, isHeld: true);
        play.Frames(1);

        if (changesScene) play.World.Reload();
        else play.World.ReportFocus(focused: false);
        play.Frames(3);
        Assert.Equal(["pressed", "released"], reports);
        Assert.False(input.IsPointerHeld);
        Assert.False(input.IsHeld(Key.Left));
        Assert.Empty(input.FurtherFingers);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_new_finger_clicks_after_the_window_or_the_scene_has_changed(bool changesScene)
    {
        var (play, button) = OpenReportingButton();
        button.Node.Parent!.KeepForever(); // Reloading the scene must not destroy the button.
        play.Touch(1, BottomLeft); // This finger acts as the pointer. Further fingers are handled separately.
        play.Touch(2, button);
        if (changesScene) play.World.Reload();
        else play.World.ReportFocus(focused: false);
        play.Frames(3);
        // If the scene was reloaded, it contains a new button, which would cover the kept one.
        foreach (var node in play.World.SceneRoot.Children) node.Destroy();

        reports.Clear();
        play.Touch(2, button); // has been down all the time
        play.Lift(2);
        Assert.Empty(reports);
        play.Touch(3, button);
        play.Lift(3);
        Assert.Equal(["pressed", "released", "clicked"], reports);
    }

    // ---- Preparing a test ----

    /// <summary>Opens a scene with a button that adds what happens to <see cref="reports"/>.</summary>
    (Play, Button) OpenReportingButton()
    {
        var (play, button) = Open<Button>();
        button.Pressed.Add(() => reports.Add("pressed"));
        button.Released.Add(() => reports.Add("released"));
        button.Clicked.Add(() => reports.Add("clicked"));
        return (play, button);
    }

    /// <summary>Adds another button to the right, and reports its clicks.</summary>
    Button AddButtonBeside(Button button)
    {
        var otherButton = button.Node.Parent!.AddChild("Other").Add(new Box { Offset = new(500, 0) }).Node.Add<Button>();
        otherButton.Clicked.Add(() => reports.Add("other clicked"));
        return otherButton;
    }
}
