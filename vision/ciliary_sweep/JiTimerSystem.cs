using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

public sealed class JiTimerSystem : PhaseTimer;
