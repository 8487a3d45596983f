namespace Whale.Vision.RedBlue;

/// <summary>What a start page shows to a child who can't read: a face with the glasses on, and what is to come, in small.</summary>
static class Preview
{
    /// <inheritdoc cref="SmallScreen"/>
    /// <param name="note">What else is to be known about the glasses.</param>
    public static Node Of(Node scene, Demo? demo = null, string note = "", float height = 270) => Column(
        Row(Face(height, look: new(1, 0)), SmallScreen(scene, demo, new(height * 20 / 9, height))),
        Note($"{Glasses.Sides}\n{note}".TrimEnd()));

    /// <summary>It wears the glasses.</summary>
    /// <param name="isInPlay">Whether it looks on during the exercise, where it is as bright for one eye as for the other.</param>
    public static Node Face(float size, Vector2 look = default, bool isInPlay = false)
    {
        var face = Drawing(new Following.Face { Look = look }, size, size);
        if (isInPlay) face.Skin = Color.Hex("#B79DB7");
        face.Put(Picture(Glasses.Worn, size * 0.35f).At(0, size * 0.07f));
        return face.Node;
    }

    /// <param name="scene">Plays on a small dark screen, laid out for one of the usual height.</param>
    /// <param name="demo">Lies over the small screen.</param>
    public static Node SmallScreen(Node scene, Demo? demo, Vector2 size)
    {
        var screen = Drawing(new RoundedPanel { Color = Color.Hex("#0A112A"), Radius = 30 }, size.X, size.Y);
        screen.Put(Layer(scene)).With(new Clip());
        scene.Zoom = size.Y / Screen.Size.Y;
        if (demo) screen.Put(Drawing(demo, size.X, size.Y));
        return screen.Node;
    }
}
