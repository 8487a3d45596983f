namespace Whale.MatchPuzzles.MatchBattle;

public enum GySkillType { Hurricane, Bomb, Stone, Fire, Water, Meat, Shield }
