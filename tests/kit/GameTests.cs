using Whale.Dichoptic.Tadpole;
using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

/// <summary>Tests the behaviour that all games share, such as pages, rounds and demos.</summary>
public class GameTests
{
    readonly SampleGame game = new();
    readonly EnableCounter hintCounter = new();
    readonly Play play;

    public GameTests() => play = Play.Scene(root =>
    {
        root.Add(game);
        Pages(
            Panel("Start", Button("Choose", click: () => game.choice.Open())),
            game.choice = Panel("Choice", Button("Play", click: game.Play)),
            game.gamePanel = Layer(Text("Round"), game.Message = Text("Oh")),
            game.result = Popup("Result", Button("Again", click: game.Play)),
            game.hint = Popup("Hint").With(hintCounter));
        game.hint.Named("Hint");
    });

    void StartRound() => play.Tap("Choose").Wait(0.5f).Tap("Play");

    [Fact]
    public void Components_on_a_page_are_enabled_only_when_the_page_opens()
    {
        Assert.Equal(0, hintCounter.Count);
        game.hint.Open();
        Assert.Equal(1, hintCounter.Count);
    }

    [Fact]
    public void Opening_a_detached_page_throws_an_error_with_its_name()
    {
        game.hint.SetParent(null);
        var error = Assert.Throws<InvalidOperationException>(() => game.hint.Open());
        Assert.Contains("\"Hint\"", error.Message);
    }

    [Fact]
    public void A_player_who_goes_back_before_the_result_appears_never_sees_it()
    {
        StartRound();
        game.Lose();
        play.Wait(0.5f).Tap(Key.Escape);
        Assert.Contains("Choice", play.Texts);

        play.Wait(5);
        Assert.Contains("Choice", play.Texts);
        Assert.DoesNotContain("Result", play.Texts);
        Assert.Equal(1, game.RoundsBegun);
        Assert.Equal(0, game.SecondsPlayed);
    }

    [Fact]
    public void A_brief_message_disappears_after_its_last_call()
    {
        StartRound();
        game.Message.ShowBriefly(seconds: 1);
        play.Wait(0.5f);
        game.Message.ShowBriefly(seconds: 1);
        play.Wait(0.7f);
        Assert.Contains("Oh", play.Texts);
        play.Wait(0.4f);
        Assert.DoesNotContain("Oh", play.Texts);
    }

    [Fact]
    public void A_brief_message_disappears_when_the_result_opens()
    {
        StartRound();
        game.Message.ShowBriefly(seconds: 5);
        game.Lose();
        play.Wait(0.5f);
        Assert.Contains("Oh", play.Texts);
        play.Wait(1);
        Assert.Contains("Result", play.Texts);
        Assert.DoesNotContain("Oh", play.Texts);
    }

    [Fact]
    public void A_cooldown_disables_a_button_for_its_time()
    {
        StartRound();
        var answer = game.gamePanel.AddElement(Button("Answer"));
        game.CoolDown(1, answer);
        play.Wait(0.5f);
        var alpha = answer.Node.GetAllInChildren<FadeGroup>().Min(group => group.Alpha);
        Assert.InRange(alpha, 0.2f, 0.6f);

        play.Wait(0.3f);
        Assert.True(game.IsCoolingDown);
        Assert.False(answer.IsUsable);

        play.Wait(0.4f);
        Assert.False(game.IsCoolingDown);
        Assert.True(answer.IsUsable);
    }

    [Fact]
    public void A_cooldown_ends_with_its_round()
    {
        StartRound();
        var answer = game.gamePanel.AddElement(Button("Answer"));
        game.CoolDown(10, answer);
        game.Lose();
        game.CoolDown(10, answer); // This call must have no effect, because the round has ended.
        Assert.False(game.IsCoolingDown);
        Assert.True(answer.IsUsable);
    }

    [Fact]
    public void No_finger_can_tap_the_objects_of_a_game_during_its_cooldown()
    {
        StartRound();
        var apple = play.World.SceneRoot.AddChild("Apple").Add<CircleCollider>().Node.Add<Apple>();
        game.CoolDown(1, apple);
        play.Touch(1, apple);
        play.Touch(2, apple);
        play.Lift(1);
        play.Lift(2);
        Assert.Equal(0, apple.Taps);

        play.Wait(1);
        play.Tap(apple);
        Assert.Equal(1, apple.Taps);
    }

    [Fact]
    public void A_button_keeps_its_own_opacity_and_state_through_a_cooldown()
    {
        StartRound();
        var answer = game.gamePanel.AddElement(Button("Answer"));
        var group = answer.Node.Add(new FadeGroup { Alpha = 0.5f, IsInteractable = false });
        game.CoolDown(1, answer);
        play.Wait(0.5f);
        const float newAlpha = 0.3f; // The game fades the button during the cooldown.
        answer.FadeTo(newAlpha, 0.2f);
        play.Wait(1);
        Assert.False(game.IsCoolingDown);
        Assert.False(answer.IsUsable);
        Assert.Equal(newAlpha, group.Alpha);
    }

    [Fact]
    public void A_tap_on_a_board_during_a_cooldown_shows_the_ring_at_the_finger()
    {
        StartRound();
        var board = game.gamePanel.AddElement(Drawing(new RoundedPanel(), 1000, 600));
        game.CoolDown(1, board);

        AssertRingAfterTap(tap: new(700, 500), ring: new(700, 500));
        AssertRingAfterTap(tap: new(1200, 400), ring: new(1200, 400));
        // A tap beside the board leaves the ring where it is.
        AssertRingAfterTap(tap: new(100, 400), ring: new(1200, 400));

        void AssertRingAfterTap(Vector2 tap, Vector2 ring)
        {
            play.Tap(tap).Frames(1);
            Assert.Equal(ring, play.World.Pointer.ScreenPositionOf(play.Get("Cooldown ring")));
        }
    }

    [Fact]
    public void The_cooldown_ring_never_covers_the_revealed_card()
    {
        StartRound();
        var revealed = AddCard(-500);
        var second = AddCard(0);
        var third = AddCard(500);
        play.Tap(revealed);
        game.CoolDown(1, second, third);
        Assert.False(IsRingVisible()); // The last tap was on the revealed card, where the ring would appear.

        play.Tap(revealed).Frames(1);
        Assert.False(IsRingVisible());

        play.Tap(second).Frames(1);
        Assert.True(IsRingVisible());

        Button AddCard(float x) => game.gamePanel.AddElement(Button($"{x}")).At(x, 0);

        bool IsRingVisible()
        {
            play.Frames(1);
            var ring = play.World.Find<Ring>();
            return ring && ring.StartFraction < ring.EndFraction; // The ring is an arc between these two fractions of a circle.
        }
    }

    [Fact]
    public void A_round_is_a_record_if_any_of_its_values_is_a_new_best()
    {
        play.World.Settings.Set("Score", 10);
        play.World.Settings.Set("Level", 3);
        StartRound();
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
        StartRound();
        var ball = play.World.SceneRoot.AddChild("Ball").At(1, 2);
        for (var x = 2; x < 5; x++)
        {
            ball.Position2D = new(x, -1);
            Assert.True(game.TryShowGuideHand(ball));
            play.Frames(1);
            var ballOnScreen = play.World.Pointer.ScreenPositionOf(ball);
            var handOnScreen = play.World.Pointer.ScreenPositionOf(play.Get("Hand"));
            Assert.Equal(ballOnScreen, handOnScreen);
        }

        // The game doesn't ask for the hand in this frame.
        play.Frames(1);
        Assert.Null(play.World.FindNode("Hand"));

        game.TryShowGuideHand(ball);
        game.Lose();
        play.Frames(1);
        Assert.Null(play.World.FindNode("Hand"));
        Assert.False(game.TryShowGuideHand(ball));
    }

    [Fact]
    public void The_guide_hand_appears_at_its_target_from_the_first_frame()
    {
        StartRound();
        var ball = play.World.SceneRoot.AddChild("Ball").At(6, 2);
        var background = ColorInPlaceOfHand(ball); // the same in the whole window
        game.Updated = () => game.TryShowGuideHand(ball);
        for (var frame = 0; frame < 3; frame++)
        {
            // The hand must not flash up in the middle of the screen, which is the position of the page. Each screenshot plays a frame.
            Assert.Equal(background, ColorInPlaceOfHand(game.gamePanel));
        }
        Assert.NotEqual(background, ColorInPlaceOfHand(ball));

        // The colour of a pixel that the guide hand would cover if it pointed at the node.
        Color ColorInPlaceOfHand(Node node)
        {
            var position = play.World.Pointer.ScreenPositionOf(node);
            return play.Screenshot()[(int)position.X + 14, (int)(Screen.Height - position.Y) + 64];
        }
    }

    [Fact]
    public void A_child_who_follows_the_guide_hand_with_a_held_finger_stops_seeing_it()
    {
        StartRound();
        Node[] ships = [.. Enumerable.Range(0, 4).Select(_ => play.World.SceneRoot.AddChild("Ship"))];
        play.Down(ships[0]);

        var wasHandShown = new List<bool>();
        foreach (var ship in ships)
        {
            game.Updated = () => game.TryShowGuideHand(ship, HandGesture.Hold);
            play.Frames(10);
            wasHandShown.Add(play.World.FindNode("Hand") != null);
        }
        // After three successes, the child needs no hand.
        Assert.Equal([true, true, true, false], wasHandShown);
    }

    [Fact]
    public void A_child_who_keeps_holding_a_button_stops_seeing_the_guide_hand()
    {
        StartRound();
        var pedal = game.gamePanel.AddElement(Button("Pedal"));
        play.Down(pedal);

        var wasHandShown = new List<bool>();
        for (var i = 0; i < 4; i++)
        {
            wasHandShown.Add(game.TryShowGuideHand(pedal, HandGesture.Hold));
            play.Frames(2);
        }
        // After three successes, the child needs no hand.
        Assert.Equal([true, true, true, false], wasHandShown);
    }

    [Fact]
    public void A_guide_hand_that_reveals_the_answer_appears_only_after_a_long_wait()
    {
        StartRound();
        game.Level = 7; // Hands for beginners appear only in the first level.
        var apple = game.gamePanel.AddElement(Button("Apple")).At(Anchor.Left);
        game.Updated = () => game.TryShowGuideHand(apple, idleSeconds: 20);

        play.Wait(19);
        AssertHand(isVisible: false);

        // When the pointer moves, the wait starts again.
        play.MoveTo(new(900, 500)).Wait(19);
        AssertHand(isVisible: false);
        play.Wait(2);
        AssertHand(isVisible: true);

        // Once the hand is visible, a moving pointer doesn't hide it, but a key does.
        play.MoveTo(new(800, 500)).Wait(1);
        AssertHand(isVisible: true);
        play.Tap(Key.Space).Wait(19);
        AssertHand(isVisible: false);
        play.Wait(2);
        AssertHand(isVisible: true);

        void AssertHand(bool isVisible) => Assert.Equal(isVisible, play.World.Find<GuideHand>()!.IsVisible);
    }

    [Fact]
    public void The_guide_hand_returns_after_inactivity_or_a_lost_round()
    {
        StartRound();
        var apple = game.gamePanel.AddElement(Button("Apple")).At(Anchor.Left);
        var pear = game.gamePanel.AddElement(Button("Pear")).At(Anchor.Right);

        // Only a tap on the button under the hand counts as a success. After three of them, the apple needs no help.
        for (var times = 0; times < 3; times++)
        {
            Assert.True(IsShownBeforeTap(target: apple, tapped: pear));
            Assert.True(IsShownBeforeTap(target: apple, tapped: apple));
        }
        Assert.False(IsShownBeforeTap(target: apple, tapped: apple));
        Assert.True(IsShownBeforeTap(target: pear, tapped: pear));

        play.Wait(25);
        Assert.True(IsShownBeforeTap(target: apple, tapped: apple));
        Assert.False(IsShownBeforeTap(target: apple, tapped: apple));

        game.Lose();
        play.Wait(2).Tap("Again").Wait(0.5f);
        Assert.True(IsShownBeforeTap(target: apple, tapped: apple));
        Assert.False(IsShownBeforeTap(target: apple, tapped: apple));

        bool IsShownBeforeTap(Button target, Button tapped)
        {
            var isShown = game.TryShowGuideHand(target);
            play.Frames(1);
            game.TryShowGuideHand(target); // The hand has to be visible during the tap.
            play.Tap(tapped).Frames(2);
            return isShown;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_page_of_a_lost_round_shows_a_close_up_of_the_victim(bool isVictimInWorld)
    {
        StartRound();
        var ball = play.World.SceneRoot.AddChild("Ball").At(6, 2);
        ball.Add(new RoundedPanel { Size = new(1), Color = Color.Black });
        var panel = game.gamePanel.AddElement(Drawing(new RoundedPanel { Color = Color.White }, 200, 200));
        panel.Node.LocalPosition2D = Canvas.PositionOf(ball); // A close-up of the ball must not show the panel in front of it.

        // Neither the message nor the effect may cover the victim in the close-up.
        ball.ShowFloatingText("8");
        Burst.ShowAt(play.World.SceneRoot, ball.Position, BurstLook.Puff);
        game.Lose(subject: isVictimInWorld ? ball : panel.Node);
        Assert.NotEqual(Color.Black, ColorAt(ball)); // In the game itself, the message and the effect cover the ball.

        ball.Destroy();
        var closeUp = play.Wait(2).Get<Picture>();
        Assert.Equal(isVictimInWorld ? Color.Black : Color.White, ColorAt(closeUp.Node));

        play.Tap("Again");
        Assert.False(closeUp);

        Color ColorAt(Node node)
        {
            var position = play.World.Pointer.ScreenPositionOf(node);
            return play.Screenshot()[(int)position.X, (int)(Screen.Height - position.Y)];
        }
    }

    [Fact]
    public void Starting_a_round_early_cancels_the_one_that_was_due()
    {
        StartRound();
        game.ContinueToNext();
        play.Wait(0.5f);
        game.Play();
        play.Wait(5);
        Assert.Equal(2, game.RoundsBegun);
        Assert.InRange(game.SecondsPlayed, 4, 5);
    }

    [Fact]
    public void A_round_ends_once_together_with_its_delayed_calls()
    {
        StartRound();
        play.Wait(2.5f);
        Assert.Equal(2, game.SecondsPlayed);

        game.Lose();
        game.Lose();
        game.ContinueToNext();
        play.Wait(3);
        Assert.Contains("Result", play.Texts);
        Assert.Equal(1, game.RoundsBegun);
        Assert.Equal(2, game.SecondsPlayed);

        play.Tap("Again").Wait(2.5f);
        Assert.True(game.IsPlaying);
        Assert.Equal(2, game.RoundsBegun);
        Assert.Equal(2, game.SecondsPlayed);
    }

    [Fact]
    public void The_back_key_leads_through_the_visited_pages_and_then_out_of_the_game()
    {
        StartRound();
        game.Lose();
        play.Wait(3);

        play.Tap(Key.Escape);
        Assert.Contains("Choice", play.Texts);
        play.Tap(Key.Escape);
        Assert.Contains("Start", play.Texts);

        // No page is left, so the app handles the key.
        play.Tap(Key.Escape).Wait(0.1f);
        Assert.Contains("Start", play.Texts);
    }

    [Fact]
    public void The_back_key_works_before_the_first_page_has_opened()
    {
        var quiz = Play.Open(new QuizScene());
        quiz.World.Reload(); // The first page opens again in the next frame.
        quiz.Frames(1).Tap(Key.Escape);
        Assert.Contains("数一数", quiz.Texts);
    }

    [Fact]
    public void A_pause_stops_the_round_and_a_second_step_back_leaves_it()
    {
        game.PausePanel = game.hint;
        game.hint.Add<PausesGame>(); // The game adds this itself only if it has a PausePanel when it starts.
        StartRound();
        play.Wait(1.5f).Tap(Key.Escape).Wait(5);
        Assert.True(game.IsPlaying);
        Assert.Equal(1, game.SecondsPlayed);

        game.Resume();
        play.Wait(1);
        Assert.Equal(2, game.SecondsPlayed);

        game.Pause();
        play.Wait(0.5f).Tap(Key.Escape);
        Assert.False(game.IsPlaying);
    }

    [Fact]
    public void A_round_continues_under_a_popup_and_after_it_is_closed()
    {
        StartRound();
        game.hint.Open();
        play.Wait(1.5f).Tap(Key.Escape).Wait(1);
        Assert.True(game.IsPlaying);
        Assert.Equal(2, game.SecondsPlayed);
        Assert.True(game.HasUnsavedProgress);

        play.Tap(Key.Escape);
        Assert.False(game.IsPlaying);
    }

    [Fact]
    public void An_inactive_child_sees_the_demo_from_time_to_time_until_the_next_touch()
    {
        var demoPlay = Play.Open(new TadpoleScene()).Wait(0.5f);
        var demo = demoPlay.Get<Demo>().Node;
        var positionOnPage = demo.Position2D;

        // The demo appears after 7 seconds without a touch, and disappears again after 6 more.
        demoPlay.Tap("开始").Wait(6);
        Assert.False(demo.IsActiveInTree);
        demoPlay.Wait(2);
        Assert.True(demo.IsActiveInTree);
        demoPlay.Wait(5.5f);
        Assert.False(demo.IsActiveInTree);
        demoPlay.Wait(8);
        Assert.True(demo.IsActiveInTree);

        demoPlay.Tap(Key.Space);
        Assert.False(demo.IsActiveInTree);

        // On its page, it is where it was before.
        demoPlay.Wait(9).Tap(Key.Escape).Wait(0.5f);
        Assert.True(demo.IsActiveInTree);
        Assert.Equal(positionOnPage, demo.Position2D);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(3, false)]
    public void A_child_who_has_hardly_touched_the_game_sees_the_demo_early(int touches, bool isShown)
    {
        var demoPlay = Play.Open(new TadpoleScene()).Wait(0.5f).Tap("开始").Wait(1);
        for (var i = 0; i < touches; i++) demoPlay.Tap(Key.Space);
        demoPlay.Wait(8);
        Assert.Equal(isShown, demoPlay.World.FindAll<Demo>().Count > 0);
    }

    [Fact]
    public void A_returning_demo_comes_without_its_page_and_covers_nothing_of_the_game()
    {
        var demo = new WavingDemo();
        var game = new SampleGame();
        var demoPlay = OpenWithFreeLowerHalf(game, () => Panel("", Row(Drawing(demo, 400, 300), Button("Play", click: game.Play))));
        demoPlay.Wait(0.5f);
        var positionOnPage = demo.Node.Position2D;

        demoPlay.Tap("Play").Wait(9);
        Assert.DoesNotContain("Play", demoPlay.Texts);
        Assert.True(demo.Node.IsActiveInTree);
        foreach (var element in game.gamePanel.Children) AssertNotCovered(element, demo);

        demoPlay.Tap(Key.Escape).Wait(0.5f);
        Assert.True(demo.Node.IsActiveInTree);
        Assert.Equal(positionOnPage, demo.Node.Position2D);
    }

    [Fact]
    public void A_returning_demo_covers_a_picture_rather_than_a_button()
    {
        var demo = new WavingDemo();
        var game = new SampleGame();
        var demoPlay = OpenWithFreeLowerHalf(game, () => Panel("", Drawing(demo, 400, 300), Button("Play", click: game.Play)));
        demoPlay.Wait(0.5f);

        // No place is left free, and the picture takes more of the screen than the button.
        var answer = game.gamePanel.AddElement(Button("Answer").Sized(800, 500)).At(-540, -280);
        game.gamePanel.AddElement(Drawing(new RoundedPanel(), 1000, 500)).At(440, -280);

        demoPlay.Tap("Play").Wait(9);
        AssertNotCovered(answer.Node, demo);
    }

    static void AssertNotCovered(Node element, Demo demo)
    {
        var elementArea = VisibleArea.OnCanvas(element);
        var demoArea = VisibleArea.OnCanvas(demo.Node);
        Assert.False(elementArea.Overlaps(demoArea), $"The demo covers {element}.");
    }

    [Fact]
    public void A_demo_doesnt_return_while_the_guide_hand_shows_what_to_do()
    {
        var demo = new WavingDemo();
        var game = new SampleGame();
        var demoPlay = OpenWithFreeLowerHalf(game, () => Panel("", Drawing(demo, 400, 300), Button("Play", click: game.Play)));
        demoPlay.Wait(0.5f).Tap("Play");
        const int twentySeconds = 20 * 60; // in frames
        for (var frame = 0; frame < twentySeconds; frame++)
        {
            game.TryShowGuideHand(game.gamePanel);
            demoPlay.Frames(1);
        }
        Assert.False(demo.Node.IsActiveInTree);

        demoPlay.Wait(3);
        Assert.True(demo.Node.IsActiveInTree);
    }

    [Fact]
    public void A_demo_returns_early_after_a_round_without_a_touch_and_late_after_a_won_one()
    {
        var demo = new WavingDemo();
        var game = new SampleGame();
        var demoPlay = OpenWithFreeLowerHalf(game, () => Layer(Drawing(demo, 400, 300).At(Anchor.Right), Button("Play", click: game.Play)));
        demoPlay.Tap("Play").Wait(3);
        game.ContinueToNext();
        // The next round begins after 1.3 seconds, and the demo appears half a second later.
        demoPlay.Wait(2.5f);
        Assert.True(demo.Node.IsActiveInTree);

        demoPlay.Tap(Key.Space);
        game.WinAndContinue();
        // After a won round, the demo appears only after 20 seconds.
        demoPlay.Wait(17);
        Assert.False(demo.Node.IsActiveInTree);
        demoPlay.Wait(6);
        Assert.True(demo.Node.IsActiveInTree);
    }

    /// <summary>Opens a game that covers only the upper half of the screen, so that a demo has room below it.</summary>
    static Play OpenWithFreeLowerHalf(SampleGame game, Func<Node> buildFirstPage) => Play.Scene(root =>
    {
        root.Add(game);
        var firstPage = buildFirstPage();
        game.gamePanel = Layer(Drawing(new RoundedPanel(), 1900, 500).At(Anchor.Top));
        var result = Popup("Result");
        Pages(firstPage, game.gamePanel, result);
        // These tests don't open the other pages, so one popup takes the place of all.
        game.choice = result;
        game.result = result;
        game.hint = result;
        game.Message = Text("");
    });

    sealed class WavingDemo : Demo
    {
        protected override void Draw(Painter painter) => DrawHand(painter, default);
    }

    /// <summary>Counts how often its page is opened.</summary>
    sealed class EnableCounter : Component
    {
        public int Count { get; private set; }

        protected override void OnEnable() => Count++;
    }

    sealed class Apple : Component
    {
        public int Taps { get; private set; }

        protected override void OnPointerPress() => Taps++;
    }

    sealed class SampleGame : Game
    {
        public Node choice;
        public Node result;
        public Node hint;

        public Label Message { get; set; } = null!;

        public int RoundsBegun { get; private set; }

        /// <summary>Counts the seconds of the latest round by delayed calls.</summary>
        public int SecondsPlayed { get; private set; }

        /// <summary>Called every frame, for example to show the guide hand.</summary>
        public Action Updated { get; set; } = () => { };

        protected override void OnUpdate() => Updated();

        protected override void ResetRound() => SecondsPlayed = 0;

        protected override void Begin()
        {
            RoundsBegun++;
            Every(1, () => SecondsPlayed++);
        }

        /// <summary>Loses the round, unless the test has saved a new record.</summary>
        public void Lose(Node? subject = null) => WinIfRecordElseLose(result, closeUpOf: subject);
        public void ContinueToNext() => End(Play);
        public void WinAndContinue() => Win(Play);
    }
}
