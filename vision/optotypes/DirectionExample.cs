using System.Numerics;

namespace Whale.Vision.Optotypes;

/// <summary>Shows in small what to do: a hand taps the arrow that points to where the E is open.</summary>
sealed class DirectionExample : Drawable
{
    /// <summary>How long one E is shown.</summary>
    public const float Seconds = 2.2f;

    static readonly int[] Sides = [1, 0, 3, 2];
    static readonly Art[] Arrows = [Signs.Up, Signs.Right, Signs.Down, Signs.Left];

    float time;

    /// <summary>How high one E after the other is. All places and sizes are in halves of the picture's height.</summary>
    public required float[] Sizes { get; init; }

    /// <summary>Where the arrows are, clockwise from the one that points up.</summary>
    public required Vector2[] Places { get; init; }

    public Vector2 Middle { get; init; }

    protected override void OnEnable() => time = 0;
    protected override void OnUpdate() => time += Time.Delta;

    protected override void Draw(Painter painter)
    {
        var (round, moment) = ((int)(time / Seconds), time % Seconds / Seconds);
        var side = Sides[round % Sides.Length];
        painter.Plate(Area, Theme.Radius, Theme.Mist);
        painter.Draw(TumblingE.OpenTo(side), Place(Middle, Sizes[round % Sizes.Length]));
        for (var i = 0; i < Places.Length; i++)
        {
            var isTapped = i == side && Hand.Touches(moment);
            painter.Plate(Place(Places[i], 0.42f), Area.Size.Y, isTapped ? Theme.Green : Theme.Blue);
            painter.Draw(Arrows[i], Place(Places[i], 0.3f));
        }
        Hand.Tap(painter, Place(new(1, -0.9f), 0).Middle, Place(Places[side], 0).Middle, moment, Area.Size.Y * 0.3f);
    }

    Rect Place(Vector2 at, float size) => Rect.Around(Area.Middle + at * Area.Size.Y / 2, new(Area.Size.Y / 2 * size));
}
