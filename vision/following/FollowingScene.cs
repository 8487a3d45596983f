namespace Whale.Vision.Following;

/// <summary>A scene with a ball that the eyes follow, in a place where nothing else moves.</summary>
public abstract class FollowingScene : GameScene
{
    protected static Scenery Still(string high, string low, string far, string near) =>
        new(Color.Hex(high), Color.Hex(low), Color.Hex(far), Color.Hex(near), Flecks.None, 0, default);
}
