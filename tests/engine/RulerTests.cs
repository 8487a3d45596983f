namespace Whale.Tests.Engine;

public class RulerTests
{
    [Theory]
    [InlineData(930, true)]
    [InlineData(1440, true)]
    [InlineData(0, false)]
    [InlineData(508, false)] // width in millimetres that desktops report for a display of unknown size
    [InlineData(160, false)]
    [InlineData(1600, false)] // width in millimetres that some 42-inch televisions report
    public void A_displays_reported_size_is_used_only_if_it_is_plausible(float width, bool isBelieved)
    {
        var ruler = Play.Scene(_ => { }).World.Ruler;
        ruler.SetDisplay("Display", new(1920, 1080), width);
        Assert.Equal(isBelieved, ruler.IsCalibrated);
        Assert.InRange(ruler.FromMillimetresAtMost(25), 25f / 1900 * 1920 - 0.1f, isBelieved ? 60 : 25.3f);
    }

    [Fact]
    public void A_measured_size_applies_only_to_its_own_display()
    {
        var ruler = Play.Scene(_ => { }).World.Ruler;
        Read(561);
        ruler.PixelWidth = 343 / 1920f;
        foreach (var (told, width) in new[] { (561, 343), (1200, 1200), (0, 508), (400, 343), (561, 343) })
        {
            Read(told);
            Assert.Equal(width, ruler.PixelWidth * 1920, 0.1f);
        }

        void Read(float width) => ruler.SetDisplay("Display", new(1920, 1080), width);
    }
}
