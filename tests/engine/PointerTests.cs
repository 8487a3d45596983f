namespace Whale.Tests.Engine;

/// <summary>Tests which components receive pointer events, and in which order.</summary>
public class PointerTests
{
    /// <summary>A screen point where none of the tests has an object.</summary>
    static readonly Vector2 EmptyPoint = new(10, 10);

    // Positions of the elements that AddTwoElements() adds, from the centre of the screen.
    static readonly Vector2 LeftElement = new(-200, 0);
    static readonly Vector2 RightElement = new(200, 0);

    /// <summary>Hooks that were called, with the name of the node, such as "card press".</summary>
    readonly List<string> calls = [];

    static Vector2 Center => Screen.Size / 2;

    /// <summary>Names of the nodes that were clicked.</summary>
    IEnumerable<string> ClickedNodes => NodesWith("click");

    /// <summary>Names of the nodes of which this hook was called.</summary>
    IEnumerable<string> NodesWith(string hook)
    {
        var ending = $" {hook}";
        return calls.Where(call => call.EndsWith(ending)).Select(call => call[..^ending.Length]);
    }

    // ---- Order of the calls ----

    [Fact]
    public void The_topmost_element_handles_a_press_before_the_updates()
    {
        var play = Play.Scene(scene =>
        {
            var canvas = AddCanvas(scene);
            AddElement(canvas, "lower");
            AddElement(canvas, "upper").Add(new UpdateRecorder(calls));
            AddElement(AddCanvas(scene, order: -1), "on lower canvas");
        });
        play.MoveTo(Center);
        calls.Clear();
        play.Down(Center);
        Assert.Equal(["upper press", "update"], calls);
        calls.Clear();
        play.Up();
        Assert.Equal(["upper release", "upper click", "update"], calls);
    }

    [Fact]
    public void A_new_element_starts_before_it_receives_the_pointer()
    {
        Node element = null!;
        var play = Play.Scene(scene => element = AddElement(AddCanvas(scene), "new"));
        element.Hide();
        element.Add(new LifecycleRecorder(calls));
        element.Show();
        play.Down(Center);
        Assert.Equal(["new create", "new enable", "new start", "new enter", "new press"], calls);
    }

    [Fact]
    public void A_press_that_ends_on_another_element_isnt_a_click()
    {
        var play = Play.Scene(AddTwoElements);
        play.Down(Center + LeftElement);
        play.MoveTo(Center + RightElement);
        play.Up();
        Assert.Equal(["left enter", "left press", "left leave", "right enter", "left release"], calls);
    }

    // ---- Quick input ----

    [Fact]
    public void A_tap_within_one_frame_is_handled()
    {
        var play = Play.Scene(scene => AddElement(AddCanvas(scene), "card"));
        play.World.Input.MovePointer(Center);
        PressAndRelease(play.World.Input);
        play.Frames(1);
        Assert.Equal(["card enter", "card press", "card release", "card click"], calls);
    }

    [Fact]
    public void A_tap_counts_even_if_the_pointer_moves_away_in_the_same_frame()
    {
        var play = Play.Scene(scene => AddElement(AddCanvas(scene), "card"));
        play.Down(Center);
        play.World.Input.Release();
        play.World.Input.MovePointer(EmptyPoint);
        play.Frames(2);
        Assert.Contains("card click", calls);
        Assert.Equal(EmptyPoint, play.World.Input.PointerPosition);
    }

    [Fact]
    public void Several_clicks_within_one_frame_all_count()
    {
        var play = Play.Scene(AddTwoElements);
        var input = play.World.Input;
        input.MovePointer(Center + LeftElement);
        PressAndRelease(input);
        input.MovePointer(Center + RightElement);
        PressAndRelease(input);
        input.MovePointer(EmptyPoint);
        play.Frames(3);
        Assert.Equal(["left", "right"], ClickedNodes);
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
    public void Repeated_events_of_a_finger_count_once()
    {
        var play = Play.Scene(scene => AddElement(AddCanvas(scene), "card"));
        for (var i = 0; i < 3; i++) play.Down(Center);
        Assert.Single(calls, "card press");

        var releases = 0;
        for (var i = 0; i < 3; i++)
        {
            play.Up();
            if (play.World.Input.WasPointerReleased) releases++;
        }
        Assert.Equal(1, releases);
        Assert.Single(calls, "card release");
    }

    [Fact]
    public void Repeated_releases_of_a_key_count_once()
    {
        var play = Play.Scene(scene =>
        {
            var button = AddElement(AddCanvas(scene), "button").Add(new Button { Shortcuts = [Key.Space] });
            button.Released.Add(() => calls.Add("signal Released"));
        });
        var input = play.World.Input;
        input.Press(Key.Space);
        play.Frames(1);
        var releases = 0;
        for (var i = 0; i < 3; i++)
        {
            input.Release(Key.Space);
            play.Frames(1);
            if (input.WasReleased(Key.Space)) releases++;
        }
        Assert.Equal(1, releases);
        Assert.Single(calls, "signal Released");
    }

    static void PressAndRelease(Input input)
    {
        input.Press();
        input.Release();
    }

    // ---- Movements ----

    [Fact]
    public void A_quick_finger_enters_every_UI_element_on_its_path_in_order()
    {
        const float elementWidth = 100;
        var play = Play.Scene(scene =>
        {
            var canvas = AddCanvas(scene);
            for (var i = 0; i < 20; i++) AddElement(canvas, $"{i}", x: i * elementWidth);
        });
        play.Down(Center);
        play.MoveTo(Center + new Vector2(7.3f * elementWidth, 0));
        play.MoveTo(Center + new Vector2(9.6f * elementWidth, 0));
        AssertFirstElevenWereEntered();
    }

    [Fact]
    public void A_quick_finger_enters_every_object_on_its_path_in_order()
    {
        const float pointsPerUnit = 108;
        var play = Play.Scene(scene =>
        {
            for (var i = 0; i < 20; i++) AddObject(scene, $"{i}").Position2D = new(i, 0); // Each is 1 unit wide.
        });
        play.Down(Center);
        play.MoveTo(Center + new Vector2(7.3f * pointsPerUnit, 0));
        play.MoveTo(Center + new Vector2(9.6f * pointsPerUnit, 0));
        AssertFirstElevenWereEntered();
    }

    /// <summary>Each element or object is centred on its position, so number 10 begins at 9.5.</summary>
    void AssertFirstElevenWereEntered() => Assert.Equal(["0", "1", "2", "3", "4", "5", "6", "7", "8", "9", "10"], NodesWith("enter"));

    [Fact]
    public void The_path_of_a_quick_finger_begins_one_small_step_after_its_previous_position()
    {
        const float longestStep = 20;
        var play = Play.Scene(_ => { });
        var previousX = Center.X + 700;
        play.Down(Center);
        play.MoveTo(new(previousX, Center.Y));
        play.MoveTo(new(previousX + 250, Center.Y));
        var path = play.World.Input.PointerPath;
        Assert.InRange(path.First().X, previousX, previousX + longestStep);
        Assert.Equal(previousX + 250, path.Last().X);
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

    [Fact]
    public void A_finger_beside_the_UI_and_the_space_bar_count_as_the_games_action()
    {
        var play = Play.Scene(scene => AddElement(AddCanvas(scene), "card"));
        var pointer = play.World.Pointer;
        play.Down(Center);
        Assert.False(pointer.WasTapOrSpacePressed);
        play.Up();

        play.Down(EmptyPoint);
        Assert.True(pointer.WasTapOrSpacePressed);
        play.Frames(1);
        Assert.False(pointer.WasTapOrSpacePressed);
        Assert.True(pointer.IsTapOrSpaceHeld);
        play.Up();
        Assert.False(pointer.IsTapOrSpaceHeld);

        play.Hold(Key.Space, isHeld: true);
        play.Frames(1);
        Assert.True(pointer.WasTapOrSpacePressed);
        play.Frames(1);
        Assert.True(pointer.IsTapOrSpaceHeld);
    }

    // ---- Popups ----

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(3440, 1440)]
    [InlineData(1366, 768)]
    public void Nothing_behind_a_popup_can_be_touched_anywhere_in_the_window(int width, int height)
    {
        Node popup = null!;
        var play = Play.Scene(scene =>
        {
            AddElement(AddCanvas(scene), "background").Get<Box>()!.Size = new(10000);
            popup = AddPopup(AddCanvas(scene), "popup");
            popup.Get<Box>()!.Size = Screen.Size;
        });
        popup.Hide();
        play.Frames(1);
        play.World.SetWindowSize(new(width, height));
        var topLeftCorner = play.World.ScreenPointAt(pixel: default);
        play.Tap(topLeftCorner);
        Assert.Contains("background click", calls);

        popup.Show();
        calls.Clear();
        play.Tap(topLeftCorner);
        Assert.True(play.World.Pointer.IsOverUI);
        Assert.DoesNotContain("background press", calls);
    }

    [Fact]
    public void Only_the_frontmost_popup_gets_keys()
    {
        var (play, popup, question) = OpenGameWithPopups();
        popup.Show();
        play.Frames(1);
        play.Tap(Key.Space);
        question.Show();
        play.Frames(1);
        play.Tap(Key.Space);
        question.Hide();
        popup.Hide();
        play.Frames(1);
        play.Tap(Key.Space);
        Assert.Equal(["popup clicked", "question clicked", "game clicked"], calls);
    }

    [Fact]
    public void A_held_key_is_released_when_a_popup_opens()
    {
        var (play, popup, _) = OpenGameWithPopups();
        var input = play.World.Input;
        play.Hold(Key.Space, isHeld: true);
        play.Frames(1);
        Assert.True(input.WasPressed(Key.Space));

        popup.Show();
        play.Frames(2);
        Assert.False(input.IsHeld(Key.Space));
        Assert.False(play.World.Pointer.IsTapOrSpaceHeld);
        Assert.Empty(calls);
    }

    [Fact]
    public void The_game_never_gets_a_key_that_was_pressed_on_a_popup()
    {
        var (play, popup, _) = OpenGameWithPopups();
        var input = play.World.Input;
        popup.Show();
        play.Frames(1);
        play.Hold(Key.Space, isHeld: true);
        play.Frames(1);
        Assert.False(input.WasPressed(Key.Space));

        // The key is still held when the popup closes.
        popup.Hide();
        for (var frame = 0; frame < 3; frame++)
        {
            play.Frames(1);
            Assert.False(input.IsHeld(Key.Space));
        }
        Assert.Empty(calls);
    }

    /// <summary>Opens a game with two hidden popups. Each of the three has a button with the space bar as a shortcut.</summary>
    (Play, Node Popup, Node Question) OpenGameWithPopups()
    {
        Node popup = null!;
        Node question = null!;
        var play = Play.Scene(scene =>
        {
            var canvas = AddCanvas(scene);
            AddButton(canvas, "game");
            popup = AddPopup(canvas, "popup");
            AddButton(popup, "popup");
            question = AddPopup(canvas, "question");
            AddButton(question, "question");
        });
        popup.Hide();
        question.Hide();
        play.Frames(1);
        return (play, popup, question);

        void AddButton(Node parent, string name)
        {
            var button = parent.AddChild($"{name} button").Add<Box>().Node.Add(new Button { Shortcuts = [Key.Space] });
            button.Clicked.Add(() => calls.Add($"{name} clicked"));
        }
    }

    [Fact]
    public void A_tap_right_after_a_popup_has_opened_counts()
    {
        Node popup = null!;
        var play = Play.Scene(scene =>
        {
            popup = AddPopup(AddCanvas(scene), "popup");
            AddElement(popup, "answer");
        });
        popup.Hide();
        play.Frames(1);
        // When the popup opens, it releases everything that is held, here a key. This must not end the tap that follows.
        play.Hold(Key.Left, isHeld: true);
        play.MoveTo(Center);
        popup.Show();
        play.Frames(1);
        PressAndRelease(play.World.Input);
        play.Frames(3);
        Assert.Contains("answer click", calls);
    }

    // ---- What lies under the pointer ----

    [Theory]
    [InlineData(1280, 960)]
    [InlineData(1920, 1080)]
    [InlineData(1680, 720)]
    public void A_node_is_touched_where_it_is_seen_in_windows_of_any_shape(int width, int height)
    {
        const int radius = 20;
        Node node = null!;
        var play = Play.Scene(scene =>
        {
            node = AddCanvas(scene).AddChild("Circle");
            node.Add(new Box { Size = new(radius * 2), Offset = new(800, -400) });
            node.Add(new RoundedPanel { Color = new(1, 0, 0), Radius = radius });
        });
        var screenshot = play.Screenshot(new(width, height));
        var redPixels =
            from x in Enumerable.Range(0, width)
            from y in Enumerable.Range(0, height)
            where screenshot[x, y] is { R: > 0.9f, G: < 0.1f }
            select new Vector2(x, y);
        var centerPixel = new Vector2(redPixels.Average(pixel => pixel.X), redPixels.Average(pixel => pixel.Y));

        var seenPosition = play.World.ScreenPointAt(centerPixel);
        var touchedPosition = play.World.Pointer.ScreenPositionOf(node);
        Assert.True(Vector2.Distance(touchedPosition, seenPosition) < 2);
    }

    [Theory]
    [InlineData(1, 0, 0, 0, "red")] // has the higher order
    [InlineData(0, 0, 0, 0, "blue")] // was added later
    [InlineData(0, 0, -1, 0, "red")] // is nearer to the viewer
    [InlineData(0, 1, -1, 0, "blue")] // has the higher order, which counts more than the distance
    public void The_visible_one_of_two_overlapping_nodes_is_clicked(
        int redOrder, int blueOrder, float redZ, float blueZ, string visibleNode)
    {
        var play = Play.Scene(scene =>
        {
            AddSquare(scene, "red", redOrder, redZ, new(1, 0, 0));
            AddSquare(scene, "blue", blueOrder, blueZ, new(0, 0, 1));
        });
        play.Tap(Center);
        Assert.Equal([visibleNode], ClickedNodes);
        var centerColor = play.Screenshot()[(int)Center.X, (int)Center.Y];
        Assert.Equal(visibleNode == "red" ? 1 : 0, centerColor.R);

        void AddSquare(Node scene, string name, int order, float z, Color color)
        {
            var node = scene.AddChild(name);
            node.Position = new(0, 0, z);
            node.Add(new RoundedPanel { Order = order, Color = color, Radius = 0 });
            node.Add<BoxCollider2D>();
            node.Add(new HookRecorder(calls));
        }
    }

    [Fact]
    public void A_hidden_picture_doesnt_bring_its_node_to_the_front()
    {
        Node hiddenPicture = null!;
        var play = Play.Scene(scene =>
        {
            var lower = AddObject(scene, "lower");
            hiddenPicture = AddPicture(lower, order: 9);
            AddPicture(lower, order: 0);
            AddPicture(AddObject(scene, "upper"), order: 1);
        });
        hiddenPicture.Hide();
        play.Tap(Center);
        Assert.Equal(["upper"], ClickedNodes);

        static Node AddPicture(Node parent, int order) => parent.AddChild("Picture").Add(new RoundedPanel { Order = order }).Node;
    }

    [Fact]
    public void A_UI_element_that_blocks_the_pointer_covers_the_world()
    {
        Node cover = null!;
        var play = Play.Scene(scene =>
        {
            AddObject(scene, "far");
            AddObject(scene, "near").LocalPosition = new(0, 0, -1);
            cover = AddCanvas(scene).AddChild("Cover").Add(new Box { BlocksPointer = true }).Node;
        });
        cover.Hide();
        play.Tap(Center);
        Assert.Equal(["near"], ClickedNodes);
        Assert.False(play.World.Pointer.IsOverUI);

        calls.Clear();
        cover.Show();
        play.Tap(Center);
        Assert.Empty(ClickedNodes);
        Assert.True(play.World.Pointer.IsOverUI);
    }

    [Fact]
    public void UI_elements_can_be_part_of_the_world()
    {
        const float pixelsPerUnit = 108;
        var boardPosition = new Vector2(3, 2);
        var play = Play.Scene(scene =>
        {
            var board = scene.AddChild("Board");
            board.Position2D = boardPosition;
            board.UniformScale = 0.01f;
            AddElement(board, "sign");
        });
        play.Tap(Center + boardPosition * pixelsPerUnit);
        Assert.Contains("sign click", calls);
    }

    [Theory]
    [InlineData("group ignores the pointer", "lower")]
    [InlineData("picture is disabled", "lower")]
    [InlineData("element is destroyed", "lower")]
    [InlineData("element is scaled to 0", "lower")]
    [InlineData("badge without hooks covers the element", "upper")]
    public void A_tap_reaches_the_first_element_that_can_handle_it(string situation, string expectedElement)
    {
        Node upper = null!;
        var play = Play.Scene(scene =>
        {
            var canvas = AddCanvas(scene);
            AddElement(canvas, "lower");
            upper = AddElement(canvas, "upper");
            upper.Add<Picture>();
        });
        switch (situation)
        {
            case "group ignores the pointer": upper.Add(new FadeGroup { ReceivesPointer = false }); break;
            case "picture is disabled": upper.Get<Picture>()!.IsEnabled = false; break;
            case "element is destroyed": upper.Destroy(); break;
            case "element is scaled to 0": upper.UniformScale = 0; break;
            case "badge without hooks covers the element": upper.AddChild("Badge").Add(new Box { BlocksPointer = true }); break;
            default: throw new ArgumentException(situation);
        }
        play.Tap(Center);
        Assert.Equal([expectedElement], ClickedNodes);
    }

    // ---- Disabled groups ----

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_disabled_group_ignores_taps_but_still_covers_what_is_behind_it(bool isOnCanvas)
    {
        var play = Play.Scene(scene => AddGroupInFrontOfAnother(isOnCanvas ? AddCanvas(scene) : scene));
        var group = play.Get<FadeGroup>();
        group.IsInteractable = false;
        play.Tap(Center);
        Assert.Empty(NodesWith("press"));
        Assert.Empty(ClickedNodes);

        group.IsInteractable = true;
        play.Tap(Center);
        Assert.Equal(["front"], ClickedNodes);
    }

    [Fact]
    public void A_press_is_released_but_not_clicked_if_its_group_is_disabled_meanwhile()
    {
        var play = Play.Scene(AddGroupInFrontOfAnother);
        play.Down(Center);
        play.Get<FadeGroup>().IsInteractable = false;
        play.Up();
        Assert.Equal(["front"], NodesWith("release"));
        Assert.Empty(ClickedNodes);
    }

    [Fact]
    public void A_press_on_a_disabled_group_has_no_effect_even_if_the_group_is_enabled_before_its_end()
    {
        var play = Play.Scene(AddGroupInFrontOfAnother);
        var group = play.Get<FadeGroup>();
        group.IsInteractable = false;
        play.Down(Center);
        group.IsInteractable = true;
        play.Up();
        Assert.Equal(["front enter"], calls);
    }

    /// <summary>Adds two objects at the same position. The one in front belongs to a group.</summary>
    void AddGroupInFrontOfAnother(Node parent)
    {
        AddTappable(parent, "behind");
        var group = parent.AddChild("Group").Add<FadeGroup>().Node;
        AddTappable(group, "front");

        void AddTappable(Node parent, string name)
        {
            if (parent.GetInParents<Canvas>()) AddElement(parent, name);
            else AddObject(parent, name);
        }
    }

    // ---- Presses that the game doesn't see ----

    [Fact]
    public void A_double_click_on_a_button_doesnt_press_the_element_behind_it()
    {
        var play = Play.Scene(scene =>
        {
            var canvas = AddCanvas(scene);
            AddElement(canvas, "game");
            var startButton = canvas.AddChild("start").Add<Box>().Node.Add<Button>();
            startButton.Clicked.Add(startButton.Node.Hide);
        });
        play.Tap(Center);
        play.Wait(0.15f); // soon enough for a double click, which may take 0.35 seconds
        play.Down(Center);
        Assert.False(play.World.Input.WasPointerPressed);
        play.Up();
        Assert.DoesNotContain("game press", calls);

        // After 0.35 seconds in total, the time for a double click on the button is over. Quick taps on other elements always count.
        play.Wait(0.2f);
        play.Tap(Center);
        play.Tap(Center);
        Assert.Equal(["game", "game"], ClickedNodes);
    }

    [Fact]
    public void A_canvas_can_hide_its_presses_from_the_game()
    {
        var play = Play.Scene(scene => AddElement(AddCanvas(scene), "button"));
        var input = play.World.Input;
        play.Get<Canvas>().HidesPressesFromGame = true;
        play.Down(Center);
        Assert.False(input.WasPointerPressed);
        Assert.False(input.IsPointerDown);

        play.MoveTo(EmptyPoint);
        play.Up();
        Assert.False(input.WasPointerReleased);
        Assert.Contains("button release", calls);

        play.Down(EmptyPoint);
        Assert.True(input.WasPointerPressed);
    }

    // ---- Several fingers ----

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_object_can_be_tapped_while_another_finger_is_down(bool isOnCanvas)
    {
        var positions = new List<Vector2>();
        var play = Play.Scene(scene =>
        {
            var node = isOnCanvas
                ? AddCanvas(scene).AddChild("Card").Add<Box>().Node
                : scene.AddChild("Apple").Add<CircleCollider>().Node;
            node.Add(new PositionRecorder(positions));
        });
        play.Touch(1, EmptyPoint);
        play.Touch(2, Center);
        play.Lift(2);
        // The press and the click both report the position of the second finger.
        Assert.Equal([Center, Center], positions);

        // This finger leaves the object, so only its press counts.
        positions.Clear();
        play.Touch(2, Center);
        play.Touch(2, EmptyPoint);
        play.Lift(2);
        Assert.Equal([Center], positions);
    }

    [Fact]
    public void Only_the_first_finger_presses_an_object_that_follows_it()
    {
        // The element has a component with a release hook. Such components follow the first finger, so no other finger can press them.
        var play = Play.Scene(scene => AddElement(AddCanvas(scene), "slingshot"));
        play.Touch(1, EmptyPoint);
        play.Touch(2, Center);
        play.Lift(2);
        Assert.Empty(calls);

        play.Lift(1);
        play.Touch(2, Center);
        Assert.Contains("slingshot press", calls);
    }

    // ---- Building a scene ----

    void AddTwoElements(Node scene)
    {
        var canvas = AddCanvas(scene);
        AddElement(canvas, "left", LeftElement.X);
        AddElement(canvas, "right", RightElement.X);
    }

    static Node AddCanvas(Node scene, int order = 0) => scene.AddChild("Canvas").Add(new Canvas { Order = order }).Node;

    static Node AddPopup(Node canvas, string name) => canvas.AddChild(name).Add(new Box { IsModal = true }).Node;

    /// <summary>Adds a UI element that records its hooks.</summary>
    Node AddElement(Node parent, string name, float x = 0) =>
        parent.AddChild(name).Add(new Box { Offset = new(x, 0) }).Node.Add(new HookRecorder(calls)).Node;

    /// <summary>Adds an object with a collider that records its hooks.</summary>
    Node AddObject(Node parent, string name) => parent.AddChild(name).Add<CircleCollider>().Node.Add(new HookRecorder(calls)).Node;

    sealed class HookRecorder(List<string> calls) : Component
    {
        protected override void OnPointerEnter() => calls.Add($"{Node} enter");
        protected override void OnPointerLeave() => calls.Add($"{Node} leave");
        protected override void OnPointerPress() => calls.Add($"{Node} press");
        protected override void OnPointerRelease() => calls.Add($"{Node} release");
        protected override void OnPointerClick() => calls.Add($"{Node} click");
    }

    sealed class UpdateRecorder(List<string> calls) : Component
    {
        protected override void OnUpdate() => calls.Add("update");
    }

    /// <summary>Records where the pointer was when the node was pressed and clicked.</summary>
    sealed class PositionRecorder(List<Vector2> positions) : Component
    {
        protected override void OnPointerPress() => positions.Add(Input.PointerPosition);
        protected override void OnPointerClick() => positions.Add(Input.PointerPosition);
    }
}
