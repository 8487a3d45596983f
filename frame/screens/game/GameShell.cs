namespace Whale.Frame;

/// <summary>Adds a back button and the category's clock to every game.</summary>
public static class GameShell
{
    /// <summary>Draw order of the back button and the clock, above everything in a game.</summary>
    const int CanvasOrder = 950;

    /// <summary>Adds the back button and the clock to all scenes of every game in the catalogue.</summary>
    public static void AddToGames(World world, IReadOnlyCollection<ListedScene> scenes)
    {
        var listedGames = scenes.Where(scene => scene.IsOnMainScreen).Select(scene => scene.Game).ToHashSet();
        // Includes further scenes of these games, such as a second page, which the main screen doesn't list.
        var scenesOfGames = scenes.Where(scene => listedGames.Contains(scene.Game)).Select(scene => scene.Name).ToHashSet();
        world.LeaveGame = () => world.Load("MainScene");
        world.SceneBuilt += BuildIfMissing;

        void BuildIfMissing()
        {
            var isInGame = scenesOfGames.Contains(world.SceneName);
            if (!isInGame || world.Find<TrReturnButton>() is not null) return;
            var returnButton = Build(world);
            scenes.First(scene => scene.Name == world.SceneName).SetUpReturnButton?.Invoke(returnButton);
        }
    }

    static TrReturnButton Build(World world)
    {
        var shell = world.SceneRoot.AddChild("Game shell");
        shell.Add(new Canvas { Order = CanvasOrder, HidesPressesFromGame = true });

        // The button itself asks only whether to give up unsaved progress. The popup asks a child who has trained only briefly to stay.
        var backButton = shell.AddElement(ScreenParts.BackButton().WithConfirmation(HasUnsavedProgress));
        var timeText = Text("00:00");
        var clock = shell.AddElement(Clock(timeText)).Node;
        var timeUp = Badge(TrReturnButton.TimeUpText, Theme.Green).Pinned(new(0.5f, 1), 0, -Theme.TopRowDistance);
        timeUp.FontSize = Theme.TitleSize;
        shell.AddElement(timeUp);

        var message = Text("");
        var continueButton = Button(Icons.Play, "继续训练", Theme.Teal);
        var leaveButton = Button(Icons.Left, "退出", Theme.Grey).With(new ClicksOnEnter());
        var exitPopup = Popup("", Picture(Art.Emoji("stopwatch"), 150), message, Row(continueButton, leaveButton));
        exitPopup.With(new ClosesOnBack()).With(new PausesGame());
        shell.AddElement(exitPopup);

        clock.Hide();
        timeUp.Node.Hide();
        exitPopup.Hide();
        var returnButton = shell.Add(new TrReturnButton
        {
            returnButton = backButton,
            countdownPlate = clock,
            countdownText = timeText,
            timeUpMessage = timeUp.Node,
            exitConfirmPanel = exitPopup,
            confirmMessageText = message,
            cancelButton = continueButton,
            confirmButton = leaveButton,
        });
        // The game's next scene then has this shell already, so BuildIfMissing adds no other.
        shell.KeepInGame();
        return returnButton;

        bool HasUnsavedProgress() => world.FindAll<IUnsavedProgress>().Exists(progress => progress.HasUnsavedProgress);
    }

    /// <summary>Creates the clock's background, which has a fixed width, and puts the text on it.</summary>
    static RoundedPanel Clock(Label timeText)
    {
        const float height = 104;
        const float textWidth = 170;
        var background = Drawing(new RoundedPanel { Color = Theme.Night.WithAlpha(0.75f) }, Theme.ClockWidth, height);
        background.Pinned(Vector2.One, -Theme.Margin, -Theme.TopRowDistance);
        background.AddElement(Picture(Art.Emoji("stopwatch"), 64).At(-94, 0));

        background.AddElement(timeText.At(42, 0));
        timeText.Width = textWidth;
        timeText.Tint = Theme.White;
        return background;
    }
}
