namespace Whale.TapGames.MissileDodge;

/// <summary>Repeats the children of its node endlessly in all directions, wherever the camera is.</summary>
public sealed class EndlessSea : Component
{
    /// <summary>
    /// Size of the area that repeats. It has to be much larger than the window, so that nobody sees objects jump to the other side.
    /// </summary>
    public required Vector2 Size { get; init; }

    protected override void OnLateUpdate()
    {
        var eye = World.Pointer.ScreenToWorld(Screen.Size / 2);
        foreach (var child in Node.Children)
        {
            var turns = (child.Position2D - eye) / Size;
            child.Position2D -= new Vector2(MathF.Round(turns.X), MathF.Round(turns.Y)) * Size;
        }
    }
}
