namespace Whale.Vision.CiliarySweep;

/// <summary>The ciliary sweep exercise with two debug panels.</summary>
public sealed class CiliarySweepDebugScene : CiliarySweepScene
{
    protected override void Build()
    {
        base.Build();
        Add<JiDebugHelper>();
        Add<JiSceneTestHelper>();
    }
}
