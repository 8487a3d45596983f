namespace Whale.Kit.Showcase;

public sealed class FollowExercise : Component
{
    const int TrainingSeconds = 20;
    const int RestSeconds = 10;

    public Node startPanel, trainingPanel, restPanel, ball;
    public Button startButton;
    public Label trainingTime, restTime;

    float distance;

    protected override void OnStart()
    {
        startButton.OnClick(() => Run(Exercise()));
        Show(startPanel);
    }

    protected override void OnUpdate()
    {
        if (!ball.IsActive) return;
        distance += Time.Delta;
        ball.Position2D = new Vector2(8 * MathF.Sin(distance), 2.6f * MathF.Sin(distance * 2));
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
        for (; seconds > 0; seconds--)
        {
            text.SetText($"{seconds}");
            yield return Wait.Seconds(1);
        }
    }

    void Show(Node panel)
    {
        panel.Open();
        ball.IsActive = panel == trainingPanel;
    }
}
