using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>A ball sweeps from side to side, and the eyes follow it.</summary>
public class CiliarySweepScene : FollowingScene
{
    static readonly Art[] BallPictures = [Art.Emoji("lady-beetle"), Art.Emoji("honeybee"), Art.Emoji("butterfly"), Art.Emoji("snail")];

    protected override Scenery Scenery { get; } =
        StaticScenery(skyTop: "#3B7FB8", skyBottom: "#7FBBD0", farHills: "#4F946C", nearHills: "#3E7E58");

    protected override void Build()
    {
        Add<JiGameManager>();
        Add<JiTimerSystem>();
        Add<JiAudioManager>().backgroundMusic = Tunes.Space;
        var line = Root.AddChild("Line").Add(new RoundedPanel { Size = new(0, 0.06f), Color = Theme.White.WithAlpha(0.25f) });
        var ballNode = Root.AddChild("Ball");
        ballNode.Add(new JiBallMovement { line = line });
        var ball = ballNode.Add(new Ball { Color = Theme.Pink, Pictures = BallPictures, Size = new(1.6f) });

        var controller = Add<JiUIController>();
        Vector2[] previewPath = [new(-1.4f, 0), new(1.4f, 0)];
        controller.startButton = ExercisePages.StartButton();
        controller.startPanel = ExercisePages.StartPage("小球左右走", previewPath, ball, Scenery, controller.startButton);
        controller.gamePanel = ExercisePages.TrainingPage(
            controller.gameTimerText = ExercisePages.Clock().At(Anchor.BottomRight));
        controller.restPanel = ExercisePages.RestPage(
            Text("距离下次训练："),
            controller.restTimerText = NumberLabel(""));
    }
}
