using System.Globalization;
using System.Text.RegularExpressions;

namespace Whale.App;

/// <summary>What the command line asks for.</summary>
sealed class Options
{
    static readonly Option[] All =
    [
        new("--list", "", "prints each scene: its name, title and category", (options, _) => options.WantsList = true),
        new("--scene", "NAME", "opens this scene", (options, value) => options.Scene = value[0]),
        new("--shot", "FILE.png", "plays the scene unseen, by a steady clock, and saves the picture", (options, value) => options.Shot = value[0] + ".png"),
        new("--seconds", "S", "takes the picture after S seconds", (options, value) => options.seconds = Number(value[0])),
        new("--tap", "X,Y@T", "taps after T seconds; the screen is 2400 x 1080, from the top left",
            (options, value) => options.Gestures.Tap(Point(value[0], value[1]), Number(value[2]))),
        new("--drag", "X,Y:X,Y@T", "drags from one point to another",
            (options, value) => options.Gestures.Drag(Point(value[0], value[1]), Point(value[2], value[3]), Number(value[4]))),
        new("--key", "NAME@T", "presses a key, such as Escape, Space, Left or A",
            (options, value) => options.Gestures.Press(KeyNamed(value[0]), Number(value[1]))),
        new("--seed", "N", "gives chance another course", (options, value) => options.Seed = int.Parse(value[0], NumberStyles.None)),
        new("--help", "", "prints this", (options, _) => options.WantsHelp = true),
    ];

    float? seconds;

    public static string Help => string.Join('\n', All.Select(option => $"{option.Name + " " + option.Form,-22} {option.Meaning}"));

    public bool WantsHelp { get; private set; }
    public bool WantsList { get; private set; }
    public string? Scene { get; private set; }
    public string? Shot { get; private set; }
    public int? Seed { get; private set; }
    public Gestures Gestures { get; } = new();

    /// <summary>When the picture is taken: unless it was said, a second after the last gesture.</summary>
    public float Seconds => seconds ?? Gestures.End + 1;

    public static Options Parse(params IEnumerable<string> words)
    {
        var options = new Options();
        var rest = new Queue<string>(words);
        while (rest.TryDequeue(out var name))
        {
            var option = All.FirstOrDefault(option => option.Name == name)
                ?? throw new UsageException($"There is no option {name}; --help shows those that there are.");
            option.Take(options, rest);
        }
        options.Check();
        return options;
    }

    void Check()
    {
        if (Shot == null && (seconds != null || Gestures.End > 0)) throw new UsageException("--seconds, --tap, --drag and --key go with --shot.");
        if (Shot != null && Scene == null) throw new UsageException("--shot needs a --scene.");
        if (Seconds < Gestures.End) throw new UsageException("The picture is taken before the last gesture is over.");
    }

    static Vector2 Point(string x, string y) => new(Number(x), Number(y));

    static Key KeyNamed(string name) => Enum.Parse<Key>(char.IsDigit(name[0]) ? "Digit" + name : name, ignoreCase: true);

    static float Number(string text) => float.Parse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture);

    /// <param name="Form">How the value looks; each word in capitals stands for a part of it.</param>
    sealed record Option(string Name, string Form, string Meaning, Action<Options, string[]> Set)
    {
        public void Take(Options options, Queue<string> rest)
        {
            var value = Form != "" && rest.TryDequeue(out var next) ? next : "";
            var parts = Regex.Match(value, $"^{Regex.Replace(Regex.Escape(Form), "[A-Z]+", "(.+)")}$");
            try
            {
                if (!parts.Success) throw new FormatException();
                Set(options, [.. parts.Groups.Values.Skip(1).Select(part => part.Value)]);
            }
            catch (Exception error) when (error is FormatException or ArgumentException or OverflowException)
            {
                throw new UsageException($"\"{Name} {value}\" should look like \"{Name} {Form}\".");
            }
        }
    }
}
