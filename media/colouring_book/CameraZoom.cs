namespace Whale.Media.ColouringBook;

/// <summary>Zooms the page inside its fixed area, and pans it.</summary>
public sealed class CameraZoom : Component
{
    /// <summary>Smallest and largest orthographic size. At the largest, the whole page is visible.</summary>
    static readonly Vector2 cameraScope = new(2, 5);

    const float speed = 5;

    /// <summary>Change of the camera's orthographic size per second (buttons) and per notch (mouse wheel).</summary>
    const float ButtonSpeed = 5, WheelStep = 0.4f;

    /// <summary>Change of the camera's orthographic size when the distance between two fingers changes by one screen point.</summary>
    const float PinchStep = 0.01f;

    public required Node sheet;
    public required Button zoomInButton, zoomOutButton;

    float currentOrthographicSize = cameraScope.Y;
    float shownSize = cameraScope.Y;

    /// <summary>The point around which the page is zoomed: the last position of the pointer, or the midpoint between two fingers.</summary>
    Vector2 focus;

    /// <summary>Distance between two fingers on the page. Null if fewer than two fingers touch it.</summary>
    float? span;

    public bool IsPointerOver { get; private set; }

    /// <summary>Whether the page is zoomed in.</summary>
    public bool IsEnlarged => currentOrthographicSize < cameraScope.Y;

    Box Area => Node.Get<Box>()!;

    public void ResetZoom() => currentOrthographicSize = cameraScope.Y;

    /// <summary>Pans the page by an offset, but not beyond its edges.</summary>
    public void Move(Vector2 direction)
    {
        var room = Area.Size / 2 * (cameraScope.Y / shownSize - 1);
        sheet.LocalPosition2D = Vector2.Clamp(sheet.LocalPosition2D + direction, -room, room);
    }

    protected override void OnPointerEnter() => IsPointerOver = true;
    protected override void OnPointerLeave() => IsPointerOver = false;

    protected override void OnUpdate()
    {
        if (IsPointerOver)
        {
            focus = Area.ScreenToLocal(Input.PointerPosition);
            currentOrthographicSize -= Input.Wheel * WheelStep;
        }
        Pinch();
        if (zoomInButton.IsPressed) currentOrthographicSize -= ButtonSpeed * Time.Delta;
        if (zoomOutButton.IsPressed) currentOrthographicSize += ButtonSpeed * Time.Delta;
        currentOrthographicSize = Math.Clamp(currentOrthographicSize, cameraScope.X, cameraScope.Y);

        var before = shownSize;
        shownSize += (currentOrthographicSize - shownSize) * MathF.Min(1, speed * Time.Delta);
        sheet.UniformScale *= before / shownSize;
        Move((sheet.LocalPosition2D - focus) * (before / shownSize - 1));
    }

    void Pinch()
    {
        if (!IsPointerOver || !Input.IsPointerDown || Input.FurtherFingers is not [var second, ..])
        {
            span = null;
            return;
        }
        var distance = Vector2.Distance(Input.PointerPosition, second.Point);
        currentOrthographicSize += ((span ?? distance) - distance) * PinchStep;
        (span, focus) = (distance, Area.ScreenToLocal((Input.PointerPosition + second.Point) / 2));
    }
}
