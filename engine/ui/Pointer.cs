namespace Whale.Engine;

/// <summary>
/// Finds what is under the mouse or the first finger: the topmost UI element, or else the nearest collider of the world. Then calls the
/// hooks of the components there. To read the position and the presses themselves, use <see cref="Input"/>.
/// </summary>
public sealed class Pointer
{
    /// <summary>Maximum time in seconds between the two presses of a double click.</summary>
    const double DoubleClickTime = 0.35;

    /// <summary>Maximum distance in screen points between the two presses of a double click.</summary>
    const float DoubleClickReach = 30;

    /// <summary>Distances that differ by no more than this many units count as equal, because of rounding errors.</summary>
    const float SameDepth = 1e-4f;

    readonly World world;
    readonly List<Box> boxes = [];
    readonly List<Element> elements = [];
    readonly List<Collider> colliders = [];
    readonly Gesture worldGesture = new(isPointer: true);
    Control[] controlsWithShortcuts = [];
    Control? pressed;
    Box? modal;
    double pressTime = double.NegativeInfinity;
    int orderVersion = -1;
    Camera? camera;

    internal Pointer(World world) => this.world = world;

    public bool IsOverUI => Target;

    /// <summary>Whether the pointer is down outside the UI. Even a very short tap counts for one frame.</summary>
    public bool IsHeldInWorld => (world.Input.IsPointerDown || world.Input.WasPointerPressed) && !IsOverUI;

    /// <summary>Whether the pointer was pressed outside the UI in this frame.</summary>
    public bool WasPressedInWorld => world.Input.WasPointerPressed && !IsOverUI;

    /// <summary>
    /// Like <see cref="WasPressedInWorld"/>, but also true for further fingers and the space bar. Use it in games with a single action, in which
    /// two thumbs may take turns.
    /// </summary>
    public bool WasActionPressed => Touches.Any(static finger => finger.WasPressed) || world.Input.WasPressed(Key.Space);

    /// <summary>Whether a finger outside the UI or the space bar is down. Even a very short tap counts for one frame.</summary>
    public bool IsActionHeld => WasActionPressed || Touches.Any() || world.Input.IsHeld(Key.Space);

    /// <summary>
    /// All fingers that are touching the screen outside the UI, for games that use several. A pressed mouse button counts as a finger.
    /// </summary>
    public IEnumerable<Finger> Touches
    {
        get
        {
            if (IsHeldInWorld) yield return world.Input.First;
            foreach (var finger in world.Input.FurtherFingers)
                if ((finger.IsDown || finger.WasPressed) && !finger.IsOverUI) yield return finger;
        }
    }

    /// <summary>Whether a <see cref="Box.IsModal">modal</see> page or popup is open.</summary>
    internal bool HasModal => modal;

    /// <summary>UI element under the pointer, or null.</summary>
    internal Node? Target { get; private set; }

    /// <summary>Screen point at which the pointer was last pressed.</summary>
    internal Vector2 PressPoint { get; private set; }

    internal void Advance()
    {
        var (input, point) = (world.Input, world.Input.PointerPosition);
        var inWorld = default(Node);
        if (!IsDragged) inWorld = UpdateHover(point);
        else foreach (var passed in input.PointerPath) inWorld = UpdateHover(passed);
        var isSecondClick = input.First.WasPressed && IsSecondClick(point);
        if (isSecondClick) input.IsPressHidden = true;
        else if (input.First.WasPressed) RecordPress(point);
        input.First.UIGesture.Advance(input.First, isSecondClick ? null : Target, !input.IsInterrupted);
        worldGesture.Advance(input.First, isSecondClick ? null : inWorld, !input.IsInterrupted);
        foreach (var finger in input.FurtherFingers) AdvanceFurther(finger);
        foreach (var control in controlsWithShortcuts)
            foreach (var key in control.Shortcuts)
                if (control) FollowKey(control, key);
    }

    /// <summary>
    /// Handles an additional finger on a touchscreen. It can press controls such as buttons, and tap objects, but not drag them.
    /// </summary>
    void AdvanceFurther(Finger finger)
    {
        var met = FindBox(finger.Point);
        finger.IsOverUI = met;
        var control = met ? met.GetInParents<Control>()?.Node : null;
        var target = control ? control : FindTapped(met ? met : FindCollider(finger.Point));
        finger.UIGesture.Hover(control);
        world.Input.CurrentFinger = finger;
        finger.UIGesture.Advance(finger, target, !world.Input.IsInterrupted);
        world.Input.CurrentFinger = world.Input.First;
        if (!finger.IsDown) finger.UIGesture.Hover(null);
    }

    /// <summary>
    /// Returns the node that handles a tap on this node, or null. A component that follows the finger reads the position of the first one,
    /// so other fingers can't press its node.
    /// </summary>
    static Node? FindTapped(Node? node)
    {
        while (node && !node.Handles(Hooks.Press | Hooks.Drag)) node = node.Parent;
        return node && !node.Handles(Hooks.Release | Hooks.Drag) ? node : null;
    }

    /// <summary>Returns the finger whose press began on this node, or null if there is none.</summary>
    internal Finger? FingerOn(Node node) => Fingers.FirstOrDefault(finger => finger.UIGesture.Presses(node));

    /// <summary>Returns whether any finger is holding this node down.</summary>
    internal bool IsHeld(Node node) => Fingers.Any(finger => finger.UIGesture.Holds(node));

    IEnumerable<Finger> Fingers => world.Input.FurtherFingers.Prepend(world.Input.First);

    /// <summary>Calls the hover hooks of the node under the pointer. Returns that node, or null if it belongs to the UI.</summary>
    Node? UpdateHover(Vector2 point)
    {
        Target = FindBox(point);
        var inWorld = IsOverUI ? null : FindCollider(point);
        world.Input.First.UIGesture.Hover(Target);
        worldGesture.Hover(inWorld);
        return inWorld;
    }

    /// <summary>Whether the pointer was already down in the last frame.</summary>
    bool IsDragged => world.Input.First is { WasPressed: false } finger && (finger.IsDown || finger.WasReleased);

    void RecordPress(Vector2 point)
    {
        PressPoint = point;
        world.Input.IsPressHidden = Target && Target.GetInParents<Canvas>() is { HidesPressesFromGame: true };
        pressed = Target ? Target.GetInParents<Control>() : null;
        pressTime = pressed ? world.Time.RealNow : double.NegativeInfinity;
    }

    /// <summary>Returns whether a press was probably meant for a button that the previous click has just removed.</summary>
    bool IsSecondClick(Vector2 point) =>
        !(pressed && pressed.IsRunning)
        && world.Time.RealNow - pressTime < DoubleClickTime && Vector2.Distance(point, PressPoint) < DoubleClickReach;

    void FollowKey(Control control, Key key)
    {
        var node = control.Node;
        var box = node.Get<Box>()!;
        if (world.Input.Keys.WasPressed(key) && FindBox(box.LocalToScreen(box.Corner + box.Size / 2)) == node)
            node.Notify(static component => component.OnPointerPress());
        if (!world.Input.Keys.WasReleased(key) || !control.IsPressed) return;
        node.Notify(static component => component.OnPointerRelease());
        if (!world.Input.IsInterrupted) node.Notify(static component => component.OnPointerClick());
    }

    /// <summary>
    /// Returns the ray through a screen point, in the coordinates of a canvas. If <paramref name="canvas"/> is null, returns the ray in the
    /// world.
    /// </summary>
    internal Ray RayThrough(Vector2 screenPoint, Canvas? canvas)
    {
        if (canvas) return new Ray(new Vector3(Canvas.ScreenToCanvas(screenPoint), 0), Vector3.UnitZ);
        Gather();
        return camera
            ? camera.RayThrough(screenPoint)
            : new Ray(new Vector3((screenPoint - Screen.Size / 2) * 10 / Screen.Size.Y, -10), Vector3.UnitZ);
    }

    /// <summary>Returns the centre of a node in screen points, measured from the bottom left of the screen.</summary>
    public Vector2 ScreenPositionOf(Node node)
    {
        if (node.Get<Box>() is { } box) return box.LocalToScreen(box.Corner + box.Size / 2);
        return node.GetInParents<Canvas>() ? Canvas.CanvasToScreen(node.Position2D) : WorldToScreen(node.Position);
    }

    /// <summary>Converts a position in the world to a screen point.</summary>
    public Vector2 WorldToScreen(Vector3 position)
    {
        Gather();
        return camera ? camera.WorldToScreen(position).XY() : position.XY() * Screen.Size.Y / 10 + Screen.Size / 2;
    }

    /// <summary>Returns the point of a 2D world that lies under a screen point.</summary>
    public Vector2 ScreenToWorld(Vector2 screenPoint)
    {
        var ray = RayThrough(screenPoint, null);
        return ray.At(-ray.From.Z / ray.Direction.Z).XY();
    }

    Node? FindBox(Vector2 point)
    {
        Gather();
        for (var i = elements.Count - 1; i >= 0; i--)
        {
            var box = elements[i].Box;
            var isHit = box.IsModal || (box.BlocksPointer || box.Node.HandlesPointer) && box.Contains(point);
            if (isHit && CanBeHit(box.Node, point)) return box.Node;
        }
        return null;
    }

    /// <summary>
    /// Finds the frontmost <see cref="Box.IsModal">modal</see> page or popup. If it has changed, all presses end, so that a key or finger
    /// that is still down doesn't act on what the player sees now.
    /// </summary>
    internal void FindModal()
    {
        Gather();
        var front = elements.FindLast(static element => element.Box.IsModal).Box;
        if (front == modal) return;
        modal = front;
        world.Input.ReleaseAll();
    }

    /// <summary>Returns whether a UI element lies behind an open page or popup.</summary>
    internal bool IsCovered(Node node)
    {
        Gather();
        return elements.FindIndex(element => element.Box.Node == node) < elements.FindIndex(element => element.Box == modal);
    }

    /// <summary>Returns false if the node is hidden or clipped at this position, or if the pointer ignores the node.</summary>
    static bool CanBeHit(Node node, Vector2 point)
    {
        if (node.Get<Drawable>() is { IsRunning: false }) return false;
        for (var above = node; above; above = above.Parent)
        {
            if (above.Has<Group>(static group => !group.BlocksPointer)) return false;
            if (above.Get<ClipToBox>() is { IsRunning: true } && above.Get<Box>()?.Contains(point) == false) return false;
        }
        return true;
    }

    /// <summary>
    /// Returns the node of the topmost collider under a screen point. In 2D, the drawing order counts more than the distance.
    /// </summary>
    Node? FindCollider(Vector2 point)
    {
        if (colliders.Count == 0) return null;
        var ray = RayThrough(point, null);
        var isFlat = !camera || !camera.IsPerspective;
        var (top, nearest, found) = (int.MinValue, float.PositiveInfinity, default(Node));
        foreach (var collider in colliders)
        {
            if (!collider.IsRunning || collider.DistanceAlong(ray) is not { } distance) continue;
            var order = isFlat ? collider.Node.First<Drawable>(hidden: false)?.Order ?? 0 : 0;
            if (order < top || order == top && distance > nearest + SameDepth) continue;
            (top, nearest, found) = (order, distance, collider.Node);
        }
        return found;
    }

    /// <summary>If the tree has changed, rebuilds the lists for hit tests: colliders, and boxes in drawing order.</summary>
    void Gather()
    {
        if (orderVersion == world.OrderVersion) return;
        orderVersion = world.OrderVersion;
        camera = world.Find<Camera>();
        colliders.Clear();
        world.Root.Collect(colliders, hidden: false);
        boxes.Clear();
        world.Root.Collect(boxes, hidden: false);
        elements.Clear();
        foreach (var box in boxes)
            if (box.IsRunning) elements.Add(new Element(box, Layer(box.Node.GetInParents<Canvas>()), elements.Count));
        elements.Sort(static (a, b) => a.Layer != b.Layer ? a.Layer.CompareTo(b.Layer) : a.Index.CompareTo(b.Index));
        controlsWithShortcuts = [.. boxes.Select(static box => box.Node.Get<Control>()).OfType<Control>().Where(static control => control.Shortcuts.Length > 0)];
    }

    /// <summary>
    /// Returns the layer of a canvas in the drawing order. Canvases with a negative layer are behind the world, which has layer 0. The
    /// others are in front of it.
    /// </summary>
    static int Layer(Canvas? canvas) => canvas ? canvas.Order < 0 ? canvas.Order : canvas.Order + 1 : 0;

    /// <param name="Index">Index of the box in tree order.</param>
    readonly record struct Element(Box Box, int Layer, int Index);
}
