namespace Whale.Tests.App;

/// <summary>Tests the app in real windows.</summary>
public class WindowTests : WindowFixture
{
    [Fact]
    public async Task The_tour_reports_each_kind_of_faulty_scene()
    {
        string[] expectedReports =
        [
            "Throws: .*Tapped",
            "Logs: A picture is missing",
            "Breaks: .*Not laid out",
            @"Forgets: .*Forgotten\.startButton is null",
            "Blinks: It flashes",
            "Bare: It shows almost nothing",
        ];
        var tour = await RunTour("Throws", "Logs", "Breaks", "Forgets", "Blinks", "Bare");

        const string dotMatchesLineBreaks = "(?s)";
        const string anyText = ".*";
        Assert.Matches(dotMatchesLineBreaks + string.Join(anyText, expectedReports), tour.Errors);
    }

    const int ExitCodeOfUnknownScene = 2;

    [Theory]
    [InlineData("Bare", 0, "")]
    [InlineData("Watches", 0, "")] // This scene plays a film. A missing sound card isn't an error.
    [InlineData("Logs", 1, "A picture is missing.\n")]
    [InlineData("Nowhere", ExitCodeOfUnknownScene, "There is no scene named Nowhere; --list shows all scenes.\n")]
    public async Task The_command_line_saves_a_picture_and_reports_errors(string scene, int expectedExitCode, string expectedErrors)
    {
        var picture = Path.Combine(folder, "new", "picture.png");
        var (exitCode, errors) = await Run("--scene", scene, "--shot", picture);
        Assert.Equal(expectedExitCode, exitCode);
        Assert.Equal(expectedErrors, errors);

        var sceneExists = expectedExitCode != ExitCodeOfUnknownScene;
        Assert.Equal(sceneExists, File.Exists(picture));
    }

    [Fact]
    public async Task A_stimulus_keeps_its_physical_size_in_any_window()
    {
        const string skipCalibration = "没有卡@1"; // The display doesn't report its size, so the app asks for it.
        var heightInLargeWindow = await MeasureStimulus(DisplayName, "2400x1080", "--tap", skipCalibration);
        var heightInSmallWindow = await MeasureStimulus(DisplayName, "1200x540", "--tap", skipCalibration);
        Assert.InRange(heightInLargeWindow, 100, 120); // The stimulus is 29 mm tall, which is 110 pixels on a usual display (96 dpi).
        Assert.Equal(heightInLargeWindow, heightInSmallWindow, tolerance: 2f);
    }

    [Fact]
    public async Task A_stimulus_has_its_physical_size_on_a_projector_beside_the_laptop()
    {
        using var desk = new VirtualDisplay();
        desk.AddMonitor(x: 100, y: 100, width: 1400, height: 500, widthInMillimetres: 1400);
        var height = await MeasureStimulus(desk.Name, "1200x540");
        Assert.Equal(29, height, tolerance: 1f); // The stimulus is 29 mm tall, and each pixel 1 mm.
    }

    /// <summary>Returns the height of a stimulus in the centre of the window, in pixels.</summary>
    async Task<int> MeasureStimulus(string displayName, string windowSize, params string[] furtherOptions)
    {
        var file = Path.Combine(folder, $"{windowSize}.png");
        string[] options = ["--scene", "GaborTraining", "--size", windowSize, "--shot", file, "--tap", "开始@0.5", "--seconds", "2"];
        var (exitCode, errors) = await RunOn(displayName, [.. options, .. furtherOptions]);
        Assert.Equal("", errors);
        Assert.Equal(0, exitCode);

        using var picture = SkiaSharp.SKBitmap.Decode(file);
        var centralRows = Enumerable.Range(picture.Height / 2 - 100, 200);
        var centralColumns = Enumerable.Range(picture.Width / 2 - 100, 200);
        return centralRows.Count(HasDarkPixel);

        bool HasDarkPixel(int y) => centralColumns.Any(x => picture.GetPixel(x, y).Red < 60);
    }

    [Fact]
    public async Task The_app_reports_a_missing_display()
    {
        var (exitCode, errors) = await RunOn(displayName: "", "--scene", "Bare");
        Assert.Equal(1, exitCode);
        const string reason = "The window can't be opened (x11 not available).";
        const string advice = "Connect a display, or update the graphics driver so that it supports OpenGL 3.3.";
        Assert.Equal($"{reason} {advice}\n", errors);
    }

    [Fact]
    public async Task A_second_start_brings_the_open_app_to_the_front()
    {
        using var windowManager = new FakeWindowManager();
        using var firstCopy = OpenScene("Listens", ("DISPLAY", windowManager.DisplayName));
        using var deadline = KillWhenLate(firstCopy);
        Assert.Equal('!', (char)firstCopy.StandardOutput.Read()); // The scene prints this when it has opened.
        windowManager.TakeFocusAway();

        var secondCopy = RunOn(windowManager.DisplayName, "--scene", "Bare");
        while (!secondCopy.IsCompleted)
        {
            windowManager.HandleRequests();
            await Task.Delay(50);
        }
        var (exitCode, message) = await secondCopy;
        Assert.Equal(0, exitCode);
        Assert.Equal("The app is open already, and its window is in front now.\n", message);
        firstCopy.Kill();
        await firstCopy.WaitForExitAsync();
    }

    [FactWithSimulatedInput]
    public async Task A_second_copy_of_the_app_says_in_a_window_that_the_app_is_already_open()
    {
        using var lockOfFirstCopy = LockData();
        // The window appears when the second copy has waited five seconds for the first one.
        var (exitCode, errors) = await RunAndCloseErrorWindow(waitingSeconds: 9);
        Assert.Equal(1, exitCode);
        Assert.Equal("The app is open already: look for its window.\n", errors);
    }

    /// <summary>Locks the app's data, as an open copy of the app does.</summary>
    FileStream LockData()
    {
        var data = Directory.CreateDirectory(Path.Combine(folder, "whale")).FullName;
        return new(Path.Combine(data, "lock"), FileMode.Create, FileAccess.Write, FileShare.None);
    }

    [FactWithSimulatedInput]
    public async Task The_app_says_in_a_window_that_its_data_folder_isnt_writable()
    {
        // A file stands where the folder should be.
        Directory.Delete(folder);
        File.WriteAllText(folder, "");

        var (exitCode, errors) = await RunAndCloseErrorWindow(waitingSeconds: 4);
        Assert.Equal(1, exitCode);
        Assert.Contains(folder, errors);

        File.Delete(folder);
        Directory.CreateDirectory(folder); // The fixture deletes it.
    }

    /// <summary>Starts the app and closes the error window that appears. Returns the exit code and the errors.</summary>
    /// <param name="waitingSeconds">An app without an error window would have exited by the end of this wait.</param>
    async Task<(int ExitCode, string Errors)> RunAndCloseErrorWindow(int waitingSeconds)
    {
        using var input = new SimulatedInput();
        var app = RunOn(input.DisplayName, "--scene", "Bare");
        await Task.Delay(TimeSpan.FromSeconds(waitingSeconds));
        Assert.False(app.IsCompleted, "The app exited without showing an error window.");

        while (!app.IsCompleted)
        {
            await Task.Delay(500);
            input.Tap(SimulatedInput.Enter); // closes the error window
        }
        return await app;
    }

    [Fact]
    public void The_app_opens_even_if_the_previous_copy_is_still_closing()
    {
        var lockOfFirstCopy = LockData();
        using var secondCopy = OpenScene("Listens");
        using var deadline = KillWhenLate(secondCopy);
        Thread.Sleep(2000); // The second copy waits up to five seconds for the first one.
        lockOfFirstCopy.Dispose();

        Assert.Equal('!', (char)secondCopy.StandardOutput.Read()); // The scene prints this when it has opened.
        secondCopy.Kill();
        secondCopy.WaitForExit();
    }

    /// <summary>Otherwise, some pictures would stay on the display for longer than others, and moving objects would judder.</summary>
    [Fact]
    public void A_game_is_updated_as_often_as_the_display_shows_a_new_picture()
    {
        using var desk = new VirtualDisplay();
        desk.SetRefreshRate(75);
        using var app = OpenScene("Ticks", ("DISPLAY", desk.Name));
        using var deadline = KillWhenLate(app);
        Assert.Equal("75", app.StandardOutput.ReadLine());

        desk.SetRefreshRate(144);
        Assert.Equal("144", app.StandardOutput.ReadLine());
        app.Kill();
        app.WaitForExit();
    }

    [Fact]
    public void A_game_keeps_most_of_its_speed_at_8_frames_per_second()
    {
        using var app = OpenScene("Crawls");
        using var deadline = KillWhenLate(app);
        var updatesIn20Frames = int.Parse(app.StandardOutput.ReadLine()!);
        app.Kill();
        app.WaitForExit();

        // At full speed, there would be 7.5 updates for each frame. The first frames have only one.
        Assert.True(updatesIn20Frames >= 20 * 5, $"There were only {updatesIn20Frames} updates in 20 frames.");
    }

    [Fact]
    public void A_scenes_music_reaches_the_sound_card()
    {
        // Configures a fake sound card that writes all sound to the standard output.
        var soundCard = Path.Combine(folder, "card.conf");
        File.WriteAllText(soundCard, """pcm.!default { type file slave.pcm { type null } file "/dev/stdout" format "raw" }""");

        using var app = OpenScene("Hums", ("ALSA_CONFIG_PATH", soundCard));
        using var deadline = KillWhenLate(app);

        using var samples = new BinaryReader(app.StandardOutput.BaseStream);
        // If the app played no sound, this loop would go on until the deadline kills the app, and then throw.
        var firstSample = 0f;
        while (firstSample == 0) firstSample = samples.ReadSingle();
        app.Kill();
        app.WaitForExit();

        const float fullVolume = 0.1f; // All samples of the music have this value, but the first ones fade in.
        Assert.InRange(firstSample, 0, fullVolume);
    }

    [FactWithSoundServer]
    public void Sound_keeps_its_loudness_when_the_sound_server_restarts()
    {
        using var app = OpenScene("Hums", ("PULSE_SERVER", SoundServer.AddressIn(folder)));
        try
        {
            var loudness = StartServerAndListen();
            var loudnessAfterRestart = StartServerAndListen();
            const float tolerance = 100; // The loudest possible sample is 32,767.
            Assert.Equal(loudness, loudnessAfterRestart, tolerance);
        }
        finally
        {
            app.Kill();
            app.WaitForExit();
        }
    }

    /// <summary>Starts a sound server, listens to the app's music, and stops the server. Returns the loudest sample.</summary>
    int StartServerAndListen()
    {
        using var server = new SoundServer(folder);
        return server.Listen();
    }

    [FactWithSimulatedInput]
    public void Even_the_shortest_clicks_and_key_presses_are_handled()
    {
        const int times = 20;
        using var input = new SimulatedInput();
        using var app = OpenListeningApp(input);
        for (var i = 1; i <= times; i++)
        {
            input.Click();
            input.Tap(' ');
            app.ReadUntil(() => app.Count(ListeningApp.MouseReleased) == i && app.Count(ListeningApp.SpaceReleased) == i);
            Thread.Sleep(100); // Two clicks that follow each other faster than any human can click count as one.
        }
        Assert.Equal(times, app.Count(ListeningApp.MousePressed));
        Assert.Equal(times, app.Count(ListeningApp.MouseReleased));
        Assert.Equal(times, app.Count(ListeningApp.SpacePressed));
        Assert.Equal(times, app.Count(ListeningApp.SpaceReleased));
    }

    ListeningApp OpenListeningApp(SimulatedInput input)
    {
        var app = OpenScene("Listens", ("DISPLAY", input.DisplayName));
        return new(app, input);
    }

    [FactWithSimulatedInput]
    public void The_click_with_which_a_player_returns_to_the_app_counts_like_any_other()
    {
        using var input = new SimulatedInput();
        using var app = OpenListeningApp(input);
        input.ReturnByClicking();
        app.ReadUntil(() => app.Count(ListeningApp.MouseReleased) == 1);
        Assert.Equal(1, app.Count(ListeningApp.MousePressed));
    }

    [FactWithSimulatedInput]
    public void The_second_enter_control_and_shift_keys_work_like_the_first()
    {
        using var input = new SimulatedInput();
        using var app = OpenListeningApp(input);
        input.Tap(SimulatedInput.EnterOnNumberPad);
        input.Tap(SimulatedInput.RightControl);
        input.Tap(SimulatedInput.RightShift);

        const string enterControlShift = "ECS"; // what the scene prints for these three keys
        app.ReadUntil(() => app.Letters.EndsWith(enterControlShift));
        Assert.EndsWith(enterControlShift, app.Letters);
    }
}
