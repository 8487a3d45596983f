namespace Whale.Engine;

/// <summary>
/// Finds what is under the mouse or the first finger: the topmost UI element, or else the nearest collider of the world. Then calls the
/// hooks of the components there. To read the position and the presses themselves, use <see cref="Input"/>.
/// </summary>
public sealed class Pointer
{
    /// <summary>
    /// Maximum time in seconds between the two presses of a double click. Small children take almost this long. With a higher value, an older
    /// child would miss the first tap on a new page.
    /// </summary>
    public const float DoubleClickSeconds = 0.5f;

    /// <summary>Maximum distance in screen points between the two presses of a double click.</summary>
    const float DoubleClickDistance = 30;

    /// <summary>Distances that differ by no more than this many units count as equal, because of rounding errors.</summary>
    const float DepthTolerance = 1e-4f;

    readonly World world;

    /// <summary>The control that the last press hit, or null if it hit something else.</summary>
    Control? lastPressedControl;

    /// <summary>Time of the last press, or minus infinity if it hit no control.</summary>
    double lastControlPressTime = double.NegativeInfinity;

    /// <summary>Pixel of the window under the last press. The press may have opened a scene with other screen points.</summary>
    Vector2 lastPressPixel;

    Node? lastClickedNode;
    double lastClickTime;

    /// <summary>The frontmost open page or popup that gets all input, or null.</summary>
    Box? modal;

    // These lists of the scene's contents are kept until its tree changes: see UpdateLists().
    readonly List<Box> boxes = [];
    readonly List<Element> elements = [];
    readonly List<Collider> colliders = [];
    Control[] controlsWithShortcuts = [];
    Camera? camera;

    /// <summary>Version of the tree for which the lists above were made.</summary>
    int listedVersion = -1;

    internal Pointer(World world) => this.world = world;

    /// <summary>Whether a UI element is under the pointer.</summary>
    public bool IsOverUI => Target;

    /// <summary>Whether the pointer is down outside the UI. Even a very short tap counts for one frame.</summary>
    public bool IsHeldInWorld => (world.Input.IsPointerDown || world.Input.WasPointerPressed) && !IsOverUI;

    /// <summary>Whether the pointer was pressed outside the UI in this frame.</summary>
    public bool WasPressedInWorld => world.Input.WasPointerPressed && !IsOverUI;

    /// <summary>
    /// Like <see cref="WasPressedInWorld"/>, but also true for further fingers, because two thumbs may take turns, and the first finger may
    /// be a hand that rests on a button. If a child taps with several fingers of a hand, only the first one counts.
    /// </summary>
    public bool WasTapped => Touches.Any(static finger => finger is { WasPressed: true, FollowsAnother: false });

    /// <summary>Like <see cref="WasTapped"/>, but also true for the space bar. For games with a single action and no button.</summary>
    public bool WasTapOrSpacePressed => WasTapped || world.Input.WasPressed(Key.Space);

    /// <summary>Whether a finger outside the UI or the space bar is down. Even a very short tap counts for one frame.</summary>
    public bool IsTapOrSpaceHeld => WasTapOrSpacePressed || Touches.Any() || world.Input.IsHeld(Key.Space);

    /// <summary>
    /// All fingers that are touching the screen outside the UI, for games that use several. A pressed mouse button counts as a finger.
    /// </summary>
    public IEnumerable<Finger> Touches
    {
        get
        {
            if (IsHeldInWorld) yield return world.Input.FirstFinger;
            foreach (var finger in world.Input.FurtherFingers)
            {
                var isTouching = finger.IsDown || finger.WasPressed;
                if (isTouching && !finger.IsOverUI && !HasJustReturned) yield return finger;
            }
        }
    }

    /// <summary>Whether a <see cref="Box.IsModal">modal</see> page or popup is open.</summary>
    internal bool HasModal => modal;

    /// <summary>UI element under the pointer, or null.</summary>
    internal Node? Target { get; private set; }

    /// <summary>
    /// Whether the player has only just brought the window back to the front, for example after a chat message. A press can click a button
    /// then, but doesn't count in the game, where it could end the round. This lasts long enough for a double click.
    /// </summary>
    bool HasJustReturned => !world.IsFocused || world.Time.RealNow - world.FocusTime < DoubleClickSeconds;

    IEnumerable<Finger> Fingers => world.Input.FurtherFingers.Prepend(world.Input.FirstFinger);

    /// <summary>
    /// Whether the pointer was already down in the last frame. This includes a pointer that is released now, because it wasn't pressed in
    /// this frame.
    /// </summary>
    bool WasAlreadyDown => world.Input.FirstFinger is { WasPressed: false } finger && (finger.IsDown || finger.WasReleased);

    /// <summary>
    /// Returns the finger whose press began on this node, or null if there is none. If there are several, returns the one that came down
    /// first, so that another finger of the same hand doesn't move a joystick.
    /// </summary>
    internal Finger? FingerOn(Node node) =>
        Fingers.Where(finger => finger.Gesture.BeganOn(node)).MinBy(static finger => finger.PressTime);

    /// <summary>
    /// Returns whether another finger of the same hand has already pressed this node, or a button that this one has just replaced.
    /// </summary>
    internal bool HasHandPressed(Node node, Finger finger)
    {
        if (!finger.FollowsAnother) return false;
        var appearTime = node.Get<Control>()?.AppearTime;
        var others = Fingers.Where(other => other != finger);
        return others.Any(other => other.Gesture.BeganOn(node) || other.IsDown && appearTime >= other.PressTime);
    }

    /// <summary>Returns whether any finger is holding this node down.</summary>
    internal bool IsHeld(Node node) => Fingers.Any(finger => finger.Gesture.IsStillOn(node));

    /// <summary>
    /// Notes that a finger clicks a node. Returns false if another finger has clicked the node since this one came down, because small
    /// children press with several fingers of a hand.
    /// </summary>
    internal bool TryClick(Node node, Finger finger)
    {
        if (node == lastClickedNode && lastClickTime > finger.PressTime) return false;
        lastClickedNode = node;
        lastClickTime = world.Time.RealNow;
        return true;
    }

    // ---- Calling the hooks in each frame ----

    internal void Advance()
    {
        AdvanceFirstFinger();
        foreach (var finger in world.Input.FurtherFingers) AdvanceFurtherFinger(finger);
        foreach (var control in controlsWithShortcuts)
        {
            foreach (var key in control.Shortcuts)
            {
                // An earlier shortcut may have destroyed this control.
                if (control) AdvanceShortcut(control, key);
            }
        }
    }

    void AdvanceFirstFinger()
    {
        var input = world.Input;
        var finger = input.FirstFinger;
        if (input.IsPressForWindow && !HasJustReturned) StartLatePress(finger);
        var touchedNode = FollowPointer();
        if (finger.WasPressed)
        {
            if (IsMeantForLastControl(finger.Point))
            {
                input.IsPressHidden = true;
                touchedNode = null;
            }
            else RecordPress(finger.Point);

            var isOnControl = Target && Target.GetInParents<Control>();
            input.IsPressForWindow = HasJustReturned && !isOnControl;
            if (input.IsPressForWindow) touchedNode = null;
        }
        finger.Gesture.Advance(finger, touchedNode, canClick: !input.IsInterrupted);
    }

    /// <summary>
    /// Lets the game see a press that has brought the window back, if the finger is still down. The player then wants to steer or drag.
    /// </summary>
    void StartLatePress(Finger finger)
    {
        world.Input.IsPressForWindow = false;
        if (finger.IsDown) finger.Press(world.Time.RealNow, followsAnother: false);
    }

    /// <summary>
    /// Calls the hover hooks for the movement of the pointer. While the pointer is down, this includes everything on its path, so that a
    /// quick finger skips nothing. Returns the node that is under the pointer now.
    /// </summary>
    Node? FollowPointer()
    {
        if (!WasAlreadyDown) return UpdateHover(world.Input.FirstFinger.Point);
        Node? touchedNode = null;
        foreach (var point in world.Input.PointerPath) touchedNode = UpdateHover(point);
        return touchedNode;
    }

    /// <summary>Calls the hover hooks of the node under the pointer, and returns this node.</summary>
    Node? UpdateHover(Vector2 point)
    {
        Target = FindElement(point);
        var touchedNode = IsOverUI ? Target : FindObject(point);
        world.Input.FirstFinger.Gesture.Hover(touchedNode);
        return touchedNode;
    }

    /// <summary>
    /// Returns whether a press was probably meant for a button that the previous click has just removed or covered with a popup, as by the
    /// second press of a double click.
    /// </summary>
    bool IsMeantForLastControl(Vector2 point)
    {
        var isControlStillThere = lastPressedControl && lastPressedControl.IsRunning;
        if (isControlStillThere && !IsCovered(lastPressedControl!.Node)) return false;

        var isSoon = world.Time.RealNow - lastControlPressTime < DoubleClickSeconds;
        var lastPressPoint = world.ScreenPointAt(lastPressPixel);
        var isNear = Vector2.Distance(point, lastPressPoint) < DoubleClickDistance;
        return isSoon && isNear;
    }

    void RecordPress(Vector2 point)
    {
        lastPressPixel = world.PixelOf(point);
        world.Input.IsPressHidden = Target && Target.GetInParents<Canvas>() is { HidesPressesFromGame: true };
        lastPressedControl = Target ? Target.GetInParents<Control>() : null;
        lastControlPressTime = lastPressedControl ? world.Time.RealNow : double.NegativeInfinity;
    }

    /// <summary>
    /// Handles an additional finger on a touchscreen. It can press controls such as buttons, and tap objects, but not drag them.
    /// </summary>
    void AdvanceFurtherFinger(Finger finger)
    {
        var element = FindElement(finger.Point);
        finger.IsOverUI = element;
        var controlNode = element ? element.GetInParents<Control>()?.Node : null;
        var touchedNode = element ? element : FindObject(finger.Point);
        var tappableNode = HasJustReturned ? null : FindTappable(touchedNode);
        var target = controlNode ? controlNode : tappableNode;

        finger.Gesture.Hover(controlNode);
        world.Input.CurrentFinger = finger;
        finger.Gesture.Advance(finger, target, canClick: !world.Input.IsInterrupted);
        world.Input.CurrentFinger = world.Input.FirstFinger;
        if (!finger.IsDown) finger.Gesture.Hover(null);
    }

    /// <summary>
    /// Returns the node that handles a tap on this node, or null. A component that follows the finger reads the position of the first one,
    /// so other fingers can't press its node.
    /// </summary>
    static Node? FindTappable(Node? touchedNode)
    {
        var node = touchedNode;
        while (node && !node.HandlesAny(Hooks.Press | Hooks.Drag)) node = node.Parent;
        if (!node) return null;
        // A component with drag hooks follows the finger. So does one with a release hook, which reads the finger's position in each update
        // until it is called.
        var followsFinger = node.HandlesAny(Hooks.Release | Hooks.Drag);
        return followsFinger ? null : node;
    }

    /// <summary>Presses, releases and clicks a control as its shortcut key is pressed and released.</summary>
    void AdvanceShortcut(Control control, Key key)
    {
        var node = control.Node;
        if (world.Input.Keys.WasPressed(key) && IsReachable(node)) node.Notify(static component => component.OnPointerPress());
        if (!world.Input.Keys.WasReleased(key) || !control.IsPressed) return;
        node.Notify(static component => component.OnPointerRelease());
        if (!world.Input.IsInterrupted) node.Notify(static component => component.OnPointerClick());
    }

    /// <summary>Returns whether a tap on the centre of a UI element would reach this element, and not something in front of it.</summary>
    bool IsReachable(Node element) => FindElement(ScreenPositionOf(element)) == element;

    // ---- Converting positions ----

    /// <summary>
    /// Returns the ray through a screen point, in the coordinates of a canvas. If <paramref name="canvas"/> is null, returns the ray in the
    /// world.
    /// </summary>
    internal Ray RayThrough(Vector2 screenPoint, Canvas? canvas)
    {
        if (canvas) return new Ray(new Vector3(Canvas.ScreenToCanvas(screenPoint), 0), Vector3.UnitZ);
        UpdateLists();
        if (camera) return camera.RayThrough(screenPoint);
        // Without a camera, the ray starts in front of the objects of a 2D world, which are near z = 0.
        var position = (screenPoint - Screen.Size / 2) * Camera.DefaultHeight / Screen.Size.Y;
        return new Ray(new Vector3(position, z: -10), Vector3.UnitZ);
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
        UpdateLists();
        if (camera) return camera.WorldToScreen(position).XY();
        return position.XY() * Screen.Size.Y / Camera.DefaultHeight + Screen.Size / 2;
    }

    /// <summary>Returns the point of a 2D world that lies under a screen point.</summary>
    public Vector2 ScreenToWorld(Vector2 screenPoint)
    {
        var ray = RayThrough(screenPoint, canvas: null);
        // Distance at which the ray meets the plane z = 0.
        var distance = -ray.From.Z / ray.Direction.Z;
        return ray.At(distance).XY();
    }

    // ---- Finding UI elements and objects ----

    /// <summary>
    /// Finds the frontmost <see cref="Box.IsModal">modal</see> page or popup. If it has changed, all presses end, so that a key or finger
    /// that is still down doesn't act on what the player sees now.
    /// </summary>
    internal void FindModal()
    {
        UpdateLists();
        // If none is open, FindLast returns an empty element, whose box is null.
        var frontmostModal = elements.FindLast(static element => element.Box.IsModal).Box;
        if (frontmostModal == modal) return;
        modal = frontmostModal;
        world.Input.ReleaseAll();
    }

    /// <summary>Returns whether a UI element lies behind an open page or popup.</summary>
    public bool IsCovered(Node node)
    {
        UpdateLists();
        var modalIndex = elements.FindIndex(element => element.Box == modal);
        var isPageOpen = modalIndex >= 0;
        if (!isPageOpen) return false;

        // The index of a hidden element is -1, so the page covers it too.
        var index = elements.FindIndex(element => element.Box.Node == node);
        return index < modalIndex;
    }

    /// <summary>Returns the topmost UI element under a screen point, or null.</summary>
    Node? FindElement(Vector2 point)
    {
        UpdateLists();
        for (var i = elements.Count - 1; i >= 0; i--)
        {
            var box = elements[i].Box;
            var takesPointer = box.BlocksPointer || box.Node.HandlesPointer;
            // A modal page gets all input, even beside its box.
            var isHit = box.IsModal || takesPointer && box.Contains(point);
            if (isHit && CanBeHit(box.Node, point)) return box.Node;
        }
        return null;
    }

    /// <summary>Returns false if the node is hidden or clipped at this position, or if the pointer ignores the node.</summary>
    static bool CanBeHit(Node node, Vector2 point)
    {
        if (node.Get<Drawable>() is { IsRunning: false }) return false;
        for (var ancestor = node; ancestor; ancestor = ancestor.Parent)
        {
            if (ancestor.Has<FadeGroup>(static group => !group.ReceivesPointer)) return false;
            var isClipped = ancestor.Get<ClipToBox>() is { IsRunning: true } && ancestor.Get<Box>()?.Contains(point) == false;
            if (isClipped) return false;
        }
        return true;
    }

    /// <summary>
    /// Returns the node of the topmost collider under a screen point. In 2D, the drawing order counts more than the distance.
    /// </summary>
    Node? FindObject(Vector2 point)
    {
        // The list is up to date, because FindElement() is always called first.
        if (colliders.Count == 0) return null;
        var ray = RayThrough(point, canvas: null);
        var is2D = !camera || !camera.IsPerspective;
        Node? topmost = null;
        var topmostOrder = int.MinValue;
        var topmostDistance = float.PositiveInfinity;
        foreach (var collider in colliders)
        {
            if (!collider.IsRunning || collider.DistanceAlong(ray) is not { } distance) continue;
            var order = is2D ? DrawingOrderOf(collider.Node) : 0;
            var isBehind = order < topmostOrder || order == topmostOrder && distance > topmostDistance + DepthTolerance;
            if (isBehind) continue;
            topmost = collider.Node;
            topmostOrder = order;
            topmostDistance = distance;
        }
        return topmost;
    }

    static int DrawingOrderOf(Node node) => node.First<Drawable>(includeHidden: false)?.Order ?? 0;

    /// <summary>If the tree has changed, updates the camera and the lists of colliders, controls and boxes in drawing order.</summary>
    void UpdateLists()
    {
        if (listedVersion == world.TreeVersion) return;
        listedVersion = world.TreeVersion;
        camera = world.Find<Camera>();
        colliders.Clear();
        world.Root.Collect(colliders, includeHidden: false);
        boxes.Clear();
        world.Root.Collect(boxes, includeHidden: false);

        elements.Clear();
        foreach (var box in boxes)
        {
            if (!box.IsRunning) continue;
            var layer = LayerOf(box.Node.GetInParents<Canvas>());
            elements.Add(new Element(box, layer, TreeIndex: elements.Count));
        }
        elements.Sort(static (a, b) => a.Layer != b.Layer ? a.Layer.CompareTo(b.Layer) : a.TreeIndex.CompareTo(b.TreeIndex));

        var controls = boxes.Select(static box => box.Node.Get<Control>()).OfType<Control>();
        controlsWithShortcuts = [.. controls.Where(static control => control.Shortcuts.Length > 0)];
    }

    /// <summary>
    /// Returns the layer of a canvas in the drawing order. Canvases with a negative layer are behind the world, which has layer 0. The
    /// others are in front of it.
    /// </summary>
    static int LayerOf(Canvas? canvas)
    {
        if (!canvas) return 0;
        return canvas.Order < 0 ? canvas.Order : canvas.Order + 1;
    }

    /// <summary>A box with its position in the drawing order: first by layer, then by tree order.</summary>
    readonly record struct Element(Box Box, int Layer, int TreeIndex);
}
