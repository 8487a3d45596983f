namespace Whale.Kit;

/// <summary>What a sound is made of: the height of its wave, so many seconds after its start.</summary>
delegate double Tone(double time);
