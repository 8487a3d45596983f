namespace Whale.Vision.Gratings;

/// <summary>On the page where the child chooses a background: a step back keeps the one that was there.</summary>
sealed class Chooser : Component
{
    /// <summary>Brings back the background that was chosen last, once there is one.</summary>
    public Action? Keep { get; set; }

    protected override bool OnBack()
    {
        Keep?.Invoke();
        return Keep != null;
    }
}
