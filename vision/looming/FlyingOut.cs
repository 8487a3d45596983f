namespace Whale.Vision.Looming;

/// <summary>Flies from the middle in a random direction and grows, as if it came closer. It is destroyed once it is off-screen.</summary>
public abstract class FlyingOut : Component
{
    /// <summary>A smaller template counts as if it had this scale, because its objects would stay too small to see.</summary>
    const float MinTemplateScale = 0.1f;

    /// <summary>An object is off-screen when its distance from the middle exceeds this fraction of the window's width or height.</summary>
    const float OffScreenDistance = 0.6f;

    /// <summary>Height of the tallest possible window, as a fraction of its width.</summary>
    const float MaxHeightPerWidth = 0.75f;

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
    protected abstract float FlightLengthInDiagonals { get; }

    protected override void OnCreate()
    {
        // The node has just been created, so it still has the scale of its template.
        var templateScale = MathF.Max(MinTemplateScale, Node.UniformScale);
        startScale = InitialScale * templateScale;
        targetScale = maxScale * templateScale;
        Node.UniformScale = startScale;
    }

    protected override void OnStart()
    {
        initialPosition = Node.LocalPosition2D;
        var direction = Angles.Direction(Random.Range(0f, 360f));
        targetPosition = initialPosition + direction * FlightLengthInDiagonals * Screen.Size.Length();
    }

    protected override void OnUpdate()
    {
        elapsed += Time.Delta;
        var progress = MathF.Min(1, elapsed / expansionDuration);
        var growth = Math.Clamp(expansionCurve(progress), 0, 1);
        var movement = Math.Clamp(moveCurve(progress), 0, 1);
        Node.UniformScale = float.Lerp(startScale, targetScale, growth);
        Node.LocalPosition2D = Vector2.Lerp(initialPosition, targetPosition, movement);

        var canBeOffScreen = progress > 0.5f; // In the first half of its flight, an object is still too close to the middle.
        var hasLeftScreen = canBeOffScreen && IsOffScreen();
        if (progress >= 1 || hasLeftScreen) Node.Destroy();
    }

    /// <summary>Returns whether the object is off-screen in every window of this width, even in the tallest one.</summary>
    bool IsOffScreen()
    {
        var distanceInWidths = Vector2.Abs(Node.LocalPosition2D) / Screen.Size.X;
        var distanceYInHeights = distanceInWidths.Y / MaxHeightPerWidth;
        return MathF.Max(distanceInWidths.X, distanceYInHeights) > OffScreenDistance;
    }
}
