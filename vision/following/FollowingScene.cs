namespace Whale.Vision.Following;

/// <summary>A scene in which the child follows a ball with their eyes. The background is static.</summary>
public abstract class FollowingScene : GameScene
{
    protected static Scenery StaticScenery(string skyTop, string skyBottom, string farHills, string nearHills) =>
        new(
            Color.Hex(skyTop),
            Color.Hex(skyBottom),
            Color.Hex(farHills),
            Color.Hex(nearHills),
            FloatingObjects.None,
            FloatingObjectSize: 0,
            Drift: default);
}
