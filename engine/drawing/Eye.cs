namespace Whale.Engine;

/// <summary>
/// The eye that sees a drawable through red and blue glasses. A drawable for one eye is drawn only into that eye's colour channel (left
/// blue, right red). The other channels keep what was drawn there before.
/// </summary>
public enum Eye { Both, Left, Right }
