namespace Whale.Engine;

/// <summary>
/// Whose eye sees a thing through red/blue glasses. What belongs to one eye is drawn into that eye's colour channel alone
/// (left blue, right red) and leaves the other channels of what lies beneath as they are.
/// </summary>
public enum Eye { Both, Left, Right }
