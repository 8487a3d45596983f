namespace Whale.Tests.Engine;

public class RulerTests
{
    readonly Ruler ruler = Play.Scene(_ => { }).World.Ruler;

    void SetDisplay(float widthInMillimetres) => ruler.SetDisplay("Display", new(1920, 1080), widthInMillimetres);

    [Theory]
    [InlineData(930, true)]
    [InlineData(1440, true)]
    [InlineData(0, false)] // unknown
    [InlineData(508, false)] // what desktops report for a display of unknown size
    [InlineData(160, false)] // smaller than any tablet that we support
    [InlineData(1600, false)] // what some 42-inch televisions report
    public void A_displays_reported_size_is_used_only_if_it_is_plausible(float reportedWidth, bool isPlausible)
    {
        SetDisplay(reportedWidth);
        Assert.Equal(isPlausible, ruler.IsPixelSizeKnown);

        // If the size is unknown, the ruler assumes the widest display, so that a stimulus is never too large.
        const float widestDisplay = 1900;
        var assumedWidth = isPlausible ? reportedWidth : widestDisplay;
        const float millimetres = 25;
        Assert.Equal(millimetres / assumedWidth * 1920, ruler.FromMillimetresOrLess(millimetres), 0.03f);
    }

    [Fact]
    public void A_measured_size_doesnt_apply_to_a_clearly_different_display()
    {
        // The display reports a width of 561 mm, but the family has measured 343 mm.
        const float measured = 343;
        SetDisplay(561);
        ruler.PixelWidth = measured / 1920;

        AssertWidth(reported: 561, expected: measured);
        AssertWidth(reported: 1200, expected: 1200);
        AssertWidth(reported: 0, expected: 508); // A display of unknown size counts as one with 96 pixels per inch.
        AssertWidth(reported: 400, expected: measured); // This is near enough to the measured width to be the same display.
        AssertWidth(reported: 561, expected: measured); // The first display is back, and its measured size still applies.

        void AssertWidth(float reported, float expected)
        {
            SetDisplay(reported);
            Assert.Equal(expected, ruler.PixelWidth * 1920, 0.1f);
        }
    }
}
