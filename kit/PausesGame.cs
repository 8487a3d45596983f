namespace Whale.Kit;

/// <summary>Pauses the game while its node is shown, so that nothing is lost while the child reads.</summary>
public sealed class PausesGame : Component
{
    protected override void OnEnable() => Time.Pause(this);
    protected override void OnDisable() => Time.Resume(this);
}
