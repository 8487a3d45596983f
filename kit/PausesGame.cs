namespace Whale.Kit;

/// <summary>Pauses the game while this component's node is visible, for example while the child reads a page.</summary>
public sealed class PausesGame : Component
{
    protected override void OnEnable() => Time.Pause(this);
    protected override void OnDisable() => Time.Resume(this);
}
