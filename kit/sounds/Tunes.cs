using System.Runtime.CompilerServices;
using static Whale.Kit.Instruments;

namespace Whale.Kit;

/// <summary>The music that all games share. Each tune goes round without a seam and stays well below the effects.</summary>
public static class Tunes
{
    const double Volume = -28;

    /// <summary>For the places between the games.</summary>
    public static SoundClip Home { get; } = Tune(108, 4,
        """
        Cmaj7 | Am7 | Dm7 | G7    | Em7   | Am7 | Dm7 | G7
        Cmaj7 | Am7 | Dm7 | G7    | Em7   | Am7 | G7  | Cmaj7
        Fmaj7 | Em7 | Dm7 | Cmaj7 | Fmaj7 | Em7 | Dm7 | G7
        """,
        [
            new(MusicBox, 0.8f,
            """
            G5 - - E5 - - C5 -  | E5 - - - . . C5 D5  | F5 - - D5 - - A4 -  | D5 - - - . . B4 C5
            D5 - - E5 - - G5 -  | A5 - - G5 - - E5 -  | F5 - E5 - D5 - C5 - | B4 - - - D5 - . .
            G5 - - E5 - - C5 -  | E5 - - G5 A5 - - -  | F5 - - A5 - - F5 -  | G5 - - F5 D5 - - -
            E5 - - G5 - - B5 -  | C6 - - A5 - - E5 -  | F5 - E5 - D5 - B4 - | C5 - - - . . . .
            A5 - - - C6 - A5 -  | G5 - - - B5 - G5 -  | F5 - - - A5 - F5 -  | E5 - - - . . . .
            A4 - C5 - E5 - F5 - | G5 - - E5 - - - -   | D5 - F5 - A5 - F5 - | G5 - - - . . . .
            """),
            new(Harp, 0.25f, ". . chord . . chord . ."),
            new(Bass, 0.6f, "1 - - 3 - - 1 -"),
            new(Shaker, 0.25f, "1 1 1 1 1 1 1 1"),
        ]);

    public static SoundClip CalmSea { get; } = Tune(96, 3,
        """
        C  | Em | F | C | Dm | Am | F  | G
        C  | Em | F | C | Dm | G  | C  | C
        Am | Em | F | C | F  | Em | Dm | G
        """,
        [
            new(Flute, 0.45f,
            """
            E5 - G5 | B5 - G5 | A5 - F5 | G5 - -  | F5 - A5  | E5 - C5 | C5 - A4  | D5 - -
            E5 - G5 | B5 - G5 | A5 - F5 | G5 - E5 | F5 E5 D5 | B4 - D5 | C5 - -   | . . .
            C6 - A5 | B5 - G5 | A5 - F5 | G5 - E5 | F5 G5 A5 | G5 - E5 | F5 E5 D5 | B4 - D5
            """),
            new(Harp, 0.3f, "1 3 4 5 4 3"),
            new(Strings, 0.15f, "chord"),
            new(Bass, 0.45f, "1 - -"),
        ]);

    public static SoundClip Playful { get; } = Tune(126, 4,
        """
        C  | F  | C | G | C  | F | G | C
        C  | F  | C | G | C  | F | G | C
        Am | Em | F | C | Dm | G | C | G
        """,
        [
            new(Marimba, 0.9f,
            """
            C5 . E5 . G5 - E5 -  | A5 . G5 . F5 - - -   | E5 . G5 . C6 - G5 - | D5 . E5 . D5 - - -
            C5 . E5 . G5 - E5 -  | A5 . B5 . C6 - A5 -  | G5 . F5 . D5 - B4 - | C5 . . G4 C5 - . .
            E5 . C5 E5 G5 - C6 - | A5 . F5 A5 C6 - - -  | G5 . E5 G5 C6 - G5 - | D5 . G5 . B5 - - -
            C6 . G5 . E5 - G5 -  | A5 . F5 . C5 - F5 -  | D5 . E5 . F5 - B4 - | C5 . . G4 C5 - . .
            E5 E5 . C5 E5 - A5 - | G5 G5 . E5 B4 - - -  | A4 A4 . C5 F5 - A5 - | G5 . E5 . C5 - - -
            D5 D5 . F5 A5 - F5 - | B4 B4 . D5 G5 - F5 - | E5 . D5 . C5 . E5 . | D5 - - - . G4 A4 B4
            """),
            new(Harp, 0.25f, ". chord . chord"),
            new(Bass, 0.7f, "1 . 3 ."),
            new(Block, 0.2f, ". . 1 . . . 1 1"),
            new(Drum, 0.5f, "1 . 1 ."),
        ]);

    public static SoundClip Adventure { get; } = Tune(112, 4,
        """
        Am | F | C | G  | Am | F | G  | Am
        F  | G | C | Am | F  | G | Dm | E
        Am | F | C | G  | Am | F | G  | Am
        """,
        [
            new(Flute, 0.45f,
            """
            A4 - - C5 E5 - - D5 | C5 - - A4 C5 - - -  | G4 - - C5 E5 - - D5 | B4 - - G4 D5 - - -
            A4 - - C5 E5 - - G5 | A5 - - G5 F5 - E5 - | D5 - - E5 D5 - B4 - | A4 - - - - - . .
            A5 - - G5 A5 - C6 - | B5 - - A5 G5 - - -  | G5 - - E5 G5 - C6 - | A5 - - G5 E5 - - -
            F5 - - E5 F5 - A5 - | G5 - - F5 D5 - - -  | F5 - E5 - D5 - F5 - | E5 - - - B4 - - -
            E5 - - A5 G5 - E5 - | F5 - - A5 C6 - A5 - | G5 - - E5 G5 - C6 - | B5 - - A5 G5 - D5 -
            C6 - - B5 A5 - E5 - | A5 - - G5 F5 - C5 - | D5 - E5 - G5 - B4 - | A4 - - - - - . .
            """),
            new(Strings, 0.18f, "chord"),
            new(Marimba, 0.35f, "1 3 4 3 5 3 4 3"),
            new(Bass, 0.6f, "1 - - 1 3 - 1 -"),
            new(Drum, 0.6f, "1 . . 1 1 . . ."),
        ]);

    public static SoundClip Running { get; } = Tune(144, 4,
        """
        C | C | F  | F  | Am | G | F | G
        C | C | F  | F  | Am | G | C | C
        F | G | Em | Am | F  | G | C | G
        """,
        [
            new(Marimba, 0.9f,
            """
            G4 C5 . E5 . D5 C5 . | E5 . . G5 . . E5 .  | F5 . . A5 . G5 F5 . | A4 . . C5 . . . .
            A4 C5 . E5 . D5 C5 . | D5 . . G5 . . D5 .  | C5 . . F5 . E5 C5 . | D5 . . . B4 . D5 .
            G4 C5 . E5 . D5 C5 . | E5 . . G5 . . E5 .  | F5 . . A5 . G5 F5 . | A4 . . C5 . . . .
            A4 C5 . E5 . D5 C5 . | D5 . . G5 . F5 D5 . | C5 . . G4 . . C5 .  | . . . . . . . .
            A5 - C6 - A5 - F5 -  | B5 - G5 - D5 - - -  | G5 - B5 - G5 - E5 - | C6 - A5 - E5 - - -
            F5 - A5 - G5 - F5 -  | D5 - G5 - F5 - D5 - | E5 - - - G5 - - -   | D5 - - - . . . .
            """),
            new(Harp, 0.16f, ". chord . chord . chord . chord"),
            new(Bass, 0.55f, "1 1 1 1 1 1 3 3"),
            new(Drum, 0.7f, "1 . 1 ."),
            new(Brush, 0.35f, ". 1 . 1"),
        ]);

    public static SoundClip Thinking { get; } = Tune(100, 4,
        """
        Dm7   | G7  | Cmaj7 | Am7   | Dm7   | G7  | Cmaj7 | Cmaj7
        Fmaj7 | Em7 | Dm7   | Cmaj7 | Fmaj7 | Em7 | Dm7   | G7
        Dm7   | G7  | Cmaj7 | Am7   | Dm7   | G7  | Cmaj7 | Cmaj7
        """,
        [
            new(MusicBox, 0.6f,
            """
            . . A4 . C5 . D5 . | F5 . D5 . . . . .  | . . G4 . B4 . C5 . | E5 . C5 . . . . .
            . . A4 . C5 . F5 . | E5 . D5 . B4 . . . | C5 . . . G4 . . .  | . . . . . . . .
            A5 . . G5 . . E5 . | G5 . . E5 . . B4 . | F5 . . D5 . . A4 . | E5 . . . . . . .
            A5 . . G5 . . C6 . | B5 . . G5 . . E5 . | F5 . E5 . D5 . C5 . | B4 . . . D5 . . .
            . . D5 . F5 . A5 . | G5 . F5 . . . D5 . | . . E5 . G5 . B5 . | A5 . E5 . . . . .
            F5 . . A4 D5 . . . | F5 . . B4 D5 . . . | C5 . . E5 G5 . . . | . . . . . . . .
            """),
            new(Harp, 0.28f, "1 . 3 . 5 . 3 ."),
            new(Marimba, 0.3f, ". chord . ."),
            new(Bass, 0.6f, "1 - . ."),
            new(Block, 0.1f, "1 . 1 ."),
        ]);

    public static SoundClip Space { get; } = Tune(72, 4,
        """
        F  | G  | Em | Am | F  | G | C | C
        Dm | Em | F  | G  | Am | F | G | G
        """,
        [
            new(Flute, 0.35f,
            """
            C5 - - E5 | D5 - - - | B4 - - D5 | C5 - - - | A4 - C5 E5 | G5 - - D5  | E5 - - - | - - . .
            F5 - - A5 | G5 - - - | A5 - - C6 | B5 - - - | C6 - B5 A5 | A5 - G5 F5 | G5 - - - | D5 - - -
            """),
            new(Strings, 0.25f, "chord"),
            new(MusicBox, 0.25f, "7 . 9 . 8 . 6 . 7 . 5 . 6 . . ."),
            new(Bass, 0.5f, "1 - - -"),
        ]);

    public static SoundClip Lullaby { get; } = Tune(76, 3,
        """
        F  | Bb | F  | C | F  | Bb | C7 | F
        Bb | F  | Gm | C | Bb | F  | C7 | F
        F  | Bb | F  | C | F  | Bb | C7 | F
        """,
        [
            new(MusicBox, 0.8f,
            """
            A4 - C5 | D5 - F5 | C5 - A4  | G4 - -  | A4 - C5 | F5 - D5 | G4 - Bb4 | A4 - -
            D5 - F5 | C5 - A4 | Bb4 - D5 | C5 - -  | F5 - D5 | C5 - A4 | Bb4 - G4 | F4 - -
            F5 - C5 | D5 - F5 | C5 - A4  | G4 - C5 | A4 - C5 | D5 - F5 | E5 - Bb4 | F5 - -
            """),
            new(Harp, 0.28f, "1 3 4 5 4 3"),
            new(Strings, 0.2f, "chord"),
        ]);

    public static SoundClip Sport { get; } = Tune(132, 4,
        """
        C  | F | C | G | C  | F | G | C
        C  | F | C | G | C  | F | G | C
        Am | F | C | G | Am | F | G | G
        """,
        [
            new(Marimba, 0.9f,
            """
            C5 - C5 D5 E5 - G5 - | A5 - - G5 F5 - - -  | E5 - E5 D5 C5 - E5 - | D5 - - - G4 - - -
            C5 - C5 D5 E5 - G5 - | A5 - - C6 A5 - - -  | G5 - F5 - D5 - B4 -  | C5 - - - . . . .
            E5 - E5 F5 G5 - C6 - | C6 - - A5 F5 - - -  | G5 - G5 E5 C5 - E5 - | D5 - D5 E5 G5 - - -
            E5 - E5 F5 G5 - C6 - | A5 - - C6 A5 - F5 - | G5 - B5 - G5 - D5 -  | C5 - C5 - C5 - . .
            E5 - - C5 E5 - A5 -  | F5 - - C5 F5 - A5 - | G5 - - E5 G5 - C6 -  | B5 - A5 - G5 - - -
            C6 - - B5 A5 - E5 -  | A5 - - G5 F5 - C5 - | D5 - D5 E5 G5 - - -  | G5 - - - . . . .
            """),
            new(Harp, 0.22f, ". chord . chord"),
            new(Bass, 0.6f, "1 - 1 1 3 - 1 -"),
            new(Drum, 0.8f, "1 . . . 1 1 . ."),
            new(Brush, 0.5f, ". 1 . 1"),
        ]);

    public static SoundClip Farm { get; } = Tune(120, 4,
        """
        G | G | C | G | G | Em | Am | D
        G | G | C | G | C | G  | D  | G
        C | G | D | G | C | G  | Am | D
        """,
        [
            new(Marimba, 0.9f,
            """
            G4 B4 D5 B4 G5 - D5 - | B4 D5 G5 D5 B4 - - -  | E5 - E5 G5 E5 - C5 -   | D5 - B4 - G4 - - -
            G4 B4 D5 B4 G5 - D5 - | E5 - G5 - B5 - G5 -   | A5 - E5 - C5 - E5 -    | D5 - - - A4 - D5 -
            G4 B4 D5 B4 G5 - D5 - | B4 D5 G5 D5 B5 - - -  | C6 - G5 - E5 - G5 -    | D5 - G5 - B4 - - -
            E5 E5 G5 E5 C5 - E5 - | D5 D5 G5 D5 B4 - D5 - | A4 - D5 - F#5 - A4 -   | G4 - - - G5 - . .
            E5 - - C5 G5 - E5 -   | D5 - - B4 G5 - D5 -   | F#5 - - D5 A5 - F#5 -  | G5 - - - D5 - - -
            E5 - - C5 G5 - E5 -   | D5 - - B4 G5 - B5 -   | C6 - A5 - E5 - C5 -    | D5 - - - . . . .
            """),
            new(Harp, 0.25f, ". chord . chord . chord . chord"),
            new(Bass, 0.6f, "1 . 3 ."),
            new(Brush, 0.3f, ". 1 . 1 . 1 1 1"),
        ]);

    public static SoundClip Carousel { get; } = Tune(152, 3,
        """
        C | C  | G7 | G7 | G7 | G7 | C | C
        C | C7 | F  | F  | G7 | G7 | C | C
        F | F  | C  | C  | G7 | G7 | C | C7
        F | F  | C  | Am | Dm | G7 | C | G7
        """,
        [
            new(MusicBox, 0.8f,
            """
            G5 - E5 | G5 - E5  | F5 - D5 | F5 - -  | F5 - D5 | B4 - D5 | E5 - C5 | E5 - -
            G5 - E5 | G5 - Bb5 | A5 - F5 | C6 - A5 | G5 - F5 | D5 - B4 | C5 - -  | C5 . .
            A5 - C6 | A5 - F5  | G5 - E5 | G5 - -  | F5 - D5 | G5 - F5 | E5 - G5 | Bb5 - -
            A5 - C6 | A5 - F5  | G5 - E5 | A5 - E5 | F5 - D5 | B4 - D5 | C5 - -  | G4 A4 B4
            """),
            new(Harp, 0.25f, ". chord chord"),
            new(Bass, 0.6f, "1 . ."),
        ]);

    static SoundClip Tune(int beatsPerMinute, int beatsInBar, string chords, Part[] parts, [CallerMemberName] string name = "")
    {
        var harmony = Score.Bars(chords);
        var bar = beatsInBar * 60f / beatsPerMinute;
        return new SoundClip(name, harmony.Length * bar, () =>
        {
            var recording = new Recording(harmony.Length * bar, loops: true);
            foreach (var part in parts) recording.Add(part, harmony, bar);
            return recording.Finish(Volume, echo: 0.5f);
        });
    }
}
