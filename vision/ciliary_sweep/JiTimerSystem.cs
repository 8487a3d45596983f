using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Counts like every <see cref="PhaseTimer"/>, without rules of its own.</summary>
public sealed class JiTimerSystem : PhaseTimer;
