namespace Whale.Vision.RedBlue;

/// <summary>A picture in two copies, one for each eye. While they are close enough to each other, the child fuses them into one.</summary>
public sealed class EyePair : Component
{
    /// <summary>Text for the start page: the child has to see both the star and the heart.</summary>
    public const string Reminder = "星星和爱心都要看见。少了一个？眨眨眼！";

    /// <summary>Maximum offset of each picture in millimetres: half the distance between a child's eyes.</summary>
    public const float Farthest = 25;

    /// <summary>Offsets and size of the markers, as fractions of the picture's height.</summary>
    const float MarkerAside = 0.2f, MarkerAbove = 0.66f, MarkerHeight = 0.26f;

    static readonly Art Star = Art.Emoji("star"), Heart = Art.Emoji("white-heart");

    Coroutine? movement;

    EyePair(Picture red, Picture blue) => (Red, Blue) = (red, blue);

    /// <summary>Picture for the right eye, which looks through the red lens.</summary>
    public Picture Red { get; }

    /// <summary>Picture for the left eye, which looks through the blue lens.</summary>
    public Picture Blue { get; }

    /// <summary>Distance of each picture from the middle, positive if the eyes converge.</summary>
    public float Offset
    {
        get;
        set
        {
            field = MathF.Max(value, -Limit);
            Red.Node.LocalPosition2D = new(-field, 0);
            Blue.Node.LocalPosition2D = new(field, 0);
        }
    }

    /// <summary><see cref="Farthest"/>, converted from millimetres to local units.</summary>
    float Limit
    {
        get
        {
            var pointer = World.Pointer;
            var unit = Node.GetInParents<Canvas>() ? 1 : pointer.WorldToScreen(Vector3.UnitX).X - pointer.WorldToScreen(Vector3.Zero).X;
            return Ruler.FromMillimetresAtMost(Farthest) / unit / Node.Scale.X;
        }
    }

    /// <summary>
    /// Creates a pair of pictures with a different marker for each eye. A child who sees only one of the markers is looking with only one
    /// eye.
    /// </summary>
    public static EyePair ToPart(Art art, float height, Node holder)
    {
        var pair = Of(art, height, holder);
        AddMarker(pair.Blue, Star, -MarkerAside);
        AddMarker(pair.Red, Heart, MarkerAside);
        return pair;

        void AddMarker(Picture half, Art marker, float aside)
        {
            var node = half.Node.AddChild("Marker").At(aside * height, MarkerAbove * height);
            node.Add(new Picture { Art = marker, Eye = half.Eye, Tint = half.Tint, Size = new(MarkerHeight * height) });
        }
    }

    /// <summary>Adds a pair of pictures to <paramref name="holder"/>, one for each eye.</summary>
    public static EyePair Of(Art art, float height, Node holder) =>
        holder.Add(new EyePair(AddHalf(art, height, holder, Eye.Right), AddHalf(art, height, holder, Eye.Left)));

    /// <summary>
    /// Moves the pictures to each of these values of <see cref="Offset"/> in turn, in an endless loop. If the window or the node is
    /// resized meanwhile, the distances stay the same in millimetres, so that the child can still fuse the pictures.
    /// </summary>
    /// <param name="speed">Returns the current speed of each picture in units per second.</param>
    /// <param name="pause">Seconds to wait at each distance.</param>
    public void Visit(float[] distances, Func<float> speed, Func<float, float> ease, float pause = 0)
    {
        Rest();
        movement = Run(Steps());

        IEnumerator<Wait> Steps()
        {
            var before = Millimetre();
            for (var i = 0; ; i++)
            {
                var (from, to) = (Offset / Growth(), distances[i % distances.Length]);
                var distance = MathF.Abs(to - from);
                for (var gone = 0f; gone < distance; gone += speed() * Time.Delta)
                {
                    Offset = float.Lerp(from, to, ease(gone / distance)) * Growth();
                    yield return Wait.NextFrame;
                }
                Offset = to * Growth();
                yield return pause > 0 ? Wait.Seconds(pause) : Wait.NextFrame;
            }

            float Growth() => Millimetre() / before;
            float Millimetre() => Ruler.FromMillimetres(1) / Node.UniformScale;
        }
    }

    /// <summary>Stops the movement that <see cref="Visit"/> has started.</summary>
    public void Rest() => movement?.Stop();

    static Picture AddHalf(Art art, float height, Node holder, Eye eye)
    {
        var half = holder.AddChild($"For the {eye} eye").Add(new Picture { Art = art, Eye = eye, Tint = Glasses.Balance(eye) });
        half.Size = new(height * art.Size.X / art.Size.Y, height);
        return half;
    }
}
