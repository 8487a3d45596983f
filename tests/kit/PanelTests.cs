using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

/// <summary>Tests pages and panels, and how widgets are added to them.</summary>
public class PanelTests
{
    [Fact]
    public void A_panel_covers_the_buttons_behind_it()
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

    [Fact]
    public void Enter_continues_a_paused_round_but_never_restarts_it()
    {
        var clicks = new List<string>();
        var play = Play.Scene(_ =>
        {
            var restartButton = Button(Icons.Again, "重新开始", click: () => clicks.Add("restart"));
            var continueButton = Button(Icons.Play, "继续", click: () => clicks.Add("continue")).WithKey(Key.P);
            Panel("休息一下", restartButton, continueButton);
        });
        play.Wait(0.5f).Tap(Key.Enter); // the second press of a double Enter
        Assert.Empty(clicks);

        play.Wait(1).Tap(Key.Enter).Tap(Key.P);
        Assert.Equal(["continue", "continue"], clicks);
    }

    [Fact]
    public void A_double_Enter_skips_no_page_that_opens_again()
    {
        var clickCount = 0;
        Node panel = null!;
        var play = Play.Scene(_ => panel = Panel("休息一下", Button(Icons.Play, "继续", click: () => clickCount++)));
        play.Wait(1.5f);
        panel.Hide();
        play.Frames(1);
        panel.Show();
        play.Wait(0.5f).Tap(Key.Enter);
        Assert.Equal(0, clickCount);
        play.Wait(1).Tap(Key.Enter);
        Assert.Equal(1, clickCount);
    }

    [Fact]
    public void A_key_that_a_button_gets_during_play_still_works_when_its_page_opens_again()
    {
        var clickCount = 0;
        Button button = null!;
        Node panel = null!;
        var play = Play.Scene(_ =>
        {
            button = Button(Icons.Play, "继续", click: () => clickCount++);
            panel = Panel("休息一下", button);
        });
        button.WithKey(Key.P);
        panel.Hide();
        play.Frames(1);
        panel.Show();
        play.Frames(1).Tap(Key.P);
        Assert.Equal(1, clickCount);
    }

    [Fact]
    public void Panels_can_slide_in_from_the_right_and_back_from_the_left()
    {
        Node firstPanel = null!;
        Node secondPanel = null!;
        var play = Play.Scene(_ =>
        {
            var pages = Pages(firstPanel = Panel("第一页"), secondPanel = Panel("第二页"));
            pages.HasSwipes = true;
        });
        Assert.Equal(0, OffsetOf(firstPanel));

        secondPanel.Open();
        play.Frames(2);
        Assert.True(OffsetOf(secondPanel) > 0);

        secondPanel.Close();
        play.Frames(2);
        Assert.True(OffsetOf(firstPanel) < 0);
        play.Wait(1);
        Assert.Equal(0, OffsetOf(firstPanel));

        static float OffsetOf(Node panel) => panel.Get<Entrance>()!.Card.EffectOffset.X;
    }

    [Fact]
    public void A_panel_larger_than_the_screen_is_an_error()
    {
        OpenPanel(buttonCount: 3, columns: 1); // fits on the screen, so it logs no error

        var tooTall = Assert.Throws<LoggedError>(() => OpenPanel(buttonCount: 8, columns: 1));
        Assert.Contains("\"很多\"", tooTall.Message);

        var tooWide = Assert.Throws<LoggedError>(() => OpenPanel(buttonCount: 8, columns: 8));
        Assert.Contains("\"很多\"", tooWide.Message);
    }

    [Fact]
    public void A_card_that_grows_too_large_shrinks_until_it_fits_under_the_clock()
    {
        Node panel = null!;
        var closeUp = Picture(Art.Svg(1800, 400, ""), height: 400);
        var play = Play.Scene(_ =>
        {
            panel = Panel("砰！", Picture(Art.Svg(1800, 300, ""), height: 300));
            Pages(panel);
        });
        play.Wait(1);
        var card = panel.Children[0];
        Assert.Equal(1, card.UniformScale);

        panel.AddElement(closeUp);
        play.Wait(1);
        var height = card.Get<Box>()!.Size.Y * card.UniformScale;
        var top = card.LocalPosition2D.Y + height / 2;
        var bottom = card.LocalPosition2D.Y - height / 2;
        Assert.InRange(top, 0, Screen.Height / 2 - Theme.TopRowHeight);
        Assert.InRange(bottom, -Screen.Height / 2, 0);

        closeUp.Node.Destroy();
        play.Wait(1);
        Assert.Equal(1, card.UniformScale);
    }

    [Fact]
    public void A_large_result_page_leaves_the_clock_free_from_its_first_frame_on()
    {
        Node result = null!;
        var play = Play.Scene(scene =>
        {
            result = Popup("砰！", Picture(Art.Svg(1800, 700, ""), height: 700));
            Pages(Layer(), result);
            scene.Add(new CoroutineRunner(OpenResult())); // as a game does some time after the round has ended
        });
        play.Until(() => result.IsActive);
        var card = result.Children[0];
        var top = card.LocalPosition2D.Y + card.Get<Box>()!.Size.Y * card.UniformScale / 2;
        Assert.InRange(top, 0, Screen.Height / 2 - Theme.TopRowHeight);

        IEnumerator<Wait> OpenResult()
        {
            yield return Wait.Seconds(1);
            result.Open();
        }
    }

    [Fact]
    public void A_card_that_grows_after_it_has_opened_moves_back_between_the_clock_and_the_back_button()
    {
        Node panel = null!;
        Label record = null!;
        var play = Play.Scene(_ => Pages(panel = Panel("向前冲", Picture(Art.Svg(1572, 530, ""), height: 530), record = Text("0 米"))));
        play.Frames(2);
        Assert.NotEqual(0, panel.Children[0].LocalPosition2D.Y);
        record.Text = "0 米\n最远 0 米"; // The card is now so high that it no longer fits under the clock.
        play.Frames(2);
        Assert.Equal(0, panel.Children[0].LocalPosition2D.Y);
    }

    [Fact]
    public void A_closed_popup_fades_out_while_the_game_behind_it_can_already_be_used()
    {
        var clickCount = 0;
        Node result = null!;
        Node gift = null!;
        var play = Play.Scene(_ =>
        {
            Drawing(new RoundedPanel { Color = Color.White }, Screen.Size.X, Screen.Size.Y);
            Button("跳", click: () => clickCount++);
            result = Popup("游戏结束");
            gift = Popup("礼物");
            gift.Hide();
        });
        Display.WithCrossfade(() =>
        {
            var dimmedBrightness = BrightnessBesideCard();
            gift.ShowInsteadOf(result);
            // The game stays dimmed. It would flash if the first popup vanished before the second one is visible.
            for (var frame = 0; frame < 15; frame++) Assert.Equal(dimmedBrightness, BrightnessBesideCard(), tolerance: 0.01f);

            gift.Hide();
            var brightnessDuringFade = BrightnessBesideCard();
            Assert.InRange(brightnessDuringFade, dimmedBrightness + 0.05f, 0.95f);
            play.Tap("跳");
            Assert.Equal(1, clickCount);

            play.Wait(0.2f);
            Assert.Equal(1, BrightnessBesideCard());
        });

        float BrightnessBesideCard() => play.Screenshot()[100, (int)Screen.Height / 2].R;
    }

    [Fact]
    public void A_popup_that_opens_over_the_game_is_sharp_in_each_frame()
    {
        var sharpFrames = OpenPopup();
        Display.WithCrossfade(() =>
        {
            // Two pictures of the same text can differ slightly, depending on what other tests have drawn.
            foreach (var (sharp, actual) in sharpFrames.Zip(OpenPopup())) Assert.Equal(sharp, actual, tolerance: 1f);
        });

        // Returns the brightness of the window's middle row in each frame. It increases while the white card grows.
        static float[] OpenPopup()
        {
            Node popup = null!;
            var play = Play.Scene(_ =>
            {
                popup = Popup("游戏结束");
                popup.Hide();
            });
            play.Screenshot();
            popup.Show();
            return [.. Enumerable.Range(0, 10).Select(_ => BrightnessOfMiddleRow(play.Screenshot()))];
        }

        static float BrightnessOfMiddleRow(Screenshot screenshot) =>
            Enumerable.Range(0, screenshot.Width).Sum(x => screenshot[x, screenshot.Height / 2].R);
    }

    [Fact]
    public void An_object_that_moves_while_a_page_fades_out_is_visible_only_once()
    {
        Node page = null!;
        Node ball = null!;
        var play = Play.Scene(_ =>
        {
            ball = Drawing(new RoundedPanel { Color = Color.White }, 100, 100).Node;
            page = Page(Drawing(new RoundedPanel { Color = Color.Black }, Screen.Size.X, Screen.Size.Y));
        });
        Display.WithCrossfade(() =>
        {
            play.Screenshot();
            page.Hide();
            play.Screenshot();
            ball.LocalPosition2D = new(300, 0);
            var screenshot = play.Screenshot();
            var previousPosition = screenshot[screenshot.Width / 2, screenshot.Height / 2];
            var emptyPosition = screenshot[screenshot.Width / 2 - 300, screenshot.Height / 2];
            Assert.Equal(emptyPosition.R, previousPosition.R, tolerance: 0.01f);
        });
    }

    [Fact]
    public void A_page_that_has_faded_out_by_itself_doesnt_reappear_when_it_closes()
    {
        var (play, page) = OpenWhitePageOverBlack();
        Display.WithCrossfade(() =>
        {
            play.Screenshot();
            page.Add(new FadeGroup { Alpha = 0 });
            Assert.Equal(0, BrightnessOfMiddle(play.Screenshot()));
            page.Hide();
            Assert.Equal(0, BrightnessOfMiddle(play.Screenshot()));
        });
    }

    [Fact]
    public void A_page_fades_out_even_if_the_next_scene_opens_slowly()
    {
        CloseWhitePageOverBlack(play =>
        {
            play.Wait(0.1f); // After a delay, the window shows none of these frames.
            Assert.InRange(BrightnessOfMiddle(play.Screenshot()), 0.5f, 0.9f);
        });
    }

    [Fact]
    public void A_page_that_fades_out_isnt_stretched_when_the_window_is_resized()
    {
        CloseWhitePageOverBlack(play =>
        {
            play.Screenshot();
            Assert.Equal(0, BrightnessOfMiddle(play.Screenshot(new(1366, 768))));
        });
    }

    /// <summary>Opens a white page over a black one, closes it, and runs a test while it fades out.</summary>
    static void CloseWhitePageOverBlack(Action<Play> test)
    {
        var (play, page) = OpenWhitePageOverBlack();
        Display.WithCrossfade(() =>
        {
            play.Screenshot();
            page.Hide();
            test(play);
        });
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

    // ---- Widgets that are added during play ----
    // A component may look at its siblings, its parent or its size as soon as it is created.

    [Fact]
    public void A_widget_that_is_added_to_a_panel_has_its_parent_when_it_is_created()
    {
        var play = Play.Open(new LevelsScene());
        var note = new ParentNote();
        var text = Text("1").With(note);
        play.Get("选择关卡").AddElement(text);
        Assert.Equal("Content", note.FirstParent);
    }

    [Fact]
    public void A_widget_that_isnt_added_to_another_one_belongs_to_the_screen()
    {
        var play = Play.Open(new LevelsScene());
        var note = new ParentNote();
        Text("2").With(note);
        play.Frames(1);
        Assert.Equal("Interface", note.FirstParent);
    }

    [Fact]
    public void A_whole_level_list_can_be_added_without_an_error()
    {
        var play = Play.Open(new LevelsScene());
        Levels(3, play.Get<LevelsGame>());
        play.Frames(2); // throws if a component logs an error
    }

    // ---- Helpers ----

    static (Play Play, Node Page) OpenWhitePageOverBlack()
    {
        Node page = null!;
        var play = Play.Scene(_ =>
        {
            Drawing(new RoundedPanel { Color = Color.Black }, Screen.Size.X, Screen.Size.Y);
            page = Page(Drawing(new RoundedPanel { Color = Color.White }, Screen.Size.X, Screen.Size.Y));
        });
        return (play, page);
    }

    static float BrightnessOfMiddle(Screenshot screenshot) => screenshot[screenshot.Width / 2, screenshot.Height / 2].R;

    static void OpenPanel(int buttonCount, int columns)
    {
        var play = Play.Scene(_ =>
        {
            Entity[] buttons = [.. Enumerable.Range(1, buttonCount).Select(number => Button($"{number}"))];
            Panel("很多", Grid(columns, buttons));
        });
        play.Wait(1);
    }

    /// <summary>Notes the name of the parent that it has when it is created.</summary>
    sealed class ParentNote : Component
    {
        public string? FirstParent { get; private set; }

        protected override void OnCreate() => FirstParent = Node.Parent!.Name;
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
}
