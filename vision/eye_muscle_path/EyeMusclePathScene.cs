using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>A ball goes across, aslant and up, and the eyes follow it.</summary>
public sealed class EyeMusclePathScene : FollowingScene
{
    protected override void Build()
    {
        Add<ZhGameManager>();
        Add<ZhTimerSystem>();
        Add<ZhAudioManager>().backgroundMusic = Tunes.CalmSea;
        Root.AddChild("Ball").With(new Ball { Color = Theme.Coral, Size = new(1.3f) }).With(new ZhBallMovement());

        var controller = Add<ZhUIController>();
        controller.startPanel = ExercisePages.StartPage(
            "小球走四方", [new(-0.75f, 0), new(0.75f, 0), new(0, -0.75f), new(0, 0.75f)], Theme.Coral,
            controller.startButton = ExercisePages.StartButton());
        controller.gamePanel = ExercisePages.TrainingPage(
            controller.gameTimerText = ExercisePages.Clock().At(Place.BottomRight));
        controller.restPanel = ExercisePages.RestPage(
            controller.restTimerText = Text(""),
            Note("请休息，准备下一轮训练"));
    }
}
