namespace Whale.Engine;

/// <summary>
/// Particles that fly away from the node and vanish. <see cref="Drawable.Size"/> is the size of the area that they reach.
/// </summary>
public sealed class Burst : Drawable
{
    float age;

    public Burst() => Size = new(3);

    public BurstLook Look { get; set; } = BurstLook.Sparkle;

    /// <summary>The particles get shades of this colour. If it is null, they get the colours of the <see cref="Look"/>.</summary>
    public Color? Color { get; set; }

    /// <summary>Whether the burst plays. By default, it starts when its node is first shown.</summary>
    public bool IsPlaying { get; set; } = true;

    /// <summary>Whether new particles keep coming until <see cref="Stop"/> is called.</summary>
    public bool IsEndless { get; set; }

    /// <summary>Whether the node is destroyed when the burst ends.</summary>
    public bool DestroysNode { get; set; }

    /// <summary>Whether the burst keeps playing while the game is paused.</summary>
    public bool IsInRealTime { get; set; }

    /// <summary>Plays a burst once, on a new node that is destroyed afterwards.</summary>
    /// <param name="width">Width of the area that the particles reach.</param>
    public static Burst ShowAt(Node parent, Vector3 worldPosition, BurstLook look, Color? color = null, float width = 3)
    {
        var node = parent.AddChild("Burst");
        node.Position = worldPosition;
        return node.Add(new Burst { Look = look, Color = color, Size = new(width), DestroysNode = true });
    }

    /// <summary>Starts the burst from the beginning.</summary>
    public void Play() => (IsPlaying, age) = (true, 0);

    /// <summary>Stops the burst and removes all particles immediately.</summary>
    public void Stop() => IsPlaying = false;

    protected internal override void OnUpdate()
    {
        if (!IsPlaying) return;
        age += (IsInRealTime ? Time.RealDelta : Time.Delta) / Look.Seconds;
        if (IsEndless || age < 1) return;
        Stop();
        if (DestroysNode) Node.Destroy();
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

    protected internal override void Preload(Painter painter) => Look.Draw(painter, 0, 0.3f, Size.X / 2, Color);
}
