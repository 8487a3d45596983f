namespace Whale.Media.Film;

/// <summary>A rotating ring that shows that a film or a web page is loading. Children who can't read understand it too.</summary>
sealed class LoadingRing : Component
{
    const float Width = 170;

    /// <summary>Degrees per second.</summary>
    const float Speed = 270;

    /// <summary>
    /// Seconds until the ring is fully visible. If a film fails at once and is tapped again and again, a sudden ring would flash.
    /// </summary>
    const float FadeSeconds = 0.4f;

    readonly Group group = new();

    /// <summary>Adds a ring to the centre of a picture, and returns the node that shows or hides it.</summary>
    public static Node On(Component picture) => picture.Node.AddChild("Coming").With(new LoadingRing());

    protected override void OnCreate()
    {
        Node.Add(new Ring { To = 0.75f, Size = new(Width) });
        Node.Add(group);
    }

    protected override void OnEnable() => group.Alpha = 0;

    protected override void OnUpdate()
    {
        Node.Angle -= Speed * Time.Delta;
        group.Alpha = MathF.Min(1, group.Alpha + Time.Delta / FadeSeconds);
    }
}
