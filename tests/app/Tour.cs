using Whale.App;
using Whale.Frame;

namespace Whale.Tests.App;

/// <summary>Plays scenes one after another, taps about in them as a child would, and writes a line on each.</summary>
static class Tour
{
    const int Taps = 20;
    const float Pause = 0.25f;

    public const string Fine = "fine";

    public static int Play(string[] names)
    {
        IReadOnlyList<ListedScene> scenes = [.. Scenes.All, .. FaultyScenes.All];
        using var window = new Window("Tests", 1280, 576);
        foreach (var name in names)
        {
            Console.Error.Write($"{name}: ");
            using var rehearsal = new Rehearsal(scenes, name);
            ComeBack(rehearsal.World, name);
            var photo = rehearsal.Play(window, TapAbout(), (Taps + 1) * Pause)[0];
            Console.Error.WriteLine(rehearsal.Errors is [var error, ..] ? error : IsBare(photo) ? "There is nothing to see." : Fine);
        }
        return 0;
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
        for (var tap = 1; tap <= Taps; tap++) gestures.Tap($"{dice.Range(0, (int)Screen.Size.X)},{dice.Range(0, (int)Screen.Size.Y)}", $"{tap * Pause}");
        return gestures;
    }

    /// <summary>
    /// Whether next to nothing stands out from what lies beside it: one colour, or a background and no more. The top doesn't count,
    /// since every game has its way back and its clock there.
    /// </summary>
    static bool IsBare(Photo photo)
    {
        var edges = 0;
        for (var y = photo.Height / 6; y < photo.Height; y++)
            for (var x = 1; x < photo.Width; x++)
                if (Difference(photo[x, y], photo[x - 1, y]) > 0.1f) edges++;
        return edges < photo.Width * photo.Height / 800;
    }

    static float Difference(Color a, Color b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B);
}
