using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>Music that continues while the player takes a break.</summary>
public sealed class ZhAudioManager : BackgroundMusic;
