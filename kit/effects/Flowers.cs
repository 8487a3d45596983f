namespace Whale.Kit;

/// <summary>
/// A reward for games without points. Each success opens a flower. When all flowers are open, confetti falls, and the flowers close again.
/// </summary>
public sealed class Flowers : Component
{
    const float BudSize = 0.35f, HalfSize = 0.65f;
    const float FeastSeconds = 3;

    public required Node[] All;

    int open;

    protected override void OnStart() => Close();

    public void OpenNext()
    {
        if (open == All.Length) Close();
        Grow(All[open++], 1);
        if (open < All.Length) return;
        Celebrate();
        After(FeastSeconds, Close);
    }

    /// <summary>Opens the next flower halfway. Use this for a success that took several attempts.</summary>
    public void OpenHalf()
    {
        if (open < All.Length) Grow(All[open], HalfSize);
    }

    /// <summary>Closes the flower that was opened last. Call this after a mistake.</summary>
    public void CloseLast()
    {
        if (open > 0) Grow(All[--open], BudSize);
    }

    public void Close()
    {
        CancelCalls();
        open = 0;
        foreach (var flower in All) Grow(flower, BudSize);
    }

    static void Grow(Node flower, float size)
    {
        flower.StopTweens();
        flower.ScaleTo(size, 0.6f).Ease(Ease.OutBack);
    }
}
