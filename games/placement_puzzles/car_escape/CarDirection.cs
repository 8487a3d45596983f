namespace Whale.PlacementPuzzles.CarEscape;

public enum CarDirection { Up, Right, Down, Left }
