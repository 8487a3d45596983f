namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Skills of the hero. Meat heals the hero, a shield protects the hero, and all others damage enemies.</summary>
public enum GySkillType { Hurricane, Bomb, Stone, Fire, Water, Meat, Shield }
