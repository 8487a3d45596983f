namespace Whale.Kit;

/// <summary>
/// The instruments of all tunes and sounds. Their values are the program numbers of General MIDI, so any other instrument of the
/// <see cref="SoundFont"/> can be added.
/// </summary>
enum Instrument
{
    Piano = 0, Celesta = 8, Glockenspiel = 9, MusicBox = 10, Vibraphone = 11, Marimba = 12, Accordion = 21, Harmonica = 22, Guitar = 24,
    SteelGuitar = 25, CleanGuitar = 27, Bass = 32, FingeredBass = 33, Cello = 42, Pizzicato = 45, Harp = 46, Strings = 48, SlowStrings = 49,
    Choir = 52, Trumpet = 56, Trombone = 57, Tuba = 58, Horns = 60, Oboe = 68, Bassoon = 70, Clarinet = 71, Piccolo = 72, Flute = 73,
    Recorder = 74, PanFlute = 75, Whistle = 78, Banjo = 105, Koto = 107, Kalimba = 108, Fiddle = 110, SteelDrums = 114, SeaShore = 122,
    Bird = 123, Applause = 126,

    /// <summary>Offset that is added to a drum's key in the General MIDI drum kit.</summary>
    Drums = 128,
    Drum = Drums + 36, Stick = Drums + 37, Snare = Drums + 38, Clap = Drums + 39, HiHat = Drums + 42, Tambourine = Drums + 54,
    Conga = Drums + 63, LowConga = Drums + 64, Maracas = Drums + 70, Claves = Drums + 75, Block = Drums + 76, LowBlock = Drums + 77,
    Triangle = Drums + 81, Shaker = Drums + 82, SleighBells = Drums + 83,
}
