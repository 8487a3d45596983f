namespace Whale.Vision.RedBlue;

/// <summary>The same picture for each eye alone, which the child sees as one while the two lie close enough to each other.</summary>
public sealed class EyePair : Component
{
    /// <summary>For a start page.</summary>
    public const string Reminder = "星星和爱心都要看见。少了一个？眨眨眼！";

    /// <summary>
    /// How many millimetres each picture may be from the middle where the eyes part. Together that is from one eye of a child to the
    /// other: both look straight ahead then, as into the distance, and can't be asked for more.
    /// </summary>
    public const float Farthest = 25;

    /// <summary>From the middle of a picture to its sign, and the height of that, in heights of the picture.</summary>
    const float SignAside = 0.2f, SignAbove = 0.66f, SignHeight = 0.26f;

    static readonly Art Star = Art.Icon("star"), Heart = Art.Icon("white-heart");

    Coroutine? movement;

    EyePair(Picture red, Picture blue) => (Red, Blue) = (red, blue);

    /// <summary>For the right eye, and for the left one.</summary>
    public Picture Red { get; }

    public Picture Blue { get; }

    /// <summary>
    /// How far the blue picture is to the right of the middle, and the red one to the left: the eyes turn inwards to see one picture,
    /// which comes nearer. Below 0 the eyes part, as far as they can, and it goes away.
    /// </summary>
    public float Distance
    {
        get;
        set
        {
            field = MathF.Max(value, -Limit);
            Red.Node.LocalPosition2D = new(-field, 0);
            Blue.Node.LocalPosition2D = new(field, 0);
        }
    }

    /// <summary>The farthest distance, in the units of the node.</summary>
    float Limit
    {
        get
        {
            var pointer = World.Pointer;
            var unit = Node.GetInParents<Canvas>() ? 1 : pointer.ToScreen(Vector3.UnitX).X - pointer.ToScreen(Vector3.Zero).X;
            return Ruler.PointsWithin(Farthest) / unit / Node.Scale.X;
        }
    }

    /// <summary>
    /// Pictures that are to part. The left eye alone sees a star above them and the right one a heart, so that a child who looks with
    /// one eye notices it.
    /// </summary>
    public static EyePair ToPart(Art art, float height, Node holder)
    {
        var pair = Of(art, height, holder);
        AddSign(pair.Blue, Star, -SignAside);
        AddSign(pair.Red, Heart, SignAside);
        return pair;

        void AddSign(Picture half, Art sign, float aside)
        {
            var node = half.Node.AddChild("Sign").At(aside * height, SignAbove * height);
            node.Add(new Picture { Art = sign, Eye = half.Eye, Size = new(SignHeight * height) });
        }
    }

    /// <summary>Puts both at the place of a node, in its units.</summary>
    public static EyePair Of(Art art, float height, Node holder) =>
        holder.Add(new EyePair(AddHalf(art, height, holder, Eye.Right), AddHalf(art, height, holder, Eye.Left)));

    /// <summary>
    /// Lets the pictures part and meet without end: they go from one distance to the next, and from the last to the first. To the eyes
    /// these stay the same when the window gets another size.
    /// </summary>
    /// <param name="speed">How far each goes in a second. It may change on the way.</param>
    /// <param name="pause">Seconds for which they rest at each distance.</param>
    public void Visit(float[] distances, Func<float> speed, Func<float, float> ease, float pause = 0)
    {
        Rest();
        movement = Run(Steps());

        IEnumerator<Wait> Steps()
        {
            var millimetre = Ruler.Points(1);
            for (var i = 0; ; i++)
            {
                var (from, to) = (Distance / Growth(), distances[i % distances.Length]);
                var distance = MathF.Abs(to - from);
                for (var gone = 0f; gone < distance; gone += speed() * Time.Delta)
                {
                    Distance = float.Lerp(from, to, ease(gone / distance)) * Growth();
                    yield return Wait.NextFrame;
                }
                Distance = to * Growth();
                yield return pause > 0 ? Wait.Seconds(pause) : Wait.NextFrame;
            }

            float Growth() => Ruler.Points(1) / millimetre;
        }
    }

    /// <summary>Leaves the pictures where they are.</summary>
    public void Rest() => movement?.Stop();

    static Picture AddHalf(Art art, float height, Node holder, Eye eye)
    {
        var half = holder.AddChild($"For the {eye} eye").Add(new Picture { Art = art, Eye = eye });
        half.Size = new(height * art.Size.X / art.Size.Y, height);
        return half;
    }
}
