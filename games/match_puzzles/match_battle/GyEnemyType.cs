namespace Whale.MatchPuzzles.MatchBattle;

public enum GyEnemyType { Basic, Fast, Tank, Elite, Boss }
