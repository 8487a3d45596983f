namespace Whale.Kit;

/// <summary>Hides its node after a delay, or as soon as another page opens.</summary>
sealed class HideAfterDelay : Component
{
    public void Begin(float seconds)
    {
        Cancel(Node.Hide);
        After(seconds, Node.Hide);
    }

    protected override void OnCreate() => Node.GetInParents<Pages>()?.PageChanged.Add(Node.Hide);
}
