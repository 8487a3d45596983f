namespace Whale.Media.Film;

/// <summary>A loading spinner for films and web pages. Children understand it without reading.</summary>
sealed class LoadingRing : Component
{
    const float Diameter = 170;

    /// <summary>Rotation of the spinner in degrees per second.</summary>
    const float RotationSpeed = 270;

    /// <summary>
    /// The spinner fades in over this many seconds, so that it doesn't flash when a child keeps tapping a film that fails to load.
    /// </summary>
    const float FadeSeconds = 0.4f;

    readonly FadeGroup group = new();

    /// <summary>Adds a loading spinner to the centre of a picture. Show or hide it with the returned node.</summary>
    public static Node On(Component picture) => picture.Node.AddChild("Loading ring").With(new LoadingRing());

    protected override void OnCreate()
    {
        Node.Add(new Ring { EndFraction = 0.75f, Size = new(Diameter) });
        Node.Add(group);
    }

    protected override void OnEnable() => group.Alpha = 0;

    protected override void OnUpdate()
    {
        Node.LocalAngle -= RotationSpeed * Time.Delta;
        group.Alpha = MathF.Min(1, group.Alpha + Time.Delta / FadeSeconds);
    }
}
