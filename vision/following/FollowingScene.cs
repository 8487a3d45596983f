namespace Whale.Vision.Following;

/// <summary>A scene in which the child follows a ball with their eyes. The background is static.</summary>
public abstract class FollowingScene : GameScene
{
    protected static Scenery StaticScenery(string topColor, string bottomColor, string farHills, string nearHills) =>
        new(
            Color.Hex(topColor),
            Color.Hex(bottomColor),
            Color.Hex(farHills),
            Color.Hex(nearHills),
            FloatingObjects.None,
            FloatingObjectSize: 0,
            Drift: default);
}
