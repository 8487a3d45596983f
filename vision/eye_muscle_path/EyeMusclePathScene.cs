using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>A ball moves horizontally, diagonally and vertically, and the eyes follow it.</summary>
public sealed class EyeMusclePathScene : FollowingScene
{
    static readonly Art[] Friends = [.. new[] { "tropical-fish", "turtle", "octopus", "blowfish" }.Select(Art.Emoji)];

    protected override Scenery Scenery { get; } = Still("#3F93CC", "#1B5490", "#1F5F9E", "#184C84");

    protected override void Build()
    {
        Add<ZhGameManager>();
        Add<ZhTimerSystem>();
        Add<ZhAudioManager>().backgroundMusic = Tunes.CalmSea;
        var ball = Root.AddChild("Ball").With(new ZhBallMovement()).Add(new Ball { Color = Theme.Coral, Passengers = Friends, Size = new(1.6f) });

        var controller = Add<ZhUIController>();
        controller.startPanel = ExercisePages.StartPage(
            "小球走四方", [new(-0.75f, 0), new(0.75f, 0), new(0, -0.75f), new(0, 0.75f)], ball, Scenery,
            controller.startButton = ExercisePages.StartButton());
        controller.gamePanel = ExercisePages.TrainingPage(
            controller.gameTimerText = ExercisePages.Clock().At(Anchor.BottomRight));
        controller.restPanel = ExercisePages.RestPage(
            controller.restTimerText = Text(""),
            Note("请休息，准备下一轮训练"));
    }
}
