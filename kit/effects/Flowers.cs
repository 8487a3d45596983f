namespace Whale.Kit;

/// <summary>
/// A reward for games without points. Each success opens a flower. When all flowers are open, confetti falls, and the flowers close again.
/// </summary>
public sealed class Flowers : Component
{
    // Scales of a flower.
    const float BudSize = 0.35f;
    const float HalfOpenSize = 0.65f;
    const float OpenSize = 1;

    const float CelebrationSeconds = 3;

    /// <summary>The flowers, in the order in which they open.</summary>
    public required Node[] All;

    int openCount;

    protected override void OnStart() => CloseAll();

    /// <summary>Opens the next flower. Call this after a success.</summary>
    public void OpenNext()
    {
        if (openCount == All.Length) CloseAll();
        GrowTo(All[openCount], OpenSize);
        openCount++;
        if (openCount < All.Length) return;
        Celebrate();
        After(CelebrationSeconds, CloseAll);
    }

    /// <summary>
    /// Opens the next flower halfway, for a success that took several attempts. The next success opens the same flower completely.
    /// </summary>
    public void OpenHalf()
    {
        if (openCount < All.Length) GrowTo(All[openCount], HalfOpenSize);
    }

    /// <summary>Closes the flower that was opened last. Call this after a mistake.</summary>
    public void CloseLast()
    {
        if (openCount == 0) return;
        openCount--;
        GrowTo(All[openCount], BudSize);
    }

    /// <summary>Closes all flowers.</summary>
    public void CloseAll()
    {
        CancelCalls();
        openCount = 0;
        foreach (var flower in All) GrowTo(flower, BudSize);
    }

    static void GrowTo(Node flower, float size)
    {
        flower.StopTweens();
        flower.ScaleTo(size, 0.6f).Ease(Ease.OutBack);
    }
}
