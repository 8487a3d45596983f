namespace Whale.Vision.RedBlue;

/// <summary>The same picture for each eye alone, which the child sees as one while the two lie close enough to each other.</summary>
static class Pair
{
    /// <summary>Puts both at the place of a node, in its units.</summary>
    public static (Picture Red, Picture Blue) Of(Art art, float height, Node holder) =>
        (AddHalf(art, height, holder, Eye.Right), AddHalf(art, height, holder, Eye.Left));

    /// <summary>
    /// Moves the blue one so far to the right, and the red one as far to the left: the eyes turn inwards to see one picture, which
    /// comes nearer. With a distance below 0 the eyes part, and it goes away.
    /// </summary>
    public static void Part(Picture? red, Picture? blue, float distance)
    {
        if (red) red.Node.LocalPosition2D = new(-distance, 0);
        if (blue) blue.Node.LocalPosition2D = new(distance, 0);
    }

    static Picture AddHalf(Art art, float height, Node holder, Eye eye)
    {
        var half = holder.AddChild($"For the {eye} eye").Add(new Picture { Art = art, Eye = eye });
        half.Size = new(height * art.Size.X / art.Size.Y, height);
        return half;
    }
}
