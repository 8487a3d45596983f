using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>A ball glides round a circle, and the eyes follow it.</summary>
public sealed class ZongheJirouXunlianScene : FollowingScene
{
    protected override void Build()
    {
        Add<ZhGameManager>();
        Add<ZhTimerSystem>();
        Add<ZhAudioManager>().backgroundMusic = Tunes.Carousel;
        Root.AddChild("Ball").With(new Ball { Color = Theme.Green, Size = new(1.3f) }).With(new ZhBallMovement());

        var controller = Add<ZhUIController>();
        controller.startPanel = ExercisePages.StartPage(
            "小球转圈圈", ZhBallMovement.Circle(radius: 0.7f), Theme.Green,
            controller.startButton = ExercisePages.StartButton());
        controller.gamePanel = ExercisePages.TrainingPage(
            controller.gameTimerText = ExercisePages.Clock().At(Place.BottomRight));
        controller.restPanel = ExercisePages.RestPage(
            Row(Text("距离下次训练："), controller.restTimerText = ExercisePages.Clock()));
    }
}
