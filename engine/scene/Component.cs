using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// Gives a node its behaviour: override the hooks below. Updates, contacts and pointer events reach a component only while
/// <see cref="IsRunning"/>. Order in one frame: start, fixed update with its contacts, update, due coroutines and delayed calls, late
/// update, drawing.
/// </summary>
public abstract class Component : Entity
{
    bool isEnabled = true;
    bool wasCreated;

    public Node Node { get; private set; } = null!;
    public World World => Node.World;

    /// <summary>Whether the component is enabled and its node is visible.</summary>
    public bool IsRunning { get; private set; }

    internal bool HasStarted { get; set; }
    internal Hooks OverriddenHooks { get; private set; }

    /// <summary>Whether the component itself is enabled. Disabling it doesn't stop its coroutines.</summary>
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            isEnabled = value;
            if (Node != null) UpdateIsRunning();
        }
    }

    protected GameTime Time => World.Time;
    protected Input Input => World.Input;
    protected Dice Random => World.Random;
    protected Sound Sound => World.Sound;
    protected Log Log => World.Log;
    protected Settings Settings => World.Settings;

    /// <summary>Converts millimetres to screen points, for everything that must have an exact size on the display.</summary>
    protected Ruler Ruler => World.Ruler;

    // ---- Hooks ----

    /// <summary>Called once, as soon as the component's node is visible.</summary>
    protected internal virtual void OnCreate() { }

    /// <summary>Called each time the component starts to run.</summary>
    protected internal virtual void OnEnable() { }

    /// <summary>Called once, before the first update. By then, all components of the scene have been created.</summary>
    protected internal virtual void OnStart() { }

    /// <summary>
    /// Called before each step of physics, 50 times per second. Use it only for forces and velocities: a node that is moved here judders,
    /// because the display shows more pictures than that.
    /// </summary>
    protected internal virtual void OnFixedUpdate() { }

    protected internal virtual void OnUpdate() { }
    protected internal virtual void OnLateUpdate() { }

    /// <summary>Called each time the component stops running.</summary>
    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    /// <summary>Called when a collider on this node, or one that belongs to this node's body, starts to touch another collider.</summary>
    protected internal virtual void OnContactStart(Contact contact) { }

    protected internal virtual void OnContact(Contact contact) { }
    protected internal virtual void OnContactEnd(Contact contact) { }

    // Pointer events are sent before the frame's updates, to the node under the pointer or its nearest parent that handles them.

    protected internal virtual void OnPointerPress() { }

    /// <summary>Called on the node that was pressed, wherever the pointer is now.</summary>
    protected internal virtual void OnPointerRelease() { }

    /// <summary>Called when the pointer has been pressed and released on this node, and hasn't dragged it.</summary>
    protected internal virtual void OnPointerClick() { }

    protected internal virtual void OnPointerEnter() { }
    protected internal virtual void OnPointerLeave() { }

    /// <summary>Called when the player starts to drag this node. If the press began on a button in it, that button isn't clicked.</summary>
    protected internal virtual void OnPointerDragStart() { }

    protected internal virtual void OnPointerDrag() { }
    protected internal virtual void OnPointerDragEnd() { }

    /// <summary>
    /// Called when the back key is pressed. Return true if you handle the key. The newest component is called first. After one has returned
    /// true, no others are called.
    /// </summary>
    protected internal virtual bool OnBack() => false;

    protected internal virtual void OnSceneUnloaded(string scene) { }
    protected internal virtual void OnSceneLoaded(string scene) { }

    /// <summary>Called when the window is minimised (true) or restored (false).</summary>
    protected internal virtual void OnMinimise(bool paused) { }

    /// <summary>Called when the window gains (true) or loses (false) the focus.</summary>
    protected internal virtual void OnFocus(bool focused) { }

    protected internal virtual void OnQuit() { }

    /// <summary>
    /// Whether the app has to continue after <see cref="OnQuit"/>, for example until an upload has arrived. The window is gone by then. See
    /// <see cref="World.ShutDown"/>.
    /// </summary>
    protected internal virtual bool HasUnfinishedWork => false;

    // ---- Coroutines and delayed calls. They wait in game time, except for Wait.RealSeconds. ----

    /// <summary>Starts a coroutine and immediately runs it up to its first wait. It stops when the node is hidden or destroyed.</summary>
    protected internal Coroutine Run(IEnumerator<Wait> steps) => World.Schedule.Run(this, steps);

    protected void StopCoroutines() => World.Schedule.StopCoroutines(this);

    /// <summary>Calls a method once after this many seconds. Several calls of the same method can be pending.</summary>
    protected void After(float seconds, Action method) => World.Schedule.Call(this, seconds, method);

    /// <summary>Calls a method again and again.</summary>
    /// <param name="seconds">Time between two calls.</param>
    /// <param name="firstDelay">Time until the first call. By default, it is the same as between two calls.</param>
    protected void Every(float seconds, Action method, float? firstDelay = null) =>
        World.Schedule.Call(this, firstDelay ?? seconds, method, period: seconds);

    protected void Cancel(Action method) => World.Schedule.Cancel(this, method);
    protected void CancelCalls() => World.Schedule.CancelCalls(this);
    protected bool IsScheduled(Action method) => World.Schedule.IsScheduled(this, method);

    // ---- Lifecycle ----

    /// <summary>Destroys only this component, not its node.</summary>
    public override void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        World.Schedule.CancelEverything(this);
        World.MarkTreeChanged();

        var wasRunning = IsRunning;
        IsRunning = false;
        if (wasRunning) this.CallSafely(static component => component.OnDisable());
        if (wasCreated) this.CallSafely(static component => component.OnDestroy());
        World.DestroyedEntities.Add(this);
    }

    internal override void Detach() => Node.Remove(this);

    internal virtual void Attach(Node node)
    {
        if (Node != null)
        {
            throw new InvalidOperationException(
                $"This {GetType().Name} is already on the node \"{Node}\". Create a new one for each node.");
        }
        Node = node;
        OverriddenHooks = HookTable.Of(GetType());
    }

    /// <summary>Creates, enables or disables the component after its node or the component itself has been shown or hidden.</summary>
    internal void UpdateIsRunning()
    {
        if (Node.IsActiveInTree && !wasCreated && !IsDestroyed)
        {
            wasCreated = true;
            World.Components.Register(this);
            this.CallSafely(static component => component.OnCreate());
        }

        // OnCreate may have hidden the node or destroyed the component.
        var shouldRun = Node.IsActiveInTree && isEnabled && !IsDestroyed;
        if (!Node.IsActiveInTree) World.Schedule.StopCoroutines(this);
        if (shouldRun == IsRunning) return;
        IsRunning = shouldRun;
        World.MarkTreeChanged();
        if (shouldRun) this.CallSafely(static component => component.OnEnable());
        else this.CallSafely(static component => component.OnDisable());
    }
}
