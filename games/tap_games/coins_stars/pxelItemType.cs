namespace Whale.TapGames.CoinsStars;

public enum pxelItemType { Coin, Star }
