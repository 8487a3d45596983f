namespace Whale.MatchPuzzles.FallingBlocks;

public enum Tetromino { I, O, T, J, L, S, Z }
