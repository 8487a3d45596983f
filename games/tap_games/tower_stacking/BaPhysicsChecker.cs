namespace Whale.TapGames.TowerStacking;

/// <summary>Detects that the tower is falling, and throws its pieces apart.</summary>
public sealed class BaPhysicsChecker : Component
{
    /// <summary>A piece has missed the tower if it is more than this many units below its intended position.</summary>
    const float MaxDepth = 1;

    /// <summary>A platform that rotates faster than this is tipping. In degrees per second.</summary>
    const float MinTippingSpeed = 1;

    /// <summary>Largest angle by which a pillar or a platform may tilt before the tower counts as falling, in degrees.</summary>
    public float maxPlatformAngle = 25;

    public bool IsTipping(Node platform) => MathF.Abs(platform.Get<Body2D>()!.AngularVelocity) >= MinTippingSpeed;

    /// <summary>Returns a piece that tilts or has missed the tower, or null if the tower is stable.</summary>
    /// <param name="tower">Node whose children are the pieces of the tower, in the order in which they were dropped.</param>
    public Node? FindUnstable(Node tower)
    {
        foreach (var (i, piece) in tower.Children.Index())
        {
            // An angle of 350 degrees is a tilt by 10 degrees.
            var tilt = MathF.Min(piece.LocalAngle, 360 - piece.LocalAngle);
            var hasMissedTower = piece.Position2D.Y < BaGameManager.PlannedY(i) - MaxDepth;
            if (tilt > maxPlatformAngle || hasMissedTower) return piece;
        }
        return null;
    }

    public void PlayCollapseEffect(Node tower, Node unstablePiece)
    {
        if (unstablePiece.Get<Picture>() is { } look) look.ColorTo(Theme.Red, 0.3f).PingPong().Repeat(3);
        foreach (var piece in tower.Children)
        {
            // The lower floors and a piece that the player hasn't dropped yet stay where they are.
            if (piece.Get<Body2D>() is not { Type: BodyType.Dynamic } body) continue;
            body.AddImpulse(new(Random.Range(-3f, 3), Random.Range(-1f, 3)));
            body.AddAngularImpulse(Random.Range(-5f, 5));
        }
        Sound.Play(Sounds.Crash);
        ShakeScreen();
    }
}
