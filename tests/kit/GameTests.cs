using Whale.Dichoptic.Tadpole;
using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

/// <summary>The way through a game: its pages, its rounds, and the way back from each.</summary>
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
    public void What_is_on_a_page_runs_only_when_it_is_opened()
    {
        Assert.Equal(0, openings.Count);
        game.hint.Open();
        Assert.Equal(1, openings.Count);
    }

    [Fact]
    public void A_page_outside_of_the_pages_is_named()
    {
        game.hint.SetParent(null);
        Assert.Contains("\"Hint\"", Assert.Throws<InvalidOperationException>(() => game.hint.Open()).Message);
    }

    [Fact]
    public void Nothing_comes_any_more_when_the_player_goes_back_while_a_result_is_due()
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
    public void A_short_text_goes_by_itself_and_never_stands_under_a_result()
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
    public void What_rests_cannot_be_pressed_until_its_time_or_the_round_is_over()
    {
        Begin();
        var answer = game.gamePanel.Put(Button("Answer"));
        game.CoolDown(1, answer);
        play.Wait(0.8f);
        Assert.Equal((true, false), (game.IsCoolingDown, answer.IsUsable));
        play.Wait(0.4f);
        Assert.Equal((false, true), (game.IsCoolingDown, answer.IsUsable));
        game.CoolDown(10, answer);
        game.Die();
        game.CoolDown(10, answer); // What still flew has missed.
        Assert.Equal((false, true), (game.IsCoolingDown, answer.IsUsable));
    }

    [Fact]
    public void Who_taps_a_board_that_rests_sees_there_that_it_is_too_early()
    {
        Begin();
        var board = game.gamePanel.Put(Drawing(new RoundedPanel(), 1000, 600));
        game.CoolDown(1, board);
        foreach (var (finger, ring) in new (Vector2, Vector2)[] { (new(700, 500), new(700, 500)), (new(1200, 400), new(1200, 400)), (new(100, 400), new(1200, 400)) })
        {
            play.Tap(finger).Frames(1);
            Assert.Equal(ring, play.World.Pointer.OnScreen(play.Get("Rest")));
        }
    }

    [Fact]
    public void No_ring_lies_on_a_card_that_is_to_be_seen_while_the_others_rest()
    {
        Begin();
        Button[] cards = [.. from x in new[] { -500, 0, 500 } select game.gamePanel.Put(Button($"{x}")).At(x, 0)];
        play.Tap(cards[0]);
        game.CoolDown(1, cards[1], cards[2]);
        Assert.False(HasRing());
        play.Tap(cards[0]).Frames(1);
        Assert.False(HasRing());
        play.Tap(cards[1]).Frames(1);
        Assert.True(HasRing());

        bool HasRing() => play.Frames(1).World.Find<Ring>() is { } ring && ring.From < ring.To;
    }

    [Fact]
    public void What_was_pale_or_off_before_it_rested_is_so_afterwards()
    {
        Begin();
        var answer = game.gamePanel.Put(Button("Answer"));
        var group = answer.Node.Add(new Group { Alpha = 0.5f, IsInteractable = false });
        game.CoolDown(1, answer);
        play.Wait(0.5f);
        answer.FadeTo(0.3f, 0.2f);
        play.Wait(1);
        Assert.Equal((false, false, 0.3f), (game.IsCoolingDown, answer.IsUsable, group.Alpha));
    }

    [Fact]
    public void A_round_is_a_record_if_one_of_its_figures_is_more_than_ever_before()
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
    public void A_hand_follows_what_is_to_be_done_and_is_gone_with_it()
    {
        Begin();
        var ball = play.World.SceneRoot.AddChild("Ball").At(1, 2);
        for (var x = 2; x < 5; x++)
        {
            ball.Position2D = new(x, -1);
            Assert.True(game.Guide(ball));
            play.Frames(1);
            Assert.Equal(play.World.Pointer.OnScreen(ball), play.World.Pointer.OnScreen(play.Get("Hand")));
        }
        play.Frames(1);
        Assert.Null(play.World.FindNode("Hand"));
        game.Guide(ball);
        game.Die();
        play.Frames(1);
        Assert.Equal((null, false), (play.World.FindNode("Hand"), game.Guide(ball)));
    }

    [Fact]
    public void A_hand_is_seen_where_it_belongs_from_its_first_frame_on()
    {
        Begin();
        var ball = play.World.SceneRoot.AddChild("Ball").At(6, 2);
        var empty = Seen(ball);
        game.Help = () => game.Guide(ball);
        for (var frame = 0; frame < 3; frame++) Assert.Equal(empty, Seen(game.gamePanel));
        Assert.NotEqual(empty, Seen(ball));

        // What is seen below the middle of a thing, where the palm of a hand would be.
        Color Seen(Node node)
        {
            var position = play.World.Pointer.OnScreen(node);
            return play.Look()[(int)position.X + 14, (int)(Screen.Height - position.Y) + 64];
        }
    }

    [Fact]
    public void Who_has_followed_the_hand_with_a_finger_that_was_down_needs_it_no_more()
    {
        Begin();
        var ships = Enumerable.Range(0, 4).Select(_ => play.World.SceneRoot.AddChild("Ship")).ToArray();
        play.Down(ships[0]);
        var shown = ships.Select(ship =>
        {
            game.Help = () => game.Guide(ship, isTime: true);
            return play.Frames(10).World.FindNode("Hand") != null;
        });
        Assert.Equal([true, true, true, false], shown);
    }

    [Fact]
    public void Who_holds_a_button_on_needs_no_hand_that_holds_it()
    {
        Begin();
        var pedal = game.gamePanel.Put(Button("Pedal"));
        play.Down(pedal);
        var shown = Enumerable.Range(0, 4).Select(_ =>
        {
            var isShown = game.Guide(pedal, isTime: true);
            play.Frames(2);
            return isShown;
        });
        Assert.Equal([true, true, true, false], shown);
    }

    [Fact]
    public void A_hand_that_would_give_the_answer_away_comes_only_to_who_waits_and_goes_with_the_next_touch()
    {
        Begin();
        game.Level = 7;
        var apple = game.gamePanel.Put(Button("Apple")).At(Anchor.Left);
        game.Help = () => game.Guide(apple, after: 20);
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
            Assert.Equal(isShown, play.World.Find<GuideHand>()!.IsThere);
            act();
        }
    }

    [Fact]
    public void Who_has_followed_the_hand_three_times_sees_it_again_after_doing_nothing_or_a_lost_round()
    {
        Begin();
        var (apple, pear) = (game.gamePanel.Put(Button("Apple")).At(Anchor.Left), game.gamePanel.Put(Button("Pear")).At(Anchor.Right));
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

        // Whether the hand is at a button which has something to do until another one, or the same, was tapped.
        bool IsShown(Button wanted, Button touched)
        {
            var isShown = game.Guide(wanted);
            play.Frames(1);
            game.Guide(wanted);
            play.Tap(touched).Frames(2);
            return isShown;
        }
    }

    /// <summary>Whatever lies over it in the window, unless it is itself a part of the interface.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_page_of_a_lost_round_shows_from_near_who_it_befell(bool isInWorld)
    {
        Begin();
        var ball = play.World.SceneRoot.AddChild("Ball").At(6, 2);
        ball.Add(new RoundedPanel { Size = new(1), Color = Color.Black });
        var button = game.gamePanel.Put(Drawing(new RoundedPanel { Color = Color.White }, 200, 200));
        button.Node.LocalPosition2D = Canvas.PositionOf(ball);
        ball.Say("8");
        Burst.At(play.World.SceneRoot, ball.Position, BurstLook.Puff);
        game.Die(isInWorld ? ball : button.Node);
        Assert.NotEqual(Color.Black, ColourAt(ball));
        ball.Destroy();
        var moment = play.Wait(2).Get<Picture>();
        Assert.Equal(isInWorld ? Color.Black : Color.White, ColourAt(moment.Node));
        play.Tap("Again");
        Assert.False(moment);

        Color ColourAt(Node node)
        {
            var position = play.World.Pointer.OnScreen(node);
            return play.Look()[(int)position.X, (int)(Screen.Height - position.Y)];
        }
    }

    [Fact]
    public void Only_one_round_begins_when_the_player_begins_again_while_the_next_is_due()
    {
        Begin();
        game.ContinueToNext();
        play.Wait(0.5f);
        game.Play();
        play.Wait(5);
        Assert.Equal(2, game.Begun);
        Assert.InRange(game.Ticks, 4, 5); // Those of this round alone.
    }

    [Fact]
    public void A_round_ends_once_and_all_that_it_had_planned_ends_with_it()
    {
        Begin().Wait(2.5f);
        Assert.Equal(2, game.Ticks);
        Assert.True(game.Die());
        Assert.False(game.Die() || game.ContinueToNext());
        play.Wait(3);
        Assert.Contains("Result", play.Texts);
        Assert.Equal(2, game.Ticks);
        play.Tap("Again").Wait(2.5f);
        Assert.Equal((2, 2, true), (game.Begun, game.Ticks, game.IsPlaying));
    }

    [Fact]
    public void The_way_back_leads_through_the_pages_on_which_the_player_came_and_out_of_the_game()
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
        Assert.Contains("Start", play.Texts); // No page is left: the key is the frame's.
    }

    [Fact]
    public void The_back_key_may_come_before_the_first_page_has_opened()
    {
        var quiz = Play.Open(new QuizScene());
        quiz.World.Reload();
        quiz.Frames(1).Tap(Key.Escape);
        Assert.Contains("数一数", quiz.Texts);
    }

    [Fact]
    public void A_pause_holds_the_round_and_one_more_step_back_leaves_it()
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
    public void What_lies_beneath_a_popup_goes_on_also_when_it_is_closed()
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
    public void Who_does_nothing_sees_the_example_of_the_first_page_now_and_then_until_the_next_touch()
    {
        var trial = Play.Open(new TadpoleScene()).Wait(0.5f);
        var example = trial.Get<Demo>().Node;
        var position = example.Position2D;
        trial.Tap("开始").Wait(6);
        Assert.False(example.IsShown);
        foreach (var isShown in new[] { true, false, true })
        {
            trial.Wait(isShown ? 2 : 5.5f);
            Assert.Equal(isShown, example.IsShown);
            if (!isShown) trial.Wait(6);
        }
        trial.Tap(Key.Space);
        Assert.False(example.IsShown);
        trial.Wait(9).Tap(Key.Escape).Wait(0.5f);
        Assert.Equal((true, position), (example.IsShown, example.Position2D));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(3, false)]
    public void Who_has_touched_a_game_only_once_sees_the_example_as_soon(int touches, bool isShown)
    {
        var trial = Play.Open(new TadpoleScene()).Wait(0.5f).Tap("开始").Wait(1);
        for (var i = 0; i < touches; i++) trial.Tap(Key.Space);
        trial.Wait(8);
        Assert.Equal(isShown, trial.World.FindAll<Demo>().Count > 0);
    }

    [Fact]
    public void An_example_comes_back_alone_and_beside_the_game()
    {
        var (example, rounds) = (new Waving(), new Rounds());
        var trial = Open(rounds, () => Panel("", Row(Drawing(example, 400, 300), Button("Play", click: rounds.Play)))).Wait(0.5f);
        var (node, position) = (example.Node, example.Node.Position2D);
        trial.Tap("Play").Wait(9);
        Assert.DoesNotContain("Play", trial.Texts);
        Assert.True(node.IsShown);
        foreach (var target in rounds.gamePanel.Children) Assert.False(Seen(target).Overlaps(Seen(node)));
        trial.Tap(Key.Escape).Wait(0.5f);
        Assert.Equal((true, position), (node.IsShown, node.Position2D));

        static Rect Seen(Node target) => VisibleArea.OfUI(target);
    }

    [Fact]
    public void An_example_that_comes_back_rather_hides_what_is_only_seen_than_a_button()
    {
        var (example, rounds) = (new Waving(), new Rounds());
        var trial = Open(rounds, () => Panel("", Drawing(example, 400, 300), Button("Play", click: rounds.Play))).Wait(0.5f);
        var answer = rounds.gamePanel.Put(Button("Answer").Sized(800, 500)).At(-540, -280);
        for (var i = 0; i < 5; i++) rounds.gamePanel.Put(Drawing(new RoundedPanel(), 1000, 500)).At(440, -280);
        trial.Tap("Play").Wait(9);
        Assert.False(VisibleArea.OfUI(answer.Node).Overlaps(VisibleArea.OfUI(example.Node)));
    }

    [Fact]
    public void An_example_does_not_come_back_where_a_hand_in_play_shows_what_to_do()
    {
        var (example, rounds) = (new Waving(), new Rounds());
        var trial = Open(rounds, () => Panel("", Drawing(example, 400, 300), Button("Play", click: rounds.Play))).Wait(0.5f).Tap("Play");
        for (var frame = 0; frame < 20 * 60; frame++)
        {
            rounds.Guide(rounds.gamePanel);
            trial.Frames(1);
        }
        Assert.False(example.Node.IsShown);
        trial.Wait(3);
        Assert.True(example.Node.IsShown);
    }

    [Fact]
    public void An_example_comes_back_at_once_after_a_round_without_a_touch_and_late_after_a_won_one()
    {
        var (example, rounds) = (new Waving(), new Rounds());
        var trial = Open(rounds, () => Layer(Drawing(example, 400, 300).At(Anchor.Right), Button("Play", click: rounds.Play)));
        trial.Tap("Play").Wait(3);
        rounds.ContinueToNext();
        trial.Wait(2.5f);
        Assert.True(example.Node.IsShown);
        trial.Tap(Key.Space);
        rounds.WinAndGoOn();
        trial.Wait(17);
        Assert.False(example.Node.IsShown);
        trial.Wait(6);
        Assert.True(example.Node.IsShown);
    }

    /// <summary>A game whose round is full at the top.</summary>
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

        /// <summary>Said in each update.</summary>
        public Action Help { get; set; } = () => { };

        protected override void OnUpdate() => Help();

        protected override void ResetRound() => Ticks = 0;

        protected override void Begin()
        {
            Begun++;
            Every(1, () => Ticks++);
        }

        public bool Die(Node? victim = null) => LoseUnlessRecord(result, victim: victim);
        public bool ContinueToNext() => End(Play);
        public bool WinAndGoOn() => Win(Play);
    }
}
