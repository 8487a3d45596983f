namespace Whale.Engine;

/// <summary>Small things that fly apart from its node and go, as far as its size reaches.</summary>
public sealed class Burst : Drawable
{
    float age;

    public Burst() => Size = new(3);

    public BurstLook Look { get; set; } = BurstLook.Sparkle;

    /// <summary>They have shades of it, or the colours of their look.</summary>
    public Color? Color { get; set; }

    /// <summary>Begins by itself when it is first shown, unless this is taken back before.</summary>
    public bool IsPlaying { get; set; } = true;

    /// <summary>Whether new ones keep coming until it is stopped.</summary>
    public bool IsEndless { get; set; }

    /// <summary>Whether its node goes with it.</summary>
    public bool IsShortLived { get; set; }

    /// <summary>Whether it goes on while the game's time stands still.</summary>
    public bool IsInRealTime { get; set; }

    /// <summary>Lets one burst at a place and forgets it.</summary>
    /// <param name="width">How far it reaches from one side to the other.</param>
    public static Burst At(Node parent, Vector3 position, BurstLook look, Color? color = null, float width = 3)
    {
        var node = parent.AddChild("Burst");
        node.LocalPosition = position;
        return node.Add(new Burst { Look = look, Color = color, Size = new(width), IsShortLived = true });
    }

    /// <summary>Begins anew.</summary>
    public void Play() => (IsPlaying, age) = (true, 0);

    /// <summary>Ends it at once, with all that still flies.</summary>
    public void Stop() => IsPlaying = false;

    protected internal override void OnUpdate()
    {
        if (!IsPlaying) return;
        age += (IsInRealTime ? Time.RealDelta : Time.Delta) / Look.Seconds;
        if (IsEndless || age < 1) return;
        Stop();
        if (IsShortLived) Node.Destroy();
    }

    protected internal override void Draw(Painter painter)
    {
        if (!IsPlaying) return;
        painter.FaceViewer();
        for (var i = 0; i < Look.Count; i++)
        {
            var own = IsEndless ? age - i / (float)Look.Count : age;
            if (own >= 0) Look.Draw(painter, i, own % 1, Size.X / 2, Color);
        }
    }

    protected internal override void Prepare(Painter painter) => Look.Draw(painter, 0, 0.3f, Size.X / 2, Color);
}
