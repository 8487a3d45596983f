using System.Diagnostics;

namespace Whale.Tests.App;

/// <summary>Tests the app in real windows.</summary>
public class WindowTests : WindowFixture
{
    [Fact]
    public async Task The_tour_reports_each_kind_of_faulty_scene()
    {
        var tour = await Run("Throws", "Logs", "Breaks", "Forgets", "Blinks", "Bare");
        Assert.Matches("(?s)Throws: .*Tapped.*Logs: A picture is missing.*Breaks: .*Not laid out.*Forgets: .*Forgotten.startButton is null.*Blinks: It flashes.*Bare: It shows almost nothing", tour.Errors);
    }

    [Theory]
    [InlineData("Bare", 0, "")]
    [InlineData("Logs", 1, "A picture is missing.\n")]
    [InlineData("Nowhere", 2, "There is no scene named Nowhere; --list shows all scenes.\n")]
    public async Task The_command_line_saves_a_picture_and_reports_errors(string scene, int exitCode, string errors)
    {
        var picture = Path.Combine(folder, "new", "picture.png");
        Assert.Equal((exitCode, errors), await Run("--scene", scene, "--shot", picture));
        Assert.Equal(exitCode < 2, File.Exists(picture));
    }

    [Fact]
    public async Task A_stimulus_keeps_its_physical_size_in_any_window()
    {
        var heights = new List<int>();
        foreach (var size in (string[])["2400x1080", "1200x540"])
        {
            var picture = Path.Combine(folder, $"{size}.png");
            Assert.Equal((0, ""), await Run("--scene", "GaborTraining", "--size", size, "--shot", picture, "--tap", "开始@0.5", "--tap", "没有卡@1", "--seconds", "2"));
            using var shot = SkiaSharp.SKBitmap.Decode(picture);
            heights.Add(Enumerable.Range(shot.Height / 2 - 100, 200)
                .Count(y => Enumerable.Range(shot.Width / 2 - 100, 200).Any(x => shot.GetPixel(x, y).Red < 60)));
        }
        Assert.InRange(heights[0], 100, 120); // height in pixels of a 29 mm stimulus on a display of unknown size
        Assert.Equal(heights[0], heights[1], 2f);
    }

    [Fact]
    public async Task The_app_reports_a_missing_display()
    {
        var (exitCode, errors) = await RunOn("", "--scene", "Bare");
        Assert.Equal(1, exitCode);
        Assert.Equal("The window can't be opened (x11 not available). Connect a display, or update the graphics driver so that it supports OpenGL 3.3.\n", errors);
    }

    [FactWithFingers]
    public async Task A_second_copy_of_the_app_says_in_a_window_that_the_app_is_already_open()
    {
        var data = Directory.CreateDirectory(Path.Combine(folder, "whale")).FullName;
        using var first = new FileStream(Path.Combine(data, "lock"), FileMode.Create, FileAccess.Write, FileShare.None);
        Assert.Equal((1, "The app is open already: look for its window.\n"), await RunAndCloseErrorWindow());
    }

    [FactWithFingers]
    public async Task The_app_says_in_a_window_that_its_data_folder_isnt_writable()
    {
        Directory.Delete(folder);
        File.WriteAllText(folder, "");
        var (exitCode, errors) = await RunAndCloseErrorWindow();
        Assert.Equal(1, exitCode);
        Assert.Contains(folder, errors);
        File.Delete(folder);
        Directory.CreateDirectory(folder);
    }

    /// <summary>Starts the app and closes the error window that appears. Returns the exit code and the errors.</summary>
    async Task<(int ExitCode, string Errors)> RunAndCloseErrorWindow()
    {
        const char enterKey = '\uFF0D'; // as X11 names it
        using var fingers = new Fingers();
        var app = RunOn(fingers.Name, "--scene", "Bare");
        await Task.Delay(4000);
        Assert.False(app.IsCompleted);
        while (!app.IsCompleted)
        {
            await Task.Delay(500);
            fingers.Tap(enterKey);
        }
        return await app;
    }

    [Fact]
    public void The_app_opens_even_if_the_previous_copy_is_still_closing()
    {
        var data = Directory.CreateDirectory(Path.Combine(folder, "whale")).FullName;
        var first = new FileStream(Path.Combine(data, "lock"), FileMode.Create, FileAccess.Write, FileShare.None);
        using var second = Process.Start(new ProcessStartInfo("dotnet", [typeof(WindowTests).Assembly.Location, "--scene", "Listens"])
        {
            RedirectStandardOutput = true,
            Environment = { ["XDG_DATA_HOME"] = folder },
        })!;
        using var patience = new CancellationTokenSource(Play.Patience);
        using var end = patience.Token.Register(second.Kill);
        Thread.Sleep(2000);
        first.Dispose();
        Assert.Equal('!', (char)second.StandardOutput.Read());
        second.Kill();
        second.WaitForExit();
    }

    [Fact]
    public void A_scenes_music_reaches_the_sound_card()
    {
        // Only the focused window plays sound, so the scene gets a display without other windows.
        using var screen = new VirtualScreen();
        var folder = Directory.CreateTempSubdirectory("whale-").FullName;
        var card = Path.Combine(folder, "card.conf");
        // Configures a fake sound card that writes all sound to the standard output.
        File.WriteAllText(card, """pcm.!default { type file slave.pcm { type null } file "/dev/stdout" format "raw" }""");
        using var program = Process.Start(new ProcessStartInfo("dotnet", [typeof(WindowTests).Assembly.Location, "--scene", "Hums"])
        {
            RedirectStandardOutput = true,
            Environment = { ["ALSA_CONFIG_PATH"] = card, ["DISPLAY"] = screen.Name, ["XDG_DATA_HOME"] = folder },
        })!;
        using var patience = new CancellationTokenSource(Play.Patience);
        using var end = patience.Token.Register(program.Kill);
        using var samples = new BinaryReader(program.StandardOutput.BaseStream);
        float heard;
        do heard = samples.ReadSingle();
        while (heard == 0);
        program.Kill();
        program.WaitForExit();
        Directory.Delete(folder, recursive: true);
        Assert.InRange(heard, 0, 0.1f);
    }

    [FactWithSoundServer]
    public void Sound_keeps_its_loudness_when_the_sound_server_restarts()
    {
        using var screen = new VirtualScreen();
        using var program = Process.Start(new ProcessStartInfo("dotnet", [typeof(WindowTests).Assembly.Location, "--scene", "Hums"])
        {
            Environment = { ["PULSE_SERVER"] = SoundServer.AddressIn(folder), ["DISPLAY"] = screen.Name, ["XDG_DATA_HOME"] = folder },
        })!;
        try
        {
            var loudness = new List<int>();
            for (var start = 0; start < 2; start++)
            {
                using var server = new SoundServer(folder);
                loudness.Add(server.Listen());
            }
            Assert.Equal(loudness[0], loudness[1], tolerance: 100f);
        }
        finally
        {
            program.Kill();
            program.WaitForExit();
        }
    }

    [FactWithFingers]
    public void Even_the_shortest_clicks_and_key_presses_are_handled()
    {
        using var fingers = new Fingers();
        using var program = Process.Start(new ProcessStartInfo("dotnet", [typeof(WindowTests).Assembly.Location, "--scene", "Listens"])
        {
            RedirectStandardOutput = true,
            Environment = { ["DISPLAY"] = fingers.Name, ["XDG_DATA_HOME"] = folder },
        })!;
        using var patience = new CancellationTokenSource(Play.Patience);
        using var end = patience.Token.Register(program.Kill);
        Assert.Equal('!', (char)program.StandardOutput.Read());
        var isHeard = Task.Run(program.StandardOutput.Read);
        do fingers.Tap('z');
        while (!isHeard.Wait(100));
        for (var i = 0; i < 20; i++)
        {
            fingers.Click();
            fingers.Tap(' ');
            Thread.Sleep(100);
        }
        fingers.ClickFromOtherWindow();
        Thread.Sleep(1000);
        foreach (var key in "\uFF8D\uFFE2\uFFE4") fingers.Tap(key); // Enter on the number pad, right Shift, right Control
        Thread.Sleep(1000);
        program.Kill();
        var heard = program.StandardOutput.ReadToEnd();
        Assert.Equal((21, 21, 20, 20), (Count('P'), Count('R'), Count('p'), Count('r')));
        Assert.EndsWith("ESC", heard);

        int Count(char wanted) => heard.Count(letter => letter == wanted);
    }
}
