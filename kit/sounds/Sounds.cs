using System.Runtime.CompilerServices;
using static Whale.Kit.Instruments;
using static Whale.Kit.Shapes;

namespace Whale.Kit;

/// <summary>
/// The sounds that all games share: <c>Sound.Play(Sounds.Coin)</c>. Their notes are those of C major without F and B, so
/// that they are in tune with each other and with every one of the <see cref="Tunes"/>. All are equally loud to the ear, but for
/// a <c>volume</c> below 1: what is heard all the time, or isn't good news, is softer.
/// </summary>
public static class Sounds
{
    const float Loudness = 0.12f;

    /// <summary>Seconds for which the last note rings on.</summary>
    const float Ringing = 0.5f;

    // ---- Answers and ends ----

    public static SoundClip Right { get; } = Notes(0.21f, "G5 C6 E6", MusicBox);
    public static SoundClip Wrong { get; } = Notes(0.3f, "E4 C4", Marimba, volume: 0.6f);
    public static SoundClip Win { get; } = Notes(1, "C5 E5 G5 C6 G5 C6 E6 -", MusicBox, Marimba);
    public static SoundClip Lose { get; } = Notes(1.2f, "G4 E4 D4 C4", Marimba, Flute, volume: 0.7f);
    public static SoundClip LevelUp { get; } = Notes(0.5f, "C5 D5 E5 G5 A5 C6", MusicBox, Flute);

    // ---- The interface ----

    public static SoundClip Click { get; } = Effect(0.1f, t => Ring(t, 660, 0.02) + 0.4 * Ring(t, 1320, 0.012), volume: 0.4f);

    public static SoundClip Turn { get; } = Effect(0.25f, t =>
        Swell(t, 0.18) * Breath(t, Slide(t, 1200, 2400, 0.18), 900) + 0.3 * Ring(t - 0.15, 520, 0.015), volume: 0.6f);

    public static SoundClip Tick { get; } = Notes(0.1f, "C5", Marimba, volume: 0.6f);
    public static SoundClip Go { get; } = Notes(0.3f, "C6", MusicBox, Flute);

    // ---- Things that happen in a game ----

    public static SoundClip Coin { get; } = Notes(0.16f, "E6 A6", MusicBox);
    public static SoundClip Jump { get; } = Effect(0.25f, t => Swell(t, 0.22) * Round(Slide(t, 300, 640, 0.2)));

    public static SoundClip Land { get; } = Effect(0.2f, t =>
        Decay(t, 0.05) * (Round(Slide(t, 420, 210, 0.07)) + 0.4 * Breath(t, 700 * t, 600)));

    public static SoundClip Hit { get; } = Effect(0.25f, t =>
        Ring(t, 392, 0.04) + 0.5 * Ring(t, 1050, 0.015) + 0.4 * Decay(t, 0.05) * Sine(Slide(t, 260, 130, 0.05)));

    public static SoundClip Shot { get; } = Effect(0.25f, t => Decay(t, 0.06) * Round(Slide(t, 900, 260, 0.12)), volume: 0.6f);

    public static SoundClip Explosion { get; } = Effect(1.1f, t =>
        Decay(t, 0.3) * (Breath(t, Slide(t, 600, 200, 0.5), 400) + 0.5 * Sine(Slide(t, 160, 70, 0.3))));

    public static SoundClip Pop { get; } = Effect(0.12f, t => Bubble(t, 460));

    public static SoundClip Splash { get; } = Effect(0.8f, t =>
        Decay(t, 0.12) * Breath(t, Slide(t, 1600, 700, 0.3), 1100)
        + 0.5 * (Bubble(t - 0.1, 420) + Bubble(t - 0.19, 560) + Bubble(t - 0.25, 480) + Bubble(t - 0.36, 700)));

    public static SoundClip Whoosh { get; } = Effect(0.45f, t =>
        Swell(t, 0.4) * Breath(t, Slide(t, 500, 1500, 0.4), 500), volume: 0.7f);
    public static SoundClip Eat { get; } = Effect(0.35f, t => Crunch(t) + Crunch(t - 0.14));

    public static SoundClip Place { get; } = Effect(0.2f, t =>
        Ring(t, 392, 0.05) + 0.6 * Ring(t, 784, 0.03) + 0.2 * Ring(t, 2100, 0.006));

    public static SoundClip Pour { get; } = Effect(1, t =>
        Swell(t, 1) * 0.3 * Breath(t, Slide(t, 700, 1300, 1), 300)
        + 0.6 * Swell(t, 1) * Bubble(t % 0.08, 380 + 35 * Math.Floor(t / 0.08)));

    // ---- Animals and things ----

    public static SoundClip Sheep { get; } = Effect(0.8f, t =>
        Held(t, 0.5, 0.05, 0.08) * (0.7 + 0.3 * Sine(8 * t)) * Vowel(330 * t + 0.25 * Sine(8 * t), 330, 750, 1700));

    public static SoundClip Wolf { get; } = Effect(1.7f, t =>
        Held(t, 1.2, 0.25, 0.15) * Round(Arch(t, 300, 580, 1.65) + 0.3 * Swell(t, 1.65) * Sine(5 * t)));

    public static SoundClip Cat { get; } = Effect(0.7f, t =>
        Held(t, 0.45, 0.12, 0.07) * Vowel(Arch(t, 440, 640, 0.65), 540, 500 + 400 * Swell(t, 0.65), 2200 - 1800 * t));

    public static SoundClip Frog { get; } = Effect(0.5f, t =>
        (Swell(t, 0.14) + Swell(t - 0.18, 0.24)) * (0.6 + 0.4 * Sine(45 * t)) * Vowel(Slide(t, 180, 260, 0.4), 220, 600, 1300));

    public static SoundClip Bird { get; } = Effect(0.5f, t =>
        Chirp(t, 1568) + Chirp(t - 0.13, 1760) + 0.8 * Chirp(t - 0.24, 2093), volume: 0.7f);

    public static SoundClip Bell { get; } = Effect(1.8f, t =>
        Ring(t, 523.25, 0.7) + 0.5 * Ring(t, 1046.5, 0.4) + 0.3 * Ring(t, 1569, 0.25) + 0.2 * Ring(t, 2830, 0.1));

    public static SoundClip Whistle { get; } = Effect(0.5f, t =>
        Held(t, 0.35, 0.02, 0.03) * Round(1568 * t + 0.5 * Sine(28 * t)));

    // ---- Loops ----

    public static SoundClip Clock { get; } = Effect(1, t =>
        Ring(t, 880, 0.015) + 0.8 * Ring(t - 0.5, 660, 0.015), loops: true, volume: 0.4f);

    public static SoundClip Engine { get; } = Effect(1, t =>
        (0.85 + 0.15 * Sine(12 * t)) * (0.5 * Round(131 * t) + Round(262 * t + 0.1 * Sine(3 * t)) + 0.5 * Round(393 * t)), loops: true);

    /// <summary>Beats like a calm heart.</summary>
    public static SoundClip Pulse { get; } = Effect(1, t => Thump(t) + 0.6 * Thump(t - 0.28), loops: true, volume: 0.4f);

    // ---- Rows of sounds ----

    static readonly string[] Steps = ["G4", "A4", "C5", "D5", "E5", "G5", "A5", "C6", "D6", "E6", "G6", "A6"];

    static readonly SoundClip[] Combos =
        [.. Enumerable.Range(0, 10).Select(i => Notes(0.12f, $"{Steps[i]} {Steps[i + 2]}", MusicBox, name: $"Combo {i + 1}"))];

    static readonly SoundClip[] Bounces =
        [.. Enumerable.Range(0, 6).Select(i => Notes(0.1f, Steps[i], Boing, name: $"Bounce {i + 1}"))];

    /// <summary>Rises with each success in a row, counted from 1.</summary>
    public static SoundClip Combo(int successes) => Combos[Math.Clamp(successes, 1, Combos.Length) - 1];

    /// <summary>Pitches from 1 to 6.</summary>
    public static SoundClip Bounce(int height) => Bounces[Math.Clamp(height, 1, Bounces.Length) - 1];

    // ---- How they are made ----

    static double Round(double turns) => Sine(turns) + 0.2 * Sine(2 * turns) + 0.06 * Sine(3 * turns);

    static double Bubble(double t, double hertz) =>
        t is < 0 or > 0.2 ? 0 : Decay(t, 0.025) * Sine(Slide(t, hertz, 2.2 * hertz, 0.07));

    static double Crunch(double t) => Swell(t, 0.09) * (Breath(t, 900 * t, 700) + 0.6 * Round(Slide(t, 420, 240, 0.09)));
    static double Chirp(double t, double hertz) => Swell(t, 0.09) * Sine(Slide(t, hertz, 1.4 * hertz, 0.09));
    static double Thump(double t) => Swell(t, 0.16) * Round(Slide(t, 165, 110, 0.16));
    static Tone Boing(double hertz, double held) => t => Decay(t, 0.09) * Round(Slide(t, 1.25 * hertz, 0.9 * hertz, 0.12));

    static SoundClip Notes(
        float seconds, string notes, Instrument one, Instrument? two = null, float volume = 1, [CallerMemberName] string name = "") =>
        new(name, seconds + Ringing, () =>
        {
            var recording = new Recording(seconds + Ringing);
            recording.Add(new Part(one, 1, notes), [""], seconds);
            if (two != null) recording.Add(new Part(two, 0.5f, notes), [""], seconds);
            return recording.Finish(volume * Loudness, echo: 0.3f);
        });

    static SoundClip Effect(float seconds, Tone tone, bool loops = false, float volume = 1, [CallerMemberName] string name = "") =>
        new(name, seconds, () =>
        {
            var recording = new Recording(seconds, loops);
            recording.Add(tone);
            return recording.Finish(volume * Loudness, echo: 0.2f);
        });
}
