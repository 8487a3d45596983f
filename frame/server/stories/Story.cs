using SkiaSharp;

namespace Whale.Frame;

/// <summary>A picture book as an animated film. Its pages turn automatically.</summary>
sealed class Story(SoundClip music, params Page[] pages)
{
    public const float PageSeconds = 6;
    const float TurnSeconds = 0.7f;
    const float SoundAt = 1;
    const int Rate = 15;

    public DrawnFilm Film => new(Stage.Width, Stage.Height, Rate, pages.Length * PageSeconds, Paint, Swing);

    void Paint(SKCanvas canvas, float time)
    {
        var stage = new Stage(canvas);
        var (page, since) = ((int)(time / PageSeconds), time % PageSeconds);
        if (page == 0 || since >= TurnSeconds)
        {
            Show(page, since);
            return;
        }
        Show(page - 1, PageSeconds + since);
        stage.Turn(Stage.Ease(since, 0, TurnSeconds));
        Show(page, since);

        void Show(int number, float moment)
        {
            pages[number].Paint(stage, moment);
            stage.Write(pages[number].Text);
        }
    }

    float Swing(float time)
    {
        var page = (int)(time / PageSeconds);
        return At(music, time % music.Length) + At(pages[page].Sound, time % PageSeconds - SoundAt);
    }

    static float At(SoundClip clip, float time)
    {
        var sample = (int)(time * SoundClip.Rate);
        return time >= 0 && sample < clip.Samples.Length ? clip.Samples[sample] : 0;
    }
}
