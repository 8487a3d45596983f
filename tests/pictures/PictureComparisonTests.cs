namespace Whale.Tests.Pictures;

public sealed class PictureComparisonTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-pictures-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(1, false)] // a rounding error
    [InlineData(10, true)]
    public void Pictures_differ_if_a_small_panel_visibly_changes_its_colour(int change, bool isDifferent)
    {
        var panel = new RoundedPanel { Size = new(0.1f), Color = new(0.5f, 0.5f, 0.5f) };
        var play = Play.Scene(root => root.AddChild("Panel").Add(panel));
        var file = Path.Combine(folder, "old.png");
        play.Screenshot().Save(file);

        panel.Color = new(0.5f, 0.5f, 0.5f + change / 255f);
        using var comparison = new PictureComparison(file, play.Screenshot());
        Assert.Equal(isDifferent, comparison.IsDifferent);
    }
}
