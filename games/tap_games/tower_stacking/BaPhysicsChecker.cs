namespace Whale.TapGames.TowerStacking;

/// <summary>Detects that the tower is falling, and throws its pieces apart.</summary>
public sealed class BaPhysicsChecker : Component
{
    /// <summary>Largest angle by which a piece may tilt before the tower counts as falling, in degrees.</summary>
    const float maxPlatformAngle = 25;

    /// <summary>A piece has missed the tower if it is more than this many units below its intended height.</summary>
    const float Tolerance = 1;

    /// <param name="tower">Node whose children are the pieces of the tower, in the order in which they were dropped.</param>
    public Node? FindUnstable(Node tower)
    {
        foreach (var (i, piece) in tower.Children.Index())
            if (MathF.Min(piece.LocalAngle, 360 - piece.LocalAngle) > maxPlatformAngle || piece.Position2D.Y < BaGameManager.HeightOf(i) - Tolerance) return piece;
        return null;
    }

    public void PlayCollapseEffect(Node tower, Node unstable)
    {
        if (unstable.Get<Picture>() is { } look) look.ColorTo(Theme.Red, 0.3f).PingPong().Repeat(3);
        foreach (var piece in tower.Children)
            if (piece.Get<Body2D>() is { Type: BodyType.Dynamic } body)
            {
                body.AddImpulse(new(Random.Range(-3f, 3), Random.Range(-1f, 3)));
                body.AddAngularImpulse(Random.Range(-5f, 5));
            }
        Sound.Play(Sounds.Crash);
        ShakeScreen();
    }
}
