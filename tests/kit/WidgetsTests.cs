using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

public class WidgetsTests
{
    [Fact]
    public void Buttons_are_found_by_their_text_and_a_panel_covers_those_behind_it()
    {
        var clicks = new List<string>();
        Node panel = null!;
        var play = Play.Scene(_ =>
        {
            Layer(Button("下面", click: () => clicks.Add("behind")));
            var leftEye = Button("左眼", Theme.Blue, () => clicks.Add("left"));
            panel = Panel("要练哪只眼睛？", Row(leftEye, Button("右眼", Theme.Red)));
        });
        play.Tap("左眼").Tap("下面");
        Assert.Equal(["left"], clicks);

        panel.Hide();
        play.Frames(1).Tap("下面");
        Assert.Equal(["left", "behind"], clicks);
    }

    /// <summary>A component may look at its siblings, its parent or its size as soon as it is created.</summary>
    [Fact]
    public void A_component_added_during_play_has_its_parent_when_it_is_created()
    {
        var play = Play.Open(new LevelsScene());

        var onPanel = new ParentNote();
        var levelPanel = play.Get("选择关卡");
        var text = Text("1").With(onPanel);
        levelPanel.AddElement(text);
        Assert.Equal("Content", onPanel.FirstParent);

        var withoutPanel = new ParentNote();
        Text("2").With(withoutPanel);
        play.Frames(1);
        Assert.Equal("Interface", withoutPanel.FirstParent); // the node of all elements that aren't added to another one

        // A whole level list can be added as well, without an error.
        Levels(3, play.Get<LevelsGame>());
        play.Frames(2);
    }

    /// <summary>Notes the name of the parent that it has when it is created.</summary>
    sealed class ParentNote : Component
    {
        public string? FirstParent { get; private set; }

        protected override void OnCreate() => FirstParent = Node.Parent!.Name;
    }

    [Fact]
    public void A_restart_button_needs_a_second_deliberate_click()
    {
        var restarts = 0;
        Button button = null!;
        var play = Play.Scene(_ => button = RestartButton(() => restarts++).At(Anchor.TopLeft));

        // The first click only shows a question mark, which disappears after 3 seconds.
        play.Tap(button).Wait(4);

        // The first of these clicks shows the question mark again. The others follow so quickly that they may be accidental, so they don't
        // count.
        for (var click = 0; click < 6; click++) play.Tap(button).Wait(0.3f);
        Assert.Equal(0, restarts);

        // This click comes 0.6 seconds after the last one, and confirms.
        play.Wait(0.3f).Tap(button);
        Assert.Equal(1, restarts);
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
        var background = ColorAboveText();

        play.Hold(Key.Control, isHeld: true);
        play.Tap(Key.A).Frames(1);
        Assert.NotEqual(background, ColorAboveText());

        // The colour between the tops of the digits and the upper edge of the selection.
        Color ColorAboveText()
        {
            var position = textStart + new Vector2(100, Theme.TextSize * 0.55f);
            var distanceFromTop = Screen.Height - position.Y;
            return play.Screenshot()[(int)position.X, (int)distanceFromTop];
        }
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

    [Fact]
    public void A_panel_larger_than_the_screen_is_an_error()
    {
        OpenPanel(buttonCount: 3, columns: 1);

        var tooHigh = Assert.Throws<LoggedError>(() => OpenPanel(buttonCount: 8, columns: 1));
        Assert.Contains("\"很多\"", tooHigh.Message);

        var tooWide = Assert.Throws<LoggedError>(() => OpenPanel(buttonCount: 8, columns: 8));
        Assert.Contains("\"很多\"", tooWide.Message);

        static void OpenPanel(int buttonCount, int columns)
        {
            var play = Play.Scene(_ =>
            {
                Entity[] buttons = [.. Enumerable.Range(1, buttonCount).Select(number => Button($"{number}"))];
                Panel("很多", Grid(columns, buttons));
            });
            play.Wait(1);
        }
    }

    [Fact]
    public void The_hand_of_a_demo_drags_while_it_presses()
    {
        DragDemo demo = null!;
        var play = Play.Scene(_ => demo = Drawing(new DragDemo(), 400, 300));
        play.Until(() => demo.IsPressing);
        Assert.Equal(0, demo.FingertipX, 3f);

        play.Wait(DragDemo.Seconds / 2);
        Assert.Equal(DragDemo.Distance / 2, demo.FingertipX, 3f);

        play.Wait(DragDemo.Seconds / 2 - 0.02f);
        Assert.True(demo.IsPressing);
        Assert.Equal(DragDemo.Distance, demo.FingertipX, 3f);

        play.Frames(3);
        Assert.False(demo.IsPressing);
    }

    sealed class DragDemo : Demo
    {
        public const float Seconds = 1;
        public const float Distance = 100;

        public new bool IsPressing => base.IsPressing;
        public float FingertipX => Fingertip.X;

        /// <summary>The target moves to the right while the hand presses it. The demo keeps the fingertip on the target.</summary>
        Vector2 Fingertip => FingertipMovingTo(target: new(Distance * PressProgress, 0));

        protected override float PressSeconds => Seconds;
        protected override void Draw(Painter painter) => DrawHand(painter, Fingertip);
    }

    [Fact]
    public void The_hand_of_a_demo_is_bright_for_both_eyes_through_red_and_blue_glasses()
    {
        var play = Play.Scene(root => root.Add(new Picture { Art = Demo.Hand, Size = new(3) }));
        var screenshot = play.Screenshot();
        var palm = screenshot[screenshot.Width / 2, screenshot.Height / 2];
        Assert.InRange(palm.R, 0.7f, 1);
        Assert.InRange(palm.B, 0.7f, 1);
    }

    [Fact]
    public void The_back_key_leads_through_the_pages_and_then_leaves_the_game()
    {
        Node start = null!;
        Node game = null!;
        Node result = null!;
        var unhandledPresses = new BackCounter();
        var play = Play.Scene(scene =>
        {
            scene.Add(unhandledPresses);
            Pages(start = Panel("数一数"), game = Layer(Text("12")), result = Popup("时间到！"));
        });
        Assert.Equal(["数一数"], play.Texts);

        game.Open(back: ShowStart);
        Assert.Equal(["12"], play.Texts);

        result.Open(back: ShowStart);
        Assert.Equal(["12", "时间到！"], play.Texts);

        play.Tap(Key.Escape);
        Assert.Equal(["数一数"], play.Texts);
        Assert.Equal(0, unhandledPresses.Count);

        play.Tap(Key.Escape);
        Assert.Equal(1, unhandledPresses.Count);

        void ShowStart() => start.Open();
    }

    /// <summary>Counts how often the back key is pressed while no page handles it.</summary>
    sealed class BackCounter : Component
    {
        public int Count { get; private set; }

        protected override bool OnBack()
        {
            Count++;
            return true;
        }
    }

    [Fact]
    public void A_clock_warns_before_it_ends_the_round_once()
    {
        RoundClock clock = null!;
        var ends = 0;
        var play = Play.Scene(_ => clock = RoundClock());
        var label = clock.Node.Get<Label>()!;

        clock.Begin(60, () => ends++);
        AssertShows("01:00", Theme.White);

        clock.Stop();
        play.Wait(5);
        clock.Resume();
        play.Wait(49);
        AssertShows("00:11", Theme.White);

        // The clock is white until 10 seconds are left. Then it changes its colour every half second, beginning with red.
        foreach (var color in new[] { Theme.White, Theme.Red, Theme.White, Theme.Red })
        {
            play.Wait(0.5f).Frames(1);
            Assert.Equal(color, label.Tint);
        }

        // About 9 seconds are left. With 5 more, the round lasts for another 14.
        clock.SecondsLeft += 5;
        play.Wait(13);
        Assert.Equal(0, ends);

        play.Wait(60);
        Assert.Equal(1, ends);
        AssertShows("00:00", Theme.Red);

        void AssertShows(string text, Color color)
        {
            Assert.Equal(text, label.Text);
            Assert.Equal(color, label.Tint);
        }
    }

    [Fact]
    public void Messages_disappear_when_a_panel_opens()
    {
        Picture apple = null!;
        Node result = null!;
        var play = Play.Scene(_ =>
        {
            apple = WorldPicture(Art.Emoji("red-apple"), 1);
            result = Popup("游戏结束");
            result.Hide();
        });
        apple.ShowFloatingText("+1");
        play.Frames(1);
        Assert.Contains("+1", play.Texts);

        result.Show();
        play.Frames(1);
        Assert.DoesNotContain("+1", play.Texts);
    }

    [Fact]
    public void A_paused_scene_doesnt_move_behind_another_window()
    {
        var play = Play.Open(new HummingScene()); // shows only the usual background, which moves
        play.World.ReportFocus(false);
        // No other test may draw in the shared window between the two screenshots.
        lock (Display.WindowLock)
        {
            var before = play.Screenshot();
            var after = play.Wait(3).Screenshot();
            for (var x = 0; x < after.Width; x += 3)
            {
                for (var y = 0; y < after.Height; y += 3) Assert.Equal(before[x, y], after[x, y]);
            }
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_scenes_music_plays_only_while_its_window_has_the_focus(bool continuesInBackground)
    {
        var play = Play.Open(new HummingScene { ContinuesInBackground = continuesInBackground }).Wait(0.1f);
        Assert.True(SoundOfNextFrame() > 0);

        play.World.ReportFocus(false);
        var timeWithoutFocus = play.World.Time.Now;
        Assert.Equal(0, SoundOfNextFrame());
        Assert.Equal(continuesInBackground, play.World.Time.Now > timeWithoutFocus);

        float SoundOfNextFrame()
        {
            var samples = new float[1000];
            play.Frames(1).World.Sound.Mix(samples);
            return samples[^1];
        }
    }

    sealed class HummingScene : GameScene
    {
        public bool ContinuesInBackground { get; init; }

        protected override bool RunsInBackground => ContinuesInBackground;
        protected override SoundClip Music { get; } = new("Hum", [.. Enumerable.Repeat(0.5f, SoundClip.Rate)]);
        protected override void Build() { }
    }

    [Fact]
    public void Only_the_visible_items_of_a_list_can_be_tapped()
    {
        ScrollList list = null!;
        var tappedLevels = new List<int>();
        var play = Play.Scene(_ => list = List(600, 400));
        foreach (var level in Enumerable.Range(1, 9))
            list.AddElement(Button($"第 {level} 关", click: () => tappedLevels.Add(level)));

        play.Frames(1).Tap("第 1 关").Tap("第 5 关");
        Assert.Equal([1], tappedLevels);

        list.Position = list.MaxPosition;
        play.Tap("第 9 关").Tap("第 1 关");
        Assert.Equal([1, 9], tappedLevels);
    }

    [Fact]
    public void A_buttons_text_stays_in_place_if_it_changes_during_a_press()
    {
        Button button = null!;
        var play = Play.Scene(_ => button = Button("暂停"));
        var restingY = TextY();

        play.Down(Screen.Size / 2).Wait(0.5f);
        Assert.Equal(restingY - Theme.ButtonDepth, TextY(), 0.1f);

        button.SetText("继续训练");
        play.Up().Wait(0.5f);
        Assert.Equal(restingY, TextY(), 0.1f);

        float TextY() => play.Get<Label>().Node.Position2D.Y;
    }

    [Fact]
    public void Digits_can_be_larger_than_the_words_around_them()
    {
        var words = SizeOf("分钟", digitScale: 1);
        var digits = SizeOf("18", digitScale: 1);
        var both = SizeOf("18分钟", digitScale: 2);
        // Only the digits are twice as wide. The line is twice as tall, because the digits need this height.
        Assert.Equal(words.X + digits.X * 2, both.X, 0.1f);
        Assert.Equal(SizeOf("18分钟", digitScale: 1).Y * 2, both.Y, 0.1f);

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
}
