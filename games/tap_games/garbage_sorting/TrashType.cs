namespace Whale.TapGames.GarbageSorting;

public enum TrashType { KitchenWaste, Recyclable, Harmful, Other }
