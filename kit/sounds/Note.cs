namespace Whale.Kit;

/// <summary>A note with its frequency, its start and duration in seconds, and its relative volume.</summary>
readonly record struct Note(double Hertz, double Start, double Duration, float Volume);
