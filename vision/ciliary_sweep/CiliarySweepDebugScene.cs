namespace Whale.Vision.CiliarySweep;

/// <summary>
/// The ciliary sweep exercise with two debug panels and marks along the ball's path. Children never see this scene, because the main screen
/// doesn't list it.
/// </summary>
public sealed class CiliarySweepDebugScene : CiliarySweepScene
{
    protected override void Build()
    {
        base.Build();
        Add<JiDebugHelper>();
        Add<JiSceneTestHelper>();
        Root.AddChild("Path guide").Add(new PathGuide { Ball = Root.GetInChildren<JiBallMovement>()!, Order = 1 });
    }
}
