namespace Whale.Kit;

/// <summary>The sounds that a switch or a slider controls.</summary>
sealed record ControlledSounds(Action<Sound, bool> SetMuted, Action<Sound, float> SetVolume)
{
    public static readonly ControlledSounds All = new(
        SetMuted: (sound, isMuted) => sound.IsMuted = isMuted,
        SetVolume: (sound, volume) => sound.Volume = volume);

    public static readonly ControlledSounds Music = new(
        SetMuted: (sound, isMuted) => sound.Music.IsMuted = isMuted,
        SetVolume: (sound, volume) => sound.Music.FadeTo(volume));

    /// <summary>All sounds except the music, and except those of buttons if these have a slider of their own.</summary>
    public static readonly ControlledSounds Effects = new(
        SetMuted: (sound, isMuted) => sound.Effects.IsMuted = isMuted,
        SetVolume: (sound, volume) => sound.Effects.FadeTo(volume));

    /// <summary>The sounds of buttons and other controls.</summary>
    public static readonly ControlledSounds Interface = new(
        SetMuted: (sound, isMuted) => OwnGroupOfInterface(sound).IsMuted = isMuted,
        SetVolume: (sound, volume) => OwnGroupOfInterface(sound).FadeTo(volume));

    /// <summary>Returns the group of these sounds. Creates it first if they still belong to the effects.</summary>
    static SoundGroup OwnGroupOfInterface(Sound sound) => sound.Interface ??= new();
}
