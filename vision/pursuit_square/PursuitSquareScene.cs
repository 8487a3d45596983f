using Whale.Vision.Following;

namespace Whale.Vision.PursuitSquare;

/// <summary>The child follows a ball with their eyes as it moves around a square.</summary>
public sealed class PursuitSquareScene : FollowingScene
{
    const float SquareSize = 690;

    static readonly Art[] BallPictures =
    [
        Art.Emoji("hamster"),
        Art.Emoji("fox"),
        Art.Emoji("panda"),
        Art.Emoji("frog"),
        Art.Emoji("koala"),
    ];

    /// <summary>Corners of the path in the preview, in the units of <see cref="BallPreview.Path"/>.</summary>
    static readonly Vector2[] PreviewPath = [new(-0.7f, 0.7f), new(0.7f, 0.7f), new(0.7f, -0.7f), new(-0.7f, -0.7f)];

    protected override Scenery Scenery => Scenery.Calm;
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        var manager = Add<YaGameManager>();
        manager.panelTransition = Add<YaPanelTransition>();
        var controller = Add<YaUIController>();
        controller.gameManager = manager;

        var square = Drawing(new RoundedPanel { Color = Theme.White.WithAlpha(0.14f), Radius = 30 }, SquareSize, SquareSize);
        manager.ball = Drawing(new Ball { Color = Theme.Yellow, Pictures = BallPictures }, 150, 150);
        // Moves the ball around the square.
        manager.dotMovement = manager.ball.Node.Add(new YaDotMovement { squareTransform = square.Node.Get<Box>()! });

        var gamePanel = ExercisePages.TrainingPage(
            square,
            manager.ball,
            manager.timerText = ExercisePages.Clock().At(Anchor.BottomRight),
            Row(
                controller.pauseButton = Button(Icons.Pause),
                controller.returnButton = Button(Icons.Cross, Theme.Grey)).At(Anchor.BottomLeft));
        manager.gamePanel = gamePanel;
        controller.gamePanel = gamePanel;

        manager.restPanel = ExercisePages.RestPage(manager.restTimerText = NumberLabel(""));
        controller.startButton = ExercisePages.StartButton();
        // The ball on the start page only looks like that of the exercise.
        controller.startPanel = ExercisePages.StartPage("小球绕方块", PreviewPath, manager.ball, Scenery, controller.startButton);
    }
}
