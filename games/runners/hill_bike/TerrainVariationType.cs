namespace Whale.Runners.HillBike;

public enum TerrainVariationType { Normal, Hill, Flat, Jump }
