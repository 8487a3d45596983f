using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>Waits for the first training, and then plays on through all that follows.</summary>
public sealed class ZhAudioManager : BackgroundMusic;
