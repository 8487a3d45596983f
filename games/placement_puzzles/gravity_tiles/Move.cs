namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>
/// A move of the child: walk a step, or turn the room so that its left side, its right side or its top becomes the floor.
/// </summary>
public enum Move { WalkLeft, WalkRight, TurnLeft, TurnRight, TurnUp }
