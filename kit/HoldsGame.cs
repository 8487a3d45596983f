namespace Whale.Kit;

/// <summary>The game waits while this is open, so that nothing is lost while the child reads.</summary>
public sealed class HoldsGame : Component
{
    protected override void OnEnable() => Time.Hold(this);
    protected override void OnDisable() => Time.LetGo(this);
}
