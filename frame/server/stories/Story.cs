using SkiaSharp;

namespace Whale.Frame;

/// <summary>A picture book as an animated film. Its pages turn automatically.</summary>
sealed class Story(SoundClip music, params Page[] pages)
{
    public const float PageSeconds = 6;

    /// <summary>Seconds that a page takes to turn.</summary>
    const float TurnSeconds = 0.7f;

    const int FramesPerSecond = 15;

    public DrawnFilm Film => new(Stage.Width, Stage.Height, FramesPerSecond, pages.Length * PageSeconds, Paint, SampleAt);

    void Paint(SKCanvas canvas, float time)
    {
        var stage = new Stage(canvas);
        var page = (int)(time / PageSeconds);
        var pageTime = time % PageSeconds;
        var isTurning = page > 0 && pageTime < TurnSeconds;
        if (isTurning)
        {
            // The previous page stays in motion while it disappears.
            Show(page - 1, PageSeconds + pageTime);
            // After this call, the next page is drawn only where the previous one has gone.
            stage.TurnPage(Stage.Ease(pageTime, start: 0, TurnSeconds));
        }
        Show(page, pageTime);

        void Show(int number, float moment)
        {
            pages[number].Paint(stage, moment);
            stage.Write(pages[number].Text);
        }
    }

    /// <summary>Returns the sample of the film's sound at this time. The music repeats until the film ends.</summary>
    float SampleAt(float time)
    {
        var page = pages[(int)(time / PageSeconds)];
        var musicSample = SampleOf(music, time % music.Length);
        var pageSample = SampleOf(page.Sound, time % PageSeconds - page.SoundDelay);
        return musicSample + pageSample;
    }

    /// <summary>Returns a sample of the clip, or 0 before its beginning and after its end.</summary>
    static float SampleOf(SoundClip clip, float time)
    {
        var index = (int)(time * SoundClip.Rate);
        return time >= 0 && index < clip.Samples.Length ? clip.Samples[index] : 0;
    }
}
