namespace Whale.Engine;

/// <summary>Which keys are held, and which were pressed or released in this frame.</summary>
sealed class Keys
{
    readonly HashSet<Key> held = [];
    readonly HashSet<Key> pressed = [];
    readonly HashSet<Key> released = [];

    public bool IsAnyHeld => held.Count > 0;
    public bool WasAnyPressed => pressed.Count > 0;
    public bool WasAnyReleased => released.Count > 0;

    public bool IsHeld(Key key) => held.Contains(key);
    public bool WasPressed(Key key) => pressed.Contains(key);
    public bool WasReleased(Key key) => released.Contains(key);

    public void Advance()
    {
        pressed.Clear();
        released.Clear();
    }

    public void Press(Key key)
    {
        if (held.Add(key)) pressed.Add(key);
    }

    public void Release(Key key)
    {
        if (held.Remove(key)) released.Add(key);
    }

    public void ReleaseAll()
    {
        released.UnionWith(held);
        held.Clear();
    }
}
