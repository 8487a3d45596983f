namespace Whale.Kit;

/// <summary>The game waits while this is open, so that nothing is lost while the child reads.</summary>
public sealed class PausesGame : Component
{
    protected override void OnEnable() => Time.Pause(this);
    protected override void OnDisable() => Time.Resume(this);
}
