namespace Whale.MatchPuzzles.FruitBoss;

public sealed record BossData(Art bossSprite, int maxHealth = 100);
