namespace Whale.SportsBoard.ChineseChess;

public readonly record struct Move(Cell From, Cell To);
