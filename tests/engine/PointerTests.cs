namespace Whale.Tests.Engine;

/// <summary>Tests which element or object gets the pointer, and in which order its hooks are called.</summary>
public class PointerTests
{
    /// <summary>A screen point where none of the tests has an object.</summary>
    static readonly Vector2 EmptyPoint = new(10, 10);

    readonly PointerRecorder recorder = new();

    static Vector2 Center => Screen.Size / 2;

    // ---- Order of the calls ----

    [Fact]
    public void The_topmost_element_handles_a_press_before_the_updates()
    {
        var play = Play.Scene(scene =>
        {
            var canvas = scene.AddCanvas();
            recorder.AddElement(canvas, "lower");
            var upper = recorder.AddElement(canvas, "upper");
            upper.Add(new UpdateRecorder(recorder.Calls));
            recorder.AddElement(scene.AddCanvas(order: -1), "on lower canvas");
        });
        play.MoveTo(Center);
        recorder.Calls.Clear();
        play.Down(Center);
        Assert.Equal(["upper press", "update"], recorder.Calls);

        recorder.Calls.Clear();
        play.Up();
        Assert.Equal(["upper release", "upper click", "update"], recorder.Calls);
    }

    [Fact]
    public void A_new_element_starts_before_it_receives_the_pointer()
    {
        Node element = null!;
        var play = Play.Scene(scene => element = recorder.AddElement(scene.AddCanvas(), "new"));
        element.Hide();
        element.Add(new LifecycleRecorder(recorder.Calls));
        element.Show();
        play.Down(Center);
        Assert.Equal(["new create", "new enable", "new start", "new enter", "new press"], recorder.Calls);
    }

    [Fact]
    public void A_press_that_ends_on_another_element_isnt_a_click()
    {
        var left = new Vector2(-200, 0);
        var right = new Vector2(200, 0);
        var play = Play.Scene(scene =>
        {
            var canvas = scene.AddCanvas();
            recorder.AddElement(canvas, "left", left.X);
            recorder.AddElement(canvas, "right", right.X);
        });
        play.Down(Center + left);
        play.MoveTo(Center + right);
        play.Up();
        Assert.Equal(["left enter", "left press", "left leave", "right enter", "left release"], recorder.Calls);
    }

    [Fact]
    public void A_tap_at_the_edge_of_a_button_clicks_it_even_if_the_finger_slides_off()
    {
        var clicks = 0;
        var (play, button) = SingleControl.Open<Button>();
        button.Clicked.Add(() => clicks++);
        const float edgeX = 49; // The button is 100 points wide.
        play.Down(Center + new Vector2(edgeX, 0));
        play.MoveTo(Center + new Vector2(edgeX + 20, 0));
        play.Up();
        Assert.Equal(1, clicks);
    }

    // ---- Movements ----

    [Fact]
    public void A_quick_finger_enters_every_element_on_its_path_in_order()
    {
        const int cellWidth = 100;
        var play = Play.Scene(scene =>
        {
            var canvas = scene.AddCanvas();
            for (var i = 0; i < 9; i++) recorder.AddElement(canvas, $"{i}", x: i * cellWidth);
        });
        play.Down(Center);
        play.MoveTo(Center + new Vector2(5 * cellWidth, 0));
        Assert.Equal(["0", "1", "2", "3", "4", "5"], recorder.NodesWith("enter"));
    }

    [Fact]
    public void A_quick_finger_enters_every_object_on_its_path_in_order()
    {
        var play = Play.Scene(scene =>
        {
            for (var i = 0; i < 9; i++) recorder.AddObject(scene, $"{i}").Position2D = new(i, 0);
        });
        play.Down(Center);
        play.MoveTo(play.World.Viewport.WorldToScreen(new(5, 0, 0)));
        Assert.Equal(["0", "1", "2", "3", "4", "5"], recorder.NodesWith("enter"));
    }

    [Fact]
    public void The_pointers_path_leads_in_small_steps_from_the_last_position_to_the_new_one()
    {
        var play = Play.Scene(_ => { });
        var start = Center;
        var end = Center + new Vector2(250, 0);
        play.Down(start);
        play.MoveTo(end);

        var path = play.World.Input.PointerPath.ToList();
        const float maxStep = 20;
        // The path doesn't contain the last position itself.
        Assert.InRange(path[0].X, start.X + 1, start.X + maxStep);
        Assert.Equal(end, path[^1]);
    }

    [Fact]
    public void A_new_touch_doesnt_count_as_a_movement()
    {
        var play = Play.Scene(_ => { });
        play.Tap(EmptyPoint);
        play.Down(Center);
        Assert.Equal(default, play.World.Input.PointerDelta);

        var movement = new Vector2(10, 10);
        play.MoveTo(Center + movement);
        Assert.Equal(movement, play.World.Input.PointerDelta);
    }

    // ---- What lies under the pointer ----

    [Theory]
    [InlineData(1280, 960)]
    [InlineData(1920, 1080)]
    [InlineData(1680, 720)]
    public void A_node_is_touched_where_it_is_seen_in_windows_of_any_shape(int width, int height)
    {
        const int radius = 20;
        Node circle = null!;
        var play = Play.Scene(scene =>
        {
            circle = scene.AddCanvas().AddChild("Circle");
            circle.Add(new Box { Size = new(radius * 2), Offset = new(800, -400) });
            circle.Add(new RoundedPanel { Color = new(1, 0, 0), Radius = radius });
        });
        var screenshot = play.Screenshot(new(width, height));
        var seenPosition = play.World.ScreenPointAt(CenterOfRedPixels(screenshot));
        var touchedPosition = play.World.Viewport.ScreenPositionOf(circle);
        Assert.True(Vector2.Distance(touchedPosition, seenPosition) < 2);
    }

    [Theory]
    [InlineData(1, 0, 0, 0, "red")] // has the higher order
    [InlineData(0, 0, 0, 0, "blue")] // was added later
    [InlineData(0, 0, -1, 0, "red")] // is nearer to the viewer
    [InlineData(0, 1, -1, 0, "blue")] // has the higher order, which counts more than the distance
    public void The_visible_one_of_two_overlapping_objects_is_clicked(
        int redOrder, int blueOrder, float redZ, float blueZ, string visibleObject)
    {
        var play = Play.Scene(scene =>
        {
            AddSquare(scene, "red", redOrder, redZ, new(1, 0, 0));
            AddSquare(scene, "blue", blueOrder, blueZ, new(0, 0, 1));
        });
        play.Tap(Center);
        Assert.Equal([visibleObject], recorder.ClickedNodes);

        var centerColor = play.Screenshot()[(int)Center.X, (int)Center.Y];
        var visibleColor = centerColor.R == 1 ? "red" : "blue";
        Assert.Equal(visibleObject, visibleColor);
    }

    [Fact]
    public void A_hidden_picture_doesnt_bring_its_node_to_the_front()
    {
        Node hiddenPicture = null!;
        var play = Play.Scene(scene =>
        {
            var lower = recorder.AddObject(scene, "lower");
            hiddenPicture = AddPicture(lower, order: 9);
            AddPicture(lower, order: 0);
            var upper = recorder.AddObject(scene, "upper");
            AddPicture(upper, order: 1);
        });
        hiddenPicture.Hide();
        play.Tap(Center);
        Assert.Equal(["upper"], recorder.ClickedNodes);
    }

    [Fact]
    public void The_nearer_one_of_two_objects_is_clicked()
    {
        var play = Play.Scene(scene =>
        {
            recorder.AddObject(scene, "far");
            recorder.AddObject(scene, "near").LocalPosition = new(0, 0, -1);
        });
        play.Tap(Center);
        Assert.Equal(["near"], recorder.ClickedNodes);
        Assert.False(play.World.Pointer.IsOverUI);
    }

    [Fact]
    public void A_UI_element_that_blocks_the_pointer_covers_the_world()
    {
        var play = Play.Scene(scene =>
        {
            recorder.AddObject(scene, "covered");
            scene.AddCanvas().AddChild("Cover").Add(new Box { BlocksPointer = true });
        });
        play.Tap(Center);
        Assert.Empty(recorder.ClickedNodes);
        Assert.True(play.World.Pointer.IsOverUI);
    }

    [Fact]
    public void UI_elements_can_be_part_of_the_world()
    {
        var boardPosition = new Vector3(3, 2, 0);
        var play = Play.Scene(scene =>
        {
            var board = scene.AddChild("Board");
            board.Position = boardPosition;
            board.UniformScale = 0.01f; // A sign of 100 points is then one unit wide.
            recorder.AddElement(board, "sign");
        });
        play.Tap(play.World.Viewport.WorldToScreen(boardPosition));
        Assert.Equal(["sign"], recorder.ClickedNodes);
    }

    [Theory]
    [InlineData("group ignores the pointer", "lower")]
    [InlineData("picture is disabled", "lower")]
    [InlineData("element is destroyed", "lower")]
    [InlineData("element is scaled to 0", "lower")]
    [InlineData("badge without hooks covers the element", "upper")]
    public void A_tap_reaches_the_first_element_that_can_handle_it(string stateOfUpper, string clickedElement)
    {
        Node upper = null!;
        var play = Play.Scene(scene =>
        {
            var canvas = scene.AddCanvas();
            recorder.AddElement(canvas, "lower");
            upper = recorder.AddElement(canvas, "upper");
            upper.Add<Picture>();
        });
        switch (stateOfUpper)
        {
            case "group ignores the pointer": upper.Add(new FadeGroup { ReceivesPointer = false }); break;
            case "picture is disabled": upper.Get<Picture>()!.IsEnabled = false; break;
            case "element is destroyed": upper.Destroy(); break;
            case "element is scaled to 0": upper.UniformScale = 0; break;
            case "badge without hooks covers the element": upper.AddChild("Badge").Add(new Box { BlocksPointer = true }); break;
            default: throw new ArgumentException(stateOfUpper);
        }
        play.Tap(Center);
        Assert.Equal([clickedElement], recorder.ClickedNodes);
    }

    // ---- Disabled groups ----

    [Fact]
    public void A_disabled_group_of_elements_ignores_taps_but_still_covers_what_is_behind_it()
    {
        var play = Play.Scene(scene =>
        {
            var canvas = scene.AddCanvas();
            recorder.AddElement(canvas, "behind");
            recorder.AddElement(AddGroup(canvas), "front");
        });
        AssertOnlyEnabledGroupIsClicked(play);
    }

    [Fact]
    public void A_disabled_group_of_objects_ignores_taps_but_still_covers_what_is_behind_it()
    {
        var play = Play.Scene(AddGroupInFrontOfObject);
        AssertOnlyEnabledGroupIsClicked(play);
    }

    [Fact]
    public void A_press_is_released_but_not_clicked_if_its_group_is_disabled_meanwhile()
    {
        var play = Play.Scene(AddGroupInFrontOfObject);
        play.Down(Center);
        play.Get<FadeGroup>().IsInteractable = false;
        play.Up();
        Assert.Equal(["front"], recorder.NodesWith("release"));
        Assert.Empty(recorder.ClickedNodes);
    }

    [Fact]
    public void A_press_on_a_disabled_group_has_no_effect_even_if_the_group_is_enabled_before_its_end()
    {
        var play = Play.Scene(AddGroupInFrontOfObject);
        var group = play.Get<FadeGroup>();
        group.IsInteractable = false;
        play.Down(Center);
        group.IsInteractable = true;
        play.Up();
        Assert.Equal(["front enter"], recorder.Calls);
    }

    // ---- Presses that the game doesn't see ----

    [Fact]
    public void A_double_click_on_a_button_doesnt_press_the_element_behind_it()
    {
        var play = OpenButtonThatHidesItself();
        play.Tap(Center);
        play.Wait(0.4f); // Small children take this long for a double click.
        play.Down(Center);
        Assert.False(play.World.Input.WasPointerPressed);

        play.Up();
        Assert.Empty(recorder.NodesWith("press"));
    }

    [Fact]
    public void Quick_taps_count_again_after_the_time_for_a_double_click_on_a_button()
    {
        var play = OpenButtonThatHidesItself();
        play.Tap(Center);
        play.Wait(Pointer.DoubleClickSeconds);
        play.Tap(Center);
        play.Tap(Center);
        Assert.Equal(["behind", "behind"], recorder.ClickedNodes);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_press_that_brings_the_window_back_reaches_a_button_but_not_the_game(bool isPressReportedBeforeFocus)
    {
        var buttonOffset = new Vector2(300, 0);
        var play = Play.Scene(scene =>
        {
            recorder.AddObject(scene, "object");
            recorder.AddElement(scene.AddCanvas(), "button", buttonOffset.X).Add<Button>();
        });
        ReturnWithPressAt(Center);
        Assert.False(play.World.Input.IsPointerHeld);
        play.Up();
        play.Tap(Center); // the second half of a double click
        Assert.Empty(recorder.ClickedNodes);

        play.Wait(Pointer.DoubleClickSeconds);
        play.Tap(Center);
        Assert.Equal(["object"], recorder.ClickedNodes);

        recorder.Calls.Clear();
        ReturnWithPressAt(Center + buttonOffset);
        play.Up();
        Assert.Equal(["button"], recorder.ClickedNodes);

        void ReturnWithPressAt(Vector2 point)
        {
            play.World.ReportFocus(false);
            play.Wait(1);
            if (isPressReportedBeforeFocus) play.Down(point);
            play.World.ReportFocus(true);
            if (!isPressReportedBeforeFocus) play.Down(point);
        }
    }

    [Fact]
    public void A_finger_that_brings_the_window_back_and_stays_down_soon_presses_the_game()
    {
        var play = Play.Scene(scene => recorder.AddObject(scene, "object"));
        play.World.ReportFocus(false);
        play.Wait(1).World.ReportFocus(true);
        play.Down(Center);
        Assert.Empty(recorder.NodesWith("press"));

        play.Wait(Pointer.DoubleClickSeconds);
        Assert.True(play.World.Input.IsPointerHeld);
        play.Up();
        Assert.Equal(["object"], recorder.NodesWith("press"));
        Assert.Equal(["object"], recorder.ClickedNodes);
    }

    [Fact]
    public void A_canvas_can_hide_its_presses_from_the_game()
    {
        var play = Play.Scene(scene => recorder.AddElement(scene.AddCanvas(), "button"));
        var input = play.World.Input;
        play.Get<Canvas>().HidesPressesFromGame = true;
        play.Down(Center);
        Assert.False(input.WasPointerPressed);
        Assert.False(input.IsPointerHeld);

        play.MoveTo(EmptyPoint);
        play.Up();
        Assert.False(input.WasPointerReleased);
        Assert.Contains("button release", recorder.Calls);

        play.Down(EmptyPoint); // beside the canvas's only element
        Assert.True(input.WasPointerPressed);
    }

    // ---- Helpers ----

    static Vector2 CenterOfRedPixels(Screenshot screenshot)
    {
        var redPixels =
            from x in Enumerable.Range(0, screenshot.Width)
            from y in Enumerable.Range(0, screenshot.Height)
            where screenshot[x, y] is { R: > 0.9f, G: < 0.1f }
            select new Vector2(x, y);
        return new(redPixels.Average(pixel => pixel.X), redPixels.Average(pixel => pixel.Y));
    }

    void AddSquare(Node scene, string name, int order, float z, Color color)
    {
        var square = recorder.AddObject(scene, name);
        square.Position = new(0, 0, z);
        square.Add(new RoundedPanel { Order = order, Color = color, Radius = 0 });
    }

    static Node AddPicture(Node parent, int order) => parent.AddChild("Picture").Add(new RoundedPanel { Order = order }).Node;

    static Node AddGroup(Node parent) => parent.AddChild("Group").Add<FadeGroup>().Node;

    /// <summary>Adds two objects at the same position. The one in front belongs to a group.</summary>
    void AddGroupInFrontOfObject(Node scene)
    {
        recorder.AddObject(scene, "behind");
        recorder.AddObject(AddGroup(scene), "front");
    }

    void AssertOnlyEnabledGroupIsClicked(Play play)
    {
        var group = play.Get<FadeGroup>();
        group.IsInteractable = false;
        play.Tap(Center);
        Assert.Empty(recorder.NodesWith("press"));
        Assert.Empty(recorder.ClickedNodes);

        group.IsInteractable = true;
        play.Tap(Center);
        Assert.Equal(["front"], recorder.ClickedNodes);
    }

    /// <summary>Opens a scene with a button that disappears when it is clicked, and an element behind it.</summary>
    Play OpenButtonThatHidesItself() => Play.Scene(scene =>
    {
        var canvas = scene.AddCanvas();
        recorder.AddElement(canvas, "behind");
        var button = canvas.AddChild("Button").Add<Box>().Node.Add<Button>();
        button.Clicked.Add(button.Node.Hide);
    });

    sealed class UpdateRecorder(List<string> calls) : Component
    {
        protected override void OnUpdate() => calls.Add("update");
    }
}
