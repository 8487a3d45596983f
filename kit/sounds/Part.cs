namespace Whale.Kit;

/// <summary>What one instrument plays; it is repeated for as long as the tune goes on.</summary>
/// <param name="Bars">Notes such as "C5", or tones of the bar's chord such as "1" or "456".</param>
sealed record Part(Instrument Instrument, float Volume, string Bars);
