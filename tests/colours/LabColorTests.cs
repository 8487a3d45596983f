namespace Whale.Tests.Colours;

public class LabColorTests
{
    /// <summary>Pairs that Sharma, Wu and Dalal (2005) have published for testing CIEDE2000. Each covers another part of the formula.</summary>
    [Theory]
    [InlineData(50, 2.6772, -79.7751, 50, 0, -82.7485, 2.0425)] // blue, where hue and chroma influence each other
    [InlineData(50, 0, 0, 50, -1, 2, 2.3669)] // a grey
    [InlineData(50, 2.49, -0.001, 50, -2.49, 0.0009, 7.1792)] // almost opposite hues
    [InlineData(50, 2.49, -0.001, 50, -2.49, 0.0011, 7.2195)] // the same, with the mean hue on the other side
    [InlineData(50, 2.5, 0, 73, 25, -18, 27.1492)] // a large difference
    [InlineData(50, 2.5, 0, 56, -27, -3, 31.9030)]
    [InlineData(60.2574, -34.0099, 36.2677, 60.4626, -34.1751, 39.4387, 1.2644)] // green
    [InlineData(22.7233, 20.0904, -46.6940, 23.0331, 14.9730, -42.5619, 2.0373)] // dark blue
    [InlineData(36.4612, 47.8580, 18.3852, 36.2715, 50.5065, 21.2231, 1.4146)] // red
    [InlineData(90.8027, -2.0831, 1.4410, 91.1528, -1.6435, 0.0447, 1.4441)] // almost white
    [InlineData(2.0776, 0.0795, -1.1350, 0.9033, -0.0636, -0.5514, 0.9082)] // almost black
    public void The_difference_of_two_colours_is_as_published(
        double lightness1, double a1, double b1, double lightness2, double a2, double b2, double difference)
    {
        var first = new LabColor(lightness1, a1, b1);
        var second = new LabColor(lightness2, a2, b2);
        Assert.Equal(difference, LabColor.Difference(first, second), precision: 4);
        Assert.Equal(difference, LabColor.Difference(second, first), precision: 4);
    }
}
