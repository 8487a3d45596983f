using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>A ball moves around a circle, and the eyes follow it.</summary>
public sealed class ZongheJirouXunlianScene : FollowingScene
{
    static readonly Art[] Friends = [.. new[] { "owl", "rocket", "bat", "glowing-star" }.Select(Art.Emoji)];

    protected override Scenery Scenery { get; } = Still("#1B1B4A", "#3A2F78", "#2C2560", "#221C50");

    protected override void Build()
    {
        Add<ZhGameManager>();
        Add<ZhTimerSystem>();
        Add<ZhAudioManager>().backgroundMusic = Tunes.Carousel;
        var ball = Root.AddChild("Ball").With(new ZhBallMovement()).Add(new Ball { Color = Theme.Green, Passengers = Friends, Size = new(1.6f) });

        var controller = Add<ZhUIController>();
        controller.startPanel = ExercisePages.StartPage(
            "小球转圈圈", ZhBallMovement.Circle(radius: 0.7f), ball, Scenery,
            controller.startButton = ExercisePages.StartButton());
        controller.gamePanel = ExercisePages.TrainingPage(
            controller.gameTimerText = ExercisePages.Clock().At(Anchor.BottomRight));
        controller.restPanel = ExercisePages.RestPage(
            Row(Text("距离下次训练："), controller.restTimerText = ExercisePages.Clock()));
    }
}
