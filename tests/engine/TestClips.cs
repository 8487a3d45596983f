namespace Whale.Tests.Engine;

/// <summary>Sounds that make it easy to check what the speaker plays.</summary>
static class TestClips
{
    /// <summary>Level of all samples of <see cref="HalfSecond"/> and <see cref="TwoSeconds"/>.</summary>
    public const float Level = 0.5f;

    public static readonly SoundClip HalfSecond = Constant(Level, seconds: 0.5f);
    public static readonly SoundClip TwoSeconds = Constant(Level, seconds: 2);

    /// <summary>Returns a clip whose samples all have the same level, so that the output depends only on the volume.</summary>
    public static SoundClip Constant(float level, float seconds)
    {
        var samples = new float[(int)(seconds * SoundClip.Rate)];
        Array.Fill(samples, level);
        return new("constant", samples);
    }

    /// <summary>Returns a clip that rises evenly from 0 to <see cref="Level"/>, so that the output shows how far it has played.</summary>
    public static SoundClip Rising(int seconds, float pitchVariation = 0)
    {
        var sampleCount = seconds * SoundClip.Rate;
        var samples = Enumerable.Range(0, sampleCount).Select(index => Level * index / sampleCount);
        return new("rising", samples.ToArray()) { PitchVariation = pitchVariation };
    }

    /// <summary>Plays for this many seconds and returns the samples that reached the speaker.</summary>
    public static List<float> Listen(this Play play, float seconds)
    {
        const int frameRate = 60;
        var output = new List<float>();
        var samplesOfFrame = new float[SoundClip.Rate / frameRate];
        var frameCount = MathF.Round(seconds * frameRate);
        for (var frame = 0; frame < frameCount; frame++)
        {
            play.Frames(1);
            play.World.Sound.Mix(samplesOfFrame);
            output.AddRange(samplesOfFrame);
        }
        return output;
    }
}
