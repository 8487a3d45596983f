using Whale.App;
using Whale.Frame;

namespace Whale.Tests.App;

/// <summary>
/// Plays scenes one after another, taps about in them as a child would, looks at them in a wide window and in a high one, and writes a
/// line on each.
/// </summary>
static class Tour
{
    const int Taps = 20;
    const float Pause = 0.25f;

    static readonly (int Width, int Height)[] Shapes = [(1024, 576), (1280, 576)];

    public const string Fine = "fine";

    public static int Play(string[] names)
    {
        IReadOnlyList<ListedScene> scenes = [.. Scenes.All, .. FaultyScenes.All];
        using var window = new Window("Tests", Shapes[0].Width, Shapes[0].Height);
        foreach (var name in names)
        {
            Console.Error.Write($"{name}: ");
            using var rehearsal = new Rehearsal(scenes, name);
            ComeBack(rehearsal.World, name);
            rehearsal.Play(window, TapAbout(), (Taps + 1) * Pause);
            var bare = Shapes.Select(shape => Look(window, rehearsal.World, shape)).FirstOrDefault(IsBare);
            Console.Error.WriteLine(rehearsal.Errors is [var error, ..] ? error : bare != null ? $"There is nothing to see: {Keep(bare, name)}" : Fine);
        }
        return 0;
    }

    static Photo Look(Window window, World world, (int Width, int Height) shape)
    {
        window.Resize(shape.Width, shape.Height);
        return window.Photograph(world);
    }

    /// <summary>Saves a picture where it stays after the tests, and tells where.</summary>
    static string Keep(Photo photo, string name)
    {
        var file = Path.Combine(AppContext.BaseDirectory, name + ".png");
        photo.Save(file);
        return file;
    }

    /// <summary>Opens a game again when a tap has left it.</summary>
    static void ComeBack(World world, string game) => world.SceneLaid += () =>
    {
        var home = Scenes.All[0].Name;
        if (world.SceneName == home && game != home) world.Load(game);
    };

    static Gestures TapAbout()
    {
        var dice = new Dice(1);
        var gestures = new Gestures();
        for (var tap = 1; tap <= Taps; tap++) gestures.Tap($"{dice.Range(0, Shapes[0].Width)},{dice.Range(0, Shapes[0].Height)}", $"{tap * Pause}");
        return gestures;
    }

    /// <summary>
    /// Whether next to nothing stands out from what lies beside it: one colour, or a background and no more. The top doesn't count,
    /// since every game has its way back and its clock there.
    /// </summary>
    static bool IsBare(Photo photo)
    {
        var missing = photo.Width * photo.Height / 1400;
        for (var y = photo.Height / 6; y < photo.Height; y++)
            for (var x = 1; x < photo.Width; x++)
                if (Difference(photo[x, y], photo[x - 1, y]) > 0.1f && --missing == 0) return false;
        return true;
    }

    static float Difference(Color a, Color b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B);
}
