using System.Globalization;
using System.Text.RegularExpressions;

namespace Whale.App;

/// <summary>The app's command-line options.</summary>
sealed class Options
{
    // In each option, the words in capitals stand for the parts of its value: "--tap 开始@2" has the parts "开始" and "2".

    static readonly Option[] General =
    [
        new("--list", "", "Prints the name, folder, category and title of each scene.", (options, _) => options.WantsList = true),
        new("--scene", "NAME", "Opens this scene.", (options, parts) => options.Scene = parts[0]),
        new("--seed", "N", "Sets the random seed, so that the same things happen each time.",
            (options, parts) => options.Seed = int.Parse(parts[0], NumberStyles.None)),
        new("--art", "WORD", "Prints the C# code for each built-in picture with this English word in its name.\n"
            + "With --shot, also saves an overview of these pictures.",
            (options, parts) => options.ArtWord = parts[0]),
        new("--help", "", "Prints this help.", (options, _) => options.WantsHelp = true),
    ];

    static readonly Option[] ForPictures =
    [
        new("--shot", "FILE.png", "Saves a picture of the scene in this file.",
            (options, parts) => options.PictureFile = parts[0] + ".png"), // parts[0] is only FILE.
        new("--seconds", "S", "Takes the picture after S seconds. 1,2.5 saves FILE-1.png and FILE-2.5.png.",
            (options, parts) => options.moments = [.. parts[0].Split(',').Select(ParseNumber).Order()]),
        new("--size", "WIDTHxHEIGHT", "Sets the size of the picture in pixels. The default is 1920x1080.",
            (options, parts) => options.size = (ParseLength(parts[0]), ParseLength(parts[1]))),
        new("--only", "OBJECT", "Shows only the object with this name or text. The background is transparent.",
            (options, parts) => options.ObjectName = parts[0]),
        new("--tap", "WHAT@T", "Taps after T seconds. 1-3 holds the finger down from second 1 to second 3.\n"
            + "WHAT is a text on the screen, or a pixel such as 960,700 from the top left.",
            (options, parts) => options.Gestures.Tap(parts[0], parts[1])),
        new("--drag", "FROM:TO@T", "Drags from one text or pixel to another.",
            (options, parts) => options.Gestures.Drag(parts[0], parts[1], parts[2])),
        new("--key", "NAME@T", "Presses a key, such as Escape, Space, Left or A.",
            (options, parts) => options.Gestures.Press(ParseKey(parts[0]), parts[1])),
    ];

    float[]? moments;
    (int Width, int Height)? size;

    public static string Help => $"""
        Usage: ./play [OPTIONS]

        Opens the app, unless an option says otherwise:

        {Describe(General)}

        With --shot, a scene plays off-screen and is saved as a picture:

        {Describe(ForPictures)}

        For example, this saves two pictures of a game:

          ./play --scene Catch --shot catch.png --tap 开始@0.5 --key Left@4-6 --seconds 5,8
        """;

    public bool WantsHelp { get; private set; }
    public bool WantsList { get; private set; }
    public string? Scene { get; private set; }
    public int? Seed { get; private set; }
    public Gestures Gestures { get; } = new();

    /// <summary>The word to search for in the names of all built-in pictures.</summary>
    public string? ArtWord { get; private set; }

    /// <summary>Path of the picture to save.</summary>
    public string? PictureFile { get; private set; }

    /// <summary>Name or text of the only object in the picture. By default, the picture shows the whole scene.</summary>
    public string? ObjectName { get; private set; }

    /// <summary>Times in seconds at which screenshots are taken. By default, one is taken a second after the last gesture.</summary>
    public float[] Moments => moments ?? [Gestures.End + 1];

    /// <summary>Size in pixels of the window in which the screenshots are taken.</summary>
    public (int Width, int Height) Size => size ?? (1920, 1080);

    public static Options Parse(params IEnumerable<string> words)
    {
        var options = new Options();
        var remainingWords = new Queue<string>(words);
        while (remainingWords.TryDequeue(out var name))
        {
            var option = General.Concat(ForPictures).FirstOrDefault(option => option.Name == name)
                ?? throw new UsageException($"There is no option {name}; --help lists all options.");
            option.Read(options, remainingWords);
        }
        options.Check();
        return options;
    }

    void Check()
    {
        var needsShot = moments != null || size != null || ObjectName != null || Gestures.End > 0;
        if (needsShot && PictureFile == null)
            throw new UsageException("--seconds, --size, --only, --tap, --drag and --key only work with --shot.");
        if (PictureFile != null && Scene == null && ArtWord == null) throw new UsageException("--shot also needs --scene or --art.");
        if (Moments[^1] < Gestures.LastStartTime)
            throw new UsageException("The picture is taken before the last gesture begins. Choose a later time for --seconds.");
    }

    static string Describe(Option[] options) => string.Join('\n', options.Select(Describe));

    static string Describe(Option option)
    {
        var nameAndFormat = $"{option.Name} {option.Format}";
        var usage = $"  {nameAndFormat,-22} ";
        var indentation = new string(' ', usage.Length);
        return usage + option.Description.Replace("\n", "\n" + indentation);
    }

    static Key ParseKey(string name)
    {
        var isDigit = char.IsDigit(name[0]);
        return Enum.Parse<Key>(isDigit ? "Digit" + name : name, ignoreCase: true);
    }

    static float ParseNumber(string text) => float.Parse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture);

    static int ParseLength(string text)
    {
        var pixels = int.Parse(text, NumberStyles.None);
        return pixels is > 0 and <= 4000 ? pixels : throw new FormatException();
    }

    /// <param name="Format">Format of the value, such as "NAME@T". Each word in capitals stands for a part of the value.</param>
    /// <param name="Apply">Changes the options. The array contains the parts of the value.</param>
    sealed record Option(string Name, string Format, string Description, Action<Options, string[]> Apply)
    {
        public void Read(Options options, Queue<string> remainingWords)
        {
            var hasValue = Format != "";
            var value = hasValue && remainingWords.TryDequeue(out var next) ? next : "";
            // The format NAME@T becomes the pattern (.+)@(.+), which splits the value into its parts.
            var pattern = Regex.Replace(Regex.Escape(Format), "[A-Z]+", "(.+)");
            var match = Regex.Match(value, $"^{pattern}$");
            try
            {
                if (!match.Success) throw new FormatException();
                var groups = match.Groups.Values.Skip(1); // The first group is the whole value.
                var parts = groups.Select(group => group.Value);
                Apply(options, [.. parts]);
            }
            catch (Exception error) when (error is FormatException or ArgumentException or OverflowException)
            {
                throw new UsageException($"\"{Name} {value}\" should look like \"{Name} {Format}\".");
            }
        }
    }
}
