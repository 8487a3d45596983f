namespace Whale.Frame;

/// <summary>The game waits while this is open, so that nothing is lost while the child reads.</summary>
sealed class HoldsGame : Component
{
    float scale;

    protected override void OnEnable() => (scale, Time.Scale) = (Time.Scale, 0);
    protected override void OnDisable() => Time.Scale = scale;
}
