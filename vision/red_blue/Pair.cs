namespace Whale.Vision.RedBlue;

/// <summary>The same picture for each eye alone, which the child sees as one while the two lie close enough to each other.</summary>
static class Pair
{
    /// <summary>For a start page.</summary>
    public const string Reminder = "星星和爱心都要看见。少了一个？眨眨眼！";

    /// <summary>From the middle of a picture to its sign, and the height of that, in heights of the picture.</summary>
    const float SignAside = 0.2f, SignAbove = 0.66f, SignHeight = 0.26f;

    static readonly Art Star = Art.Icon("star"), Heart = Art.Icon("white-heart");

    /// <summary>
    /// Pictures that are to part. The left eye alone sees a star above them and the right one a heart, so that a child who looks with
    /// one eye notices it.
    /// </summary>
    public static (Picture Red, Picture Blue) ToPart(Art art, float height, Node holder)
    {
        var (red, blue) = Of(art, height, holder);
        AddSign(blue, Star, -SignAside);
        AddSign(red, Heart, SignAside);
        return (red, blue);

        void AddSign(Picture half, Art sign, float aside)
        {
            var node = half.Node.AddChild("Sign").At(aside * height, SignAbove * height);
            node.Add(new Picture { Art = sign, Eye = half.Eye, Size = new(SignHeight * height) });
        }
    }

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
