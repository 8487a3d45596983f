using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

public class WidgetsTests
{
    [Fact]
    public void Buttons_are_found_by_their_text_and_a_panel_covers_those_behind_it()
    {
        var calls = new List<string>();
        var panel = default(Node)!;
        var play = Play.Scene(_ =>
        {
            Layer(Button("下面", click: () => calls.Add("below")));
            panel = Panel("要练哪只眼睛？", Row(Button("左眼", Theme.Blue, () => calls.Add("left")), Button("右眼", Theme.Red)));
        });
        play.Tap("左眼").Tap("下面");
        Assert.Equal(["left"], calls);
        panel.Hide();
        play.Frames(1).Tap("下面");
        Assert.Equal(["left", "below"], calls);
    }

    /// <summary>A component may look at its siblings, its parent or its size as soon as it is created.</summary>
    [Fact]
    public void A_component_added_during_play_has_its_parent_when_it_is_created()
    {
        var play = Play.Open(new LevelsScene());
        var (panel, placed, loose) = (play.Get("选择关卡"), new Newcomer(), new Newcomer());
        panel.AddElement(Text("1").With(placed));
        Assert.Equal("Content", placed.FirstParent);
        Text("2").With(loose);
        play.Frames(1);
        Assert.Equal("Interface", loose.FirstParent);
        Levels(3, play.Get<LevelsGame>());
        play.Frames(2);
    }

    sealed class Newcomer : Component
    {
        public string? FirstParent { get; private set; }

        protected override void OnCreate() => FirstParent = Node.Parent!.Name;
    }

    [Fact]
    public void A_restart_button_needs_a_second_deliberate_click()
    {
        var restarts = 0;
        var button = default(Button)!;
        var play = Play.Scene(_ => button = RestartButton(() => restarts++).At(Anchor.TopLeft));
        play.Tap(button).Wait(4);
        for (var click = 0; click < 6; click++) play.Tap(button).Wait(0.3f);
        Assert.Equal(0, restarts);
        play.Wait(0.3f).Tap(button);
        Assert.Equal(1, restarts);
    }

    [Fact]
    public void An_arrow_button_keeps_its_arrow_key_when_it_gets_another_key()
    {
        var presses = 0;
        Play.Scene(_ => HoldButton(Icons.Up).WithKey(Key.Space).Pressed.Add(() => presses++)).Tap(Key.Space).Tap(Key.Up);
        Assert.Equal(2, presses);
    }

    [Fact]
    public void The_text_on_a_button_is_readable_on_every_colour()
    {
        foreach (var color in new[] { Theme.Coral, Theme.Amber, Theme.Green, Theme.Teal, Theme.Blue, Theme.Purple, Theme.Pink, Theme.Red, Theme.Yellow, Theme.Grey, Theme.White })
        {
            var button = default(Button)!;
            var play = Play.Scene(_ => button = Button(Icons.Again, "再来", color).WithConfirmation());
            AssertClear();
            play.Tap(button);
            AssertClear();

            void AssertClear()
            {
                var ground = button.Node.Get<ButtonLook>()!.Color;
                foreach (var writing in (Drawable[])[button.Node.GetInChildren<Label>()!, button.Node.GetInChildren<Picture>()!])
                    Assert.True(Theme.Contrast(ground, writing.Tint) > 2.9f, $"The {writing.GetType().Name} is hard to see on a button of the colour {ground}.");
            }
        }
    }

    [Fact]
    public void A_panel_larger_than_the_screen_is_an_error()
    {
        Open(buttons: 3, columns: 1);
        foreach (var columns in new[] { 1, 8 })
            Assert.Contains("\"很多\"", Assert.Throws<LoggedError>(() => Open(buttons: 8, columns)).Message);

        static void Open(int buttons, int columns) =>
            Play.Scene(_ => Panel("很多", Grid(columns, [.. Enumerable.Range(1, buttons).Select(number => Button($"{number}"))]))).Wait(1);
    }

    [Fact]
    public void The_hand_of_a_demo_drags_while_it_presses()
    {
        var example = default(Dragging)!;
        var play = Play.Scene(_ => example = Drawing(new Dragging(), 400, 300));
        play.Until(() => example.IsDown);
        Assert.Equal(0, example.At.X, 3f);
        play.Wait(0.5f);
        Assert.Equal(50, example.At.X, 3f);
        play.Wait(0.48f);
        Assert.True(example.IsDown);
        Assert.Equal(100, example.At.X, 3f);
        Assert.False(play.Frames(3) == play && example.IsDown);
    }

    [Fact]
    public void The_hand_of_a_demo_is_bright_for_both_eyes_through_red_and_blue_glasses()
    {
        var palm = Play.Scene(root => root.Add(new Picture { Art = Demo.Hand, Size = new(3) })).Screenshot()[1200, 540];
        Assert.InRange(MathF.Min(palm.R, palm.B), 0.7f, 1);
    }

    sealed class Dragging : Demo
    {
        public bool IsDown => IsTapping;
        public Vector2 At => FingertipOnWayTo(new(100 * PressProgress, 0));
        protected override float PressSeconds => 1;
        protected override void Draw(Painter painter) => DrawHand(painter, At);
    }

    [Fact]
    public void The_back_key_leads_through_the_pages_and_then_leaves_the_game()
    {
        var (start, game, over) = (default(Node)!, default(Node)!, default(Node)!);
        var left = 0;
        var play = Play.Scene(scene =>
        {
            scene.Add(new Outside { Leave = () => left++ });
            Pages(start = Panel("数一数"), game = Layer(Text("12")), over = Popup("时间到！"));
        });
        Assert.Equal(["数一数"], play.Texts);
        game.Open(back: ShowStart);
        Assert.Equal(["12"], play.Texts);
        over.Open(back: ShowStart);
        Assert.Equal(["12", "时间到！"], play.Texts);
        Assert.Equal(["数一数"], play.Tap(Key.Escape).Texts);
        Assert.Equal(0, left);
        play.Tap(Key.Escape);
        Assert.Equal(1, left);

        void ShowStart() => start.Open();
    }

    /// <summary>Calls <see cref="Leave"/> when the back key is pressed and no page handles it.</summary>
    sealed class Outside : Component
    {
        public required Action Leave { get; init; }

        protected override bool OnBack()
        {
            Leave();
            return true;
        }
    }

    [Fact]
    public void A_clock_warns_before_it_ends_the_round_once()
    {
        var clock = default(RoundTimer)!;
        var ended = 0;
        var play = Play.Scene(_ => clock = RoundTimer());
        var text = clock.Node.Get<Label>()!;
        clock.Begin(60, () => ended++);
        Assert.Equal(("01:00", Theme.White), (text.Text, text.Tint));
        clock.Stop();
        play.Wait(5);
        clock.Resume();
        play.Wait(49);
        Assert.Equal(("00:11", Theme.White), (text.Text, text.Tint));
        var colours = Enumerable.Range(0, 4).Select(_ => play.Wait(0.5f).Frames(1)).Select(_ => text.Tint).ToArray();
        Assert.Equal([Theme.White, Theme.Red, Theme.White, Theme.Red], colours);
        clock.SecondsLeft += 5;
        play.Wait(13);
        Assert.Equal(0, ended);
        play.Wait(60);
        Assert.Equal((1, "00:00", Theme.Red), (ended, text.Text, text.Tint));
    }

    [Fact]
    public void Messages_disappear_when_a_panel_opens()
    {
        var (apple, over) = (default(Picture)!, default(Node)!);
        var play = Play.Scene(_ =>
        {
            apple = WorldPicture(Art.Emoji("red-apple"), 1);
            over = Popup("游戏结束");
            over.Hide();
        });
        apple.ShowFloatingText("+1");
        Assert.Contains("+1", play.Frames(1).Texts);
        over.Show();
        Assert.DoesNotContain("+1", play.Frames(1).Texts);
    }

    [Fact]
    public void A_paused_scene_doesnt_move_behind_another_window()
    {
        var play = Play.Open(new Humming());
        play.World.Focus(false);
        lock (Display.WindowLock)
        {
            var before = play.Screenshot();
            var after = play.Wait(3).Screenshot();
            for (var x = 0; x < after.Width; x += 3)
                for (var y = 0; y < after.Height; y += 3) Assert.Equal(before[x, y], after[x, y]);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_scenes_music_plays_only_while_its_window_has_the_focus(bool goesOnThere)
    {
        var play = Play.Open(new Humming { IsBusy = goesOnThere }).Wait(0.1f);
        Assert.True(Heard() > 0);
        play.World.Focus(false);
        var before = play.World.Time.Now;
        Assert.Equal(0, Heard());
        Assert.Equal(goesOnThere, play.World.Time.Now > before);

        float Heard()
        {
            var heard = new float[1000];
            play.Frames(1).World.Sound.Mix(heard);
            return heard[^1];
        }
    }

    sealed class Humming : GameScene
    {
        public bool IsBusy { get; init; }
        protected override bool RunsInBackground => IsBusy;
        protected override SoundClip Music { get; } = new("Hum", [.. Enumerable.Repeat(0.5f, SoundClip.Rate)]);
        protected override void Build() { }
    }

    [Fact]
    public void Only_the_visible_items_of_a_list_can_be_tapped()
    {
        var list = default(ScrollList)!;
        var told = new List<int>();
        var play = Play.Scene(_ => list = List(600, 400));
        for (var level = 1; level <= 9; level++)
        {
            var number = level;
            list.AddElement(Button($"第 {level} 关", click: () => told.Add(number)));
        }
        play.Frames(1).Tap("第 1 关").Tap("第 5 关");
        list.Position = list.MaxPosition;
        play.Tap("第 9 关").Tap("第 1 关");
        Assert.Equal([1, 9], told);
    }

    [Fact]
    public void A_buttons_text_stays_in_place_if_it_changes_during_a_press()
    {
        var button = default(Button)!;
        var play = Play.Scene(_ => button = Button("暂停"));
        var before = Height();
        play.Down(Screen.Size / 2).Wait(0.5f);
        Assert.Equal(before - Theme.ButtonDepth, Height(), 0.1f);
        button.SetText("继续训练");
        play.Up().Wait(0.5f);
        Assert.Equal(before, Height(), 0.1f);

        float Height() => play.Get<Label>().Node.Position2D.Y;
    }

    [Fact]
    public void Digits_can_be_larger_than_the_words_around_them()
    {
        Vector2 Size(string text, float digitScale)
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

        Assert.Equal(Size("分钟", 1).X + Size("18", 1).X * 2, Size("18分钟", 2).X, 0.1f);
        Assert.Equal(Size("18分钟", 1).Y * 2, Size("18分钟", 2).Y, 0.1f);
    }
}
