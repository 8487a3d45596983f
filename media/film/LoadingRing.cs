namespace Whale.Media.Film;

/// <summary>A ring that turns while a film or its page is on its way: nobody has to read that it comes.</summary>
sealed class LoadingRing : Component
{
    const float Width = 170;

    /// <summary>Degrees a second.</summary>
    const float Speed = 270;

    /// <summary>Seconds in which it appears. What fails at once, and is tapped again and again, would flash.</summary>
    const float FadeSeconds = 0.4f;

    readonly Group group = new();

    /// <summary>Puts one into the middle of a picture, and returns what hides and shows it.</summary>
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
