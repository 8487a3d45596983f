namespace Whale.TapGames.BrickBreaker;

/// <summary>A brick. It grows to its full size when it appears.</summary>
public sealed class dzkBrick_script : Component
{
    /// <summary>Points for breaking the brick.</summary>
    public int score = 100;

    protected override void OnCreate()
    {
        var look = Node.Get<Picture>()!;
        var fullSize = look.Size;
        look.Size = default;
        var delay = 0.1f + Node.Position2D.Y * 0.05f; // The lower rows appear first.
        look.Animate(0, 1, 0.3f, fraction => look.Size = fullSize * fraction).Delay(delay).Ease(Ease.OutBack);
    }
}
