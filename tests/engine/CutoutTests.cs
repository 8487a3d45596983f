namespace Whale.Tests.Engine;

public class CutoutTests
{
    [Fact]
    public void A_picture_of_one_object_contains_nothing_else_and_stays_transparent()
    {
        var redGlass = Art.Pixels(1, 1, (_, _) => new Color(1, 0, 0, 0.5f));
        var play = Play.Scene(root =>
        {
            root.AddChild("Wall").AddPicture(Art.Pixels(1, 1, (_, _) => Color.White), 8);
            root.AddChild("Glass").AddPicture(redGlass, 2).Order = 1;
        });
        var glass = play.World.FindNode("Glass")!;
        var screenSize = Screen.Size;
        var picture = Display.Use(window =>
        {
            window.Resize((int)screenSize.X, (int)screenSize.Y); // Each pixel is then one point.
            return window.TakePictureOf(glass)!;
        });

        const int pointsPerUnit = 108;
        Assert.Equal(2 * pointsPerUnit, picture.Width);
        const int bytesPerPixel = 4;
        var centerIndex = picture.Height / 2 * picture.Width + picture.Width / 2;
        var centerPixel = picture.Pixels.Slice(centerIndex * bytesPerPixel, bytesPerPixel);
        Assert.Equal([255, 0, 0, 128], centerPixel.ToArray()); // half-transparent red
    }
}
