namespace Whale.Characters;

/// <summary>Shows a number that may change at any time. The label bounces when the number grows.</summary>
sealed class LiveNumber(Func<int> getNumber) : Component
{
    int shownNumber;

    protected override void OnStart() => Show(getNumber());

    protected override void OnUpdate()
    {
        var number = getNumber();
        if (number == shownNumber) return;
        var hasGrown = number > shownNumber;
        Show(number);
        if (hasGrown) Node.PunchScale(1.1f);
    }

    void Show(int number)
    {
        shownNumber = number;
        Node.SetText($"{number}");
    }
}
