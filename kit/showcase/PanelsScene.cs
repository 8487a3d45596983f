namespace Whale.Kit.Showcase;

/// <summary>Shows an <see cref="Widgets.EyePanel"/> with some text added.</summary>
public sealed class PanelsScene : GameScene
{
    protected override void Build()
    {
        var advice = Text("戴上眼镜，选择要训练的那只眼睛。");
        var eyePanel = EyePanel(ShowLens, example: Picture(Art.Emoji("whale"), 200));
        eyePanel.AddElement(advice);

        void ShowLens(Eye eye) => advice.Text = eye == Eye.Left ? "蓝色的镜片在左眼前面。" : "红色的镜片在右眼前面。";
    }
}
