namespace Whale.Vision.Following;

/// <summary>A scene with a ball that the eyes follow, on still ground.</summary>
public abstract class FollowingScene : GameScene
{
    protected sealed override Scenery Scenery => Scenery.Calm;
}
