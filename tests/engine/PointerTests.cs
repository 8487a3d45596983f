namespace Whale.Tests.Engine;

/// <summary>Tests which components receive pointer events, and in which order.</summary>
public class PointerTests
{
    static Vector2 Center => Screen.Size / 2;
    static readonly Vector2 Aside = new(10, 10);

    readonly List<string> calls = [];

    [Fact]
    public void The_topmost_element_handles_a_press_before_the_updates()
    {
        var play = Play.Scene(scene =>
        {
            var canvas = Canvas(scene, 0);
            Element(canvas, "under");
            Element(canvas, "over").Node.Add(new Updater(calls));
            Element(Canvas(scene, -1), "lower canvas");
        });
        play.MoveTo(Center);
        calls.Clear();
        play.Down(Center);
        Assert.Equal(["over press", "update"], calls);
        calls.Clear();
        play.Up();
        Assert.Equal(["over release", "over click", "update"], calls);
    }

    [Fact]
    public void A_new_element_starts_before_it_receives_the_pointer()
    {
        Node late = null!;
        var play = Play.Scene(scene => late = Element(Canvas(scene, 0), "late").Node);
        late.Hide();
        late.Add(new Teller(calls));
        late.Show();
        play.Down(Center);
        Assert.Equal(["late create", "late enable", "late start", "late enter", "late press"], calls);
    }

    [Fact]
    public void A_press_that_ends_on_another_element_isnt_a_click()
    {
        var play = Play.Scene(scene =>
        {
            var canvas = Canvas(scene, 0);
            Element(canvas, "a", -200);
            Element(canvas, "b", 200);
        });
        play.Down(Center - new Vector2(200, 0)).MoveTo(Center + new Vector2(200, 0)).Up();
        Assert.Equal(["a enter", "a press", "a leave", "b enter", "a release"], calls);
    }

    [Fact]
    public void A_tap_within_one_frame_is_handled()
    {
        var play = Play.Scene(scene => Element(Canvas(scene, 0), "a"));
        play.World.Input.MovePointer(Center);
        play.World.Input.Press();
        play.World.Input.Release();
        play.Frames(1);
        Assert.Equal(["a enter", "a press", "a release", "a click"], calls);
    }

    [Fact]
    public void A_tap_counts_even_if_the_pointer_moves_away_in_the_same_frame()
    {
        var play = Play.Scene(scene => Element(Canvas(scene, 0), "a"));
        play.Down(Center);
        play.World.Input.Release();
        play.World.Input.MovePointer(Aside);
        play.Frames(2);
        Assert.Contains("a click", calls);
        Assert.Equal(Aside, play.World.Input.PointerPosition);
    }

    [Fact]
    public void HasTapped_and_IsHolding_react_to_a_finger_beside_the_UI_and_to_the_space_bar()
    {
        var play = Play.Scene(scene => Element(Canvas(scene, 0), "a"));
        Assert.False(play.Down(Center).World.Pointer.WasActionPressed);
        Assert.True(play.Up().Down(Aside).World.Pointer.WasActionPressed);
        Assert.False(play.Frames(1).World.Pointer.WasActionPressed);
        Assert.True(play.World.Pointer.IsActionHeld);
        Assert.False(play.Up().World.Pointer.IsActionHeld);
        play.Hold(Key.Space, true);
        Assert.True(play.Frames(1).World.Pointer.WasActionPressed);
        Assert.True(play.Frames(1).World.Pointer.IsActionHeld);
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(3440, 1440)]
    [InlineData(1366, 768)]
    public void Nothing_behind_a_popup_can_be_touched_anywhere_in_the_window(int width, int height)
    {
        var play = Play.Scene(scene =>
        {
            Element(Canvas(scene, 0), "edge").Node.Get<Box>()!.Size = new(10000);
            Canvas(scene, 0).AddChild("Popup").Add(new Box { Size = Screen.Size, IsModal = true }).Node.Hide();
        });
        play.World.SetWindowSize(new(width, height));
        var corner = play.World.ScreenPointAt(default);
        play.Tap(corner);
        Assert.Contains("edge click", calls);
        play.World.FindAll<Box>(hidden: true).Single(box => box.IsModal).Node.Show();
        calls.Clear();
        Assert.True(play.Tap(corner).World.Pointer.IsOverUI);
        Assert.DoesNotContain("edge press", calls);
    }

    [Fact]
    public void Only_the_frontmost_popup_gets_keys_and_no_key_stays_held_when_it_opens_or_closes()
    {
        var play = Play.Scene(scene =>
        {
            var canvas = Canvas(scene, 0);
            Add(canvas, "game");
            Add(canvas.AddChild("popup").Add(new Box { IsModal = true }).Node, "popup");
            Add(canvas.AddChild("question").Add(new Box { IsModal = true }).Node, "question");
        });
        var (input, popup, question) = (play.World.Input, play.Get("popup"), play.Get("question"));
        popup.Hide();
        question.Hide();
        play.Frames(1).Hold(Key.Space, true);
        Assert.True(play.Frames(1).World.Input.WasPressed(Key.Space));
        popup.Show();
        play.Frames(2);
        Assert.False(input.IsHeld(Key.Space) || play.World.Pointer.IsActionHeld);
        play.Hold(Key.Space, false);
        play.Tap(Key.Space);
        question.Show();
        play.Frames(1).Tap(Key.Space);
        question.Hide();
        play.Frames(1);
        play.Hold(Key.Space, true);
        Assert.False(play.Frames(1).World.Input.WasPressed(Key.Space));
        popup.Hide();
        for (var i = 0; i < 3; i++) Assert.False(play.Frames(1).World.Input.IsHeld(Key.Space));
        play.Hold(Key.Space, false);
        play.Tap(Key.Space);
        Assert.Equal(["popup", "question", "game"], calls);

        void Add(Node parent, string name) =>
            parent.AddChild(name + " button").Add<Box>().Node.Add(new Button { Shortcuts = [Key.Space] }).Clicked.Add(() => calls.Add(name));
    }

    [Fact]
    public void A_tap_right_after_a_popup_has_opened_counts()
    {
        var play = Play.Scene(scene => Element(Canvas(scene, 0).AddChild("Popup").Add(new Box { IsModal = true }).Node, "answer"));
        var popup = play.Get("Popup");
        popup.Hide();
        play.Frames(1).Hold(Key.Left, true);
        play.MoveTo(Center);
        popup.Show();
        play.Frames(1);
        play.World.Input.Press();
        play.World.Input.Release();
        play.Frames(3);
        Assert.Contains("answer click", calls);
    }

    [Fact]
    public void Several_clicks_and_key_presses_within_one_frame_all_count()
    {
        var play = Play.Scene(scene =>
        {
            var canvas = Canvas(scene, 0);
            Element(canvas, "a", -200);
            Element(canvas, "b", 200);
        });
        var input = play.World.Input;
        foreach (var x in new[] { -200, 200 })
        {
            input.MovePointer(Center + new Vector2(x, 0));
            input.Press();
            input.Release();
        }
        input.MovePointer(Aside);
        play.Frames(3);
        Assert.Equal(["a click", "b click"], calls.Where(what => what.EndsWith("click")));

        var keys = 0;
        for (var i = 0; i < 3; i++)
        {
            input.Press(Key.Space);
            input.Release(Key.Space);
        }
        for (var i = 0; i < 5; i++)
            if (play.Frames(1).World.Input.WasPressed(Key.Space)) keys++;
        Assert.Equal(3, keys);
    }

    [Fact]
    public void Repeated_press_and_release_events_count_once()
    {
        var releases = 0;
        var play = Play.Scene(scene =>
        {
            var button = Element(Canvas(scene, 0), "button").Node.Add(new Button { Shortcuts = [Key.Space] });
            button.Released.Add(() => calls.Add("button released"));
        });
        var input = play.World.Input;
        for (var i = 0; i < 3; i++) play.Down(Center);
        Assert.Equal("button press", Assert.Single(calls, what => what.Contains("press")));
        for (var i = 0; i < 3; i++)
        {
            play.Up();
            if (input.WasPointerReleased) releases++;
        }
        Assert.Equal(["button release", "button released"], calls.Where(what => what.Contains("release")));
        Assert.Equal(1, releases);

        input.Press(Key.Space);
        play.Frames(1);
        for (var i = 0; i < 3; i++)
        {
            input.Release(Key.Space);
            play.Frames(1);
            if (input.WasReleased(Key.Space)) releases++;
        }
        Assert.Equal(2, calls.Count(what => what == "button released"));
        Assert.Equal(2, releases);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_quick_finger_enters_every_element_on_its_path_in_order(bool isOnCanvas)
    {
        const int cells = 20;
        var play = Play.Scene(scene =>
        {
            var parent = isOnCanvas ? Canvas(scene, 0) : scene;
            for (var i = 0; i < cells; i++)
            {
                if (isOnCanvas) Element(parent, $"{i}", i * 100);
                else parent.AddChild($"{i}").Add<CircleCollider>().Node.Add(new Listener(calls)).Node.Position2D = new(i, 0);
            }
        });
        var cell = isOnCanvas ? 100 : Screen.Size.Y / 10;
        play.Down(Center).MoveTo(Center + new Vector2(cell * 7.3f, 0)).MoveTo(Center + new Vector2(cell * 9.6f, 0));
        Assert.Equal(Enumerable.Range(0, 11).Select(i => $"{i} enter"), calls.Where(what => what.EndsWith("enter")));
        Assert.InRange(play.World.Input.PointerPath.First().X, Center.X + cell * 7.3f, Center.X + cell * 7.5f);
        Assert.Equal(Center.X + cell * 9.6f, play.World.Input.PointerPath.Last().X);
    }

    [Fact]
    public void A_new_touch_doesnt_count_as_a_movement()
    {
        var play = Play.Scene(_ => { });
        play.Tap(Aside).Down(Center);
        Assert.Equal(default, play.World.Input.PointerDelta);
        play.MoveTo(Center + Aside);
        Assert.Equal(Aside, play.World.Input.PointerDelta);
    }

    [Theory]
    [InlineData(1280, 960)]
    [InlineData(1920, 1080)]
    [InlineData(1680, 720)]
    public void A_node_is_touched_where_it_is_seen_in_windows_of_any_shape(int width, int height)
    {
        const int radius = 20;
        Node node = null!;
        var play = Play.Scene(scene => node = Canvas(scene, 0).AddChild("thing")
            .Add(new Box { Size = new(radius * 2), Offset = new(800, -400) }).Node
            .Add(new RoundedPanel { Color = new(1, 0, 0), Radius = radius }).Node);
        var screenshot = play.Screenshot(new(width, height));
        var seen = from x in Enumerable.Range(0, width) from y in Enumerable.Range(0, height) where screenshot[x, y] is { R: > 0.9f, G: < 0.1f } select new Vector2(x, y);
        var center = new Vector2(seen.Average(pixel => pixel.X), seen.Average(pixel => pixel.Y));
        Assert.True(Vector2.Distance(play.World.Pointer.ScreenPositionOf(node), play.World.ScreenPointAt(center)) < 2);
    }

    [Theory]
    [InlineData(1, 0, 0, 0, "first")]
    [InlineData(0, 0, 0, 0, "second")]
    [InlineData(0, 0, -1, 0, "first")]
    [InlineData(0, 1, -1, 0, "second")]
    public void The_visible_one_of_two_overlapping_nodes_is_clicked(int order, int otherOrder, float depth, float otherDepth, string top)
    {
        var play = Play.Scene(scene =>
        {
            Add(scene, "first", order, depth, new(1, 0, 0));
            Add(scene, "second", otherOrder, otherDepth, new(0, 0, 1));
        });
        play.Tap(Center);
        Assert.Equal([$"{top} click"], calls.Where(what => what.EndsWith("click")));
        Assert.Equal(top == "first" ? 1 : 0, play.Screenshot()[1200, 540].R);

        void Add(Node scene, string name, int order, float depth, Color color)
        {
            var node = scene.AddChild(name);
            node.Position = new(0, 0, depth);
            node.Add(new RoundedPanel { Order = order, Color = color, Radius = 0 });
            node.Add<BoxCollider2D>();
            node.Add(new Listener(calls));
        }
    }

    [Fact]
    public void A_hidden_picture_doesnt_bring_its_node_to_the_front()
    {
        var play = Play.Scene(scene =>
        {
            Add(scene, "below", 0).AddChild("Hidden").Add(new RoundedPanel { Order = 9 }).Node.SendToBack();
            Add(scene, "above", 1);
        });
        play.World.FindNode("Hidden")!.Hide();
        play.Tap(Center);
        Assert.Equal(["above click"], calls.Where(what => what.EndsWith("click")));

        Node Add(Node scene, string name, int order)
        {
            var node = scene.AddChild(name).Add<CircleCollider>().Node.Add(new Listener(calls)).Node;
            node.AddChild("Look").Add(new RoundedPanel { Order = order });
            return node;
        }
    }

    [Fact]
    public void A_double_click_on_a_button_doesnt_press_the_element_behind_it()
    {
        var play = Play.Scene(scene =>
        {
            var canvas = Canvas(scene, 0);
            Element(canvas, "game");
            var start = canvas.AddChild("start").Add(new Box()).Node.Add<Button>();
            start.Clicked.Add(start.Node.Hide);
        });
        play.Tap(Center).Wait(0.15f).Down(Center);
        Assert.False(play.World.Input.WasPointerPressed);
        play.Up();
        Assert.DoesNotContain("game press", calls);
        play.Wait(0.15f).Tap(Center).Tap(Center);
        Assert.Equal(2, calls.Count(what => what == "game click"));
    }

    [Fact]
    public void A_UI_element_that_blocks_the_pointer_covers_the_world()
    {
        var play = Play.Scene(scene =>
        {
            scene.AddChild("far").Add<CircleCollider>().Node.Add(new Listener(calls));
            scene.AddChild("near").Add<CircleCollider>().Node.Add(new Listener(calls)).Node.LocalPosition = new(0, 0, -1);
            var cover = Canvas(scene, 0).AddChild("Cover").Add(new Box { BlocksPointer = true });
            cover.Node.Hide();
        });
        play.Tap(Center);
        Assert.Contains("near click", calls);
        Assert.DoesNotContain("far click", calls);
        Assert.False(play.World.Pointer.IsOverUI);

        calls.Clear();
        play.Get<Canvas>().Node.FindChild("Cover")!.Show();
        play.Tap(Center);
        Assert.DoesNotContain("near click", calls);
        Assert.True(play.World.Pointer.IsOverUI);
    }

    [Fact]
    public void A_canvas_can_hide_its_presses_from_the_game()
    {
        var play = Play.Scene(scene => Element(Canvas(scene, 0), "button"));
        play.Get<Canvas>().HidesPressesFromGame = true;
        play.Down(Center);
        Assert.False(play.World.Input.WasPointerPressed || play.World.Input.IsPointerDown);
        play.MoveTo(Aside).Up();
        Assert.False(play.World.Input.WasPointerReleased);
        Assert.Contains("button release", calls);
        play.Down(Aside);
        Assert.True(play.World.Input.WasPointerPressed);
    }

    [Theory]
    [InlineData("group lets through", "under click")]
    [InlineData("picture off", "under click")]
    [InlineData("destroyed", "under click")]
    [InlineData("not grown yet", "under click")]
    [InlineData("child without ears", "over click")]
    public void A_tap_reaches_the_first_element_that_can_handle_it(string situation, string expected)
    {
        var play = Play.Scene(scene =>
        {
            var canvas = Canvas(scene, 0);
            Element(canvas, "under");
            Element(canvas, "over").Node.Add<Picture>();
        });
        var over = play.World.FindNode("over")!;
        if (situation == "group lets through") over.Add(new Group { BlocksPointer = false });
        if (situation == "picture off") over.Get<Picture>()!.IsEnabled = false;
        if (situation == "destroyed") over.Destroy();
        if (situation == "not grown yet") over.UniformScale = 0;
        if (situation == "child without ears") over.AddChild("Badge").Add(new Box { BlocksPointer = true });
        play.Tap(Center);
        Assert.Contains(expected, calls);
    }

    [Fact]
    public void UI_elements_can_be_part_of_the_world()
    {
        var play = Play.Scene(scene =>
        {
            var board = scene.AddChild("Board");
            board.Position2D = new(3, 2);
            board.UniformScale = 0.01f;
            Element(board, "sign");
        });
        play.Tap(Center + new Vector2(3, 2) * 108);
        Assert.Contains("sign click", calls);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_object_can_be_tapped_while_another_finger_is_down(bool isOnCanvas)
    {
        var taps = new List<Vector2>();
        var play = Play.Scene(scene =>
        {
            var node = isOnCanvas ? Canvas(scene, 0).AddChild("Card").Add<Box>().Node : scene.AddChild("Apple").Add<CircleCollider>().Node;
            node.Add(new Tapped(taps));
        });
        play.Touch(1, Aside).Touch(2, Center).Lift(2);
        Assert.Equal([Center, Center], taps);
        play.Touch(2, Center).Touch(2, Aside).Lift(2);
        Assert.Equal([Center, Center, Center], taps);
    }

    [Fact]
    public void Only_the_first_finger_presses_an_object_that_follows_it()
    {
        var play = Play.Scene(scene => Element(Canvas(scene, 0), "slingshot"));
        play.Touch(1, Aside).Touch(2, Center).Lift(2);
        Assert.Empty(calls);
        play.Lift(1).Touch(2, Center);
        Assert.Contains("slingshot press", calls);
    }

    static Node Canvas(Node scene, int order) => scene.AddChild("Canvas").Add(new Canvas { Order = order }).Node;

    Listener Element(Node parent, string name, float x = 0) =>
        parent.AddChild(name).Add(new Box { Offset = new(x, 0) }).Node.Add(new Listener(calls));

    /// <summary>Records where it was pressed and clicked.</summary>
    sealed class Tapped(List<Vector2> positions) : Component
    {
        protected override void OnPointerPress() => positions.Add(Input.PointerPosition);
        protected override void OnPointerClick() => positions.Add(Input.PointerPosition);
    }

    sealed class Updater(List<string> calls) : Component
    {
        protected override void OnUpdate() => calls.Add("update");
    }

    sealed class Listener(List<string> calls) : Component
    {
        protected override void OnPointerEnter() => calls.Add($"{Node} enter");
        protected override void OnPointerLeave() => calls.Add($"{Node} leave");
        protected override void OnPointerPress() => calls.Add($"{Node} press");
        protected override void OnPointerRelease() => calls.Add($"{Node} release");
        protected override void OnPointerClick() => calls.Add($"{Node} click");
    }
}
