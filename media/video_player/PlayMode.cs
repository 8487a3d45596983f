namespace Whale.Media.VideoPlayer;

public enum PlayMode { None = 0, Local = 1, Online = 2 }
