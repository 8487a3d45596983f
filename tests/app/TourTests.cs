using System.Text.RegularExpressions;
using Whale.App;

namespace Whale.Tests.App;

/// <summary>This test takes a long time. It has a class of its own, so that other tests can run at the same time.</summary>
public class TourTests : WindowFixture
{
    /// <summary>Number of tours that run at the same time. Each plays a part of the scenes in its own process.</summary>
    static readonly int TourCount = Math.Min(4, Environment.ProcessorCount);

    [Fact]
    public async Task Every_scene_plays_without_an_error_or_a_flash_and_shows_something()
    {
        var tourNumbers = Enumerable.Range(0, TourCount);
        var tours = await Task.WhenAll(tourNumbers.Select(number => RunTour(ScenesOfTour(number))));

        var reports = tours.Select(tour => tour.Errors);
        var faults = reports.Select(RemoveFineScenes);
        Assert.Equal("", string.Concat(faults));
        Assert.All(tours, tour => Assert.Equal(0, tour.ExitCode));
    }

    /// <summary>Deals the scenes out to the tours like cards, so that all tours take about the same time.</summary>
    static string[] ScenesOfTour(int number)
    {
        var scenes = Scenes.All.Where((_, index) => index % TourCount == number);
        return [.. scenes.Select(scene => scene.Name)];
    }

    /// <summary>Removes the lines for scenes without a fault from the report of a tour.</summary>
    static string RemoveFineScenes(string report) => Regex.Replace(report, $"^.*: {Tour.Fine}\n", "", RegexOptions.Multiline);
}
