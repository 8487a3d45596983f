using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Music that starts with the start panel.</summary>
public sealed class JiAudioManager : BackgroundMusic
{
    protected override void OnStart() => PlayBackgroundMusic();
}
