using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Alternates between training and rest. The music always continues.</summary>
public sealed class ZhGameManager : PhaseManager
{
    /// <summary>Duration of a training phase in seconds.</summary>
    public float trainingTime = 60;

    protected override float TrainingSeconds => trainingTime;
}
