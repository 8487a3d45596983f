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
    ["--fall"] => Tell(Physics3DTests.Fall()),
    ["--flashes", .. var scenes] => Tabulate(scenes, Scenes.All.Select(scene => scene.Name), FlashList.Print),
    ["--blind-players", .. var games] => Tabulate(games, GameTrial.Games, BlindPlayerList.Print),
    ["--levels", .. var games] => Tabulate(games, GameTrial.Games, names => Math.Max(LevelTimes.Print(names), LevelList.Print(names))),
    ["--trainee", var folder, var first] => Trainee.Run(folder, int.Parse(first)),
    [['-', '-', ..], ..] => CommandLine.Run(args, [.. FaultyScenes.All, .. Scenes.All]),
    _ => Tour.Play(args),
};

// Prints the named items, or all if no names are given.
static int Tabulate(string[] names, IEnumerable<string> known, Func<string[], int> print)
{
    var error = GameTrial.Misnamed is { } game ? $"No game's namespace ends with {game}. Name {game}Tests after its game."
        : names.Except(known).FirstOrDefault() is { } unknown ? $"{unknown} can't be measured. Choose from {string.Join(", ", known)}."
        : null;
    if (error == null) return print(names);
    Console.Error.WriteLine(error);
    return 2;
}

static int Tell(string text)
{
    Console.Write(text);
    return 0;
}
