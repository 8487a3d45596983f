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
        var scenesOfTours = Enumerable.Range(0, TourCount).Select(tour => Scenes.All.Where((_, index) => index % TourCount == tour));
        var tours = await Task.WhenAll(scenesOfTours.Select(scenes => RunTour([.. scenes.Select(scene => scene.Name)])));

        var reports = tours.Select(tour => tour.Errors);
        var faults = string.Concat(reports.Select(RemoveFineScenes));
        Assert.Equal("", faults);
        Assert.All(tours, tour => Assert.Equal(0, tour.ExitCode));
    }

    /// <summary>Removes the lines for scenes without a fault from the report of a tour.</summary>
    static string RemoveFineScenes(string report) => Regex.Replace(report, $"^.*: {Tour.Fine}\n", "", RegexOptions.Multiline);
}
