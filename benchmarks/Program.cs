using Whale.Benchmarks;

using var window = new Window("Whale", 1280, 576);
Func<Figure>[] measurements =
[
    () => Sprites.BesideTheLibrary(window),
    () => Litter.InAFrame(window),
    () => Gratings.OverAPlainGround(window),
    () => Films.BehindAGrating(window),
    () => FirstSights.InAFrame(window),
    Updates.Cost,
    () => Openings.Slowest(window),
];

var isWithin = true;
foreach (var figure in measurements.Select(measure => measure()).Concat(Games.SlowestThree(window)))
{
    Console.WriteLine(figure);
    isWithin &= figure.Value <= figure.Bound;
}
return isWithin ? 0 : 1;
