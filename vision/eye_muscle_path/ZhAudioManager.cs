using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>Music that starts with the first training and doesn't pause during rests.</summary>
public sealed class ZhAudioManager : BackgroundMusic;
