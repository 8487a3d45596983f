namespace Whale.Engine;

/// <summary>
/// Lays out the objects of one scene. Nothing runs while <see cref="Build"/> does: afterwards all components are created
/// from the top of the tree down, in the order in which they were added, and then they start in that same order.
/// </summary>
public abstract class Scene
{
    public World World { get; internal set; } = null!;

    /// <summary>The node that holds all of the scene.</summary>
    public Node Root { get; internal set; } = null!;

    /// <summary>Updates a second. Games that move by frames and not by seconds are tuned for theirs.</summary>
    public virtual int UpdateRate => 60;

    /// <summary>Whether it is a page on which little moves by itself, so that fewer pictures do while nobody touches anything.</summary>
    public virtual bool IsCalm => false;

    /// <summary>Whether fingers count while another one is on the display. If not, only the pointer does.</summary>
    public virtual bool HasMultiTouch => true;

    /// <summary>How wide the screen is at least, in points. A window that is less wide shows more above and below.</summary>
    public virtual float MinWidth => Screen.MinWidth;

    /// <summary>For kinds of scenes that share more than the game's own <see cref="Build"/>.</summary>
    protected internal virtual void BuildWhole() => Build();

    protected abstract void Build();

    /// <summary>Adds a component on a node of its own, named after it.</summary>
    protected T Add<T>() where T : Component, new() => Add(new T());

    protected T Add<T>(T component) where T : Component => Root.AddChild(typeof(T).Name).Add(component);
}
