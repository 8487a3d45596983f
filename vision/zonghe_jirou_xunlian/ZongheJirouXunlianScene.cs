using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>A ball moves around a circle, and the eyes follow it.</summary>
public sealed class ZongheJirouXunlianScene : FollowingScene
{
    static readonly Art[] BallPictures = [Art.Emoji("owl"), Art.Emoji("rocket"), Art.Emoji("bat"), Art.Emoji("glowing-star")];

    protected override Scenery Scenery { get; } =
        StaticScenery(skyTop: "#1B1B4A", skyBottom: "#3A2F78", farHills: "#2C2560", nearHills: "#221C50");

    protected override void Build()
    {
        Add<ZhGameManager>();
        Add<ZhTimerSystem>();
        Add<ZhAudioManager>().backgroundMusic = Tunes.Carousel;
        var ballNode = Root.AddChild("Ball");
        ballNode.Add(new ZhBallMovement());
        var ball = ballNode.Add(new Ball { Color = Theme.Green, Pictures = BallPictures, Size = new(1.6f) });

        var controller = Add<ZhUIController>();
        var previewPath = ZhBallMovement.Circle(radius: 0.7f);
        controller.startButton = ExercisePages.StartButton();
        controller.startPanel = ExercisePages.StartPage("小球转圈圈", previewPath, ball, Scenery, controller.startButton);
        controller.gamePanel = ExercisePages.TrainingPage(
            controller.gameTimerText = ExercisePages.Clock().At(Anchor.BottomRight));
        controller.restPanel = ExercisePages.RestPage(
            Row(Text("距离下次训练："), controller.restTimerText = ExercisePages.Clock()));
    }
}
