using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>A countdown that shows the nearest whole second instead of rounding up.</summary>
public sealed class ZhTimerSystem : PhaseTimer
{
    protected override int RoundSeconds(double seconds) => (int)Math.Round(seconds, MidpointRounding.AwayFromZero);
}
