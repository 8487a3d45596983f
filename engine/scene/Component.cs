using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// What makes a node do something. Override the hooks below; each runs only while the component is alive,
/// switched on and on a shown node. Order in one frame: start, fixed update with its contacts, update,
/// due routines and delayed calls, late update, drawing.
/// </summary>
public abstract class Component : Entity
{
    bool isEnabled = true;
    bool wasCreated;

    public Node Node { get; private set; } = null!;
    public World World => Node.World;

    /// <summary>Whether it runs: alive, switched on, and on a shown node.</summary>
    public bool IsRunning { get; private set; }

    internal bool HasStarted { get; set; }
    internal Hooks Hooks { get; private set; }

    /// <summary>The component's own switch; switching it off leaves its routines running.</summary>
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            isEnabled = value;
            if (Node != null) Refresh();
        }
    }

    protected GameTime Time => World.Time;
    protected Input Input => World.Input;
    protected Dice Random => World.Random;
    protected Sound Sound => World.Sound;
    protected Log Log => World.Log;
    protected Settings Settings => World.Settings;
    protected Ruler Ruler => World.Ruler;

    // ---- Hooks ----

    /// <summary>Once, when the node is first shown; for a component added to a shown node, at once.</summary>
    protected internal virtual void OnCreate() { }

    /// <summary>Each time it begins to run.</summary>
    protected internal virtual void OnEnable() { }

    /// <summary>Once, before its first update, after everything of the scene was created.</summary>
    protected internal virtual void OnStart() { }

    protected internal virtual void OnFixedUpdate() { }
    protected internal virtual void OnUpdate() { }
    protected internal virtual void OnLateUpdate() { }

    /// <summary>Each time it stops running.</summary>
    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    /// <summary>A collider of this node, or of the body that it belongs to, began to touch another one.</summary>
    protected internal virtual void OnContactStart(Contact contact) { }

    protected internal virtual void OnContact(Contact contact) { }
    protected internal virtual void OnContactEnd(Contact contact) { }

    // The pointer, told before the frame's updates to the nearest node upwards from what it meets.

    protected internal virtual void OnPointerPress() { }

    /// <summary>Wherever the pointer is by now.</summary>
    protected internal virtual void OnPointerRelease() { }

    /// <summary>Pressed and released here; after the release.</summary>
    protected internal virtual void OnPointerClick() { }

    protected internal virtual void OnPointerEnter() { }
    protected internal virtual void OnPointerLeave() { }

    /// <summary>The pointer was pressed here and moved on. A press that turns into a drag of something else is no click.</summary>
    protected internal virtual void OnPointerDragStart() { }

    protected internal virtual void OnPointerDrag() { }
    protected internal virtual void OnPointerDragEnd() { }

    /// <summary>The back key went down. Return true to own the press; the youngest component is asked first.</summary>
    protected internal virtual bool OnBack() => false;

    protected internal virtual void OnSceneUnloaded(string scene) { }
    protected internal virtual void OnSceneLoaded(string scene) { }

    /// <summary>The window was minimised (true) or is back (false).</summary>
    protected internal virtual void OnPause(bool paused) { }

    /// <summary>The window came to the front (true) or another one did (false).</summary>
    protected internal virtual void OnFocus(bool focused) { }

    protected internal virtual void OnQuit() { }

    // ---- Routines and delayed calls, all on game time unless the wait says otherwise ----

    /// <summary>Starts a routine: it runs to its first wait at once, and ends with the node being hidden or destroyed.</summary>
    protected internal Coroutine Run(IEnumerator<Wait> steps) => World.Schedule.Run(this, steps);

    protected void StopCoroutines() => World.Schedule.StopCoroutines(this);

    /// <summary>Calls a method once after some seconds; several calls of one method may wait side by side.</summary>
    protected void After(float seconds, Action method) => World.Schedule.Call(this, seconds, method);

    protected void Every(float seconds, Action method, float first = -1) =>
        World.Schedule.Call(this, first < 0 ? seconds : first, method, seconds);

    protected void Cancel(Action method) => World.Schedule.Cancel(this, method);
    protected void CancelAll() => World.Schedule.Cancel(this, null);
    protected bool IsWaiting(Action method) => World.Schedule.IsWaiting(this, method);

    // ---- Life ----

    /// <summary>Destroys this component alone; its node stays.</summary>
    public override void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        World.Schedule.Forget(this);
        World.MarkOrder();
        var wasRunning = IsRunning;
        IsRunning = false;
        if (wasRunning) World.Guard(this, static component => component.OnDisable());
        if (wasCreated) World.Guard(this, static component => component.OnDestroy());
        World.Detaching.Add(this);
    }

    internal override void Detach() => Node.Remove(this);

    internal virtual void Attach(Node node)
    {
        if (Node != null) throw new InvalidOperationException($"{GetType().Name} is on {Node} already.");
        Node = node;
        Hooks = HookTable.Of(GetType());
    }

    internal void Refresh()
    {
        if (Node.IsShown && !wasCreated && !IsDestroyed)
        {
            wasCreated = true;
            World.Register(this);
            World.Guard(this, static component => component.OnCreate());
        }
        var running = Node.IsShown && isEnabled && !IsDestroyed;
        if (!Node.IsShown) World.Schedule.StopCoroutines(this);
        if (running == IsRunning) return;
        IsRunning = running;
        World.MarkOrder();
        World.Guard(this, running ? static component => component.OnEnable() : static component => component.OnDisable());
    }
}
