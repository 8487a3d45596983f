namespace Whale.Characters;

/// <summary>Shows a number that may change at any time. The label bounces when the number grows.</summary>
sealed class LiveNumber(Func<int> number) : Component
{
    int shown;

    protected override void OnStart() => Show();

    protected override void OnUpdate()
    {
        var before = shown;
        if (number() == before) return;
        Show();
        if (shown > before) Node.PunchScale(1.1f);
    }

    void Show() => Node.SetText($"{shown = number()}");
}
