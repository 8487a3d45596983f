using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Plays from the start panel on.</summary>
public sealed class JiAudioManager : BackgroundMusic
{
    protected override void OnStart() => PlayBackgroundMusic();
}
