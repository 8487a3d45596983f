using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Music that starts with the start panel.</summary>
public sealed class ZhAudioManager : BackgroundMusic
{
    protected override void OnStart() => PlayBackgroundMusic();
}
