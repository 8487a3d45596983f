namespace Whale.MatchPuzzles.SpecialMatch;

public enum SpecialType { Bomb, Row, Column }
