namespace Whale.Kit;

/// <summary>Counts down in large numbers, one per second, and then calls <see cref="Begin"/>.</summary>
sealed class Countdown : Component
{
    public required Label Number { get; init; }
    public required int SecondsLeft { get; set; }
    public required Action Begin { get; init; }

    protected override void OnStart() => Run(CountDown());

    /// <summary>Hides the number while the game is paused, so that the number doesn't cover the pause page.</summary>
    protected override void OnUpdate() => Number.IsEnabled = Time.Scale > 0;

    IEnumerator<Wait> CountDown()
    {
        for (; SecondsLeft > 0; SecondsLeft--)
        {
            Show($"{SecondsLeft}");
            Sound.Play(Sounds.Tick);
            yield return Wait.Seconds(1);
        }
        Show("开始！");
        Sound.Play(Sounds.Go);
        Node.FadeTo(0, 0.3f).Delay(0.4f).Then(Node.Destroy);
        Begin();

        void Show(string text)
        {
            Number.Text = text;
            Node.UniformScale = 1.5f;
            Node.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        }
    }
}
