namespace Whale.Media.ColouringBook;

/// <summary>Zooms into the page. This component is on the area that shows the page.</summary>
public sealed class CameraZoom : Component
{
    /// <summary>Smallest and largest size of the view. At the largest, the whole page is visible.</summary>
    static readonly Vector2 cameraScope = new(2, 5);

    const float speed = 5;

    /// <summary>Change of the view's size per second while a zoom button is held, and per notch of the mouse wheel.</summary>
    const float ButtonSpeed = 5, WheelStep = 0.4f;

    /// <summary>Change of the view's size for each point by which two fingers move apart or together.</summary>
    const float PinchStep = 0.01f;

    public required Node sheet;
    public required Button zoomInButton, zoomOutButton;

    float currentOrthographicSize = cameraScope.Y;
    float shownSize = cameraScope.Y;

    /// <summary>
    /// Last position of the pointer on the area, or of the point midway between two fingers. The page grows around this point.
    /// </summary>
    Vector2 focus;

    /// <summary>Distance between two fingers on the page. Null if there are fewer.</summary>
    float? span;

    public bool IsPointerOver { get; private set; }

    /// <summary>Whether only a part of the page is visible.</summary>
    public bool IsEnlarged => currentOrthographicSize < cameraScope.Y;

    Box Area => Node.Get<Box>()!;

    public void ResetZoom() => currentOrthographicSize = cameraScope.Y;

    /// <summary>Moves the page by an offset, as long as it still covers the whole area.</summary>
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
            focus = Area.FromScreen(Input.Pointer);
            currentOrthographicSize -= Input.Wheel * WheelStep;
        }
        Pinch();
        if (zoomInButton.IsPressed) currentOrthographicSize -= ButtonSpeed * Time.Delta;
        if (zoomOutButton.IsPressed) currentOrthographicSize += ButtonSpeed * Time.Delta;
        currentOrthographicSize = Math.Clamp(currentOrthographicSize, cameraScope.X, cameraScope.Y);

        var before = shownSize;
        shownSize += (currentOrthographicSize - shownSize) * MathF.Min(1, speed * Time.Delta);
        sheet.Zoom *= before / shownSize;
        Move((sheet.LocalPosition2D - focus) * (before / shownSize - 1));
    }

    void Pinch()
    {
        if (!IsPointerOver || !Input.IsPointerDown || Input.FurtherFingers is not [var second, ..])
        {
            span = null;
            return;
        }
        var distance = Vector2.Distance(Input.Pointer, second.Point);
        currentOrthographicSize += ((span ?? distance) - distance) * PinchStep;
        (span, focus) = (distance, Area.FromScreen((Input.Pointer + second.Point) / 2));
    }
}
