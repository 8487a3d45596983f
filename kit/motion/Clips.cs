namespace Whale.Kit;

/// <summary>
/// The movements that a thing knows by name, and plays one at a time:
/// <c>new Clips { ["Jump"] = bird => bird.MoveBy(new(0, 2), 0.3f).Swing() }</c>
/// </summary>
public sealed class Clips : Component
{
    readonly Dictionary<string, Func<Node, Tween>> known = [];
    Tween? playing;

    public Func<Node, Tween> this[string name]
    {
        set => known[name] = value;
    }

    /// <summary>The one that was played last.</summary>
    public string Current { get; private set; } = "";

    /// <summary>How much of it is over, from 0 to 1.</summary>
    public float Progress => playing?.Progress ?? 0;

    /// <summary>Begins a movement and ends the one before. One that is running goes on.</summary>
    public void Play(string name)
    {
        if (name == Current && playing is { IsOver: false }) return;
        if (!known.TryGetValue(name, out var clip))
        {
            Log.Warning($"[Clips] {Node} knows no \"{name}\".");
            return;
        }
        playing?.Stop();
        (Current, playing) = (name, clip(Node));
    }
}
