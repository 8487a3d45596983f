using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Starts the music as soon as the scene opens.</summary>
public sealed class JiAudioManager : BackgroundMusic
{
    protected override void OnStart() => PlayBackgroundMusic();
}
