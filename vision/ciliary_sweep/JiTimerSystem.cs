using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Has no rules but the common ones.</summary>
public sealed class JiTimerSystem : PhaseTimer;
