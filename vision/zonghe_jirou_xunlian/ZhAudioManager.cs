using Whale.Vision.Following;

namespace Whale.Vision.ZongheJirouXunlian;

/// <summary>Starts the music as soon as the scene opens.</summary>
public sealed class ZhAudioManager : BackgroundMusic
{
    protected override void OnStart() => PlayBackgroundMusic();
}
