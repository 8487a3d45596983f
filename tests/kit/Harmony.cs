namespace Whale.Tests.Kit;

/// <summary>Finds notes a semitone apart that sound together for long, because they clash.</summary>
static class Harmony
{
    /// <summary>A clash this short doesn't disturb.</summary>
    const double HarmlessSeconds = 0.25;

    /// <summary>Returns the fraction of a tune's notes that clash with a later one.</summary>
    public static double ClashingFraction(SheetMusic tune)
    {
        var instruments = tune.Parts.Where(part => part.Instrument < Instrument.SeaShore); // The later ones are noises.
        var notes = instruments.SelectMany(part => part.Notes).ToList();
        var clashes = notes.Sum(note => notes.Count(other => ClashesWithLaterNote(note, other)));
        return (double)clashes / notes.Count;
    }

    static bool ClashesWithLaterNote(Note note, Note later)
    {
        if (later.Start < note.Start) return false;
        var secondsUntilFirstEnds = note.Start + note.Duration - later.Start;
        var secondsTogether = Math.Min(secondsUntilFirstEnds, later.Duration);
        return secondsTogether > HarmlessSeconds && AreSemitoneApart(note, later);
    }

    /// <summary>Returns whether two notes would be a semitone apart in the same octave.</summary>
    static bool AreSemitoneApart(Note note, Note other)
    {
        var octaves = Math.Abs(Math.Log2(note.Hertz / other.Hertz));
        var semitones = (int)Math.Round(12 * octaves);
        return semitones % 12 is 1 or 11;
    }
}
