namespace Whale.Kit.Showcase;

public sealed class FollowExercise : Component
{
    const int TrainingSeconds = 20;
    const int RestSeconds = 10;

    public Node startPanel, trainingPanel, restPanel, ball;
    public Button startButton;
    public Label trainingTime, restTime;

    /// <summary>Progress along the ball's path, which has the shape of a lying eight. A full round takes 2π.</summary>
    float pathProgress;

    protected override void OnStart()
    {
        startButton.OnClick(() => Run(Exercise()));
        Show(startPanel);
    }

    protected override void OnUpdate()
    {
        if (!ball.IsActive) return;
        pathProgress += Time.Delta;
        ball.Position2D = new Vector2(8 * MathF.Sin(pathProgress), 2.6f * MathF.Sin(pathProgress * 2));
    }

    IEnumerator<Wait> Exercise()
    {
        while (true)
        {
            Show(trainingPanel);
            yield return Wait.For(CountDown(TrainingSeconds, trainingTime));
            Sound.Play(Sounds.Win);
            Show(restPanel);
            yield return Wait.For(CountDown(RestSeconds, restTime));
        }
    }

    static IEnumerator<Wait> CountDown(int seconds, Label text)
    {
        for (var secondsLeft = seconds; secondsLeft > 0; secondsLeft--)
        {
            text.Text = $"{secondsLeft}";
            yield return Wait.Seconds(1);
        }
    }

    void Show(Node panel)
    {
        panel.Open(); // hides the other pages
        ball.IsActive = panel == trainingPanel;
    }
}
