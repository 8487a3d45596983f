namespace Whale.Kit.Showcase;

/// <summary>An eye exercise with two phases that repeat: following a ball with the eyes, and resting.</summary>
public sealed class FollowScene : GameScene
{
    protected override Scenery Scenery => Scenery.Beach;

    protected override void Build()
    {
        var exercise = Add<FollowExercise>();
        exercise.ball = WorldPicture(Art.Emoji("soccer-ball"), 1.2f).With(new Trail { Width = 0.9f }).Node;

        exercise.startPanel = Panel("跟着小球看",
            Text("头不动，只用眼睛跟着小球走。"),
            exercise.startButton = Button("开始训练", Theme.Teal));
        exercise.trainingPanel = Layer(
            exercise.trainingTime = Counter(Art.Emoji("stopwatch"), "").At(Anchor.TopRight));
        exercise.restPanel = Panel("休息一下",
            Text("看看远处，眨眨眼睛。"),
            exercise.restTime = NumberLabel(""));
        Pages(exercise.startPanel, exercise.trainingPanel, exercise.restPanel);
    }
}
