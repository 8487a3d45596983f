using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>A ball moves horizontally, diagonally and vertically, and the eyes follow it.</summary>
public sealed class EyeMusclePathScene : FollowingScene
{
    static readonly Art[] BallPictures = [Art.Emoji("tropical-fish"), Art.Emoji("turtle"), Art.Emoji("octopus"), Art.Emoji("blowfish")];

    /// <summary>
    /// Corners of the path in the preview. The ball of the exercise has its path in <see cref="ZhBallMovement.pathPoints"/>.
    /// </summary>
    static readonly Vector2[] PreviewPath = [new(-0.75f, 0), new(0.75f, 0), new(0, -0.75f), new(0, 0.75f)];

    protected override Scenery Scenery { get; } =
        StaticScenery(skyTop: "#3F93CC", skyBottom: "#1B5490", farHills: "#1F5F9E", nearHills: "#184C84");

    protected override void Build()
    {
        Add<ZhGameManager>();
        Add<ZhTimerSystem>();
        Add<ZhAudioManager>().backgroundMusic = Tunes.CalmSea;
        var ballNode = Root.AddChild("Ball");
        ballNode.Add(new ZhBallMovement());
        var ball = ballNode.Add(new Ball { Color = Theme.Coral, Pictures = BallPictures, Size = new(1.6f) });

        var controller = Add<ZhUIController>();
        controller.startButton = ExercisePages.StartButton();
        controller.startPanel = ExercisePages.StartPage("小球走四方", PreviewPath, ball, Scenery, controller.startButton);
        controller.gamePanel = ExercisePages.TrainingPage(
            controller.gameTimerText = ExercisePages.Clock().At(Anchor.BottomRight));
        controller.restPanel = ExercisePages.RestPage(
            controller.restTimerText = Text(""),
            Note("请休息，准备下一轮训练"));
    }
}
