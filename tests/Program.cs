using Whale.App;
using Whale.Tests;
using Whale.Tests.App;
using Whale.Tests.BlindPlayers;
using Whale.Tests.Engine;
using Whale.Tests.Flashes;
using Whale.Tests.Frame;
using Whale.Tests.LevelMakers;
using Whale.Tests.Pictures;
using Whale.Tests.Puzzles;

var sceneNames = Scenes.All.Select(scene => scene.Name);

// The tests are also a program. The arguments select what it runs, and the result is its exit status.
return args switch
{
    // ./bench passes these options on to this program. Without names, they measure everything.
    ["--flashes", .. var scenes] => Measure(scenes, sceneNames, FlashList.Print),
    ["--pictures", .. var scenes] => Measure(scenes, sceneNames, PictureList.Print),
    ["--accept", .. var scenes] => Measure(scenes, sceneNames, PictureList.Accept),
    ["--blind-players", .. var games] => Measure(games, knownNames: GameTrial.Games, BlindPlayerList.Print),
    ["--levels", .. var games] => Measure(games, knownNames: GameTrial.Games, PrintLevels),
    ["--make-levels", .. { Length: > 0 } games] => Measure(games, knownNames: LevelList.Games, LevelMaker.ReplaceLevels),

    // Some tests start this program in a second process. Physics3DTests compares where falling bodies land in both processes.
    ["--fall"] => PrintFall(),
    // CrashTests kills the process while a simulated child trains in it.
    ["--trainee", var folder, var firstSession] => Trainee.Run(folder, int.Parse(firstSession)),
    // WindowTests opens the app with its usual options, but also with scenes that have a fault.
    [var option, ..] when option.StartsWith("--") => CommandLine.Run(args, [.. FaultyScenes.All, .. Scenes.All]),
    // Without an option, the arguments are the scenes of a tour.
    _ => Tour.Play(sceneNames: args),
};

static int PrintFall()
{
    Console.Write(Physics3DTests.Fall());
    return 0;
}

static int PrintLevels(string[] games)
{
    var exitCode = LevelTimes.Print(games);
    LevelList.Print(games);
    return exitCode;
}

// Checks the names of the games or scenes, and then measures them and prints the results.
static int Measure(string[] names, IEnumerable<string> knownNames, Func<string[], int> print)
{
    // A game is found by the name of its test class. If a class isn't named after its game, that game couldn't be measured.
    if (GameTrial.MisnamedGame is { } misnamedGame)
        return Refuse($"No game's namespace ends with {misnamedGame}. Name {misnamedGame}Tests after its game.");

    var unknownName = names.Except(knownNames).FirstOrDefault();
    if (unknownName != null) return Refuse($"{unknownName} can't be measured. Choose from {string.Join(", ", knownNames)}.");

    return print(names);
}

static int Refuse(string reason)
{
    const int usageError = 2;
    Console.Error.WriteLine(reason);
    return usageError;
}
