using System.Globalization;
using System.Text.RegularExpressions;

namespace Whale.App;

/// <summary>The options of the command line.</summary>
sealed class Options
{
    static readonly Option[] All =
    [
        new("--list", "", "prints each scene: its name, title and category", (options, _) => options.WantsList = true),
        new("--scene", "NAME", "opens this scene", (options, value) => options.Scene = value[0]),
        new("--shot", "FILE.png", "plays the scene unseen, by a steady clock, and saves the picture", (options, value) => options.Shot = value[0] + ".png"),
        new("--seconds", "S", "takes the picture after S seconds; 1,2.5 takes two",
            (options, value) => options.moments = [.. value[0].Split(',').Select(Number).Order()]),
        new("--size", "WIDTHxHEIGHT", "plays in a window of another shape, such as 2400x1080 or 1280x960",
            (options, value) => options.size = (Side(value[0]), Side(value[1]))),
        new("--tap", "WHAT@T", "taps after T seconds, or holds from 1 to 3 with 1-3; WHAT is what shows this text, or a place such as\n"
            + "960,700 in the picture, from the top left", (options, value) => options.Gestures.Tap(value[0], value[1])),
        new("--drag", "WHAT:WHAT@T", "drags from one to the other", (options, value) => options.Gestures.Drag(value[0], value[1], value[2])),
        new("--key", "NAME@T", "presses a key, such as Escape, Space, Left or A",
            (options, value) => options.Gestures.Press(KeyNamed(value[0]), value[1])),
        new("--art", "WORD", "prints the pictures with this word in their names; --shot saves how they look", (options, value) => options.Art = value[0]),
        new("--seed", "N", "gives chance another course", (options, value) => options.Seed = int.Parse(value[0], NumberStyles.None)),
        new("--help", "", "prints this", (options, _) => options.WantsHelp = true),
    ];

    float[]? moments;
    (int Width, int Height)? size;

    public static string Help => string.Join('\n', All.Select(option => $"{option.Name + " " + option.Format,-22} {option.Description.Replace("\n", "\n" + new string(' ', 23))}"));

    public bool WantsHelp { get; private set; }
    public bool WantsList { get; private set; }
    public string? Scene { get; private set; }
    public string? Art { get; private set; }
    public string? Shot { get; private set; }
    public int? Seed { get; private set; }
    public Gestures Gestures { get; } = new();

    /// <summary>Times in seconds at which pictures are taken. By default, this is one second after the last gesture.</summary>
    public float[] Moments => moments ?? [Gestures.End + 1];

    /// <summary>Size in pixels of the window in which the pictures are taken.</summary>
    public (int Width, int Height) Size => size ?? (1920, 1080);

    public static Options Parse(params IEnumerable<string> words)
    {
        var options = new Options();
        var rest = new Queue<string>(words);
        while (rest.TryDequeue(out var name))
        {
            var option = All.FirstOrDefault(option => option.Name == name)
                ?? throw new UsageException($"There is no option {name}; --help shows those that there are.");
            option.Read(options, rest);
        }
        options.Check();
        return options;
    }

    void Check()
    {
        if (Shot == null && (moments != null || size != null || Gestures.End > 0))
            throw new UsageException("--seconds, --size, --tap, --drag and --key go with --shot.");
        if (Shot != null && Scene == null && Art == null) throw new UsageException("--shot needs a --scene or an --art.");
        if (Moments[^1] < Gestures.LastBegin) throw new UsageException("The picture is taken before the last gesture begins.");
    }

    static Key KeyNamed(string name) => Enum.Parse<Key>(char.IsDigit(name[0]) ? "Digit" + name : name, ignoreCase: true);

    static float Number(string text) => float.Parse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture);

    static int Side(string text) => int.Parse(text, NumberStyles.None) is > 0 and <= 4000 and var side ? side : throw new FormatException();

    /// <param name="Format">Format of the value. Each word in capitals stands for a part of it.</param>
    sealed record Option(string Name, string Format, string Description, Action<Options, string[]> Apply)
    {
        public void Read(Options options, Queue<string> rest)
        {
            var value = Format != "" && rest.TryDequeue(out var next) ? next : "";
            var parts = Regex.Match(value, $"^{Regex.Replace(Regex.Escape(Format), "[A-Z]+", "(.+)")}$");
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
