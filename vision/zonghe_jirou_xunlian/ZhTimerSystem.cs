using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Has no rules but the common ones.</summary>
public sealed class ZhTimerSystem : PhaseTimer;
