using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

public sealed class ZhTimerSystem : PhaseTimer;
