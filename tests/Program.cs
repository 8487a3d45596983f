using Whale.App;
using Whale.Tests;
using Whale.Tests.App;
using Whale.Tests.BlindPlayers;
using Whale.Tests.Engine;
using Whale.Tests.Flashes;
using Whale.Tests.Frame;
using Whale.Tests.Puzzles;

// Entry point for tests and benchmarks that need a process of their own. The first argument selects what to run.
return args switch
{
    ["--fall"] => PrintFall(), // falling bodies, which must land in the same places in every process
    ["--flashes", .. var scenes] => Print(scenes, Scenes.All.Select(scene => scene.Name), FlashList.Print),
    ["--blind-players", .. var games] => Print(games, GameTrial.Games, BlindPlayerList.Print),
    ["--levels", .. var games] => Print(games, GameTrial.Games, PrintLevels),
    // A simulated child who trains, session after session, until a test kills this process.
    ["--trainee", var folder, var firstSession] => Trainee.Run(folder, int.Parse(firstSession)),
    [var option, ..] when option.StartsWith("--") => CommandLine.Run(args, [.. FaultyScenes.All, .. Scenes.All]),
    _ => Tour.Play(sceneNames: args),
};

static int PrintFall()
{
    Console.Write(Physics3DTests.Fall());
    return 0;
}

static int PrintLevels(string[] games)
{
    var timesExitCode = LevelTimes.Print(games);
    var listExitCode = LevelList.Print(games);
    return Math.Max(timesExitCode, listExitCode);
}

// Prints a line for each named item, or for all if no names are given.
static int Print(string[] names, IEnumerable<string> knownNames, Func<string[], int> print)
{
    // The lists find a game's trial by the name of its test class. If that isn't the game's name, the game would be missing from them.
    if (GameTrial.MisnamedGame is { } misnamedGame)
        return Refuse($"No game's namespace ends with {misnamedGame}. Name {misnamedGame}Tests after its game.");

    var unknownName = names.Except(knownNames).FirstOrDefault();
    if (unknownName != null) return Refuse($"{unknownName} can't be measured. Choose from {string.Join(", ", knownNames)}.");

    return print(names);
}

static int Refuse(string reason)
{
    Console.Error.WriteLine(reason);
    return 2;
}
