namespace Whale.Engine;

/// <summary>An object in a scene. It has a name, a position, children, and components that give it behaviour.</summary>
public sealed class Node : Entity
{
    readonly List<Component> components = [];
    readonly List<Node> children = [];
    Vector3 localPosition;
    Quaternion localRotation = Quaternion.Identity;
    Vector3 localScale = Vector3.One;
    Matrix4x4 localToWorld = Matrix4x4.Identity;

    /// <summary>Like <see cref="localToWorld"/>, but includes effects such as shaking.</summary>
    Matrix4x4 localToWorldAsDrawn = Matrix4x4.Identity;

    /// <summary>Whether the two matrices are out of date. They are calculated when they are needed.</summary>
    bool isTransformStale;

    bool isActive = true;

    /// <summary>Whether the node still waits for its final parent. See <see cref="AddUnplaced"/>.</summary>
    bool isUnplaced;

    internal Node(World world, string name)
    {
        World = world;
        Name = name;
        Children = new NodeList(children);
    }

    public World World { get; }
    public string Name { get; set; }
    public Node? Parent { get; private set; }

    /// <summary>The children in drawing order, without destroyed ones. You can add or destroy children while you loop over them.</summary>
    public NodeList Children { get; }

    /// <summary>Role of the node in the game, such as "Player".</summary>
    public string Tag { get; set; } = "";

    /// <summary>Whether the node itself is active. The player sees it only if <see cref="IsActiveInTree"/> is true.</summary>
    public bool IsActive
    {
        get => isActive;
        set
        {
            if (isActive == value || IsDestroyed) return;
            isActive = value;
            UpdateIsActiveInTree();
        }
    }

    /// <summary>Whether this node and all its parents are active.</summary>
    public bool IsActiveInTree { get; private set; }

    public void Show() => IsActive = true;
    public void Hide() => IsActive = false;

    // ---- Components ----

    internal List<Component> Components => components;

    /// <summary>
    /// Adds a component and returns it. If the node is shown, the component's <c>OnCreate</c> and <c>OnEnable</c> run before this method
    /// returns.
    /// </summary>
    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Adds a component and returns it, not the node. To add several components in a row, use the kit's <c>With</c>.</summary>
    public T Add<T>(T component) where T : Component
    {
        component.Attach(this);
        components.Add(component);
        if (IsActiveInTree) component.UpdateIsRunning();
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    internal bool Has<T>(Predicate<T> matches) where T : Component
    {
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed && matches(found)) return true;
        return false;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Returns all components of a type on this node and its descendants, including hidden nodes.</summary>
    public List<T> GetAllInChildren<T>() where T : class
    {
        var found = new List<T>();
        Collect(found, includeHidden: true);
        return found;
    }

    public T? GetInChildren<T>() where T : class => First<T>(includeHidden: true);

    public T? GetInParents<T>() where T : class
    {
        for (var node = this; node; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Returns the first component of a type on this node and its descendants.</summary>
    internal T? First<T>(bool includeHidden) where T : class
    {
        if (!includeHidden && !IsActiveInTree) return null;
        if (Get<T>() is { } found) return found;
        foreach (var child in Children)
            if (child.First<T>(includeHidden) is { } foundBelow) return foundBelow;
        return null;
    }

    /// <summary>Adds all components of a type on this node and its descendants to a list.</summary>
    internal void Collect<T>(List<T> found, bool includeHidden) where T : class
    {
        if (!includeHidden && !IsActiveInTree) return;
        foreach (var component in components)
            if (component is T item && !component.IsDestroyed) found.Add(item);
        foreach (var child in Children) child.Collect(found, includeHidden);
    }

    /// <summary>Whether any running component of the node handles pointer events.</summary>
    public bool HandlesPointer => HandlesAny(Hooks.Pointer);

    /// <summary>Returns whether any running component of the node overrides at least one of these hooks.</summary>
    internal bool HandlesAny(Hooks hooks)
    {
        foreach (var component in components)
            if (component.IsRunning && (component.OverriddenHooks & hooks) != 0) return true;
        return false;
    }

    /// <summary>Calls a hook on each running component of the node.</summary>
    internal void Notify(Action<Component> hook)
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i].IsRunning) components[i].CallSafely(hook);
    }

    /// <summary>Calls a contact hook on each running component of the node that overrides it.</summary>
    internal void NotifyContact(Hooks contactHook, Contact contact)
    {
        Action<Component, Contact> hook = contactHook switch
        {
            Hooks.ContactStart => static (component, contact) => component.OnContactStart(contact),
            Hooks.Contact => static (component, contact) => component.OnContact(contact),
            _ => static (component, contact) => component.OnContactEnd(contact),
        };
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component.IsRunning && component.OverriddenHooks.HasFlag(contactHook)) component.CallSafely(hook, contact);
        }
    }

    // ---- The tree ----

    public Node AddChild(string name)
    {
        var child = new Node(World, name);
        child.SetParent(this, keepPosition: false);
        return child;
    }

    /// <summary>
    /// Adds a child that you can first move to its final parent. Only then is <see cref="Component.OnCreate"/> called on its components. If
    /// you don't move the child, it is called in the next frame at the latest.
    /// </summary>
    public Node AddUnplaced(string name)
    {
        var child = AddChild(name);
        // The components of a hidden node aren't created yet anyway.
        if (!IsActiveInTree) return child;
        // Hides the child until it is placed, so that its components aren't created before.
        child.isUnplaced = true;
        child.UpdateIsActiveInTree();
        World.Components.WaitingNodes.Add(child);
        return child;
    }

    /// <summary>Creates the components of a node that was added by <see cref="AddUnplaced"/>.</summary>
    internal void CreateWaitingComponents()
    {
        isUnplaced = false;
        UpdateIsActiveInTree();
    }

    /// <summary>Makes the node a child of another node, or of the scene's root if <paramref name="parent"/> is null.</summary>
    /// <param name="keepPosition">True keeps the node's position in the world. False keeps its local position.</param>
    public void SetParent(Node? parent, bool keepPosition = true)
    {
        parent ??= World.SceneRoot;
        if (parent == Parent || IsDestroyed) return;
        var position = Position;
        var rotation = Rotation;
        var scale = Scale;

        Parent?.children.Remove(this);
        Parent = parent;
        parent.children.Add(this);
        World.MarkTreeChanged();
        MarkMoved();
        Get<Box>()?.FitToParent();

        if (keepPosition)
        {
            Position = position;
            Rotation = rotation;
            // Don't divide by a scale of 0, which a parent has when it is about to grow.
            if (parent.Scale is { X: not 0, Y: not 0, Z: not 0 } parentScale) LocalScale = scale / parentScale;
        }
        // The node may have waited for this parent.
        isUnplaced = false;
        // Shows or hides the node like its new parent, and creates the components that have waited.
        UpdateIsActiveInTree();
    }

    /// <summary>Returns the child with this name, or the descendant at a path such as "Panel/Score". Hidden nodes are found too.</summary>
    public Node? FindChild(string path)
    {
        var node = this;
        foreach (var name in path.Split('/'))
        {
            node = node.Children.FirstOrDefault(child => child.Name == name);
            if (!node) return null;
        }
        return node;
    }

    /// <summary>Index among the node's siblings. Later siblings are drawn over earlier ones.</summary>
    public int SiblingIndex
    {
        get => Parent ? Parent.Children.IndexOf(this) : 0;
        set
        {
            if (!Parent) return;
            var siblings = Parent.children;
            // Destroyed siblings don't count, so they are removed as well.
            siblings.RemoveAll(node => node == this || !node);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            World.MarkTreeChanged();
        }
    }

    public void BringToFront() => SiblingIndex = int.MaxValue;
    public void SendToBack() => SiblingIndex = 0;

    /// <summary>Keeps the node when the scene changes, for as long as scenes of the same game are open.</summary>
    public void KeepInGame() => SetParent(World.KeptInGame);

    /// <summary>Keeps the node until the app ends. Use this only for services that outlast games, such as uploads and downloads.</summary>
    public void KeepForever() => SetParent(World.KeptForever);

    // ---- Transform. Coordinates are left-handed: x right, y up, z forward. Angles are in degrees. ----

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            localPosition = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            MarkMoved();
        }
    }

    public Vector3 Position
    {
        get => Parent ? Vector3.Transform(localPosition, Parent.LocalToWorld) : localPosition;
        set => LocalPosition = Parent ? Vector3.Transform(value, Parent.WorldToLocal) : value;
    }

    public Quaternion Rotation
    {
        get => Parent ? Parent.Rotation * localRotation : localRotation;
        set => LocalRotation = Parent ? Quaternion.Inverse(Parent.Rotation) * value : value;
    }

    public Vector3 Scale => Parent ? Parent.Scale * localScale : localScale;

    /// <summary>The position in 2D. Setting it leaves z unchanged.</summary>
    public Vector2 Position2D
    {
        get => Position.XY();
        set => Position = new Vector3(value, Position.Z);
    }

    public Vector2 LocalPosition2D
    {
        get => localPosition.XY();
        set => LocalPosition = new Vector3(value, localPosition.Z);
    }

    /// <summary>The local rotation in 2D, counter-clockwise, from 0 (inclusive) to 360 (exclusive) degrees.</summary>
    public float LocalAngle
    {
        get
        {
            var radians = 2 * MathF.Atan2(localRotation.Z, localRotation.W);
            return Angles.Wrap(radians * Angles.ToDegrees);
        }
        set => LocalRotation = Angles.FromEuler(0, 0, value);
    }

    /// <summary>The local scale as one factor for all axes.</summary>
    public float UniformScale
    {
        get => localScale.X;
        set => LocalScale = new Vector3(value);
    }

    /// <summary>
    /// Factor by which an effect, such as a pulse, enlarges the node for a moment. This is only visual: the node's own scale and its
    /// colliders don't change.
    /// </summary>
    public float EffectScale
    {
        get;
        set
        {
            field = value;
            MarkMoved();
        }
    } = 1;

    /// <summary>
    /// Offset by which an effect, such as shaking, moves the node for a moment. This is only visual: the node's own position and its
    /// colliders don't change.
    /// </summary>
    public Vector2 EffectOffset
    {
        get;
        set
        {
            field = value;
            MarkMoved();
        }
    }

    public Matrix4x4 LocalToWorld
    {
        get
        {
            if (isTransformStale) UpdateTransform();
            return localToWorld;
        }
    }

    public Matrix4x4 WorldToLocal => Inverse(LocalToWorld);

    /// <summary>
    /// The matrix that the node is drawn with: <see cref="LocalToWorld"/> with the <see cref="EffectScale"/> and <see cref="EffectOffset"/>
    /// of the node and its parents.
    /// </summary>
    public Matrix4x4 LocalToWorldAsDrawn
    {
        get
        {
            if (isTransformStale) UpdateTransform();
            return localToWorldAsDrawn;
        }
    }

    /// <summary>The inverse of <see cref="LocalToWorldAsDrawn"/>. Use it to draw something at a position in the world.</summary>
    public Matrix4x4 WorldToLocalAsDrawn => Inverse(LocalToWorldAsDrawn);

    static Matrix4x4 Inverse(Matrix4x4 matrix) => Matrix4x4.Invert(matrix, out var inverse) ? inverse : Matrix4x4.Identity;

    void UpdateTransform()
    {
        localToWorld = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
        localToWorld.Translation = localPosition;
        localToWorldAsDrawn = Matrix4x4.CreateScale(EffectScale) * localToWorld;
        localToWorldAsDrawn.Translation += new Vector3(EffectOffset, 0);
        if (Parent is { } parent)
        {
            localToWorld *= parent.LocalToWorld;
            localToWorldAsDrawn *= parent.LocalToWorldAsDrawn;
        }
        isTransformStale = false;
    }

    void MarkMoved()
    {
        // If the node's matrices are out of date, those of its descendants are, too.
        if (isTransformStale) return;
        isTransformStale = true;
        foreach (var child in children) child.MarkMoved();
    }

    // ---- Lifecycle ----

    public override void Destroy()
    {
        if (IsDestroyed) return;
        foreach (var child in Children) child.Destroy();
        for (var i = 0; i < components.Count; i++) components[i].Destroy();
        // The hooks of the components may have added further children.
        foreach (var newChild in Children) newChild.Destroy();
        IsActiveInTree = false;
        IsDestroyed = true;
        World.DestroyedEntities.Add(this);
    }

    /// <summary>Destroys the node after this many seconds of game time.</summary>
    public void DestroyAfter(float seconds) => World.Schedule.Call(this, seconds, Destroy);

    internal override void Detach() => Parent?.children.Remove(this);
    internal void Remove(Component component) => components.Remove(component);

    /// <summary>Updates <see cref="IsActiveInTree"/> for the node and all its descendants, parents before children.</summary>
    internal void UpdateIsActiveInTree()
    {
        // A node without a parent is hidden, unless it is the root of the world, which contains the root of the scene.
        var isParentShown = Parent ? Parent.IsActiveInTree : this == World.Root;
        var isShown = isActive && !isUnplaced && !IsDestroyed && isParentShown;
        if (isShown == IsActiveInTree) return;
        IsActiveInTree = isShown;
        World.MarkTreeChanged();

        // A component's hook may show or hide this node again, and so call this method once more. That call has then updated the rest.
        for (var i = 0; i < components.Count; i++)
        {
            if (WasChangedByHook()) return;
            components[i].UpdateIsRunning();
        }
        var childIndex = 0;
        while (childIndex < children.Count)
        {
            if (WasChangedByHook()) return;
            var child = children[childIndex];
            child.UpdateIsActiveInTree();
            // If the child has moved to another parent, the next child now has its index.
            var isStillHere = childIndex < children.Count && children[childIndex] == child;
            if (isStillHere) childIndex++;
        }

        bool WasChangedByHook() => IsActiveInTree != isShown;
    }

    public override string ToString() => Name;
}
