using Whale.TapGames.MissileDodge;

namespace Whale.Tests.Games;

/// <summary>Decides how a <see cref="SimulatedChild"/> steers the plane away from missiles.</summary>
sealed class MissileDodgePlayer(Play play)
{
    /// <summary>The child turns away from a missile that is closer than this.</summary>
    const float CloseDistance = 2;

    /// <summary>Once the child has begun to turn away, they go on until the missile is farther away than this.</summary>
    const float SafeDistance = 3;

    /// <summary>The key with which the child is turning away from a close missile, or null.</summary>
    Key? escapeKey;

    PlaneBehaviour Plane => play.Get<PlaneBehaviour>();

    /// <summary>Steers away from the nearest visible missile.</summary>
    public void Dodge(SimulatedChild child)
    {
        if (FindNearestMissile() is not { } missile) return;

        // Relative to the plane, whose nose points to positive Y.
        var offset = Vector3.Transform(missile.Node.Position, Plane.Node.WorldToLocal);
        var isEscaping = escapeKey != null;
        var dangerousDistance = isEscaping ? SafeDistance : CloseDistance;
        var isClose = offset.Length() < dangerousDistance;
        var isBehind = offset.Y < -MathF.Abs(offset.X);

        // While the missile is close, the child goes on in the same direction.
        var keyAwayFromMissile = offset.X < 0 ? Key.Right : Key.Left;
        var key = escapeKey ?? keyAwayFromMissile;
        escapeKey = isClose ? key : null;

        // The child lets missiles from behind come close before turning, because a close missile notices the turn too late.
        if (isClose || !isBehind) child.Hold(key);
    }

    MissileBehaviour? FindNearestMissile()
    {
        var visibleMissiles = play.World.FindAll<MissileBehaviour>().FindAll(IsVisible);
        return visibleMissiles.MinBy(missile => Vector2.Distance(missile.Node.Position2D, Plane.Node.Position2D));
    }

    bool IsVisible(MissileBehaviour missile)
    {
        var position = play.World.Viewport.ScreenPositionOf(missile.Node);
        var screenArea = new Rect(default, Screen.Size);
        return screenArea.Contains(position);
    }
}
