using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>The countdown of the exercise.</summary>
public sealed class ZhTimerSystem : PhaseTimer;
