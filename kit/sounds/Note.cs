namespace Whale.Kit;

/// <summary>A pitch, when it is struck and for how long it is held, in seconds.</summary>
readonly record struct Note(double Hertz, double At, double Held, float Accent);
