namespace Whale.Tests.App;

/// <summary>A test that needs a sound server; without one the test is reported as skipped.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class FactWithSoundServerAttribute : FactAttribute
{
    public FactWithSoundServerAttribute() => Skip = SoundServer.Exists ? null : "PulseAudio isn't installed.";
}
