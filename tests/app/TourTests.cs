using System.Text.RegularExpressions;
using Whale.App;

namespace Whale.Tests.App;

/// <summary>This test takes a long time. It has a class of its own, so that other tests can run at the same time.</summary>
public class TourTests : WindowFixture
{
    static readonly int TourCount = Math.Min(4, Environment.ProcessorCount);

    [Fact]
    public async Task Every_scene_plays_without_an_error_or_a_flash_and_shows_something()
    {
        // Deals the scenes out like cards, so that the tours take about the same time.
        var scenesOfTours = Scenes.All.Select((scene, index) => (scene.Name, Tour: index % TourCount)).GroupBy(scene => scene.Tour, scene => scene.Name);
        var tours = await Task.WhenAll(scenesOfTours.Select(names => RunTour([.. names])));

        var faults = string.Concat(tours.Select(tour => RemoveFineScenes(tour.Errors)));
        Assert.Equal("", faults);
        Assert.All(tours, tour => Assert.Equal(0, tour.ExitCode));
    }

    static string RemoveFineScenes(string report) => Regex.Replace(report, $"^.*: {Tour.Fine}\n", "", RegexOptions.Multiline);
}
