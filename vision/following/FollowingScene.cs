namespace Whale.Vision.Following;

/// <summary>A scene in which the child follows a ball with their eyes. The background is static.</summary>
public abstract class FollowingScene : GameScene
{
    protected static Scenery Still(string high, string low, string far, string near) =>
        new(Color.Hex(high), Color.Hex(low), Color.Hex(far), Color.Hex(near), FloatingObjects.None, 0, default);
}
