namespace Whale.Tests.App;

/// <summary>A test that needs a sound server. It is skipped if none is installed.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class FactWithSoundServerAttribute : FactAttribute
{
    public FactWithSoundServerAttribute() => Skip = SoundServer.Exists ? null : "There is no sound server: install PulseAudio.";
}
