namespace Whale.Vision.Looming;

/// <summary>Flies from the middle in a random direction and grows, as if it came closer. It is destroyed once it is off-screen.</summary>
public abstract class FlyingOut : Component
{
    const float MinScale = 0.1f;

    /// <summary>An object is off-screen when its distance from the middle exceeds this fraction of the window's size.</summary>
    const float Edge = 0.6f;

    /// <summary>Largest ratio of height to width that a window can have.</summary>
    const float TallestWindow = 0.75f;

    /// <summary>Easing curves of the movement and of the growth.</summary>
    public Func<float, float> moveCurve = Ease.Smooth, expansionCurve = Ease.Smooth;

    /// <summary>Seconds until the object reaches its final size and is destroyed.</summary>
    public float expansionDuration;

    /// <summary>Final scale, as a multiple of the template's scale.</summary>
    public float maxScale;

    float startScale, targetScale, elapsed;
    Vector2 initialPosition, targetPosition;

    /// <summary>Initial scale, as a multiple of the template's scale.</summary>
    protected abstract float FirstScale { get; }

    /// <summary>Distance from the start to the end of the flight, as a fraction of the screen's diagonal.</summary>
    protected abstract float Distance { get; }

    protected override void OnCreate()
    {
        var scale = MathF.Max(MinScale, Node.UniformScale);
        Node.UniformScale = startScale = FirstScale * scale;
        targetScale = maxScale * scale;
    }

    protected override void OnStart()
    {
        initialPosition = Node.LocalPosition2D;
        targetPosition = initialPosition + Angles.Direction(Random.Range(0f, 360f)) * Distance * Screen.Size.Length();
    }

    protected override void OnUpdate()
    {
        elapsed += Time.Delta;
        var life = MathF.Min(1, elapsed / expansionDuration);
        Node.UniformScale = float.Lerp(startScale, targetScale, Math.Clamp(expansionCurve(life), 0, 1));
        Node.LocalPosition2D = Vector2.Lerp(initialPosition, targetPosition, Math.Clamp(moveCurve(life), 0, 1));
        if (life >= 1 || life > 0.5f && IsOffScreen()) Node.Destroy();
    }

    bool IsOffScreen()
    {
        var direction = Vector2.Abs(Node.LocalPosition2D) / Screen.Size.X;
        return MathF.Max(direction.X, direction.Y / TallestWindow) > Edge;
    }
}
