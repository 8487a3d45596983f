using Whale.App;
using Whale.Benchmarks;

if (args is [SoakTest.Option]) return SoakTest.Play();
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

IEnumerable<Measurement> OfScene(string name) => [Openings.Slowest(window, name), Games.FrameTime(window, name)];

IEnumerable<Measurement> OfAll()
{
    foreach (var measurement in Start.OfTheApp()) yield return measurement;
    yield return SoakTest.Memory();
    yield return Music.FirstTune();
    yield return Sprites.RelativeToRaylib(window);
    yield return Allocations.InAFrame(window);
    yield return Gratings.ComparedWithAPlainBackground(window);
    yield return Films.BehindAGrating(window);
    yield return FirstDraw.InAFrame(window);
    yield return Updates.Cost();
    yield return Openings.Slowest(window, sceneNames);
    foreach (var measurement in Games.SlowestThree(window)) yield return measurement;
}
