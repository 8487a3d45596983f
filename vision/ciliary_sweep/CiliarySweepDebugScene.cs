namespace Whale.Vision.CiliarySweep;

/// <summary>The exercise with what developers want to know about it.</summary>
public sealed class CiliarySweepDebugScene : CiliarySweepScene
{
    protected override void Build()
    {
        base.Build();
        Add<JiDebugHelper>();
        Add<JiSceneTestHelper>();
    }
}
