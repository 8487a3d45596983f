namespace Whale.TapGames.MissileDodge;

/// <summary>Repeats the children of its node endlessly in all directions, wherever the camera is.</summary>
public sealed class EndlessSea : Component
{
    /// <summary>
    /// Size of the area that repeats. It has to be much larger than the window, so that nobody sees objects jump to the other side.
    /// </summary>
    public required Vector2 Size { get; init; }

    /// <summary>Moves each object by whole repetitions, to where it is closest to the middle of the window.</summary>
    protected override void OnLateUpdate()
    {
        var windowCenter = World.Viewport.ScreenToWorld(Screen.Size / 2);
        foreach (var child in Node.Children)
        {
            var repetitions = (child.Position2D - windowCenter) / Size;
            var wholeRepetitions = new Vector2(MathF.Round(repetitions.X), MathF.Round(repetitions.Y));
            child.Position2D -= wholeRepetitions * Size;
        }
    }
}
