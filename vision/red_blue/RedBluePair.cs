namespace Whale.Vision.RedBlue;

/// <summary>
/// A picture in a red and a blue copy, one for each eye. While the copies are close enough to each other, the child fuses them into one.
/// </summary>
public sealed class RedBluePair : Component
{
    /// <summary>Text for the start page: the child has to see both the star and the heart.</summary>
    public const string Reminder = "星星和爱心都要看见。少了一个？眨眨眼！";

    /// <summary>
    /// Maximum offset of each picture in millimetres if the eyes diverge: half the distance between a child's eyes. Converging eyes have no
    /// limit.
    /// </summary>
    public const float MaxOffsetMillimetres = 25;

    /// <summary>Horizontal offset of a marker from the middle of its picture, as a fraction of the picture's height.</summary>
    const float MarkerOffsetX = 0.2f;

    /// <summary>Vertical offset of a marker from the middle of its picture, as a fraction of the picture's height.</summary>
    const float MarkerOffsetY = 0.66f;

    /// <summary>Width and height of a marker, as a fraction of the picture's height.</summary>
    const float MarkerSize = 0.26f;

    static readonly Art Star = Art.Emoji("star");
    static readonly Art Heart = Art.Emoji("white-heart");

    Coroutine? movement;

    RedBluePair(Picture red, Picture blue)
    {
        Red = red;
        Blue = blue;
    }

    /// <summary>Picture for the right eye, which looks through the red lens.</summary>
    public Picture Red { get; }

    /// <summary>Picture for the left eye, which looks through the blue lens.</summary>
    public Picture Blue { get; }

    /// <summary>Offset of each picture from the middle. It is positive if the eyes converge, and negative if they diverge.</summary>
    public float Offset
    {
        get;
        set
        {
            field = MathF.Max(value, -MaxDivergence); // Eyes can't diverge further than to look straight ahead.
            // Converging eyes look across each other: the right eye to the left, and the left eye to the right.
            Red.Node.LocalPosition2D = new(-field, 0);
            Blue.Node.LocalPosition2D = new(field, 0);
        }
    }

    /// <summary>
    /// <see cref="MaxOffsetMillimetres"/>, converted to local units. If the size of the display is unknown, the real offset may be smaller
    /// than this many millimetres, but never larger.
    /// </summary>
    float MaxDivergence => ToLocalUnits(Ruler.FromMillimetresOrLess(MaxOffsetMillimetres));

    /// <summary>Converts screen points to the units of <see cref="Offset"/>.</summary>
    float ToLocalUnits(float points)
    {
        var isInUI = Node.GetInParents<Canvas>() is not null;
        var pointsPerUnit = isInUI ? 1 : PointsPerWorldUnit();
        var worldUnits = points / pointsPerUnit;
        return worldUnits / Node.Scale.X;

        float PointsPerWorldUnit() => World.Viewport.WorldToScreen(Vector3.UnitX).X - World.Viewport.WorldToScreen(Vector3.Zero).X;
    }

    /// <summary>
    /// Creates a pair of pictures with a different marker for each eye. A child who sees only one of the markers is looking with only one
    /// eye.
    /// </summary>
    public static RedBluePair WithMarkers(Art art, float height, Node holder)
    {
        var pair = Add(art, height, holder);
        AddMarker(pair.Blue, Star, -MarkerOffsetX);
        AddMarker(pair.Red, Heart, MarkerOffsetX);
        return pair;

        void AddMarker(Picture picture, Art marker, float offsetX)
        {
            var node = picture.Node.AddChild("Marker").At(offsetX * height, MarkerOffsetY * height);
            node.Add(new Picture { Art = marker, Eye = picture.Eye, Size = new(MarkerSize * height) });
        }
    }

    /// <summary>Adds a pair of pictures to <paramref name="holder"/>, one for each eye.</summary>
    public static RedBluePair Add(Art art, float height, Node holder)
    {
        var red = AddPicture(art, height, holder, Eye.Right);
        var blue = AddPicture(art, height, holder, Eye.Left);
        return holder.Add(new RedBluePair(red, blue));
    }

    static Picture AddPicture(Art art, float height, Node holder, Eye eye)
    {
        var node = holder.AddChild($"For the {eye} eye");
        var picture = node.Add(new Picture { Art = art, Eye = eye });
        picture.Size = new(height * art.Size.X / art.Size.Y, height);
        return picture;
    }

    /// <summary>
    /// Moves the pictures to each of these values of <see cref="Offset"/> in turn, in an endless loop. If the window or the node is
    /// resized meanwhile, the distances stay the same in millimetres, so that the child can still fuse the pictures.
    /// </summary>
    /// <param name="speed">
    /// Returns the current speed of each picture in units per second. In some exercises, it changes during the movement.
    /// </param>
    /// <param name="pause">Seconds to wait at each offset.</param>
    public void MoveBetween(float[] offsets, Func<float> speed, Func<float, float> ease, float pause = 0)
    {
        StopMoving();
        movement = Run(Steps());

        IEnumerator<Wait> Steps()
        {
            // The whole movement is calculated for the initial size of the window and the node. Multiplying an offset by Growth adapts it
            // to the current size.
            var initialUnitsPerMillimetre = UnitsPerMillimetre();
            for (var i = 0; ; i++)
            {
                var from = Offset / Growth();
                var to = offsets[i % offsets.Length];
                var distance = MathF.Abs(to - from);
                var distanceCovered = 0f;
                while (distanceCovered < distance)
                {
                    var progress = ease(distanceCovered / distance);
                    Offset = float.Lerp(from, to, progress) * Growth();
                    yield return Wait.NextFrame;
                    distanceCovered += speed() * Time.Delta;
                }
                Offset = to * Growth();
                yield return pause > 0 ? Wait.Seconds(pause) : Wait.NextFrame;
            }

            float Growth() => UnitsPerMillimetre() / initialUnitsPerMillimetre;
            float UnitsPerMillimetre() => ToLocalUnits(Ruler.FromMillimetres(1));
        }
    }

    /// <summary>Stops the movement that <see cref="MoveBetween"/> has started.</summary>
    public void StopMoving() => movement?.Stop();
}
