using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Plays from the start panel on.</summary>
public sealed class ZhAudioManager : BackgroundMusic
{
    protected override void OnStart() => PlayBackgroundMusic();
}
