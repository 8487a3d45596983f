namespace Whale.Engine;

/// <summary>The components of a world. Starts and updates them, and notifies them of events, such as the opening of a scene.</summary>
sealed class Components
{
    /// <summary>All components on which <see cref="Component.OnCreate"/> was called, oldest first.</summary>
    readonly List<Component> createdComponents = [];

    /// <summary>Components on which <see cref="Component.OnStart"/> wasn't called yet.</summary>
    readonly List<Component> unstartedComponents = [];

    // Components that override OnFixedUpdate, OnUpdate or OnLateUpdate.
    readonly List<Component> fixedUpdateComponents = [];
    readonly List<Component> updateComponents = [];
    readonly List<Component> lateUpdateComponents = [];

    /// <summary>Nodes whose components are only created when the node has its final parent. See <see cref="Node.AddUnplaced"/>.</summary>
    public List<Node> WaitingNodes { get; } = [];

    /// <summary>Adds a new component to the lists that it belongs to.</summary>
    public void Register(Component component)
    {
        createdComponents.Add(component);
        unstartedComponents.Add(component);
        if (component.OverriddenHooks.HasFlag(Hooks.FixedUpdate)) fixedUpdateComponents.Add(component);
        if (component.OverriddenHooks.HasFlag(Hooks.Update)) updateComponents.Add(component);
        if (component.OverriddenHooks.HasFlag(Hooks.LateUpdate)) lateUpdateComponents.Add(component);
    }

    /// <summary>Starts all new components that run. The others stay in the list until they run or are destroyed.</summary>
    public void StartNew()
    {
        CreateWaiting();

        // RemoveAll can't be used here, because OnStart may add new components to the list.
        var keptCount = 0;
        for (var i = 0; i < unstartedComponents.Count; i++)
        {
            var component = unstartedComponents[i];
            if (component.IsRunning)
            {
                component.HasStarted = true;
                component.CallSafely(static component => component.OnStart());
            }
            else if (!component.IsDestroyed)
            {
                unstartedComponents[keptCount] = component;
                keptCount++;
            }
        }
        unstartedComponents.RemoveRange(keptCount, unstartedComponents.Count - keptCount);
    }

    /// <summary>Creates the components of all <see cref="WaitingNodes"/>.</summary>
    void CreateWaiting()
    {
        // The new components may add further nodes to the list.
        for (var i = 0; i < WaitingNodes.Count; i++) WaitingNodes[i].CreateWaitingComponents();
        WaitingNodes.Clear();
    }

    public void FixedUpdate() => CallHook(fixedUpdateComponents, static component => component.OnFixedUpdate());
    public void Update() => CallHook(updateComponents, static component => component.OnUpdate());
    public void LateUpdate() => CallHook(lateUpdateComponents, static component => component.OnLateUpdate());

    /// <summary>
    /// Calls a hook on all running components of a list. The hook may create new components, which are added to the list.
    /// </summary>
    static void CallHook(List<Component> components, Action<Component> hook)
    {
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component.IsRunning && component.HasStarted) component.CallSafely(hook);
        }
    }

    /// <summary>Calls a hook on all components, including disabled ones.</summary>
    public void NotifyAll(Action<Component> hook)
    {
        for (var i = 0; i < createdComponents.Count; i++)
            if (createdComponents[i]) createdComponents[i].CallSafely(hook);
    }

    /// <summary>Calls a hook on the running components, newest first, until one returns true.</summary>
    public void NotifyUntilHandled(Func<Component, bool> hook)
    {
        var isHandled = false;
        for (var i = createdComponents.Count - 1; i >= 0 && !isHandled; i--)
        {
            var component = createdComponents[i];
            if (component.IsRunning) component.CallSafely(handler => { isHandled = hook(handler); });
        }
    }

    /// <summary>
    /// Removes destroyed components from all lists, except for <see cref="unstartedComponents"/>. <see cref="StartNew"/> removes them
    /// there.
    /// </summary>
    public void RemoveDestroyed()
    {
        createdComponents.RemoveAll(static component => component.IsDestroyed);
        fixedUpdateComponents.RemoveAll(static component => component.IsDestroyed);
        updateComponents.RemoveAll(static component => component.IsDestroyed);
        lateUpdateComponents.RemoveAll(static component => component.IsDestroyed);
    }
}
