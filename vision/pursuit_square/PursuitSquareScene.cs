using Whale.Vision.Following;

namespace Whale.Vision.PursuitSquare;

/// <summary>The child follows a ball with their eyes as it moves around a square.</summary>
public sealed class PursuitSquareScene : FollowingScene
{
    const float SquareSize = 690;

    static readonly Art[] Friends = [.. new[] { "hamster", "fox", "panda", "frog", "koala" }.Select(Art.Emoji)];

    protected override Scenery Scenery => Scenery.Calm;
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        var manager = Add<YaGameManager>();
        manager.panelTransition = Add<YaPanelTransition>();
        var controller = Add<YaUIController>();
        controller.gameManager = manager;

        var square = Drawing(new RoundedPanel { Color = Theme.White.WithAlpha(0.14f), Radius = 30 }, SquareSize, SquareSize);
        var ball = manager.ball = Drawing(new Ball { Color = Theme.Yellow, Passengers = Friends }, 150, 150);
        manager.dotMovement = ball.Node.Add(new YaDotMovement { squareTransform = square.Node.Get<Box>()! });
        manager.gamePanel = controller.gamePanel = ExercisePages.TrainingPage(
            square,
            ball,
            manager.timerText = ExercisePages.Clock().At(Anchor.BottomRight),
            Row(controller.pauseButton = Button(Icons.Pause), controller.returnButton = Button(Icons.Cross, Theme.Grey)).At(Anchor.BottomLeft));

        manager.restPanel = ExercisePages.RestPage(manager.restTimerText = Number(""));
        controller.startPanel = ExercisePages.StartPage(
            "小球绕方块", [new(-0.7f, 0.7f), new(0.7f, 0.7f), new(0.7f, -0.7f), new(-0.7f, -0.7f)], ball, Scenery,
            controller.startButton = ExercisePages.StartButton());
    }
}
