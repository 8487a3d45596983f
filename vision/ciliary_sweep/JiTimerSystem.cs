using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>The countdown of the exercise.</summary>
public sealed class JiTimerSystem : PhaseTimer;
