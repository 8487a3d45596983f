namespace Whale.TapGames.CoinsStars;

public enum pxelFallStyle { Straight, Drift, Blink }
