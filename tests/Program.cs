using Whale.App;
using Whale.Tests.App;
using Whale.Tests.Engine;
using Whale.Tests.Flashes;
using Whale.Tests.Frame;
using Whale.Tests.Hands;
using Whale.Tests.Puzzles;

// Another process, in which tests play scenes by the command line, or several in one window, a child trains until it is killed,
// things fall, blind hands play, or levels are measured.
return args switch
{
    ["--fall"] => Tell(Physics3DTests.Fall()),
    ["--flashes", .. var scenes] => FlashList.Print(scenes),
    ["--hands", .. var games] => HandList.Print(games),
    ["--levels", .. var games] => LevelList.Print(games),
    ["--trainee", var folder, var first] => Trainee.Run(folder, int.Parse(first)),
    [['-', '-', ..], ..] => CommandLine.Run(args, [.. FaultyScenes.All, .. Scenes.All]),
    _ => Tour.Play(args),
};

static int Tell(string text)
{
    Console.Write(text);
    return 0;
}
