using System.Diagnostics;
using System.Reflection;
using System.Text.Json;
using Whale.Engine.Storage;
using Whale.Frame;
using Whale.Kit;

namespace Whale.App;

/// <summary>Runs the app with the given command-line arguments.</summary>
static class CommandLine
{
    const int Done = 0;
    const int Failed = 1;
    const int UsageError = 2;

    /// <summary>Longest wait for another copy of the app to end. That can take a few seconds after its window has closed.</summary>
    static readonly TimeSpan LockTimeout = TimeSpan.FromSeconds(5);

    public static int Run(string[] args, IReadOnlyList<ListedScene> scenes)
    {
        try
        {
            CheckNames(scenes);
            return Run(Options.Parse(args), scenes);
        }
        catch (Exception error) when (error is UsageException or IOException or UnauthorizedAccessException)
        {
            PrintError(error.Message);
            return error is UsageException ? UsageError : Failed;
        }
    }

    static void CheckNames(IReadOnlyList<ListedScene> scenes)
    {
        var duplicate = scenes.GroupBy(scene => scene.Name).FirstOrDefault(sameName => sameName.Count() > 1);
        if (duplicate != null) throw new UsageException($"Two scenes are named {duplicate.Key}. Rename one of them in app/Scenes.cs.");
    }

    static int Run(Options options, IReadOnlyList<ListedScene> scenes)
    {
        if (options.WantsHelp) return Print([Options.Help]);
        if (options.WantsList) return Print(scenes.Select(Describe));
        if (options.ArtWord is { } word) return ShowArt(word, options.PictureFile);

        var sceneToOpen = options.Scene ?? scenes[0].Name;
        var isKnown = scenes.Any(scene => scene.Name == sceneToOpen);
        if (!isKnown) throw new UsageException($"There is no scene named {sceneToOpen}; --list shows all scenes.");
        if (options.PictureFile is { } file) return SavePictures(scenes, sceneToOpen, options, file);
        return Play(scenes, sceneToOpen, options);
    }

    static string Describe(ListedScene scene) => $"{scene.Name,-23} {FolderOf(scene),-38} {scene.Category} {scene.Title}";

    static int Print(IEnumerable<string> lines)
    {
        foreach (var line in lines) Console.WriteLine(line);
        return Done;
    }

    /// <summary>Returns the folder of a scene's code, such as "games/runners/hero_dash". Its name follows from the namespace.</summary>
    internal static string FolderOf(ListedScene scene)
    {
        var type = scene.Create().GetType();
        var metadata = type.Assembly.GetCustomAttributes<AssemblyMetadataAttribute>();
        var projectFolder = metadata.Single(data => data.Key == "Folder").Value; // Directory.Build.props sets it for each project.
        // The first two parts are "Whale" and the project. Each further part is a subfolder.
        var subfolders = type.Namespace!.Split('.')[2..].Select(JsonNamingPolicy.SnakeCaseLower.ConvertName);
        return string.Join('/', [projectFolder, .. subfolders]);
    }

    static int ShowArt(string word, string? file)
    {
        var pictures = Art.Search(word).ToArray();
        if (pictures.Length == 0)
            throw new UsageException($"No picture has \"{word}\" in its name. The names are English, such as \"red-apple\".");
        if (file != null) ContactSheet.Save([.. pictures.Select(picture => (NameIn(picture.Code), picture.Art))], file);
        return Print(pictures.Select(picture => picture.Code));

        // The code is a call such as Art.Emoji("red-apple").
        static string NameIn(string code) => code.Split('"')[1];
    }

    static int Play(IReadOnlyList<ListedScene> scenes, string sceneToOpen, Options options)
    {
        var log = new Log();
        log.Written += Report;
        var folder = Path.Combine(FolderFor(Environment.SpecialFolder.LocalApplicationData), "whale");
        var windowFile = new WindowFile(folder);
        FileStream? lockFile = null;
        World world;
        var exitCode = Done;
        try
        {
            lockFile = Lock(folder, windowFile);
            if (lockFile == null)
            {
                PrintError("The app is open already, and its window is in front now.");
                return Done;
            }
            windowFile.Write(id: ""); // Another program may now have a window with the id of the last run.
            world = Open(scenes, folder, log, options.Seed);
            if (options.Scene != null) AuthorTools.AddTo(world);
            world.Load(sceneToOpen);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            PrintError(error.Message);
            world = ShowError(error, folder);
            exitCode = Failed;
        }
        using (lockFile)
        {
            // Only the main scene has the same width in any window, so it can be built while the window opens.
            var isMainScene = sceneToOpen == scenes[0].Name;
            var firstStep = isMainScene ? StepOnNewThread(world) : Task.CompletedTask;

            var mainScene = scenes[0];
            using var window = new Window(mainScene.Title, width: 1600, height: 900, log) { Icon = Art.Emoji(mainScene.Emoji) };
            if (lockFile != null) windowFile.Write($"{window.Id}");
            firstStep.Wait();
            window.Run(world);
            return exitCode;
        }
    }

    /// <summary>Plays a frame on a new thread. On one from the thread pool, World.Current would stay set for later tasks.</summary>
    static Task StepOnNewThread(World world) => Task.Factory.StartNew(() => world.Step(), TaskCreationOptions.LongRunning);

    /// <summary>Returns the path of a standard folder, even if the folder doesn't exist.</summary>
    static string FolderFor(Environment.SpecialFolder kind) => Environment.GetFolderPath(kind, Environment.SpecialFolderOption.DoNotVerify);

    static World Open(IReadOnlyList<ListedScene> scenes, string folder, Log log, int? seed)
    {
        // The constructor subscribes to the log, which then keeps this object alive.
        _ = new LogFile(Path.Combine(folder, "log"), log);
        AppDomain.CurrentDomain.UnhandledException += (_, crash) => log.Error($"[App] {crash.ExceptionObject}");
        var settings = GameSettings.Open(new SettingsFile(Path.Combine(folder, "settings"), log));
        var world = new World(scenes, settings, seed ?? Environment.TickCount)
        {
            Log = log,
            Folder = folder,
            Keyring = Keyring.ForDesktop,
            ChooseFilm = FilmDialog.Open,
            PictureFolder = FolderFor(Environment.SpecialFolder.MyPictures),
        };
        GameShell.AddToGames(world, scenes);
        return world;
    }

    /// <summary>Creates a world that shows the error in a window, because families don't see the terminal.</summary>
    static World ShowError(Exception error, string folder)
    {
        var scene = error is OpenAlreadyException
            ? new CantOpenScene("已经打开了", "小鲸鱼训练正开着呢，请找一找它的窗口。")
            : new CantOpenScene("打不开", CantOpenScene.AdviceOn(folder));
        var world = new World([new("Explanation", "", () => scene)]);
        world.Load("Explanation");
        return world;
    }

    /// <summary>
    /// Locks the folder while the app runs. A second copy of the app would overwrite its settings and send the same uploads again. The lock
    /// ends with the app, even after a crash. Other users of the computer get no access to the folder. Returns null if another copy has
    /// locked the folder and has come to the front.
    /// </summary>
    static FileStream? Lock(string folder, WindowFile windowFile)
    {
        Directory.CreateDirectory(folder);
        const UnixFileMode onlyOwner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(folder, onlyOwner);

        var path = Path.Combine(folder, "lock");
        var stopwatch = Stopwatch.StartNew();
        while (true)
        {
            try
            {
                return new FileStream(path, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
            }
            catch (IOException) when (File.Exists(path))
            {
                // Another copy has locked the file. If there were no file, the folder wouldn't be writable, and waiting wouldn't help.
                if (windowFile.TryFocus()) return null;
                if (stopwatch.Elapsed > LockTimeout) throw new OpenAlreadyException();
            }
            Thread.Sleep(50);
        }
    }

    static int SavePictures(IReadOnlyList<ListedScene> scenes, string sceneToOpen, Options options, string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var window = new Window("Whale", options.Size.Width, options.Size.Height);
        using var app = new TemporaryApp(scenes, sceneToOpen, options.Seed ?? 1);
        app.World.Log.Written += Report;
        AuthorTools.AddTo(app.World);
        var screenshots = app.TakeScreenshots(window, options.Gestures, options.Moments, options.ObjectName);
        var isOnlyOne = screenshots.Count == 1;
        foreach (var (screenshot, seconds) in screenshots.Zip(options.Moments))
        {
            var numberedFile = $"{Path.ChangeExtension(file, null)}-{seconds}.png";
            screenshot.Save(isOnlyOne ? file : numberedFile);
        }
        return app.Errors.Count > 0 ? Failed : Done;
    }

    static void Report(LogEntry entry)
    {
        if (entry.Level != LogLevel.Info) PrintError(entry.Text);
    }

    static void PrintError(string text)
    {
        try
        {
            Console.Error.WriteLine(text);
        }
        catch (IOException)
        {
            // If the text can't be printed, the app continues without it.
        }
    }
}
