namespace Whale.Vision.RedBlue;

/// <summary>What a start page shows to a child who can't read: a face with the glasses on, and what is to come, in small.</summary>
static class Preview
{
    const float Height = 270;
    const float Width = Height * 20 / 9;

    /// <param name="scene">Plays on a small dark screen, laid out for one of the usual size.</param>
    /// <param name="example">Lies over the small screen.</param>
    /// <param name="note">What else is to be known about the glasses.</param>
    public static Node Of(Node scene, Example? example = null, string note = "")
    {
        var face = Drawing(new Following.Face(), Height, Height);
        face.Put(Picture(Glasses.Worn, Height * 0.35f).At(0, Height * 0.07f));
        var screen = Drawing(new Plate { Color = Color.Hex("#0A112A"), Radius = 30 }, Width, Height);
        screen.Put(Layer(scene)).With(new Clip());
        scene.Zoom = Height / Screen.Size.Y;
        if (example) screen.Put(Drawing(example, Width, Height));
        return Column(Row(face, screen), Note($"{Glasses.Sides}\n{note}".TrimEnd()));
    }
}
