namespace Whale.Engine;

/// <summary>
/// Particles that fly away from the node and vanish. <see cref="Drawable.Size"/> is the size of the area that they reach.
/// </summary>
public sealed class Burst : Drawable
{
    /// <summary>From 0, when the burst starts, to 1, when it ends. In an endless burst, it continues to grow.</summary>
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
    public void Play()
    {
        IsPlaying = true;
        age = 0;
    }

    /// <summary>Stops the burst and removes all particles immediately.</summary>
    public void Stop() => IsPlaying = false;

    protected internal override void OnUpdate()
    {
        if (!IsPlaying) return;
        var delta = IsInRealTime ? Time.RealDelta : Time.Delta;
        age += delta / Look.Seconds;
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
            // In an endless burst, the particles start one after the other, and each starts again after its end.
            var particleAge = IsEndless ? age - i / (float)Look.Count : age;
            if (particleAge >= 0) Look.Draw(painter, i, particleAge % 1, Size.X / 2, Color);
        }
    }

    protected internal override void Preload(Painter painter)
    {
        // Drawing one particle prepares its texture. At this age, it is opaque.
        const float ageWhenVisible = 0.3f;
        Look.Draw(painter, number: 0, ageWhenVisible, Size.X / 2, Color);
    }
}
