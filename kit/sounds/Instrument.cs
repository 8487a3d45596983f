namespace Whale.Kit;

/// <summary>Plays a pitch that is held for so many seconds.</summary>
delegate Tone Instrument(double hertz, double held);
