using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>Rounds to the nearest whole second.</summary>
public sealed class ZhTimerSystem : PhaseTimer
{
    protected override int Round(double seconds) => (int)Math.Round(seconds, MidpointRounding.AwayFromZero);
}
