namespace Whale.Tests.Engine;

public class MagnifierTests
{
    [Fact]
    public void A_magnifier_shows_an_enlarged_copy_of_another_node()
    {
        var play = Play.Scene(root =>
        {
            var canvas = root.AddChild("Canvas").Add<Canvas>().Node;
            var node = canvas.AddChild("Thing").At(-400, 100);
            node.AddChild("Dot").At(50, 0).Add(new Line { Width = 20, Colors = [new(1, 0, 0)] }).Points.Add(default);
            var lens = canvas.AddChild("Lens").At(300, 0).Add(new Magnifier { Target = node });
            lens.Node.UniformScale = 3;
        });
        var screenshot = play.Screenshot();

        Assert.Equal(new Color(1, 0, 0), screenshot[1200 - 350, 540 - 100]);
        Assert.Equal(new Color(1, 0, 0), screenshot[1200 + 450 + 25, 540]);
        Assert.NotEqual(new Color(1, 0, 0), screenshot[1200 + 450 + 35, 540]);
    }
}
