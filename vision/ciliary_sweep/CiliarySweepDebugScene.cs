namespace Whale.Vision.CiliarySweep;

/// <summary>The exercise with two debug panels for developers.</summary>
public sealed class CiliarySweepDebugScene : CiliarySweepScene
{
    protected override void Build()
    {
        base.Build();
        Add<JiDebugHelper>();
        Add<JiSceneTestHelper>();
    }
}
