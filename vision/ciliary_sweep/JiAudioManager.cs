using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Music that pauses while the player takes a break.</summary>
public sealed class JiAudioManager : BackgroundMusic
{
    /// <summary>Whether the music starts as soon as the scene opens. Otherwise, it starts with the training.</summary>
    public bool playOnStart = true;

    protected override void OnStart()
    {
        if (playOnStart) PlayBackgroundMusic();
    }
}
