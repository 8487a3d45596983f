namespace Whale.Vision.Looming;

/// <summary>Flies from the middle in a random direction and grows, as if it came closer. It is destroyed once it is off-screen.</summary>
public abstract class FlyingOut : Component
{
    const float MinTemplateScale = 0.1f;

    /// <summary>An object is off-screen when its distance from the middle exceeds this fraction of the window's width or height.</summary>
    const float OffScreenDistance = 0.6f;

    /// <summary>Largest ratio of height to width that a window can have.</summary>
    const float TallestWindow = 0.75f;

    /// <summary>Easing curve of the movement.</summary>
    public Func<float, float> moveCurve = Ease.Smooth;

    /// <summary>Easing curve of the growth.</summary>
    public Func<float, float> expansionCurve = Ease.Smooth;

    /// <summary>Seconds until the object reaches its final size and is destroyed.</summary>
    public float expansionDuration;

    /// <summary>Final scale, as a multiple of the template's scale.</summary>
    public float maxScale;

    float startScale;
    float targetScale;
    Vector2 initialPosition;
    Vector2 targetPosition;

    /// <summary>Seconds since the object appeared.</summary>
    float elapsed;

    /// <summary>Initial scale, as a multiple of the template's scale.</summary>
    protected abstract float InitialScale { get; }

    /// <summary>Distance from the start to the end of the flight, as a fraction of the screen's diagonal.</summary>
    protected abstract float Distance { get; }

    protected override void OnCreate()
    {
        var templateScale = MathF.Max(MinTemplateScale, Node.UniformScale);
        startScale = InitialScale * templateScale;
        targetScale = maxScale * templateScale;
        Node.UniformScale = startScale;
    }

    protected override void OnStart()
    {
        initialPosition = Node.LocalPosition2D;
        var direction = Angles.Direction(Random.Range(0f, 360f));
        targetPosition = initialPosition + direction * Distance * Screen.Size.Length();
    }

    protected override void OnUpdate()
    {
        elapsed += Time.Delta;
        var progress = MathF.Min(1, elapsed / expansionDuration);
        var growth = Math.Clamp(expansionCurve(progress), 0, 1);
        var movement = Math.Clamp(moveCurve(progress), 0, 1);
        Node.UniformScale = float.Lerp(startScale, targetScale, growth);
        Node.LocalPosition2D = Vector2.Lerp(initialPosition, targetPosition, movement);

        var isInSecondHalf = progress > 0.5f;
        var hasLeftScreen = isInSecondHalf && IsOffScreen();
        if (progress >= 1 || hasLeftScreen) Node.Destroy();
    }

    bool IsOffScreen()
    {
        var distancesInWidths = Vector2.Abs(Node.LocalPosition2D) / Screen.Size.X;
        var distanceInHeights = distancesInWidths.Y / TallestWindow;
        return MathF.Max(distancesInWidths.X, distanceInHeights) > OffScreenDistance;
    }
}
