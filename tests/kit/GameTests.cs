using Whale.Kit.Showcase;
using Whale.Tests.Engine;

namespace Whale.Tests.Kit;

/// <summary>Tests the behaviour that all games share, such as pages, rounds and the guide hand.</summary>
public class GameTests
{
    readonly SampleGame game = new();
    readonly Play play;

    public GameTests() => play = Play.Scene(game.Build);

    // ---- Pages and messages ----

    [Fact]
    public void Components_on_a_page_are_enabled_only_when_the_page_opens()
    {
        var counter = new EnableCounter();
        Node secondPage = null!;
        Play.Scene(_ => Pages(Panel("First page"), secondPage = Panel("Second page").With(counter)));
        Assert.Equal(0, counter.Count);

        secondPage.Open();
        Assert.Equal(1, counter.Count);
    }

    [Fact]
    public void Opening_a_detached_page_throws_an_error_with_its_name()
    {
        game.hint.SetParent(null);
        var error = Assert.Throws<InvalidOperationException>(() => game.hint.Open());
        Assert.Contains("\"Hint\"", error.Message);
    }

    [Fact]
    public void A_player_who_goes_back_before_the_result_appears_sees_it_at_once()
    {
        StartRound();
        game.Lose();
        play.Wait(0.5f); // The result appears after 1.3 seconds.
        play.Tap(Key.Escape);
        Assert.Contains("Result", play.Texts);

        play.Tap(Key.Escape).Wait(5);
        Assert.Contains("Choice", play.Texts);
        Assert.DoesNotContain("Result", play.Texts); // It doesn't open a second time.
    }

    [Fact]
    public void A_player_who_goes_back_before_the_next_round_begins_never_plays_it()
    {
        StartRound();
        game.ContinueToNext();
        play.Wait(0.5f); // The next round begins after 1.3 seconds.
        play.Tap(Key.Escape).Wait(5);
        Assert.Contains("Choice", play.Texts);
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
        play.Wait(0.7f); // The second from the first call is over.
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

    // ---- Records ----

    [Fact]
    public void A_round_is_a_record_if_any_of_its_values_is_a_new_best()
    {
        const int bestScore = 10;
        const int bestLevel = 3;
        play.World.Settings.Set("Score", bestScore);
        play.World.Settings.Set("Level", bestLevel);
        StartRound();
        game.SaveBest("Score", bestScore - 2);
        game.SaveBest("Level", bestLevel);
        Assert.False(game.IsRecord);

        game.SaveBest("Level", bestLevel + 1);
        game.SaveBest("Score", bestScore - 1);
        Assert.True(game.IsRecord);
    }

    /// <summary>Actions that interrupt a round before its usual end.</summary>
    static readonly Dictionary<string, Action<GameTests>> Interruptions = new()
    {
        ["goes back"] = test => test.play.Tap(Key.Escape),
        ["goes back from a paused round"] = test =>
        {
            test.AddPausePanel();
            test.play.Tap(Key.Escape).Wait(0.5f).Tap(Key.Escape);
        },
        ["starts again"] = test => test.game.Play(),
        ["leaves the game"] = test =>
        {
            test.play.World.LeaveGame();
            test.play.Frames(1);
        },
        ["closes the app"] = test => test.play.World.ShutDown(),
        // Nothing is called during a power cut, so the result has to be saved before it.
        ["loses power a second later"] = test => test.play.Wait(1.1f),
    };

    public static TheoryData<string> InterruptionNames => [.. Interruptions.Keys];

    [Theory]
    [MemberData(nameof(InterruptionNames))]
    public void The_result_of_an_unfinished_round_is_saved_if_the_player(string interruption)
    {
        var settingsOfGame = play.World.Settings;
        StartRound();
        game.Score = 7;
        Interruptions[interruption](this);
        Assert.Equal(7, settingsOfGame.GetInt(SampleGame.BestScoreKey));
    }

    [Fact]
    public void The_result_of_a_round_no_longer_changes_after_its_end()
    {
        StartRound();
        game.Score = 7;
        game.Lose();
        game.Score = 8;
        game.Lose();
        play.Tap(Key.Escape);
        Assert.Equal(7, play.World.Settings.GetInt(SampleGame.BestScoreKey));
    }

    [Fact]
    public void After_a_round_that_was_left_at_once_the_next_result_is_no_record()
    {
        StartRound();
        game.Score = 0.9f; // such as seconds. Players see whole numbers, so this is 0 for them.
        game.Play();
        game.Score = 7;
        game.Lose();
        Assert.False(game.IsRecord);
    }

    // ---- The guide hand ----

    [Fact]
    public void The_guide_hand_follows_its_target_for_as_long_as_it_is_needed()
    {
        StartRound();
        var ball = play.World.SceneRoot.AddChild("Ball").At(1, 2);
        for (var x = 2; x < 5; x++)
        {
            ball.Position2D = new(x, -1);
            game.ShowGuideHand(ball);
            Assert.True(game.IsGuided);
            play.Frames(1);
            var ballOnScreen = play.World.Viewport.ScreenPositionOf(ball);
            var handOnScreen = play.World.Viewport.ScreenPositionOf(play.Get("Hand"));
            Assert.Equal(ballOnScreen, handOnScreen);
        }

        // The game doesn't show the hand in this frame.
        play.Frames(1);
        Assert.Null(play.World.FindNode("Hand"));

        game.ShowGuideHand(ball);
        game.Lose();
        play.Frames(1);
        Assert.Null(play.World.FindNode("Hand"));
        game.ShowGuideHand(ball);
        Assert.False(game.IsGuided);
    }

    [Fact]
    public void The_guide_hand_appears_at_its_target_from_the_first_frame()
    {
        StartRound();
        var ball = play.World.SceneRoot.AddChild("Ball").At(6, 2);
        var background = ColorInPlaceOfHand(ball); // the same in the whole window
        game.Updated = () => game.ShowGuideHand(ball);
        for (var frame = 0; frame < 3; frame++)
        {
            // The hand must not flash up in the middle of the screen, which is the position of the page. Each screenshot plays a frame.
            Assert.Equal(background, ColorInPlaceOfHand(game.gamePanel));
        }
        Assert.NotEqual(background, ColorInPlaceOfHand(ball));

        // The colour of a pixel that the guide hand would cover if it pointed at the node.
        Color ColorInPlaceOfHand(Node node)
        {
            var fingertip = play.World.Viewport.ScreenPositionOf(node);
            var palm = fingertip + new Vector2(14, -64);
            return ColorAt(palm);
        }
    }

    [Fact]
    public void A_waiting_guide_hand_is_just_below_its_target_so_that_it_points_at_no_other_object()
    {
        StartRound();
        var planet = play.World.SceneRoot.AddChild("Planet").At(-4, 2);
        planet.AddPicture(Art.Emoji("ringed-planet"), 3);
        game.Updated = () => game.ShowGuideHand(planet, HandGesture.Wait);
        play.Wait(1);
        var planetOnScreen = VisibleArea.OnCanvas(planet);
        var fingertip = play.Get("Hand").Position2D;
        Assert.Equal(planetOnScreen.Center.X, fingertip.X, tolerance: 1);
        var gapBelowPlanet = planetOnScreen.Min.Y - fingertip.Y;
        Assert.InRange(gapBelowPlanet, -1, 30);

        // There is no space below a low target, but the hand must not cover it either.
        planet.Position2D = new(-4, -4);
        play.Wait(1);
        var distanceX = play.Get("Hand").Position2D.X - VisibleArea.OnCanvas(planet).Center.X;
        Assert.True(distanceX > 100);
    }

    [Fact]
    public void A_child_who_follows_the_guide_hand_with_a_held_finger_stops_seeing_it()
    {
        StartRound();
        Node[] ships = [.. Enumerable.Range(0, 4).Select(_ => play.World.SceneRoot.AddChild("Ship"))];
        play.Down(ships[0]); // In the world, a held finger counts wherever it is.

        var wasHandShown = new List<bool>();
        foreach (var ship in ships)
        {
            game.Updated = () => game.ShowGuideHand(ship, HandGesture.Hold);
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
            game.ShowGuideHand(pedal, HandGesture.Hold);
            wasHandShown.Add(game.IsGuided);
            play.Frames(2); // In the second frame, the hand disappears, and the held button counts as a success.
        }
        // After three successes, the child needs no hand.
        Assert.Equal([true, true, true, false], wasHandShown);
    }

    [Fact]
    public void Following_the_guide_hand_counts_even_if_it_leads_to_a_level_without_one()
    {
        StartRound();
        var apple = game.gamePanel.AddElement(Button("Apple"));
        game.Updated = () => game.ShowGuideHand(apple);
        for (var times = 0; times < 3; times++)
        {
            game.Level = 1;
            play.Frames(2);
            Assert.True(game.IsGuided);
            play.Tap(apple);
            game.Level = 2;
            play.Frames(1);
        }

        game.Level = 1;
        play.Frames(1);
        Assert.False(game.IsGuided); // After three successes, the child needs no hand.
    }

    [Fact]
    public void A_guide_hand_that_reveals_the_answer_appears_only_after_a_long_wait()
    {
        StartRound();
        game.Level = 7; // Hands for beginners appear only in the first level.
        var apple = game.gamePanel.AddElement(Button("Apple")).At(Anchor.Left);
        game.Updated = () => game.ShowGuideHand(apple, idleSeconds: 20);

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
            game.ShowGuideHand(target);
            var isShown = game.IsGuided;
            play.Frames(1);
            game.ShowGuideHand(target); // The hand has to be visible during the tap.
            play.Tap(tapped).Frames(2);
            return isShown;
        }
    }

    // ---- The end of a round ----

    [Fact]
    public void The_page_of_a_lost_round_shows_a_close_up_of_an_object_without_what_covers_it()
    {
        StartRound();
        var ball = AddBlackBall();
        AddWhitePanelOver(ball);
        ball.ShowFloatingText("8");
        Burst.ShowAt(play.World.SceneRoot, ball.Position, BurstLook.Puff);
        LoseWithCloseUpOf(ball);
        Assert.NotEqual(Color.Black, ColorAt(ball)); // in the game itself

        ball.Destroy(); // doesn't change the close-up
        Assert.Equal(Color.Black, ColorOfCloseUp());
    }

    [Fact]
    public void The_page_of_a_lost_round_can_show_a_close_up_of_a_part_of_the_UI()
    {
        StartRound();
        var panel = AddWhitePanelOver(AddBlackBall());
        panel.ShowFloatingText("8"); // must not cover the panel in the close-up
        LoseWithCloseUpOf(panel);
        Assert.Equal(Color.White, ColorOfCloseUp());
    }

    [Fact]
    public void The_next_round_removes_the_close_up()
    {
        StartRound();
        LoseWithCloseUpOf(AddBlackBall());
        var closeUp = play.Wait(2).Get<Picture>();
        play.Tap("Again");
        Assert.True(closeUp.IsDestroyed);
    }

    [Fact]
    public void Starting_a_round_early_cancels_the_one_that_was_due()
    {
        StartRound();
        game.ContinueToNext(); // after 1.3 seconds
        play.Wait(0.5f);
        game.Play();
        play.Wait(5);
        Assert.Equal(2, game.RoundsBegun);
        Assert.InRange(game.SecondsPlayed, 4, 5);
    }

    [Fact]
    public void The_delayed_calls_of_a_round_end_with_it()
    {
        StartRound();
        play.Wait(2.5f);
        Assert.Equal(2, game.SecondsPlayed);

        game.Lose();
        play.Wait(3);
        Assert.Equal(2, game.SecondsPlayed);

        play.Tap("Again").Wait(2.5f);
        Assert.Equal(2, game.SecondsPlayed); // in the second round
    }

    [Fact]
    public void A_round_ends_only_once()
    {
        StartRound();
        game.Lose();
        game.Lose();
        game.ContinueToNext(); // has no effect, because the round is already lost
        play.Wait(3);
        Assert.Contains("Result", play.Texts);
        Assert.Equal(1, game.RoundsBegun);

        play.Tap("Again").Wait(2.5f);
        Assert.True(game.IsPlaying);
        Assert.Equal(2, game.RoundsBegun);
    }

    [Fact]
    public void Music_of_the_rounds_is_silent_from_the_end_of_one_until_the_next()
    {
        var gameWithMusic = new SampleGame { Music = TestClips.TwoSeconds };
        var play = Play.Scene(gameWithMusic.Build);
        play.World.Sound.Effects.IsMuted = true; // so that only the music can be heard
        play.Tap("Choose").Wait(0.5f).Tap("Play");
        Assert.True(IsMusicPlaying());

        gameWithMusic.Lose();
        play.Wait(2);
        Assert.False(IsMusicPlaying());
        play.Tap("Again");
        Assert.True(IsMusicPlaying());

        bool IsMusicPlaying() => play.Listen(0.1f)[^1] > 0;
    }

    // ---- The back key and pauses ----

    [Fact]
    public void The_back_key_leads_through_the_visited_pages_to_the_first_one()
    {
        StartRound();
        game.Lose();
        play.Wait(3);

        play.Tap(Key.Escape);
        Assert.Contains("Choice", play.Texts);
        play.Tap(Key.Escape);
        Assert.Contains("Start", play.Texts);

        // The app would leave the game now, but this scene runs without the app.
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
    public void A_pause_stops_the_round_until_the_player_resumes_it()
    {
        AddPausePanel();
        StartRound();
        play.Wait(1.5f).Tap(Key.Escape).Wait(5);
        Assert.True(game.IsPlaying);
        Assert.Equal(1, game.SecondsPlayed);

        game.Resume();
        play.Wait(1);
        Assert.Equal(2, game.SecondsPlayed);
    }

    [Fact]
    public void The_back_key_leaves_a_paused_round()
    {
        AddPausePanel();
        StartRound();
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
        Assert.True(game.HasUnsavedProgress); // because the round isn't over

        play.Tap(Key.Escape);
        Assert.False(game.IsPlaying);
    }

    // ---- Helpers ----

    void StartRound() => play.Tap("Choose").Wait(0.5f).Tap("Play");

    void AddPausePanel()
    {
        game.PausePanel = game.hint;
        game.hint.Add<PausesGame>(); // The game adds this itself only if it has a PausePanel when it starts.
    }

    Node AddBlackBall()
    {
        var ball = play.World.SceneRoot.AddChild("Ball").At(6, 2);
        ball.Add(new RoundedPanel { Size = new(1), Color = Color.Black });
        return ball;
    }

    Node AddWhitePanelOver(Node ball)
    {
        var panel = game.gamePanel.AddElement(Drawing(new RoundedPanel { Color = Color.White }, 200, 200)).Node;
        panel.LocalPosition2D = Canvas.PositionOf(ball);
        return panel;
    }

    void LoseWithCloseUpOf(Node subject)
    {
        game.Lose(subject);
        play.Screenshot(); // In tests, a frame is drawn only for a screenshot, and the close-up is a part of the drawn frame.
    }

    /// <summary>Returns the colour in the middle of the picture on the result page.</summary>
    Color ColorOfCloseUp()
    {
        var closeUp = play.Wait(2).Get<Picture>();
        return ColorAt(closeUp.Node);
    }

    Color ColorAt(Node node) => ColorAt(play.World.Viewport.ScreenPositionOf(node));

    Color ColorAt(Vector2 screenPoint)
    {
        var distanceFromTop = Screen.Height - screenPoint.Y;
        return play.Screenshot()[(int)screenPoint.X, (int)distanceFromTop];
    }

    /// <summary>Counts how often its page is opened.</summary>
    sealed class EnableCounter : Component
    {
        public int Count { get; private set; }

        protected override void OnEnable() => Count++;
    }
}
