using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Runs like every <see cref="PhaseManager"/>, without rules of its own.</summary>
public sealed class ZhGameManager : PhaseManager;
