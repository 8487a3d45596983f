namespace Whale.Kit;

/// <summary>Returns the amplitude of a sound at a time in seconds.</summary>
delegate double Waveform(double time);
