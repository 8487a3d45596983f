namespace Whale.Engine;

/// <summary>
/// Builds the nodes and components of one scene. Their hooks, such as <see cref="Component.OnCreate"/>, only run after <see cref="Build"/>
/// has finished. They run on parents before their children.
/// </summary>
public abstract class Scene
{
    public World World { get; internal set; } = null!;

    /// <summary>The parent of everything in the scene.</summary>
    public Node Root { get; internal set; } = null!;

    /// <summary>Whether the scene has only a few animations. If so, fewer frames are drawn while the player does nothing.</summary>
    public virtual bool IsCalm => false;

    /// <summary>Whether several fingers can touch at once. If false, only the finger that acts as the pointer counts.</summary>
    public virtual bool HasMultiTouch => true;

    /// <summary>
    /// Whether the player can hold several fingers on the world, for example to steer with one and tap with another. If false, a still
    /// finger stops counting when the next one comes down, because it may be a resting hand.
    /// </summary>
    public virtual bool HoldsSeveralFingers => false;

    /// <summary>Minimum width of the logical screen in points. In a narrower window, the whole screen is scaled down to fit.</summary>
    public virtual float MinWidth => Screen.MinWidth;

    /// <summary>
    /// Builds the scene with everything that its base classes add to it. Override this in a base class that adds the same objects to all
    /// its scenes, and <see cref="Build"/> in the scenes.
    /// </summary>
    protected internal virtual void BuildWithSharedObjects() => Build();

    protected abstract void Build();

    /// <summary>Adds a component on a new node, which is named after the component's type.</summary>
    protected T Add<T>() where T : Component, new() => Add(new T());

    protected T Add<T>(T component) where T : Component => Root.AddChild(typeof(T).Name).Add(component);
}
