namespace Whale.Tests.Kit;

/// <summary>Tests buttons, clocks, lists and texts.</summary>
public class WidgetsTests
{
    // ---- Buttons ----

    [Fact]
    public void A_restart_button_needs_a_second_click()
    {
        var restarts = 0;
        Button button = null!;
        var play = Play.Scene(_ => button = RestartButton(() => restarts++).At(Anchor.TopLeft));
        play.Tap(button); // only shows a question mark, which disappears after 5 seconds
        play.Wait(6);
        play.Tap(button); // shows it again
        Assert.Equal(0, restarts);

        play.Wait(0.6f).Tap(button); // An earlier click could be accidental, and wouldn't count.
        Assert.Equal(1, restarts);
    }

    [Fact]
    public void Quick_clicks_on_a_restart_button_dont_count_because_they_may_be_accidental()
    {
        var restarts = 0;
        Button button = null!;
        var play = Play.Scene(_ => button = RestartButton(() => restarts++).At(Anchor.TopLeft));
        for (var click = 0; click < 6; click++) play.Tap(button).Wait(0.3f);
        Assert.Equal(0, restarts);

        play.Wait(0.3f).Tap(button); // 0.6 seconds after the last click
        Assert.Equal(1, restarts);
    }

    [Fact]
    public void The_ring_of_a_long_press_surrounds_the_finger_on_the_button_even_if_another_finger_rests_elsewhere()
    {
        Button button = null!;
        var play = Play.Scene(_ => button = Button("按住").With(new LongPress { OnComplete = () => { } }));
        var emptyCorner = new Vector2(50, 50);
        play.Touch(1, emptyCorner);
        play.Touch(2, button).Wait(1);
        var ringPosition = play.World.Viewport.ScreenPositionOf(play.Get<Ring>().Node);
        Assert.True(Vector2.Distance(ringPosition, Screen.Size / 2) < 1);
    }

    [Fact]
    public void A_button_can_be_clicked_at_its_thick_lower_edge()
    {
        var clicks = 0;
        Button button = null!;
        var play = Play.Scene(_ => button = Button("开始", click: () => clicks++));
        var box = button.Node.Get<Box>()!;
        play.Tap(box.LocalToScreen(new(0, box.Corner.Y - Theme.ButtonDepth / 2)));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void An_arrow_button_keeps_its_arrow_key_when_it_gets_another_key()
    {
        var presses = 0;
        var play = Play.Scene(_ => ControlButton(Icons.Up).WithKey(Key.Space).Pressed.Add(() => presses++));
        play.Tap(Key.Space).Tap(Key.Up);
        Assert.Equal(2, presses);
    }

    [Fact]
    public void The_text_on_a_button_is_readable_on_every_colour()
    {
        Color[] colors =
        [
            Theme.Coral, Theme.Amber, Theme.Green, Theme.Teal, Theme.Blue, Theme.Purple,
            Theme.Pink, Theme.Red, Theme.Yellow, Theme.Grey, Theme.White,
        ];
        foreach (var color in colors)
        {
            Button button = null!;
            var play = Play.Scene(_ => button = Button(Icons.Again, "再来", color).WithConfirmation());
            AssertReadable(button);

            // The button now asks for a second click, in another colour.
            play.Tap(button);
            AssertReadable(button);
        }
    }

    [Fact]
    public void A_buttons_text_stays_in_place_if_it_changes_during_a_press()
    {
        Button button = null!;
        var play = Play.Scene(_ => button = Button("暂停"));
        var restingY = TextY();
        play.Down(button).Wait(0.5f);
        Assert.Equal(restingY - Theme.ButtonDepth, TextY(), 0.1f);

        button.SetText("继续训练");
        play.Up().Wait(0.5f);
        Assert.Equal(restingY, TextY(), 0.1f);

        float TextY() => play.Get<Label>().Node.Position2D.Y;
    }

    [Fact]
    public void A_slow_press_confirms_if_it_began_while_the_button_asked()
    {
        Button button = null!;
        var clicks = 0;
        var play = Play.Scene(_ => button = Button(Icons.Left, Theme.White, () => clicks++).WithConfirmation());
        SlowPress();
        play.Wait(4);
        SlowPress(); // The question mark is visible for only 5 seconds, so its time runs out during this press.
        Assert.Equal(1, clicks);

        SlowPress();
        play.Wait(4).Down(button).Wait(2).MoveTo(Vector2.Zero).Up();
        play.Wait(2); // The press slid off the button, so the question mark disappears.
        SlowPress();
        Assert.Equal(1, clicks);

        void SlowPress() => play.Down(button).Wait(2).Up();
    }

    [Fact]
    public void A_button_stops_asking_after_some_seconds_even_while_the_game_is_paused()
    {
        Button button = null!;
        var clicks = 0;
        var play = Play.Scene(_ => button = Button(Icons.Left, Theme.White, () => clicks++).WithConfirmation());
        play.World.Time.Pause(pauser: button);
        play.Tap(button).Wait(6);
        play.Tap(button); // asks again
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void The_question_mark_stays_at_its_button_however_often_the_child_presses_it()
    {
        Button button = null!;
        var play = Play.Scene(_ => button = Button(Icons.Left, Theme.White).WithConfirmation());
        var firstHeight = HeightOfQuestionMark();
        for (var i = 0; i < 5; i++) HeightOfQuestionMark();
        Assert.Equal(firstHeight, HeightOfQuestionMark(), 0.1f);

        float HeightOfQuestionMark()
        {
            play.Tap(button).Wait(1);
            var mark = play.World.FindAll<Picture>().Single(picture => picture.Art == Art.Emoji("red-question-mark")).Node;
            var height = mark.Position2D.Y + mark.EffectOffset.Y;
            play.Wait(5); // The question mark disappears.
            return height;
        }
    }

    // ---- The clock ----

    [Fact]
    public void A_clock_counts_down_and_ends_the_round_once()
    {
        var ends = 0;
        var (play, clock, label) = OpenClock();
        clock.Begin(60, () => ends++);
        Assert.Equal("01:00", label.Text);

        play.Wait(59);
        Assert.Equal(0, ends);

        play.Wait(60);
        Assert.Equal(1, ends);
        Assert.Equal("00:00", label.Text);
        Assert.Equal(Theme.Red, label.Tint);
    }

    [Fact]
    public void A_stopped_clock_continues_where_it_was()
    {
        var (play, clock, label) = OpenClock();
        clock.Begin(60, () => { });
        clock.Stop();
        play.Wait(5);
        clock.Resume();
        play.Wait(49);
        Assert.Equal("00:11", label.Text);
    }

    [Fact]
    public void A_clock_blinks_red_during_the_last_ten_seconds()
    {
        var (play, clock, label) = OpenClock();
        clock.Begin(11, () => { });
        // The clock stays white for a second. Then it changes its colour every half second.
        foreach (var color in new[] { Theme.White, Theme.Red, Theme.White, Theme.Red })
        {
            play.Wait(0.5f).Frames(1);
            Assert.Equal(color, label.Tint);
        }
    }

    [Fact]
    public void A_game_can_add_seconds_to_the_clock()
    {
        var ends = 0;
        var (play, clock, _) = OpenClock();
        clock.Begin(10, () => ends++);
        clock.SecondsLeft += 5;
        play.Wait(14);
        Assert.Equal(0, ends);

        play.Wait(2);
        Assert.Equal(1, ends);
    }

    // ---- Lists ----

    [Fact]
    public void Only_the_visible_items_of_a_list_can_be_tapped()
    {
        ScrollList list = null!;
        var tappedLevels = new List<int>();
        var play = Play.Scene(_ => list = List(600, 400));
        foreach (var level in Enumerable.Range(1, 9))
            list.AddElement(Button($"第 {level} 关", click: () => tappedLevels.Add(level)));

        play.Frames(1).Tap("第 1 关").Tap("第 5 关"); // The fifth button lies below the visible part of the list.
        Assert.Equal([1], tappedLevels);

        list.Position = list.MaxPosition;
        play.Tap("第 9 关").Tap("第 1 关");
        Assert.Equal([1, 9], tappedLevels);
    }

    [Fact]
    public void A_dragged_scroll_bar_moves_with_the_pointer()
    {
        var (play, list, topRight) = OpenLongList();
        var topOfBar = topRight - new Vector2(8, 20);
        play.Down(topOfBar);
        for (var y = 0; y <= 200; y += 20) play.MoveTo(topOfBar - new Vector2(0, y));
        play.Up().Wait(1);
        // The bar has moved by 200 of 500 points, so the list has scrolled by about as much of its content.
        Assert.Equal(0.4f, list.Position.Y / list.Content.Size.Y, tolerance: 0.05f);

        // Beyond the end, nothing moves.
        play.Down(topOfBar - new Vector2(0, 200)).MoveTo(topOfBar - new Vector2(0, 400)).MoveTo(topOfBar - new Vector2(0, 800));
        Assert.Equal(list.MaxPosition, list.Position);
    }

    /// <param name="fromRight">Distance from the right edge of the list to the point where the finger comes down.</param>
    /// <param name="fromTop">Distance from the top of the list to this point.</param>
    /// <param name="drift">How far the finger slides to the right while it moves up.</param>
    [Theory]
    [InlineData(8, 400, 0)] // on the scroll bar, but below its thumb
    [InlineData(32, 60, 25)] // just beside the thumb, onto which the finger then slides
    public void A_finger_that_comes_down_beside_the_thumb_of_a_scroll_bar_drags_the_content(float fromRight, float fromTop, float drift)
    {
        var (play, list, topRight) = OpenLongList();
        var start = topRight - new Vector2(fromRight, fromTop);
        play.Down(start);
        for (var fraction = 0.1f; fraction < 1; fraction += 0.1f) play.MoveTo(start + fraction * new Vector2(drift, 100));
        Assert.InRange(list.Position.Y, 50, 100);
    }

    /// <summary>Opens a list that has to be scrolled. Also returns the position of its upper right corner on the screen.</summary>
    static (Play Play, ScrollList List, Vector2 TopRight) OpenLongList()
    {
        ScrollList list = null!;
        var size = new Vector2(600, 500);
        var lines = string.Join('\n', Enumerable.Range(1, 40));
        var play = Play.Scene(_ => list = List(size.X, size.Y, Text(lines)));
        play.Frames(1);
        return (play, list, Screen.Size / 2 + size / 2);
    }

    // ---- Texts ----

    [Fact]
    public void Selecting_all_highlights_the_whole_text_wherever_the_caret_is()
    {
        const float fieldWidth = 700;
        TextInput field = null!;
        var play = Play.Scene(_ => field = TextInput("", fieldWidth));
        play.Tap(field);
        field.Text = "123456789";
        play.Tap(Key.Home).Frames(1);

        // The field is in the middle of the screen, and the text begins near its left edge.
        var textStart = Screen.Size / 2 + new Vector2(-fieldWidth / 2 + InputLook.Inset, 0);
        // A point between the tops of the digits and the upper edge of the selection.
        var pointAboveDigits = textStart + new Vector2(100, Theme.TextSize * 0.55f);
        var background = ColorAt(play, pointAboveDigits);

        play.Hold(Key.Control, isHeld: true);
        play.Tap(Key.A).Frames(1);
        Assert.NotEqual(background, ColorAt(play, pointAboveDigits));
    }

    [Theory]
    [InlineData(false, "1390013")]
    [InlineData(true, "9")] // The player can't see which letter of a password is wrong.
    public void A_click_into_a_typed_text_moves_the_caret(bool isPassword, string expectedText)
    {
        const float fieldWidth = 700;
        TextInput field = null!;
        TextInput otherField = null!;
        var play = Play.Scene(_ => Column(field = TextInput("", fieldWidth), otherField = TextInput("", fieldWidth)));
        field.IsMasked = isPassword;
        play.Tap(field);
        play.World.Input.Type("1380013");
        play.Frames(2).Tap(otherField).Wait(1);

        var text = field.Node.GetInChildren<Label>()!;
        var textStart = play.World.Viewport.ScreenPositionOf(field.Node) + new Vector2(-fieldWidth / 2 + InputLook.Inset, 0);
        play.Tap(textStart + new Vector2(text.CaretPositionAt(3).X + 5, 0)).Tap(Key.Backspace);
        play.World.Input.Type("9");
        play.Frames(2);
        Assert.Equal(expectedText, field.Text);

        play.Wait(1).Tap(field).Tap(field); // a double click
        Assert.True(field.IsAllSelected);
    }

    /// <summary>
    /// The name of the last child is filled in when a sibling signs in. The sibling may click into it several times before typing.
    /// </summary>
    [Fact]
    public void Each_click_into_a_text_that_was_filled_in_selects_it()
    {
        TextInput field = null!;
        var play = Play.Scene(_ => field = TextInput("", 700));
        field.Text = "1380013";
        for (var click = 1; click <= 3; click++)
        {
            play.Tap(field).Wait(1);
            Assert.True(field.IsAllSelected);
        }
    }

    [Fact]
    public void Digits_can_be_larger_than_the_words_around_them()
    {
        var words = SizeOf("分钟", digitScale: 1);
        var digits = SizeOf("18", digitScale: 1);
        var withLargeDigits = SizeOf("18分钟", digitScale: 2);
        Assert.Equal(words.X + digits.X * 2, withLargeDigits.X, 0.1f);

        // The whole line is twice as tall, because the digits need this height.
        var withUsualDigits = SizeOf("18分钟", digitScale: 1);
        Assert.Equal(withUsualDigits.Y * 2, withLargeDigits.Y, 0.1f);
    }

    // ---- Helpers ----

    static void AssertReadable(Button button)
    {
        var background = button.Node.Get<ButtonLook>()!.Color;
        var text = button.Node.GetInChildren<Label>()!;
        var icon = button.Node.GetInChildren<Picture>()!;
        foreach (var part in new Drawable[] { text, icon })
        {
            var contrast = Theme.Contrast(background, part.Tint);
            Assert.True(contrast > 2.9f, $"The {part.GetType().Name} is hard to see on a button of the colour {background}.");
        }
    }

    static (Play, RoundClock, Label) OpenClock()
    {
        RoundClock clock = null!;
        var play = Play.Scene(_ => clock = RoundClock());
        return (play, clock, clock.Node.Get<Label>()!);
    }

    static Color ColorAt(Play play, Vector2 screenPoint)
    {
        var distanceFromTop = Screen.Height - screenPoint.Y;
        return play.Screenshot()[(int)screenPoint.X, (int)distanceFromTop];
    }

    static Vector2 SizeOf(string text, float digitScale)
    {
        var size = default(Vector2);
        Play.Scene(_ =>
        {
            var label = Text(text);
            label.DigitScale = digitScale;
            size = label.Size;
        });
        return size;
    }
}
