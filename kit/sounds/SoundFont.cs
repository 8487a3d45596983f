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

    /// <summary>Shortest release of a note, in seconds. With a shorter one, a clarinet would click.</summary>
    const double MinRelease = 0.3;

    /// <summary>Longest release of a note, in seconds. With a longer one, a harp would blur the next chord.</summary>
    const double MaxRelease = 2;

    /// <summary>Notes of the vibraphone fade in over at least this many seconds, so that the mallets sound softer.</summary>
    const double MinVibraphoneAttack = 0.015;

    /// <summary>A note ends when it has faded by this many decibels, because it is then inaudible.</summary>
    const double InaudibleDecibels = 60;

    /// <summary>Cutoff of an instrument's low-pass filter if the file sets none, in cents. It is above the audible range.</summary>
    const int MaxCutoff = 13500;

    /// <summary>Number of samples between two updates of a note's volume.</summary>
    const int SamplesPerVolumeStep = 64;

    static readonly string FilePath = AppFiles.PathOf("instruments.sf3");

    readonly Dictionary<string, byte[]> tables = [];

    /// <summary>Position of the compressed recordings in the file.</summary>
    readonly long recordingsStart;

    readonly Lazy<float[]>[] recordings;

    public SoundFont()
    {
        using var file = new BinaryReader(File.OpenRead(FilePath));
        var stream = file.BaseStream;
        stream.Position = 12; // after the header of the file
        while (stream.Position < stream.Length)
        {
            var name = Encoding.ASCII.GetString(file.ReadBytes(4));
            var length = file.ReadInt32();
            if (name == "LIST")
            {
                stream.Position += 4; // Skips only the name of the list, because its chunks follow.
                continue;
            }

            if (name == "smpl")
            {
                recordingsStart = stream.Position;
                stream.Position += length;
            }
            else
            {
                tables[name] = file.ReadBytes(length);
            }
            stream.Position += length % 2; // Each chunk begins at an even position.
        }

        var recordingCount = Table<RecordingHeader>("shdr").Length;
        recordings = [.. Enumerable.Range(0, recordingCount).Select(index => new Lazy<float[]>(() => Decompress(index)))];
    }

    /// <summary>Returns the samples of a note, including the release.</summary>
    /// <param name="buffer">Buffer for the returned samples, which the next note overwrites.</param>
    public ReadOnlySpan<float> Render(Instrument instrument, double hertz, double duration, ref float[] buffer)
    {
        // The number of each drum is that of Drums plus its key in the drum kit, so all drums come after Drums.
        var isDrum = instrument > Instrument.Drums;
        if (isDrum)
        {
            var drumKey = instrument - Instrument.Drums;
            return Render(DrumBank, program: 0, drumKey, duration, minAttack: 0, ref buffer);
        }

        // Bass instruments are written an octave higher than they sound.
        if (instrument is Instrument.Bass or Instrument.FingeredBass or Instrument.Tuba) hertz /= 2;
        var minAttack = instrument == Instrument.Vibraphone ? MinVibraphoneAttack : 0;
        return Render(bank: 0, (int)instrument, KeyOf(hertz), duration, minAttack, ref buffer);
    }

    static double KeyOf(double hertz) => 69 + 12 * Math.Log2(hertz / 440);
    static double HertzOf(double key) => 440 * Math.Pow(2, (key - 69) / 12);

    /// <param name="key">MIDI key of the note, where 69 is the A above middle C. A fraction gives a pitch between two keys.</param>
    /// <param name="minAttack">Shortest attack in seconds.</param>
    ReadOnlySpan<float> Render(int bank, int program, double key, double duration, double minAttack, ref float[] buffer)
    {
        var settings = FindSettings(bank, program, (int)Math.Round(key));

        // The recording, and the speed at which it has to play for the wanted pitch.
        var header = Table<RecordingHeader>("shdr")[Get(Setting.Recording)];
        var samples = recordings[Get(Setting.Recording)].Value;
        // The key that plays the recording at its own speed. HalfSteps and Cents raise every note, so a lower key is enough: if HalfSteps
        // is 2, the key C already plays a D.
        var recordedKey = Get(Setting.RootKey, header.RootKey) - Get(Setting.HalfSteps) - (header.Cents + Get(Setting.Cents)) / 100.0;
        var speed = header.Rate * Math.Pow(2, (key - recordedKey) / 12) / SoundClip.Rate;
        var loops = Get(Setting.Loops) is 1 or 3; // 1 loops for ever, and 3 until the key is released.
        var end = loops ? Math.Min(header.LoopEnd, samples.Length - 1) : samples.Length - 1;

        // The volume envelope. Decay and release are the seconds in which the volume would fall by 100 decibels.
        var attack = Math.Max(minAttack, GetSeconds(Setting.Attack));
        var hold = GetSeconds(Setting.Hold);
        var decay = GetSeconds(Setting.Decay);
        var release = Math.Clamp(GetSeconds(Setting.Release), MinRelease, MaxRelease);
        var sustainDecibels = Get(Setting.Sustain) / 10.0;

        // In the file, an envelope changes the cutoff during a note. Here, the highest cutoff applies to the whole note, which is simpler.
        var cutoff = Get(Setting.Cutoff, MaxCutoff) + Math.Max(0, Get(Setting.EnvelopeToCutoff));
        var isFiltered = cutoff < MaxCutoff;
        var cutoffKey = cutoff / 100.0; // The distance between two keys is 100 cents.
        var filter = Filter.LowPass(HertzOf(cutoffKey), Get(Setting.Resonance) / 10.0);

        var audibleRelease = release * InaudibleDecibels / 100; // because `release` is the time for 100 decibels
        var length = (int)((duration + audibleRelease) * SoundClip.Rate);
        if (buffer.Length < length) buffer = new float[length];
        var note = buffer.AsSpan(0, length);
        var position = 0.0;
        var volume = 0.0;
        var nextVolume = 0.0;
        for (var i = 0; i < note.Length; i++)
        {
            var positionInStep = i % SamplesPerVolumeStep;
            if (positionInStep == 0)
            {
                volume = nextVolume;
                nextVolume = VolumeAt((double)(i + SamplesPerVolumeStep) / SoundClip.Rate);
            }

            // Interpolates between two samples of the recording.
            var index = (int)position;
            var sample = samples[index] + (position - index) * (samples[index + 1] - samples[index]);
            if (isFiltered) sample = filter.Next(sample);
            note[i] = (float)(sample * (volume + (nextVolume - volume) * positionInStep / SamplesPerVolumeStep));

            position += speed;
            if (position < end) continue;
            if (!loops) return note[..i];
            position -= end - header.LoopStart;
        }
        return note;

        int Get(Setting setting, int usualValue = 0) => settings.GetValueOrDefault(setting, (short)usualValue);

        // The file stores times in timecents: 0 is one second, and each further 1200 double the time.
        double GetSeconds(Setting setting) => Math.Pow(2, Get(setting, -12000) / 1200.0);

        double VolumeAt(double time)
        {
            var decibels = time < duration
                ? DecayedDecibels(time)
                : DecayedDecibels(duration) + 100 * (time - duration) / release;
            return Math.Min(1, time / attack) * Math.Pow(10, -decibels / 20);
        }

        double DecayedDecibels(double time) => Math.Min(sustainDecibels, 100 * Math.Max(0, time - attack - hold) / decay);
    }

    /// <summary>
    /// Returns the settings with which an instrument plays the given MIDI key. In the file, a program has zones for different keys, which
    /// lead to instruments. These have zones as well, which lead to recordings.
    /// </summary>
    Dictionary<Setting, short> FindSettings(int bank, int program, int key)
    {
        var programs = Table<ProgramHeader>("phdr");
        var instruments = Table<InstrumentHeader>("inst");
        // The last entry of each table only marks where the zones of the one before it end.
        for (var i = 0; i < programs.Length - 1; i++)
        {
            if (programs[i].Bank != bank || programs[i].Number != program) continue;
            foreach (var programZone in FindZones('p', programs[i].FirstZone, programs[i + 1].FirstZone, Setting.Instrument, key))
            {
                var instrument = programZone[Setting.Instrument];
                var firstZone = instruments[instrument].FirstZone;
                var endZone = instruments[instrument + 1].FirstZone;
                var zones = FindZones('i', firstZone, endZone, Setting.Recording, key);
                if (zones.Count == 0) continue;

                // A few instruments of the file mix several recordings. Only the first one is played, which is simpler.
                var settings = zones[0];
                // The program's cutoff is an offset to the instrument's cutoff. Most of the program's other settings are about volume and
                // reverb. They aren't needed, because the kit gives all instruments the same loudness and reverb.
                var cutoff = settings.GetValueOrDefault(Setting.Cutoff, (short)MaxCutoff) + programZone.GetValueOrDefault(Setting.Cutoff);
                settings[Setting.Cutoff] = (short)cutoff;
                return settings;
            }
        }
        throw new ArgumentException($"The sound font has no recording for key {key} of program {program} in bank {bank}.");
    }

    /// <summary>Returns the settings of all zones (ranges of keys) that contain the key.</summary>
    /// <param name="table">The kind of table: p for programs, i for instruments.</param>
    /// <param name="link">The setting that each zone needs, because it leads to the instrument or to the recording.</param>
    List<Dictionary<Setting, short>> FindZones(char table, int first, int end, Setting link, int key)
    {
        var zones = Table<Zone>($"{table}bag");
        var settings = Table<Value>($"{table}gen");
        var foundZones = new List<Dictionary<Setting, short>>();
        Dictionary<Setting, short> commonSettings = [];
        for (var i = first; i < end; i++)
        {
            var zone = new Dictionary<Setting, short>(commonSettings);
            var settingsOfZone = settings[zones[i].FirstSetting..zones[i + 1].FirstSetting];
            foreach (var value in settingsOfZone) zone[value.Setting] = value.Amount;
            // A zone without a link holds settings that all further zones share.
            if (!zone.ContainsKey(link)) commonSettings = zone;
            else if (Contains(zone, Setting.Keys, key) && Contains(zone, Setting.Velocities, Velocity)) foundZones.Add(zone);
        }
        return foundZones;
    }

    /// <summary>Returns whether a value lies in one of the zone's ranges. A zone without this range contains every value.</summary>
    static bool Contains(Dictionary<Setting, short> zone, Setting range, int value)
    {
        if (!zone.TryGetValue(range, out var ends)) return true;
        var lowest = ends & 255;
        var highest = (ends >> 8) & 255;
        return value >= lowest && value <= highest;
    }

    float[] Decompress(int index)
    {
        var header = Table<RecordingHeader>("shdr")[index];
        var compressed = new byte[header.End - header.Start];
        using (var file = File.OpenHandle(FilePath)) RandomAccess.Read(file, compressed, recordingsStart + header.Start);
        using var reader = new VorbisReader(new MemoryStream(compressed));
        var samples = new float[reader.TotalSamples];
        reader.ReadSamples(samples, 0, samples.Length);
        return samples;
    }

    ReadOnlySpan<T> Table<T>(string name) where T : struct => MemoryMarshal.Cast<byte, T>(tables[name]);

    // ---- The format of the sound font, with only the fields that are used ----

    // FirstZone is an index in the table of zones, and FirstSetting is an index in the table of their settings.

    enum Setting : ushort
    {
        Cutoff = 8, Resonance = 9, EnvelopeToCutoff = 11, Attack = 34, Hold = 35, Decay = 36, Sustain = 37, Release = 38,
        Instrument = 41, Keys = 43, Velocities = 44, HalfSteps = 51, Cents = 52, Recording = 53, Loops = 54, RootKey = 58,
    }

    [StructLayout(LayoutKind.Explicit, Size = 38)]
    struct ProgramHeader
    {
        [FieldOffset(20)] public ushort Number;
        [FieldOffset(22)] public ushort Bank;
        [FieldOffset(24)] public ushort FirstZone;
    }

    [StructLayout(LayoutKind.Explicit, Size = 22)]
    struct InstrumentHeader
    {
        [FieldOffset(20)] public ushort FirstZone;
    }

    [StructLayout(LayoutKind.Explicit, Size = 4)]
    struct Zone
    {
        [FieldOffset(0)] public ushort FirstSetting;
    }

    [StructLayout(LayoutKind.Explicit, Size = 4)]
    struct Value
    {
        [FieldOffset(0)] public Setting Setting;
        [FieldOffset(2)] public short Amount;
    }

    [StructLayout(LayoutKind.Explicit, Size = 46, Pack = 1)]
    struct RecordingHeader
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
