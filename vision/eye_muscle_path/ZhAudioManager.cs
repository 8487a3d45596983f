using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>Music that continues during rests.</summary>
public sealed class ZhAudioManager : BackgroundMusic;
