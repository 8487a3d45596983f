namespace Whale.Vision.Following;

/// <summary>A scene with a ball that the eyes follow, on still ground. All of it stands still while another window is in front.</summary>
public abstract class FollowingScene : GameScene
{
    protected sealed override Scenery Scenery => Scenery.Calm;

    protected override void Lay()
    {
        base.Lay();
        Add<StillWhileAway>();
    }
}
