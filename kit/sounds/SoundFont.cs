using System.Runtime.InteropServices;
using System.Text;
using NVorbis;
using Whale.Engine.Storage;

namespace Whale.Kit;

/// <summary>Plays recorded instruments from a sound font in SF3 format. Each sample is decompressed when it is first used.</summary>
sealed class SoundFont
{
    /// <summary>MIDI velocity of all notes, from 0 to 127. It says how hard a key is struck.</summary>
    const int Velocity = 100;

    /// <summary>The MIDI bank that contains the drum kits.</summary>
    const int DrumBank = 128;

    /// <summary>
    /// Shortest and longest release of a note, in seconds. With a shorter one a clarinet would click, and with a longer one a harp would
    /// blur the next chord.
    /// </summary>
    const double ShortestRelease = 0.3, LongestRelease = 2;

    /// <summary>Notes of the vibraphone fade in over at least this many seconds, so that the mallets sound softer.</summary>
    const double SoftMallet = 0.015;

    /// <summary>A note ends when it has faded by this many decibels, because it is then inaudible.</summary>
    const double Inaudible = 60;

    /// <summary>Cutoff of an instrument's low-pass filter if the file sets none, in cents. It is above the audible range.</summary>
    const int HighestCutoff = 13500;

    /// <summary>Number of samples between two updates of a note's volume.</summary>
    const int Step = 64;

    static readonly string Instruments = AppFiles.PathOf("instruments.sf3");

    readonly Dictionary<string, byte[]> tables = [];
    readonly long packed;
    readonly Lazy<float[]>[] recordings;

    public SoundFont()
    {
        using var file = new BinaryReader(File.OpenRead(Instruments));
        var stream = file.BaseStream;
        stream.Position = 12;
        while (stream.Position < stream.Length)
        {
            var (name, length) = (Encoding.ASCII.GetString(file.ReadBytes(4)), file.ReadInt32());
            if (name == "LIST") length = 4;
            if (name == "smpl") packed = stream.Position;
            if (name is "LIST" or "smpl") stream.Position += length;
            else tables[name] = file.ReadBytes(length);
            stream.Position += length % 2;
        }
        recordings = [.. Enumerable.Range(0, Table<SampleHeader>("shdr").Length).Select(i => new Lazy<float[]>(() => Unpack(i)))];
    }

    /// <summary>Returns the samples of a note, including the release.</summary>
    /// <param name="room">Buffer for the returned samples, which the next note overwrites.</param>
    public ReadOnlySpan<float> Render(Instrument instrument, double hertz, double duration, ref float[] room)
    {
        // Bass instruments are written an octave higher than they sound.
        if (instrument is Instrument.Bass or Instrument.FingeredBass or Instrument.Tuba) hertz /= 2;
        return instrument > Instrument.Drums
            ? Render(DrumBank, 0, instrument - Instrument.Drums, duration, 0, ref room)
            : Render(0, (int)instrument, 69 + 12 * Math.Log2(hertz / 440), duration, instrument == Instrument.Vibraphone ? SoftMallet : 0, ref room);
    }

    /// <param name="key">MIDI key of the note, where 69 is the A above middle C. A fraction gives a pitch between two keys.</param>
    /// <param name="shortestAttack">Shortest attack in seconds.</param>
    ReadOnlySpan<float> Render(int bank, int program, double key, double duration, double shortestAttack, ref float[] room)
    {
        var settings = Find(bank, program, (int)Math.Round(key));
        int Get(Setting setting, int standard = 0) => settings.GetValueOrDefault(setting, (short)standard);
        double Seconds(Setting setting) => Math.Pow(2, Get(setting, -12000) / 1200.0);

        var recording = Table<SampleHeader>("shdr")[Get(Setting.Recording)];
        var samples = recordings[Get(Setting.Recording)].Value;
        var root = Get(Setting.RootKey, recording.RootKey) - Get(Setting.HalfSteps) - (recording.Cents + Get(Setting.Cents)) / 100.0;
        var speed = recording.Rate * Math.Pow(2, (key - root) / 12) / SoundClip.Rate;
        var loops = Get(Setting.Loops) is 1 or 3;
        var end = loops ? Math.Min(recording.LoopEnd, samples.Length - 1) : samples.Length - 1;

        var (attack, hold, decay, release) = (Math.Max(shortestAttack, Seconds(Setting.Attack)), Seconds(Setting.Hold), Seconds(Setting.Decay), Math.Clamp(Seconds(Setting.Release), ShortestRelease, LongestRelease));
        var sustain = Get(Setting.Sustain) / 10.0;
        double DecibelsDown(double t) => Math.Min(sustain, 100 * Math.Max(0, t - attack - hold) / decay);
        double LoudnessAt(double t) =>
            Math.Min(1, t / attack) * Math.Pow(10, -(t < duration ? DecibelsDown(t) : DecibelsDown(duration) + 100 * (t - duration) / release) / 20);

        var cutoff = Get(Setting.Cutoff, HighestCutoff) + Math.Max(0, Get(Setting.EnvelopeToCutoff));
        var isFiltered = cutoff < HighestCutoff;
        var filter = Filter.LowPass(440 * Math.Pow(2, (cutoff / 100.0 - 69) / 12), Get(Setting.Resonance) / 10.0);

        var length = (int)((duration + release * Inaudible / 100) * SoundClip.Rate);
        if (room.Length < length) room = new float[length];
        var note = room.AsSpan(0, length);
        var (position, loudness, next) = (0.0, 0.0, 0.0);
        for (var i = 0; i < note.Length; i++)
        {
            if (i % Step == 0) (loudness, next) = (next, LoudnessAt((double)(i + Step) / SoundClip.Rate));
            var before = (int)position;
            var swing = samples[before] + (position - before) * (samples[before + 1] - samples[before]);
            if (isFiltered) swing = filter.Next(swing);
            note[i] = (float)(swing * (loudness + (next - loudness) * (i % Step) / Step));
            position += speed;
            if (position < end) continue;
            if (!loops) return note[..i];
            position -= end - recording.LoopStart;
        }
        return note;
    }

    /// <summary>Returns the settings with which an instrument plays the given MIDI key.</summary>
    Dictionary<Setting, short> Find(int bank, int program, int key)
    {
        var programs = Table<Program>("phdr");
        var instruments = Table<Group>("inst");
        for (var i = 0; i < programs.Length - 1; i++)
        {
            if (programs[i].Bank != bank || programs[i].Number != program) continue;
            foreach (var zone in Zones('p', programs[i].Zone, programs[i + 1].Zone, Setting.Instrument, key))
            {
                var instrument = zone[Setting.Instrument];
                foreach (var found in Zones('i', instruments[instrument].Zone, instruments[instrument + 1].Zone, Setting.Recording, key))
                {
                    // The program's cutoff is an offset to the instrument's cutoff.
                    found[Setting.Cutoff] = (short)(found.GetValueOrDefault(Setting.Cutoff, (short)HighestCutoff) + zone.GetValueOrDefault(Setting.Cutoff));
                    return found;
                }
            }
        }
        throw new ArgumentException($"The sound font has no recording for key {key} of program {program} in bank {bank}.");
    }

    /// <summary>Returns the settings of all zones (ranges of keys) that contain the key.</summary>
    List<Dictionary<Setting, short>> Zones(char table, int first, int end, Setting leadsOn, int key)
    {
        var zones = Table<Zone>($"{table}bag");
        var settings = Table<Value>($"{table}gen");
        var found = new List<Dictionary<Setting, short>>();
        Dictionary<Setting, short> common = [];
        for (var i = first; i < end; i++)
        {
            var zone = new Dictionary<Setting, short>(common);
            foreach (var value in settings[zones[i].Settings..zones[i + 1].Settings]) zone[value.Setting] = value.Amount;
            if (!zone.ContainsKey(leadsOn)) common = zone;
            else if (Holds(zone, Setting.Keys, key) && Holds(zone, Setting.Velocities, Velocity)) found.Add(zone);
        }
        return found;
    }

    static bool Holds(Dictionary<Setting, short> zone, Setting range, int value) =>
        !zone.TryGetValue(range, out var ends) || (ends & 255) <= value && value <= (ends >> 8 & 255);

    float[] Unpack(int index)
    {
        var recording = Table<SampleHeader>("shdr")[index];
        var piece = new byte[recording.End - recording.Start];
        using (var file = File.OpenHandle(Instruments)) RandomAccess.Read(file, piece, packed + recording.Start);
        using var reader = new VorbisReader(new MemoryStream(piece));
        var samples = new float[reader.TotalSamples];
        reader.ReadSamples(samples, 0, samples.Length);
        return samples;
    }

    ReadOnlySpan<T> Table<T>(string name) where T : struct => MemoryMarshal.Cast<byte, T>(tables[name]);

    // ---- The format of the sound font, with only the fields that are used ----

    enum Setting : ushort
    {
        Cutoff = 8, Resonance = 9, EnvelopeToCutoff = 11, Attack = 34, Hold = 35, Decay = 36, Sustain = 37, Release = 38,
        Instrument = 41, Keys = 43, Velocities = 44, HalfSteps = 51, Cents = 52, Recording = 53, Loops = 54, RootKey = 58,
    }

    [StructLayout(LayoutKind.Explicit, Size = 38)]
    struct Program
    {
        [FieldOffset(20)] public ushort Number;
        [FieldOffset(22)] public ushort Bank;
        [FieldOffset(24)] public ushort Zone;
    }

    [StructLayout(LayoutKind.Explicit, Size = 22)]
    struct Group
    {
        [FieldOffset(20)] public ushort Zone;
    }

    [StructLayout(LayoutKind.Explicit, Size = 4)]
    struct Zone
    {
        [FieldOffset(0)] public ushort Settings;
    }

    [StructLayout(LayoutKind.Explicit, Size = 4)]
    struct Value
    {
        [FieldOffset(0)] public Setting Setting;
        [FieldOffset(2)] public short Amount;
    }

    [StructLayout(LayoutKind.Explicit, Size = 46, Pack = 1)]
    struct SampleHeader
    {
        [FieldOffset(20)] public int Start;
        [FieldOffset(24)] public int End;
        [FieldOffset(28)] public int LoopStart;
        [FieldOffset(32)] public int LoopEnd;
        [FieldOffset(36)] public int Rate;
        [FieldOffset(40)] public byte RootKey;
        [FieldOffset(41)] public sbyte Cents;
    }
}
