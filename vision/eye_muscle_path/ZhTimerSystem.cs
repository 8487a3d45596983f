using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>A second is gone as soon as half of it is.</summary>
public sealed class ZhTimerSystem : PhaseTimer
{
    protected override int Round(double seconds) => (int)Math.Round(seconds, MidpointRounding.AwayFromZero);
}
