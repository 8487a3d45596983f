namespace Whale.Kit;

/// <summary>A note with its frequency, its start and duration in seconds, and its relative volume.</summary>
readonly record struct Note(double Hertz, double At, double Held, float Accent);
