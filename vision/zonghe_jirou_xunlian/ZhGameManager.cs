using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Alternates between training and rest. The music always continues.</summary>
public sealed class ZhGameManager : PhaseManager;
