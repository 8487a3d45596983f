namespace Whale.Frame;

/// <summary>Adds a back button and the category's clock to every game.</summary>
public static class GameShell
{
    /// <summary>Draw order of the back button and the clock, above everything in a game.</summary>
    const int Order = 950;

    /// <summary>Adds the back button and the clock to all scenes of every game in the catalogue.</summary>
    public static void Surround(World world, IReadOnlyCollection<ListedScene> scenes)
    {
        var games = scenes.Where(scene => scene.Category != "-").Select(scene => scene.Game).ToHashSet();
        var inGames = scenes.Where(scene => games.Contains(scene.Game)).Select(scene => scene.Name).ToHashSet();
        world.LeaveGame = () => world.Load("MainScene");
        world.SceneBuilt += () =>
        {
            if (inGames.Contains(world.SceneName) && world.Find<TrReturnButton>() is null) Build(world);
        };
    }

    static void Build(World world)
    {
        var shell = world.SceneRoot.AddChild("Game shell").Add(new Canvas { Order = Order, HidesPressesFromGame = true }).Node;
        var (time, message, timeUp) = (Clock(), Text(""), Badge(TrReturnButton.TimeUpText, Theme.Green));
        timeUp.FontSize = Theme.TitleSize;
        var (goOn, leave) = (Button(Icons.Play, "继续训练", Theme.Teal), Button(Icons.Left, "退出", Theme.Grey).With(new ClicksOnEnter()));
        var game = new TrReturnButton
        {
            returnButton = shell.AddElement(ScreenParts.BackButton().WithConfirmation(() => world.FindAll<IUnsavedProgress>().Exists(stake => stake.HasUnsavedProgress))),
            countdownPlate = shell.AddElement(time.Node.Parent!),
            countdownText = time,
            timeUpMessage = shell.AddElement(timeUp.Pinned(new(0.5f, 1), 0, -Theme.TopRow)).Node,
            exitConfirmPanel = shell.AddElement(Popup("", Picture(Art.Emoji("stopwatch"), 150), message, Row(goOn, leave))
                .With(new ClosesOnBack()).With(new PausesGame())),
            confirmMessageText = message,
            cancelButton = goOn,
            confirmButton = leave,
        };
        foreach (var node in (Node[])[game.countdownPlate, game.timeUpMessage, game.exitConfirmPanel]) node.Hide();
        shell.Add(game);
        shell.KeepInGame();
    }

    /// <summary>The clock, on a fixed-width background.</summary>
    static Label Clock()
    {
        const float height = 104, textWidth = 170;
        var time = Text("");
        (time.Width, time.Tint) = (textWidth, Theme.White);
        var plate = Drawing(new RoundedPanel { Color = Theme.Night.WithAlpha(0.75f) }, Theme.ClockWidth, height).Pinned(Vector2.One, -Theme.Margin, -Theme.TopRow);
        plate.AddElement(Picture(Art.Emoji("stopwatch"), 64).At(-94, 0));
        return plate.AddElement(time.At(42, 0));
    }
}
