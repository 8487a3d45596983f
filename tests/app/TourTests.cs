using System.Text.RegularExpressions;
using Whale.App;

namespace Whale.Tests.App;

/// <summary>This test takes a long time. It has a class of its own, so that other tests can run at the same time.</summary>
public class TourTests : WindowFixture
{
    static readonly int AtOnce = Math.Min(4, Environment.ProcessorCount);

    [Fact]
    public async Task Every_scene_plays_without_an_error_or_a_flash_and_shows_something()
    {
        var groups = Scenes.All.Select((scene, index) => (scene.Name, Group: index % AtOnce)).GroupBy(scene => scene.Group, scene => scene.Name);
        var tours = await Task.WhenAll(groups.Select(group => Run([.. group])));
        var faults = string.Concat(tours.Select(tour => Regex.Replace(tour.Errors, $"^.*: {Tour.Fine}\n", "", RegexOptions.Multiline)));
        Assert.True(faults == "" && tours.All(tour => tour.ExitCode == 0), faults);
    }
}
