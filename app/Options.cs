using System.Globalization;
using System.Text.RegularExpressions;

namespace Whale.App;

/// <summary>The app's command-line options.</summary>
sealed class Options
{
    static readonly Option[] General =
    [
        new("--list", "", "Prints the name, folder, category and title of each scene.", (options, _) => options.WantsList = true),
        new("--scene", "NAME", "Opens this scene.", (options, value) => options.Scene = value[0]),
        new("--seed", "N", "Sets the random seed, so that the same things happen each time.",
            (options, value) => options.Seed = int.Parse(value[0], NumberStyles.None)),
        new("--art", "WORD", "Prints the C# code for each built-in picture with this English word in its name.\n"
            + "With --shot, also saves an overview of these pictures.",
            (options, value) => options.Art = value[0]),
        new("--help", "", "Prints this help.", (options, _) => options.WantsHelp = true),
    ];

    static readonly Option[] ForPictures =
    [
        // The value is only FILE, because the format contains the extension.
        new("--shot", "FILE.png", "Saves a picture of the scene in this file.", (options, value) => options.Shot = value[0] + ".png"),
        new("--seconds", "S", "Takes the picture after S seconds. 1,2.5 saves FILE-1.png and FILE-2.5.png.",
            (options, value) => options.moments = [.. value[0].Split(',').Select(ParseNumber).Order()]),
        new("--size", "WIDTHxHEIGHT", "Sets the size of the picture in pixels. The default is 1920x1080.",
            (options, value) => options.size = (ParseLength(value[0]), ParseLength(value[1]))),
        new("--tap", "WHAT@T", "Taps after T seconds. 1-3 holds the finger down from second 1 to second 3.\n"
            + "WHAT is a text on the screen, or a pixel such as 960,700 from the top left.",
            (options, value) => options.Gestures.Tap(value[0], value[1])),
        new("--drag", "FROM:TO@T", "Drags from one text or pixel to another.",
            (options, value) => options.Gestures.Drag(value[0], value[1], value[2])),
        new("--key", "NAME@T", "Presses a key, such as Escape, Space, Left or A.",
            (options, value) => options.Gestures.Press(ParseKey(value[0]), value[1])),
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
    public string? Art { get; private set; }
    public string? Shot { get; private set; }
    public int? Seed { get; private set; }
    public Gestures Gestures { get; } = new();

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
        var needsShot = moments != null || size != null || Gestures.End > 0;
        if (needsShot && Shot == null) throw new UsageException("--seconds, --size, --tap, --drag and --key only work with --shot.");
        if (Shot != null && Scene == null && Art == null) throw new UsageException("--shot also needs --scene or --art.");
        if (Moments[^1] < Gestures.LastStartTime)
            throw new UsageException("The picture is taken before the last gesture begins. Choose a later time for --seconds.");
    }

    static string Describe(Option[] options) => string.Join('\n', options.Select(Describe));

    static string Describe(Option option)
    {
        var indentation = new string(' ', 25);
        var description = option.Description.Replace("\n", "\n" + indentation);
        return $"  {option.Name + " " + option.Format,-22} {description}";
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
    sealed record Option(string Name, string Format, string Description, Action<Options, string[]> Apply)
    {
        public void Read(Options options, Queue<string> remainingWords)
        {
            var hasValue = Format != "";
            var value = hasValue && remainingWords.TryDequeue(out var next) ? next : "";
            var pattern = Regex.Replace(Regex.Escape(Format), "[A-Z]+", "(.+)");
            var parts = Regex.Match(value, $"^{pattern}$");
            try
            {
                if (!parts.Success) throw new FormatException();
                Apply(options, [.. parts.Groups.Values.Skip(1).Select(part => part.Value)]);
            }
            catch (Exception error) when (error is FormatException or ArgumentException or OverflowException)
            {
                throw new UsageException($"\"{Name} {value}\" should look like \"{Name} {Format}\".");
            }
        }
    }
}
