using Whale.App;
using Whale.Benchmarks;

// SoakTest.Measure, which is called below, starts this program again with this option.
if (args is [SoakTest.Option]) return SoakTest.PlayGames();

var sceneNames = Scenes.All.Select(scene => scene.Name).ToArray();
if (args.Except(sceneNames).FirstOrDefault() is { } unknownName)
{
    Console.Error.WriteLine($"There is no scene named {unknownName}; ./play --list shows all scenes.");
    return 2;
}

using var window = new Window("Whale", 1600, 720);
var measurements = args.Length > 0 ? args.SelectMany(OfScene) : OfAll();

var areAllWithinLimits = true;
foreach (var measurement in measurements)
{
    Console.WriteLine(measurement);
    if (measurement.Value > measurement.Limit) areAllWithinLimits = false;
}
return areAllWithinLimits ? 0 : 1;

IEnumerable<Measurement> OfScene(string name) => [Openings.MeasureSlowest(window, scenes: [name]), Games.Measure(window, name)];

IEnumerable<Measurement> OfAll()
{
    foreach (var measurement in AppStart.Measure()) yield return measurement;
    yield return SoakTest.Measure();
    yield return Music.Measure();
    yield return Sprites.Measure(window);
    yield return Allocations.Measure(window);
    yield return Gratings.Measure(window);
    yield return Presses.Measure(window);
    yield return Films.Measure(window);
    yield return FirstDraw.Measure(window);
    yield return Updates.Measure();
    yield return Openings.MeasureSlowest(window, sceneNames);
    foreach (var measurement in Games.MeasureSlowestThree(window)) yield return measurement;
}
