namespace Whale.Tests.Engine;

public class RulerTests
{
    [Theory]
    [InlineData(930, true)]
    [InlineData(1440, true)]
    [InlineData(0, false)]
    [InlineData(508, false)] // what the desktop says where the display is silent
    [InlineData(160, false)]
    [InlineData(1600, false)] // as some televisions of 42 inches
    public void A_display_is_believed_unless_it_tells_only_its_shape(float width, bool isBelieved)
    {
        var ruler = Play.Scene(_ => { }).World.Ruler;
        ruler.Read("Display", new(1920, 1080), width);
        Assert.Equal(isBelieved, ruler.IsTrue);
        Assert.InRange(ruler.PointsWithin(25), 25f / 1900 * 1920 - 0.1f, isBelieved ? 60 : 25.3f);
    }
}
