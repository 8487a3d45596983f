using Whale.Vision.RedBlue;

namespace Whale.Vision.Looming;

/// <summary>Red and blue balls fly at the child, who only looks.</summary>
public sealed class LoomingScene : RedBlueScene
{
    const float TemplateScale = 0.2f;

    static readonly Template Circle = new("Circle", node =>
    {
        node.Zoom = TemplateScale;
        node.Add(new YcCircleController { redDot = node.Put(Dot(Eye.Right)), blueDot = node.Put(Dot(Eye.Left)) });
    });

    static Picture Dot(Eye eye) => Picture(Pictures.Ball, 60).SeenBy(eye);

    protected override void Build()
    {
        var sky = Layer().Named("Stars").With(new StarField()).Add<YcBackgroundShaker>();
        var game = Layer().Named("Game").Add(new YcGameManager { backgroundShaker = sky, circle = Circle, blueUFO = UFO(Eye.Left), redUFO = UFO(Eye.Right) });

        var screens = Add<YcUIManager>();
        screens.gameManager = game;
        screens.selectPanel = Panel("选择训练眼", Row(screens.leftEyeButton = EyeButton(Eye.Left), screens.rightEyeButton = EyeButton(Eye.Right)));
        screens.startPanel = Panel("看着中间",
            Preview.Of(Layer().Add(new Shower { Circle = Circle }).Node),
            Text("戴上红蓝眼镜，看小球飞过来。"),
            screens.startGameButton = Button(Signs.Play, "开始", Theme.Teal));
        screens.gamePanel = Layer();
    }

    static Template UFO(Eye eye) => new($"UFO for the {eye} eye", node =>
    {
        node.Zoom = TemplateScale;
        node.Add(new YcUFOController { imageComponent = node.Put(Picture(Pictures.UFO, 260).SeenBy(eye)) });
    });
}
