namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>The directions in clockwise order. Angles and opposite directions are computed from their numbers.</summary>
public enum CarDirection { Up, Right, Down, Left }
