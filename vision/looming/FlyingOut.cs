namespace Whale.Vision.Looming;

/// <summary>Flies from the middle to some side and grows on its way, as things do that come closer. Out of sight, it is gone.</summary>
public abstract class FlyingOut : Component
{
    const float LeastScale = 0.1f;

    /// <summary>How far from the middle it is out of sight, in widths of the screen, and in heights of the tallest window.</summary>
    const float Edge = 0.6f;

    /// <summary>In widths of the screen.</summary>
    const float TallestWindow = 0.75f;

    /// <summary>How far its way and its growth are at each share of its life.</summary>
    public Func<float, float> moveCurve = Ease.Smooth, expansionCurve = Ease.Smooth;

    /// <summary>Seconds of its life.</summary>
    public float expansionDuration;

    /// <summary>Its size at the end, in sizes of its template.</summary>
    public float maxScale;

    float startScale, targetScale, elapsed;
    Vector2 initialPosition, targetPosition;

    /// <summary>Its size at the start, in sizes of its template.</summary>
    protected abstract float FirstScale { get; }

    /// <summary>In diagonals of the screen.</summary>
    protected abstract float Distance { get; }

    protected override void OnCreate()
    {
        var scale = MathF.Max(LeastScale, Node.Zoom);
        Node.Zoom = startScale = FirstScale * scale;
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
        Node.Zoom = float.Lerp(startScale, targetScale, Math.Clamp(expansionCurve(life), 0, 1));
        Node.LocalPosition2D = Vector2.Lerp(initialPosition, targetPosition, Math.Clamp(moveCurve(life), 0, 1));
        if (life >= 1 || life > 0.5f && IsOffScreen()) Node.Destroy();
    }

    bool IsOffScreen()
    {
        var direction = Vector2.Abs(Node.LocalPosition2D) / Screen.Size.X;
        return MathF.Max(direction.X, direction.Y / TallestWindow) > Edge;
    }
}
