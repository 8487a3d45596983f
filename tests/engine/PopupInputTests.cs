namespace Whale.Tests.Engine;

/// <summary>Tests that an open popup gets all input, and that the game behind it gets none.</summary>
public class PopupInputTests
{
    readonly List<string> clickedButtons = [];

    static Vector2 Center => Screen.Size / 2;

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(3440, 1440)]
    [InlineData(1366, 768)]
    public void Nothing_behind_a_popup_can_be_touched_anywhere_in_the_window(int width, int height)
    {
        var recorder = new PointerRecorder();
        Node popup = null!;
        var play = Play.Scene(scene =>
        {
            var background = recorder.AddElement(scene.AddCanvas(), "background");
            background.Get<Box>()!.Size = new(10000); // covers every window
            popup = scene.AddCanvas().AddPopup("popup");
            popup.Get<Box>()!.Size = Screen.Size;
        });
        popup.Hide();
        play.Frames(1);
        play.World.SetWindowSize(new(width, height));
        var topLeftCorner = play.World.ScreenPointAt(pixel: default);
        play.Tap(topLeftCorner);
        Assert.Equal(["background"], recorder.ClickedNodes);

        popup.Show();
        play.Tap(topLeftCorner);
        Assert.True(play.World.Pointer.IsOverUI);
        Assert.Single(recorder.NodesWith("press")); // still only the first one
    }

    [Fact]
    public void Only_the_frontmost_popup_gets_keys()
    {
        var (play, popup, question) = OpenGameWithPopups();
        popup.Show();
        play.Frames(1).Tap(Key.Space);
        Assert.Equal(["popup"], clickedButtons);

        question.Show();
        play.Frames(1).Tap(Key.Space);
        Assert.Equal(["popup", "question"], clickedButtons);

        question.Hide();
        popup.Hide();
        play.Frames(1).Tap(Key.Space);
        Assert.Equal(["popup", "question", "game"], clickedButtons);
    }

    [Fact]
    public void A_key_that_is_held_when_a_popup_opens_counts_as_released()
    {
        var (play, popup, _) = OpenGameWithPopups();
        play.Hold(Key.Space, isHeld: true);
        play.Frames(1);
        Assert.True(play.World.Input.WasPressed(Key.Space));

        popup.Show();
        play.Frames(2);
        Assert.False(play.World.Input.IsHeld(Key.Space));
        Assert.False(play.World.Pointer.IsTapOrSpaceHeld);
        Assert.Empty(clickedButtons);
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

        popup.Hide(); // The key is still down.
        for (var frame = 0; frame < 3; frame++)
        {
            play.Frames(1);
            Assert.False(input.IsHeld(Key.Space));
        }
        Assert.Empty(clickedButtons);
    }

    [Fact]
    public void A_tap_right_after_a_popup_has_opened_counts()
    {
        var recorder = new PointerRecorder();
        Node popup = null!;
        var play = Play.Scene(scene =>
        {
            popup = scene.AddCanvas().AddPopup("popup");
            recorder.AddElement(popup, "answer");
        });
        popup.Hide();
        play.Frames(1);
        // When the popup opens, it releases everything that is held, here a key. This must not end the tap that follows.
        play.Hold(Key.Left, isHeld: true);
        play.MoveTo(Center);
        popup.Show();
        play.Frames(1);
        play.World.Input.PressMouse();
        play.World.Input.ReleaseMouse();
        play.Frames(3);
        Assert.Equal(["answer"], recorder.ClickedNodes);
    }

    [Fact]
    public void A_double_click_on_a_button_clicks_nothing_on_the_popup_that_it_opens()
    {
        var recorder = new PointerRecorder();
        Node popup = null!;
        var play = Play.Scene(scene =>
        {
            var canvas = scene.AddCanvas();
            var button = canvas.AddChild("Button").Add<Box>().Node.Add<Button>();
            popup = canvas.AddPopup("popup");
            recorder.AddElement(popup, "answer");
            button.Clicked.Add(popup.Show);
        });
        popup.Hide();
        play.Frames(1);
        play.Tap(Center).Tap(Center);
        Assert.Empty(recorder.ClickedNodes);

        play.Wait(Pointer.DoubleClickSeconds).Tap(Center);
        Assert.Equal(["answer"], recorder.ClickedNodes);
    }

    [Fact]
    public void Quick_taps_in_the_game_click_nothing_on_a_popup_that_opens_under_the_finger()
    {
        const int tapsPerSecond = 5;
        Node popup = null!;
        var play = Play.Scene(scene =>
        {
            popup = scene.AddCanvas().AddPopup("popup");
            AddButton(popup, "popup");
        });
        popup.Hide();
        play.Frames(1).Tap(Center);
        popup.Show();
        TapFor(1.4f);
        Assert.Empty(clickedButtons);

        TapFor(0.5f); // By now, the player has seen the popup.
        Assert.NotEmpty(clickedButtons);

        void TapFor(float seconds)
        {
            var end = play.World.Time.RealNow + seconds;
            while (play.World.Time.RealNow < end) play.Tap(Center).Wait(1f / tapsPerSecond);
        }
    }

    /// <summary>Opens a game with two hidden popups. Each of the three has a button with the space bar as a shortcut.</summary>
    (Play, Node Popup, Node Question) OpenGameWithPopups()
    {
        Node popup = null!;
        Node question = null!;
        var play = Play.Scene(scene =>
        {
            var canvas = scene.AddCanvas();
            AddButton(canvas, "game");
            popup = canvas.AddPopup("popup");
            AddButton(popup, "popup");
            question = canvas.AddPopup("question");
            AddButton(question, "question");
        });
        popup.Hide();
        question.Hide();
        play.Frames(1);
        return (play, popup, question);
    }

    void AddButton(Node parent, string name)
    {
        var button = parent.AddChild($"{name} button").Add<Box>().Node.Add(new Button { Shortcuts = [Key.Space] });
        button.Clicked.Add(() => clickedButtons.Add(name));
    }
}
