namespace Whale.Vision.RedBlue;

/// <summary>What a start page shows to a child who can't read: a face with the glasses on, and what is to come, in small.</summary>
static class Preview
{
    const float Height = 300;

    /// <param name="scene">Plays on a small dark screen, laid out for one of the usual size.</param>
    public static Node Of(Node scene)
    {
        var face = Drawing(new Following.Face(), Height, Height);
        face.Put(Picture(Glasses.Worn, 104).At(0, 22));
        var screen = Drawing(new Plate { Color = Color.Hex("#0A112A"), Radius = 30 }, Height * Screen.Size.X / Screen.Size.Y, Height).With(new Clip());
        screen.Put(scene).Zoom = Height / Screen.Size.Y;
        return Row(face, screen);
    }
}
