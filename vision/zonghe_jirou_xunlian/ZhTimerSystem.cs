using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Counts like every <see cref="PhaseTimer"/>, without rules of its own.</summary>
public sealed class ZhTimerSystem : PhaseTimer;
