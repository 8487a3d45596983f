using Whale.Dichoptic.Tadpole;
using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

/// <summary>Tests the behaviour that all games share, such as pages, rounds and demos.</summary>
public class GameTests
{
    readonly Rounds game = new();
    readonly Openings openings = new();
    readonly Play play;

    public GameTests() => play = Play.Scene(root =>
    {
        root.Add(game);
        Pages(
            Panel("Start", Button("Choose", click: () => game.choice.Open())),
            game.choice = Panel("Choice", Button("Play", click: game.Play)),
            game.gamePanel = Layer(Text("Round"), game.Message = Text("Oh")),
            game.result = Popup("Result", Button("Again", click: game.Play)),
            game.hint = Popup("Hint").With(openings));
        game.hint.Named("Hint");
    });

    [Fact]
    public void Components_on_a_page_are_enabled_only_when_the_page_opens()
    {
        Assert.Equal(0, openings.Count);
        game.hint.Open();
        Assert.Equal(1, openings.Count);
    }

    [Fact]
    public void Opening_a_detached_page_throws_an_error_with_its_name()
    {
        game.hint.SetParent(null);
        Assert.Contains("\"Hint\"", Assert.Throws<InvalidOperationException>(() => game.hint.Open()).Message);
    }

    [Fact]
    public void A_player_who_goes_back_before_the_result_appears_never_sees_it()
    {
        Begin();
        game.Die();
        play.Wait(0.5f).Tap(Key.Escape);
        Assert.Contains("Choice", play.Texts);
        play.Wait(5);
        Assert.Contains("Choice", play.Texts);
        Assert.DoesNotContain("Result", play.Texts);
        Assert.Equal((1, 0), (game.Begun, game.Ticks));
    }

    [Fact]
    public void A_brief_message_disappears_by_itself_or_when_the_result_opens()
    {
        Begin();
        game.Message.ShowBriefly(seconds: 1);
        play.Wait(0.5f);
        game.Message.ShowBriefly(seconds: 1);
        play.Wait(0.7f);
        Assert.Contains("Oh", play.Texts);
        play.Wait(0.4f);
        Assert.DoesNotContain("Oh", play.Texts);

        game.Message.ShowBriefly(seconds: 5);
        game.Die();
        play.Wait(0.5f);
        Assert.Contains("Oh", play.Texts);
        play.Wait(1);
        Assert.Contains("Result", play.Texts);
        Assert.DoesNotContain("Oh", play.Texts);
    }

    [Fact]
    public void A_cooldown_disables_a_button_until_its_time_or_the_round_is_over()
    {
        Begin();
        var answer = game.gamePanel.AddElement(Button("Answer"));
        game.CoolDown(1, answer);
        play.Wait(0.5f);
        Assert.InRange(answer.Node.GetAllInChildren<Group>().Min(group => group.Alpha), 0.2f, 0.6f);
        play.Wait(0.3f);
        Assert.Equal((true, false), (game.IsCoolingDown, answer.IsUsable));
        play.Wait(0.4f);
        Assert.Equal((false, true), (game.IsCoolingDown, answer.IsUsable));
        game.CoolDown(10, answer);
        game.Die();
        game.CoolDown(10, answer); // This call must have no effect, because the round has ended.
        Assert.Equal((false, true), (game.IsCoolingDown, answer.IsUsable));
    }

    [Fact]
    public void A_tap_on_a_board_during_a_cooldown_shows_the_ring_at_the_finger()
    {
        Begin();
        var board = game.gamePanel.AddElement(Drawing(new RoundedPanel(), 1000, 600));
        game.CoolDown(1, board);
        foreach (var (finger, ring) in new (Vector2, Vector2)[] { (new(700, 500), new(700, 500)), (new(1200, 400), new(1200, 400)), (new(100, 400), new(1200, 400)) })
        {
            play.Tap(finger).Frames(1);
            Assert.Equal(ring, play.World.Pointer.ScreenPositionOf(play.Get("Rest")));
        }
    }

    [Fact]
    public void The_cooldown_ring_never_covers_the_revealed_card()
    {
        Begin();
        Button[] cards = [.. from x in new[] { -500, 0, 500 } select game.gamePanel.AddElement(Button($"{x}")).At(x, 0)];
        play.Tap(cards[0]);
        game.CoolDown(1, cards[1], cards[2]);
        Assert.False(HasRing());
        play.Tap(cards[0]).Frames(1);
        Assert.False(HasRing());
        play.Tap(cards[1]).Frames(1);
        Assert.True(HasRing());

        bool HasRing() => play.Frames(1).World.Find<Ring>() is { } ring && ring.StartFraction < ring.EndFraction;
    }

    [Fact]
    public void A_button_has_its_earlier_state_after_a_cooldown()
    {
        Begin();
        var answer = game.gamePanel.AddElement(Button("Answer"));
        var group = answer.Node.Add(new Group { Alpha = 0.5f, IsInteractable = false });
        game.CoolDown(1, answer);
        play.Wait(0.5f);
        answer.FadeTo(0.3f, 0.2f);
        play.Wait(1);
        Assert.Equal((false, false, 0.3f), (game.IsCoolingDown, answer.IsUsable, group.Alpha));
    }

    [Fact]
    public void A_round_is_a_record_if_any_of_its_values_is_a_new_best()
    {
        play.World.Settings.Set("Score", 10);
        play.World.Settings.Set("Level", 3);
        Begin();
        game.SaveBest("Score", 8);
        game.SaveBest("Level", 3);
        Assert.False(game.IsRecord);
        game.SaveBest("Level", 4);
        game.SaveBest("Score", 9);
        Assert.True(game.IsRecord);
    }

    [Fact]
    public void The_guide_hand_follows_its_target_for_as_long_as_it_is_needed()
    {
        Begin();
        var ball = play.World.SceneRoot.AddChild("Ball").At(1, 2);
        for (var x = 2; x < 5; x++)
        {
            ball.Position2D = new(x, -1);
            Assert.True(game.ShowGuideHand(ball));
            play.Frames(1);
            Assert.Equal(play.World.Pointer.ScreenPositionOf(ball), play.World.Pointer.ScreenPositionOf(play.Get("Hand")));
        }
        play.Frames(1);
        Assert.Null(play.World.FindNode("Hand"));
        game.ShowGuideHand(ball);
        game.Die();
        play.Frames(1);
        Assert.Equal((null, false), (play.World.FindNode("Hand"), game.ShowGuideHand(ball)));
    }

    [Fact]
    public void The_guide_hand_appears_at_its_target_from_the_first_frame()
    {
        Begin();
        var ball = play.World.SceneRoot.AddChild("Ball").At(6, 2);
        var empty = Seen(ball);
        game.Help = () => game.ShowGuideHand(ball);
        for (var frame = 0; frame < 3; frame++) Assert.Equal(empty, Seen(game.gamePanel));
        Assert.NotEqual(empty, Seen(ball));

        // Returns the colour of a pixel that the guide hand covers when it points at the node.
        Color Seen(Node node)
        {
            var position = play.World.Pointer.ScreenPositionOf(node);
            return play.Screenshot()[(int)position.X + 14, (int)(Screen.Height - position.Y) + 64];
        }
    }

    [Fact]
    public void A_child_who_follows_the_guide_hand_with_a_held_finger_stops_seeing_it()
    {
        Begin();
        var ships = Enumerable.Range(0, 4).Select(_ => play.World.SceneRoot.AddChild("Ship")).ToArray();
        play.Down(ships[0]);
        var shown = ships.Select(ship =>
        {
            game.Help = () => game.ShowGuideHand(ship, isTimeToPress: true);
            return play.Frames(10).World.FindNode("Hand") != null;
        });
        Assert.Equal([true, true, true, false], shown);
    }

    [Fact]
    public void A_child_who_keeps_holding_a_button_stops_seeing_the_guide_hand()
    {
        Begin();
        var pedal = game.gamePanel.AddElement(Button("Pedal"));
        play.Down(pedal);
        var shown = Enumerable.Range(0, 4).Select(_ =>
        {
            var isShown = game.ShowGuideHand(pedal, isTimeToPress: true);
            play.Frames(2);
            return isShown;
        });
        Assert.Equal([true, true, true, false], shown);
    }

    [Fact]
    public void A_guide_hand_that_reveals_the_answer_appears_only_after_a_long_wait()
    {
        Begin();
        game.Level = 7;
        var apple = game.gamePanel.AddElement(Button("Apple")).At(Anchor.Left);
        game.Help = () => game.ShowGuideHand(apple, idleSeconds: 20);
        foreach (var (seconds, isShown, act) in new (float, bool, Action)[]
        {
            (19, false, () => play.MoveTo(new(900, 500))),
            (19, false, () => play.Wait(2)),
            (0, true, () => play.MoveTo(new(800, 500))),
            (1, true, () => play.Tap(Key.Space)),
            (19, false, () => play.Wait(2)),
            (0, true, () => { }),
        })
        {
            play.Wait(seconds);
            Assert.Equal(isShown, play.World.Find<GuideHand>()!.IsVisible);
            act();
        }
    }

    [Fact]
    public void The_guide_hand_returns_after_inactivity_or_a_lost_round()
    {
        Begin();
        var (apple, pear) = (game.gamePanel.AddElement(Button("Apple")).At(Anchor.Left), game.gamePanel.AddElement(Button("Pear")).At(Anchor.Right));
        for (var times = 0; times < 3; times++)
        {
            Assert.True(IsShown(apple, touched: pear));
            Assert.True(IsShown(apple, touched: apple));
        }
        Assert.Equal((false, true), (IsShown(apple, touched: apple), IsShown(pear, touched: pear)));
        play.Wait(25);
        Assert.True(IsShown(apple, touched: apple));
        Assert.False(IsShown(apple, touched: apple));
        game.Die();
        play.Wait(2).Tap("Again").Wait(0.5f);
        Assert.True(IsShown(apple, touched: apple));
        Assert.False(IsShown(apple, touched: apple));

        // Points the guide hand at a button, then taps the same or another button. Returns whether the hand was visible before the tap.
        bool IsShown(Button wanted, Button touched)
        {
            var isShown = game.ShowGuideHand(wanted);
            play.Frames(1);
            game.ShowGuideHand(wanted);
            play.Tap(touched).Frames(2);
            return isShown;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_page_of_a_lost_round_shows_a_close_up_of_the_victim(bool isInWorld)
    {
        Begin();
        var ball = play.World.SceneRoot.AddChild("Ball").At(6, 2);
        ball.Add(new RoundedPanel { Size = new(1), Color = Color.Black });
        var button = game.gamePanel.AddElement(Drawing(new RoundedPanel { Color = Color.White }, 200, 200));
        button.Node.LocalPosition2D = Canvas.PositionOf(ball);
        ball.ShowFloatingText("8");
        Burst.ShowAt(play.World.SceneRoot, ball.Position, BurstLook.Puff);
        game.Die(isInWorld ? ball : button.Node);
        Assert.NotEqual(Color.Black, ColourAt(ball));
        ball.Destroy();
        var moment = play.Wait(2).Get<Picture>();
        Assert.Equal(isInWorld ? Color.Black : Color.White, ColourAt(moment.Node));
        play.Tap("Again");
        Assert.False(moment);

        Color ColourAt(Node node)
        {
            var position = play.World.Pointer.ScreenPositionOf(node);
            return play.Screenshot()[(int)position.X, (int)(Screen.Height - position.Y)];
        }
    }

    [Fact]
    public void Starting_a_round_early_cancels_the_one_that_was_due()
    {
        Begin();
        game.ContinueToNext();
        play.Wait(0.5f);
        game.Play();
        play.Wait(5);
        Assert.Equal(2, game.Begun);
        Assert.InRange(game.Ticks, 4, 5); // One tick per second since the latest round began.
    }

    [Fact]
    public void A_round_ends_once_together_with_its_delayed_calls()
    {
        Begin().Wait(2.5f);
        Assert.Equal(2, game.Ticks);
        game.Die();
        game.Die();
        game.ContinueToNext();
        play.Wait(3);
        Assert.Contains("Result", play.Texts);
        Assert.Equal(1, game.Begun);
        Assert.Equal(2, game.Ticks);
        play.Tap("Again").Wait(2.5f);
        Assert.Equal((2, 2, true), (game.Begun, game.Ticks, game.IsPlaying));
    }

    [Fact]
    public void The_back_key_leads_through_the_visited_pages_and_then_out_of_the_game()
    {
        Begin();
        game.Die();
        play.Wait(3);
        foreach (var page in (string[])["Choice", "Start"])
        {
            play.Tap(Key.Escape);
            Assert.Contains(page, play.Texts);
        }
        play.Tap(Key.Escape).Wait(0.1f);
        Assert.Contains("Start", play.Texts); // No page is left, so the app handles the key.
    }

    [Fact]
    public void The_back_key_works_before_the_first_page_has_opened()
    {
        var quiz = Play.Open(new QuizScene());
        quiz.World.Reload();
        quiz.Frames(1).Tap(Key.Escape);
        Assert.Contains("数一数", quiz.Texts);
    }

    [Fact]
    public void A_pause_stops_the_round_and_a_second_step_back_leaves_it()
    {
        game.PausePanel = game.hint;
        game.hint.Add<PausesGame>();
        Begin().Wait(1.5f).Tap(Key.Escape).Wait(5);
        Assert.Equal((true, 1), (game.IsPlaying, game.Ticks));
        game.Resume();
        play.Wait(1);
        Assert.Equal(2, game.Ticks);
        game.Pause();
        play.Wait(0.5f).Tap(Key.Escape);
        Assert.False(game.IsPlaying);
    }

    [Fact]
    public void A_round_continues_under_a_popup_and_after_it_is_closed()
    {
        Begin();
        game.hint.Open();
        play.Wait(1.5f).Tap(Key.Escape).Wait(1);
        Assert.Equal((true, 2), (game.IsPlaying, game.Ticks));
        Assert.True(game.HasUnsavedProgress);
        play.Tap(Key.Escape);
        Assert.False(game.IsPlaying);
    }

    [Fact]
    public void An_inactive_child_sees_the_demo_from_time_to_time_until_the_next_touch()
    {
        var trial = Play.Open(new TadpoleScene()).Wait(0.5f);
        var example = trial.Get<Demo>().Node;
        var position = example.Position2D;
        trial.Tap("开始").Wait(6);
        Assert.False(example.IsActiveInTree);
        foreach (var isShown in new[] { true, false, true })
        {
            trial.Wait(isShown ? 2 : 5.5f);
            Assert.Equal(isShown, example.IsActiveInTree);
            if (!isShown) trial.Wait(6);
        }
        trial.Tap(Key.Space);
        Assert.False(example.IsActiveInTree);
        trial.Wait(9).Tap(Key.Escape).Wait(0.5f);
        Assert.Equal((true, position), (example.IsActiveInTree, example.Position2D));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(3, false)]
    public void A_child_who_has_hardly_touched_the_game_sees_the_demo_early(int touches, bool isShown)
    {
        var trial = Play.Open(new TadpoleScene()).Wait(0.5f).Tap("开始").Wait(1);
        for (var i = 0; i < touches; i++) trial.Tap(Key.Space);
        trial.Wait(8);
        Assert.Equal(isShown, trial.World.FindAll<Demo>().Count > 0);
    }

    [Fact]
    public void A_returning_demo_comes_without_its_page_and_covers_nothing_of_the_game()
    {
        var (example, rounds) = (new Waving(), new Rounds());
        var trial = Open(rounds, () => Panel("", Row(Drawing(example, 400, 300), Button("Play", click: rounds.Play)))).Wait(0.5f);
        var (node, position) = (example.Node, example.Node.Position2D);
        trial.Tap("Play").Wait(9);
        Assert.DoesNotContain("Play", trial.Texts);
        Assert.True(node.IsActiveInTree);
        foreach (var target in rounds.gamePanel.Children) Assert.False(Seen(target).Overlaps(Seen(node)));
        trial.Tap(Key.Escape).Wait(0.5f);
        Assert.Equal((true, position), (node.IsActiveInTree, node.Position2D));

        static Rect Seen(Node target) => VisibleArea.OfUI(target);
    }

    [Fact]
    public void A_returning_demo_covers_a_picture_rather_than_a_button()
    {
        var (example, rounds) = (new Waving(), new Rounds());
        var trial = Open(rounds, () => Panel("", Drawing(example, 400, 300), Button("Play", click: rounds.Play))).Wait(0.5f);
        var answer = rounds.gamePanel.AddElement(Button("Answer").Sized(800, 500)).At(-540, -280);
        for (var i = 0; i < 5; i++) rounds.gamePanel.AddElement(Drawing(new RoundedPanel(), 1000, 500)).At(440, -280);
        trial.Tap("Play").Wait(9);
        Assert.False(VisibleArea.OfUI(answer.Node).Overlaps(VisibleArea.OfUI(example.Node)));
    }

    [Fact]
    public void A_demo_doesnt_return_while_the_guide_hand_shows_what_to_do()
    {
        var (example, rounds) = (new Waving(), new Rounds());
        var trial = Open(rounds, () => Panel("", Drawing(example, 400, 300), Button("Play", click: rounds.Play))).Wait(0.5f).Tap("Play");
        for (var frame = 0; frame < 20 * 60; frame++)
        {
            rounds.ShowGuideHand(rounds.gamePanel);
            trial.Frames(1);
        }
        Assert.False(example.Node.IsActiveInTree);
        trial.Wait(3);
        Assert.True(example.Node.IsActiveInTree);
    }

    [Fact]
    public void A_demo_returns_early_after_a_round_without_a_touch_and_late_after_a_won_one()
    {
        var (example, rounds) = (new Waving(), new Rounds());
        var trial = Open(rounds, () => Layer(Drawing(example, 400, 300).At(Anchor.Right), Button("Play", click: rounds.Play)));
        trial.Tap("Play").Wait(3);
        rounds.ContinueToNext();
        trial.Wait(2.5f);
        Assert.True(example.Node.IsActiveInTree);
        trial.Tap(Key.Space);
        rounds.WinAndGoOn();
        trial.Wait(17);
        Assert.False(example.Node.IsActiveInTree);
        trial.Wait(6);
        Assert.True(example.Node.IsActiveInTree);
    }

    /// <summary>Opens a game that covers only the upper part of the screen.</summary>
    static Play Open(Rounds rounds, Func<Node> firstPage) => Play.Scene(root =>
    {
        root.Add(rounds);
        Pages(
            firstPage(),
            rounds.gamePanel = Layer(Drawing(new RoundedPanel(), 1900, 500).At(Anchor.Top)),
            rounds.choice = rounds.result = rounds.hint = Popup("Result"));
        rounds.Message = Text("");
    });

    Play Begin() => play.Tap("Choose").Wait(0.5f).Tap("Play");

    sealed class Waving : Demo
    {
        protected override void Draw(Painter painter) => DrawHand(painter, default);
    }

    sealed class Openings : Component
    {
        public int Count { get; private set; }

        protected override void OnEnable() => Count++;
    }

    sealed class Rounds : Game
    {
        public Node choice, result, hint;

        public Label Message { get; set; } = null!;
        public int Begun { get; private set; }
        public int Ticks { get; private set; }

        /// <summary>Called every frame, for example to show the guide hand.</summary>
        public Action Help { get; set; } = () => { };

        protected override void OnUpdate() => Help();

        protected override void ResetRound() => Ticks = 0;

        protected override void Begin()
        {
            Begun++;
            Every(1, () => Ticks++);
        }

        public void Die(Node? victim = null) => LoseUnlessRecord(result, victim: victim);
        public void ContinueToNext() => End(Play);
        public void WinAndGoOn() => Win(Play);
    }
}
