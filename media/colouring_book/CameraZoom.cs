namespace Whale.Media.ColouringBook;

/// <summary>Zooms and pans the page. No camera moves: the page itself is scaled and moved inside its fixed area.</summary>
public sealed class CameraZoom : Component
{
    /// <summary>Change of the camera's orthographic size per second while a button is held.</summary>
    const float ButtonSpeed = 5;

    /// <summary>Change of the camera's orthographic size per notch of the mouse wheel.</summary>
    const float WheelStep = 0.4f;

    /// <summary>Change of the camera's orthographic size when the distance between two fingers changes by one screen point.</summary>
    const float PinchStep = 0.01f;

    /// <summary>
    /// Limits of the zoom: the smallest (x) and the largest (y) orthographic size, as if a camera showed the page. At the largest size, the
    /// whole page is visible. Half the size shows the page twice as large.
    /// </summary>
    public Vector2 cameraScope = new(2, 5);

    /// <summary>Speed at which the visible size approaches the chosen one, as a fraction of the difference per second.</summary>
    public float speed = 5;

    /// <summary>Whether the mouse wheel zooms the page.</summary>
    public bool enableWheelZoom = true;

    /// <summary>Contains the page and everything on it. This node is scaled and moved.</summary>
    public required Node sheet;

    public required Button zoomInButton, zoomOutButton;

    /// <summary>The orthographic size that the child has chosen. <see cref="shownSize"/> approaches it smoothly.</summary>
    float currentOrthographicSize;

    /// <summary>The orthographic size at which the page is visible now.</summary>
    float shownSize;

    /// <summary>The point around which the page is zoomed: the last position of the pointer, or the midpoint between two fingers.</summary>
    Vector2 focus;

    /// <summary>Distance between two fingers on the page. Null if fewer than two fingers touch it.</summary>
    float? fingerDistance;

    public bool IsPointerOver { get; private set; }

    /// <summary>Whether the page is zoomed in.</summary>
    public bool IsEnlarged => currentOrthographicSize < WholePageSize;

    /// <summary>Orthographic size at which the whole page is visible.</summary>
    float WholePageSize => cameraScope.Y;

    Box Area => Node.Get<Box>()!;

    protected override void OnCreate()
    {
        currentOrthographicSize = WholePageSize;
        shownSize = WholePageSize;
    }

    public void ResetZoom() => currentOrthographicSize = WholePageSize;

    /// <summary>Pans the page by an offset, but not beyond its edges.</summary>
    public void Move(Vector2 offset)
    {
        var magnification = WholePageSize / shownSize;
        var maxOffset = Area.Size / 2 * (magnification - 1);
        sheet.LocalPosition2D = Vector2.Clamp(sheet.LocalPosition2D + offset, -maxOffset, maxOffset);
    }

    protected override void OnPointerEnter() => IsPointerOver = true;
    protected override void OnPointerLeave() => IsPointerOver = false;

    protected override void OnUpdate()
    {
        if (IsPointerOver)
        {
            focus = Area.ScreenToLocal(Input.PointerPosition);
            if (enableWheelZoom) currentOrthographicSize -= Input.Wheel * WheelStep;
        }
        Pinch();
        if (zoomInButton.IsHeld) currentOrthographicSize -= ButtonSpeed * Time.Delta;
        if (zoomOutButton.IsHeld) currentOrthographicSize += ButtonSpeed * Time.Delta;
        currentOrthographicSize = Math.Clamp(currentOrthographicSize, cameraScope.X, cameraScope.Y);
        ApproachChosenSize();
    }

    void Pinch()
    {
        if (!IsPointerOver || !Input.IsPointerHeld || Input.FurtherFingers is not [var secondFinger, ..])
        {
            fingerDistance = null;
            return;
        }
        var newDistance = Vector2.Distance(Input.PointerPosition, secondFinger.Point);
        var previousDistance = fingerDistance ?? newDistance;
        currentOrthographicSize += (previousDistance - newDistance) * PinchStep;
        fingerDistance = newDistance;
        focus = Area.ScreenToLocal((Input.PointerPosition + secondFinger.Point) / 2);
    }

    /// <summary>Enlarges or shrinks the page by one frame's worth.</summary>
    void ApproachChosenSize()
    {
        var previousSize = shownSize;
        shownSize += (currentOrthographicSize - shownSize) * Smoothing.Fraction(speed, Time.Delta);
        var enlargement = previousSize / shownSize;
        sheet.UniformScale *= enlargement;

        // Keeps the point at the focus in its place: the distance from there to the page's centre has to grow with the page.
        var centerFromFocus = sheet.LocalPosition2D - focus;
        var growthOfDistance = centerFromFocus * (enlargement - 1);
        Move(growthOfDistance);
    }
}
