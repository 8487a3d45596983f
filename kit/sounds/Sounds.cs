using System.Runtime.CompilerServices;
using static Whale.Kit.Instrument;
using static Whale.Kit.ObjectTones;
using static Whale.Kit.VocalTones;
using static Whale.Kit.Waveforms;

namespace Whale.Kit;

/// <summary>
/// The sounds that all games share: <c>Sound.Play(Sounds.Coin)</c>. They use only the notes C, D, E, G and A, which always harmonise. All
/// sounds are equally loud, except that frequent sounds and those for mistakes and lost rounds have a lower <c>volume</c>.
/// </summary>
public static class Sounds
{
    /// <summary>Loudness of a sound at a volume of 1, in LUFS.</summary>
    const double FullVolume = -20.5;

    /// <summary>Seconds that the last note takes to fade out.</summary>
    const float Ringing = 0.5f;

    // In the notes, "-" extends the previous note, and "." is a rest.

    // ---- Answers and results ----

    public static SoundClip Right { get; } = Notes(0.21f, "G5 C6 E6", MusicBox);
    public static SoundClip Wrong { get; } = Notes(0.3f, "E4 C4", Marimba, volume: 0.6f);
    public static SoundClip Win { get; } = Notes(1, "C5 E5 G5 C6 G5 C6 E6 -", MusicBox, Marimba);
    public static SoundClip Lose { get; } = Notes(1.2f, "G4 E4 D4 C4", Marimba, Flute, volume: 0.7f);
    public static SoundClip LevelUp { get; } = Notes(0.5f, "C5 D5 E5 G5 A5 C6", MusicBox, Flute);

    // ---- UI ----

    public static SoundClip Click { get; } = Effect(0.1f, t => Ring(t, 1100, 0.01) + 0.5 * Ring(t, 2750, 0.006), volume: 0.5f);

    /// <summary>Sound of something that turns over or turns round.</summary>
    public static SoundClip Turn { get; } = Effect(0.25f, t =>
        Swell(t, seconds: 0.18) * BandNoise(t, SlidePhase(t, from: 1200, to: 2400, seconds: 0.18), width: 900)
        + 0.3 * Ring(t - 0.15, hertz: 520, seconds: 0.015), volume: 0.6f);

    public static SoundClip Tick { get; } = Notes(0.1f, "C5", Marimba, volume: 0.6f);
    public static SoundClip Go { get; } = Notes(0.3f, "C6", MusicBox, Flute);

    // ---- Events in a game ----

    public static SoundClip Coin { get; } = Notes(0.16f, "E6 A6", MusicBox);

    public static SoundClip CoinShower { get; } = Notes(1.1f,
        "E6 A6 . D6 G6 A6 E6 . A6 C6 G6 . E6 A6 D6 . G6 . A6 E6 . A6 . .", MusicBox, volume: 0.8f);

    public static SoundClip Gift { get; } = Notes(0.9f, "C4 . G5 A5 C6 D6 E6 G6 A6 G6 A6 -", MusicBox, Harp);

    public static SoundClip Heal { get; } = Notes(0.8f, "G4 C5 E5 G5 - -", Flute, Harp, volume: 0.8f);

    public static SoundClip Shield { get; } = Effect(0.9f, t =>
        Envelope(t, seconds: 0.4, rise: 0.06, fall: 0.12) * (0.8 + 0.2 * Sine(9 * t))
        * (RichSine(262 * t) + 0.7 * RichSine(393 * t) + 0.5 * Sine(1047 * t) + 0.3 * Sine(1574 * t + 0.3 * Sine(5 * t))), volume: 0.8f);

    public static SoundClip Jump { get; } = Effect(0.25f, t => Swell(t, 0.22) * RichSine(SlidePhase(t, 300, 640, 0.2)));
    public static SoundClip Land { get; } = Effect(0.25f, t =>
        Thud(t, high: 190, low: 90, seconds: 0.06) + 0.5 * NoiseBurst(t, hertz: 700, decaySeconds: 0.03));

    public static SoundClip Hit { get; } = Effect(0.25f, t =>
        0.8 * NoiseBurst(t, 2300, 0.018) + Thud(t, 420, 170, 0.035) + 0.3 * Ring(t, 1050, 0.02));

    public static SoundClip Shot { get; } = Effect(0.3f, t =>
        Decay(t, 0.07) * RichSine(SlidePhase(t, 1500, 260, 0.16)) + 0.3 * NoiseBurst(t, 3000, 0.01), volume: 0.7f);

    public static SoundClip Explosion { get; } = Effect(1.3f, t =>
        Decay(t, 0.3) * (BandNoise(t, SlidePhase(t, 600, 200, 0.5), 400) + 0.6 * Sine(SlidePhase(t, 160, 60, 0.3)))
        + 0.8 * NoiseBurst(t, 2800, 0.09) + 0.12 * Scatter(t, 14, 0.9, (t, variation) => NoiseBurst(t, 2200 + 900 * variation, 0.015)));

    public static SoundClip Pop { get; } = Effect(0.12f, t => Bubble(t, 560) + 0.25 * NoiseBurst(t, 2500, 0.004));

    public static SoundClip Splash { get; } = Effect(0.9f, t =>
        Decay(t, 0.12) * BandNoise(t, SlidePhase(t, 1600, 700, 0.3), 1100)
        + 0.7 * Swell(t + 0.02, 0.4) * BandNoise(t, SlidePhase(t, 4200, 2800, 0.4), 2600)
        + 0.5 * (Bubble(t - 0.1, 420) + Bubble(t - 0.19, 560) + Bubble(t - 0.25, 480) + Bubble(t - 0.36, 700)));

    public static SoundClip Whoosh { get; } = Effect(0.45f, t => Swell(t, 0.4)
        * (BandNoise(t, SlidePhase(t, 500, 1500, 0.4), 500) + 0.5 * BandNoise(t, SlidePhase(t, 1800, 4200, 0.4), 1800)), volume: 0.7f);

    public static SoundClip Eat { get; } = Effect(0.35f, t => Crunch(t) + Crunch(t - 0.14));
    public static SoundClip Place { get; } = Effect(0.2f, t => Ring(t, 330, 0.04) + 0.5 * Ring(t, 880, 0.02) + 0.15 * Ring(t, 2100, 0.006));

    // A new bubble begins every 0.08 seconds, each of them higher than the one before.
    public static SoundClip Pour { get; } = Effect(1, t =>
        Swell(t, 1) * 0.3 * BandNoise(t, SlidePhase(t, 700, 1300, 1), 300)
        + 0.6 * Swell(t, 1) * Bubble(t % 0.08, 380 + 35 * Math.Floor(t / 0.08)));

    // ---- Ball games ----

    public static SoundClip Kick { get; } = Effect(0.3f, t =>
        Thud(t, 210, 75, 0.06) + 0.7 * NoiseBurst(t, 1700, 0.012) + 0.2 * Ring(t, 430, 0.02));

    /// <summary>Sound of a ball bouncing on the floor of a sports hall.</summary>
    public static SoundClip Dribble { get; } = Effect(0.3f, t =>
        Thud(t, 300, 150, 0.045) + 0.4 * Ring(t, 620, 0.04) + 0.2 * Ring(t, 970, 0.05) + 0.3 * NoiseBurst(t, 2400, 0.006));

    public static SoundClip Net { get; } = Effect(0.5f, t =>
        (Swell(t, 0.1) + 0.7 * Swell(t - 0.06, 0.35)) * BandNoise(t, SlidePhase(t, 2300, 3600, 0.4), 2200), volume: 0.7f);

    public static SoundClip Goalpost { get; } = Effect(0.9f, t =>
        Metal(t, 370) + 0.6 * Thud(t, 260, 140, 0.05) + 0.3 * NoiseBurst(t, 2600, 0.006));
    public static SoundClip Whistle { get; } = Effect(0.5f, t => Envelope(t, 0.35, 0.02, 0.03) * PeaWhistle(t));

    /// <summary>The referee's whistle at the end of a game.</summary>
    public static SoundClip LongWhistle { get; } = Effect(1.5f, t => (Envelope(t, 0.16, 0.02, 0.02) + Envelope(t - 0.28, 0.9, 0.03, 0.06)) * PeaWhistle(t), volume: 0.8f);

    /// <summary>Sound of people cheering and clapping.</summary>
    // After 0.8 seconds, Min slows down the time of the Swell, so that the cheering fades more slowly than it rises.
    public static SoundClip Crowd { get; } = Effect(2.8f, t => Swell(Math.Min(t, 0.5 + 0.36 * t), 1.6)
        * (BandNoise(t, SlidePhase(t, 520, 700, 0.7), 420) + 0.7 * BandNoise(t, SlidePhase(t, 1000, 1250, 0.7), 500)
            + 0.35 * BandNoise(t, 2700 * t, 1000)
            + 0.3 * Cheer(t, 330, 0) + 0.3 * Cheer(t, 440, 0.3))
        + 0.5 * Scatter(t, 50, 2.5, (t, variation) => NoiseBurst(t, 1500 + 500 * variation, 0.012)));

    // ---- Vehicles ----

    public static SoundClip DriveOff { get; } = Effect(1.8f, t =>
        Swell(t + 0.15, 1.95) * Motor(SlidePhase(t, 26, 75, 1.5), 26 + 30 * t)
        + 0.15 * Swell(t, 1.8) * BandNoise(t, SlidePhase(t, 300, 900, 1.8), 300), volume: 0.8f);

    public static SoundClip Horn { get; } = Effect(0.7f, t => (Envelope(t, 0.13, 0.01, 0.02) + Envelope(t - 0.22, 0.28, 0.01, 0.03))
        * (Vowel(330 * t, hertz: 330, 800, 1900) + Vowel(392 * t, hertz: 392, 800, 1900)), volume: 0.8f);

    // ---- Wood, glass and stone ----

    /// <summary>Sound of wood knocking on wood.</summary>
    public static SoundClip Knock { get; } = Effect(0.25f, t => Wood(t, 520) + 0.4 * Thud(t, 220, 150, 0.025));
    public static SoundClip Clink { get; } = Effect(0.8f, t => Glass(t, 1568) + 0.7 * Glass(t - 0.03, 2093), volume: 0.7f);

    public static SoundClip StoneFall { get; } = Effect(0.7f, t =>
        Thud(t, 150, 60, 0.09) + 0.8 * NoiseBurst(t, 800, 0.05) + 0.4 * Ring(t, 310, 0.03)
        + 0.4 * Scatter(t - 0.06, 6, 0.4, (t, variation) => NoiseBurst(t, 1500 + 500 * variation, 0.012)));

    /// <summary>Sound of a breaking wooden crate.</summary>
    public static SoundClip Crash { get; } = Effect(0.8f, t => Thud(t, 240, 100, 0.06) + 0.8 * NoiseBurst(t, 1900, 0.04)
        + 0.7 * Scatter(t, 9, 0.45, (t, variation) => Wood(t, 560 + 260 * variation) + 0.4 * NoiseBurst(t, 2400, 0.008)));

    /// <summary>Sound of a breaking plate or window.</summary>
    public static SoundClip Shatter { get; } = Effect(0.9f, t => 0.6 * NoiseBurst(t, 3000, 0.03) + 0.5 * Wood(t, 900)
        + 0.5 * Scatter(t, 12, 0.5, (t, variation) => Decay(t, 0.08) * Glass(t, 1900 + 700 * variation)), volume: 0.8f);

    public static SoundClip Door { get; } = Effect(0.9f, t =>
        0.5 * Swell(t, 0.5) * Vowel(SlidePhase(t, 70, 120, 0.5) + 0.2 * SmoothNoise(t, valuesPerSecond: 30, seed: 7), hertz: 95, 700, 1500)
        + Thud(t - 0.5, 170, 80, 0.06) + 0.5 * Wood(t - 0.5, 380) + 0.3 * Ring(t - 0.56, 1500, 0.01));

    public static SoundClip Spring { get; } = Effect(0.9f, t =>
        Decay(t, 0.22) * RichSine(SlidePhase(t, 200, 330, 0.5) + 2.2 * Decay(t, 0.25) * Sine(13 * t)) + 0.3 * Ring(t, 1250, 0.02));

    // ---- Adventures ----

    /// <summary>Sound of a bow shooting an arrow.</summary>
    public static SoundClip Arrow { get; } = Effect(0.5f, t =>
        Decay(t, 0.07) * Vowel(SlidePhase(t, 210, 196, 0.1), 200, 500, 1400)
        + 0.8 * Swell(t - 0.02, 0.3) * BandNoise(t, SlidePhase(t, 3400, 1500, 0.3), 1100));

    public static SoundClip Footstep { get; } = Effect(0.18f, t =>
        Thud(t, 150, 85, 0.03) + 0.5 * NoiseBurst(t, 1100, 0.014) + 0.3 * NoiseBurst(t - 0.05, 1900, 0.012), volume: 0.5f);

    // ---- Animals ----

    public static SoundClip Sheep { get; } = Effect(0.8f, t =>
        Envelope(t, 0.5, 0.05, 0.08) * (0.7 + 0.3 * Sine(8 * t)) * Vowel(330 * t + 0.25 * Sine(8 * t), 330, 750, 1700));

    public static SoundClip Wolf { get; } = Effect(1.7f, t =>
        Envelope(t, 1.2, 0.25, 0.15) * RichSine(ArchPhase(t, 300, 580, 1.65) + 0.3 * Swell(t, 1.65) * Sine(5 * t)));

    public static SoundClip Cat { get; } = Effect(0.7f, t =>
        Envelope(t, 0.45, 0.12, 0.07) * Vowel(ArchPhase(t, 440, 640, 0.65), 540, 500 + 400 * Swell(t, 0.65), 2200 - 1800 * t));

    public static SoundClip Cow { get; } = Effect(1.5f, t => Envelope(t, 1.05, 0.15, 0.12)
        * Vowel(ArchPhase(t, 125, 175, 1.4), 150, 280 + 330 * Swell(t, 1.5), 750 + 350 * Swell(t, 1.5)));

    public static SoundClip Duck { get; } = Effect(0.6f, t => Quack(t) + 0.9 * Quack(t - 0.26));

    public static SoundClip Hen { get; } = Effect(1.1f, t => 0.7 * (Cluck(t) + Cluck(t - 0.17) + Cluck(t - 0.34))
        + Envelope(t - 0.52, 0.28, 0.05, 0.06) * Vowel(ArchPhase(t - 0.52, 430, 620, 0.45), 500, 1000, 2000));

    /// <summary>Sound of a mole popping out of its hole.</summary>
    public static SoundClip Mole { get; } = Effect(0.45f, t =>
        0.5 * NoiseBurst(t, 900, 0.03)
        + Swell(t - 0.06, 0.16) * Vowel(SlidePhase(t, 480, 760, 0.2), 600, 900, 2600)
        + 0.8 * Swell(t - 0.24, 0.14) * Vowel(SlidePhase(t, 560, 900, 0.4), 700, 900, 2600));

    public static SoundClip Frog { get; } = Effect(0.5f, t =>
        (Swell(t, 0.14) + Swell(t - 0.18, 0.24)) * (0.6 + 0.4 * Sine(45 * t)) * Vowel(SlidePhase(t, 180, 260, 0.4), 220, 600, 1300));

    public static SoundClip Bird { get; } = Effect(0.5f, t =>
        Chirp(t, 1568) + Chirp(t - 0.13, 1760) + 0.8 * Chirp(t - 0.24, 2093), volume: 0.7f);

    // ---- Loops for a SoundSource. A loop with noise lasts for NoiseSeconds, after which the noise repeats without a seam ----

    public static SoundClip Clock { get; } = Effect(1, t =>
        Ring(t, 880, 0.015) + 0.8 * Ring(t - 0.5, 660, 0.015), loops: true, volume: 0.4f);

    public static SoundClip Engine { get; } = Effect(NoiseSeconds, t => Motor(26 * t, 26), loops: true, volume: 0.5f);

    /// <summary>
    /// Hum for charging up, for example before a jump. Raise the pitch of the <see cref="SoundSource"/> while the hum plays.
    /// </summary>
    public static SoundClip Charging { get; } = Effect(1, t => (0.65 + 0.35 * Sine(10 * t))
        * (RichSine(196 * t) + 0.6 * RichSine(294 * t) + 0.3 * Sine(784 * t + 0.4 * Sine(5 * t))), loops: true, volume: 0.5f);

    /// <summary>Sound of a ball rolling over wood.</summary>
    public static SoundClip Rolling { get; } = Effect(NoiseSeconds, t => (0.7 + 0.3 * Sine(3 * t))
        * (BandNoise(t, 190 * t, 160) + 0.5 * BandNoise(t, 520 * t, 260) + 0.15 * BandNoise(t, 1500 * t, 900)), loops: true, volume: 0.4f);

    // ---- Sounds at several pitches ----

    static readonly string[] Steps = ["G4", "A4", "C5", "D5", "E5", "G5", "A5", "C6", "D6", "E6", "G6", "A6"];

    static readonly SoundClip[] Combos =
        [.. Enumerable.Range(0, 10).Select(i => Notes(0.12f, $"{Steps[i]} {Steps[i + 2]}", MusicBox, name: $"Combo {i + 1}"))];

    static readonly SoundClip[] Bounces =
        [.. Enumerable.Range(0, 6).Select(i => Effect(0.5f, Boing(SheetMusic.Hertz(Steps[i])), name: $"Bounce {i + 1}"))];

    /// <summary>Returns a sound for a streak of successes. Each success in the streak raises its pitch.</summary>
    public static SoundClip Combo(int successes) => Combos[Math.Clamp(successes, 1, Combos.Length) - 1];

    /// <summary>Returns a bouncing sound at one of six pitches, from 1 (low) to 6 (high).</summary>
    public static SoundClip Bounce(int height) => Bounces[Math.Clamp(height, 1, Bounces.Length) - 1];

    // ---- Building blocks of the sounds ----

    static Waveform Boing(double hertz) => t => Decay(t, 0.09) * RichSine(SlidePhase(t, 1.25 * hertz, 0.9 * hertz, 0.12));

    static SoundClip Notes(
        float seconds, string notes, Instrument instrument, Instrument? second = null, float volume = 1, [CallerMemberName] string name = "") =>
        new(name, seconds + Ringing, () =>
        {
            var recording = new Recording(seconds + Ringing);
            var played = SheetMusic.Read(notes, seconds);
            recording.Add(instrument, 1, played);
            if (second is { } other) recording.Add(other, 0.5f, played);
            return recording.Finish(Level(volume), reverbVolume: 0.3f);
        })
        { PitchVariation = 0.004f };

    static SoundClip Effect(float seconds, Waveform waveform, bool loops = false, float volume = 1, [CallerMemberName] string name = "") =>
        new(name, seconds, () =>
        {
            var recording = new Recording(seconds, loops);
            recording.Add(waveform);
            return recording.Finish(Level(volume), reverbVolume: 0.2f);
        })
        { PitchVariation = 0.02f };

    static double Level(float volume) => FullVolume + 20 * Math.Log10(volume);
}
