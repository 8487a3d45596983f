namespace Whale.Kit.Showcase;

/// <summary>A panel, and what can be on it.</summary>
public sealed class PanelsScene : GameScene
{
    protected override void Build()
    {
        Panel("选择训练眼",
            Text("戴上眼镜，选择要训练的那只眼睛。"),
            Row(EyeButton(Eye.Left), EyeButton(Eye.Right)));
    }
}
