namespace Whale.Runners.SpeedTunnel;

/// <summary>How loud music and effects are while the game runs, or while it waits.</summary>
public readonly record struct SoundMix(float Music, float Effects)
{
    public void TransitionTo(Sound sound, float seconds)
    {
        sound.Music.FadeTo(Music, seconds);
        sound.Effects.FadeTo(Effects, seconds);
    }
}
