namespace Whale.Vision.RedBlue;

/// <summary>
/// Pictures for the start page that explain an exercise to children who can't read: a face with the glasses on, and a small preview of the
/// exercise.
/// </summary>
static class Preview
{
    /// <summary>Creates a face with the glasses on, which looks at a small preview, and an explanation below.</summary>
    /// <param name="scene">Content of the preview. It is laid out at full size and then scaled down.</param>
    /// <param name="demo">Demo in front of the content.</param>
    /// <param name="note">Text to show below the explanation of the red and blue glasses.</param>
    public static Node Of(Node scene, Demo? demo = null, string note = "", float height = 270)
    {
        var face = Face(height, gazeDirection: new(1, 0));
        // The preview has the shape of the widest screen, on which a game is 2400 x 1080 points.
        var width = height * 20 / 9;
        var screen = SmallScreen(scene, demo, new(width, height));
        var explanation = Note($"{Glasses.Explanation}\n{note}".TrimEnd());
        return Column(Row(face, screen), explanation);
    }

    /// <summary>Creates a face that wears the glasses.</summary>
    /// <param name="isInExercise">Whether the face is visible during the exercise. Its skin is then equally bright for both eyes.</param>
    public static Node Face(float size, Vector2 gazeDirection = default, bool isInExercise = false)
    {
        var face = Drawing(new Following.Face { GazeDirection = gazeDirection }, size, size);
        if (isInExercise) face.Skin = Color.Hex("#B79DB7") * Color.BalancedWhite;
        var glasses = Picture(Glasses.OnFace, height: size * 0.35f);
        face.AddElement(glasses.At(0, size * 0.07f));
        return face.Node;
    }

    /// <summary>Creates a small screen that shows what the exercise looks like.</summary>
    /// <param name="scene">Content of the small screen. It is laid out at full size and then scaled down.</param>
    /// <param name="demo">Demo in front of the content.</param>
    public static Node SmallScreen(Node scene, Demo? demo, Vector2 size)
    {
        var screen = Drawing(new RoundedPanel { Color = Color.Hex("#0A112A"), Radius = 30 }, size.X, size.Y);
        var clippedLayer = screen.AddElement(Layer(scene));
        clippedLayer.Add(new ClipToBox());
        scene.UniformScale = size.Y / Screen.Size.Y;
        if (demo) screen.AddElement(Drawing(demo, size.X, size.Y));
        return screen.Node;
    }
}
