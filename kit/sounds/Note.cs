namespace Whale.Kit;

/// <summary>A note: its pitch, its start and length in seconds, and its relative volume.</summary>
readonly record struct Note(double Hertz, double At, double Held, float Accent);
