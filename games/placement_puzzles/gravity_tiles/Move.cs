namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>
/// A move that the child can make: take a step, or turn the room so that its left side, its right side or its top becomes the floor.
/// </summary>
public enum Move { WalkLeft, WalkRight, TurnLeft, TurnRight, TurnUp }
