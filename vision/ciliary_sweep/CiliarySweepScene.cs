using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>A ball sweeps from side to side, and the eyes follow it.</summary>
public class CiliarySweepScene : FollowingScene
{
    protected override void Build()
    {
        Add<JiGameManager>();
        Add<JiTimerSystem>();
        Add<JiAudioManager>().backgroundMusic = Tunes.Space;
        Root.AddChild("Line").Add(new Plate { Size = new(8, 0.06f), Color = Theme.White.WithAlpha(0.25f) });
        Root.AddChild("Ball").With(new Ball { Color = Theme.Pink, Size = new(1.3f) }).With(new JiBallMovement());

        var controller = Add<JiUIController>();
        controller.startPanel = ExercisePages.StartPage(
            "小球左右走", [new(-1.4f, 0), new(1.4f, 0)], Theme.Pink, controller.startButton = ExercisePages.StartButton());
        controller.gamePanel = ExercisePages.TrainingPage(
            controller.gameTimerText = ExercisePages.Clock().At(Place.BottomRight));
        controller.restPanel = ExercisePages.RestPage(
            Text("距离下次训练："),
            controller.restTimerText = Number(""));
    }
}
