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
        var size = Screen.Size;
        var picture = Display.Use(window =>
        {
            window.Resize((int)size.X, (int)size.Y);
            return window.TakePictureOf(glass)!;
        });

        const int pointsPerUnit = 108;
        Assert.Equal(2 * pointsPerUnit, picture.Width);
        var center = (picture.Height / 2 * picture.Width + picture.Width / 2) * 4; // four bytes per pixel
        Assert.Equal([255, 0, 0, 128], picture.Pixels.Slice(center, 4).ToArray());
    }
}
