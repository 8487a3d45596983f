using static Whale.Vision.Gratings.OvGratingConfig;

namespace Whale.Vision.Gratings;

/// <summary>Shows patterns one after another in the background of a game.</summary>
public sealed class OvGratingController : Component
{
    /// <summary>Some patterns swap their two colours this many times per second.</summary>
    const int SwapsPerSecond = 2;

    public Grating gratingDisplay;

    /// <summary>From 0 (wide stripes) to 2 (narrow stripes). Call <see cref="RestartPlayback"/> to apply a change.</summary>
    public int difficultyLevel;

    public bool autoStart;

    /// <summary>Whether the sequence starts again after the last grating. Otherwise, the last grating stays visible.</summary>
    public bool loopPlayback = true;

    List<GratingData> currentGratings = [];

    /// <summary>Seconds for which the current grating has been visible.</summary>
    double gratingTime;

    /// <summary>Seconds for which earlier gratings have moved since the start of the sequence.</summary>
    double globalTime;

    protected override void OnStart()
    {
        LoadHyperopiaGratings();
        if (autoStart) StartPlayback();
    }

    /// <summary>Starts the sequence at the first grating.</summary>
    public void StartPlayback()
    {
        StopPlayback();
        Run(Playback());
    }

    /// <summary>Stops the sequence of gratings. The current grating stays visible.</summary>
    public void StopPlayback() => StopCoroutines();

    public void RestartPlayback()
    {
        LoadHyperopiaGratings();
        StartPlayback();
    }

    void LoadHyperopiaGratings()
    {
        var stripeWidth = GetStripeWidthByLevel(difficultyLevel);
        var rotateSpeed = GetRotateSpeedByLevel(difficultyLevel);
        currentGratings = GetHyperopiaGratings(stripeWidth, rotateSpeed);
    }

    IEnumerator<Wait> Playback()
    {
        gratingTime = 0;
        globalTime = 0;
        do
        {
            foreach (var grating in currentGratings) yield return Wait.For(Show(grating));
        }
        while (loopPlayback);
    }

    IEnumerator<Wait> Show(GratingData grating)
    {
        SetShaderParameters(grating);
        // On most displays, no frame begins exactly when a grating ends. So the frame nearest to this time already shows the next grating.
        // A frame just before the end could flicker: a `FastBlink` swaps its colours at its end, and rounding errors make this too early.
        while (gratingTime < grating.displayTime - Time.Delta / 2)
        {
            Animate(grating);
            yield return Wait.NextFrame;
            gratingTime += Time.Delta;
        }
        // The next grating makes up for the rest of the frame, so that the sequence takes equally long on each display.
        gratingTime -= grating.displayTime;
        if (!SwapsColors(grating)) globalTime += grating.displayTime;
    }

    void Animate(GratingData grating)
    {
        // The time is negative if the first frame came a little too early.
        var time = Math.Max(0, gratingTime);
        if (SwapsColors(grating))
        {
            var swapCount = (int)(time * SwapsPerSecond);
            SetColors(grating, isSwapped: swapCount % 2 != 0);
        }
        else
        {
            gratingDisplay.MotionTime = (float)(globalTime + time);
        }
    }

    void SetShaderParameters(GratingData grating)
    {
        // The grating uses the same numbers for patterns and motions as the configuration.
        gratingDisplay.Pattern = (GratingPattern)grating.type;
        gratingDisplay.Motion = SwapsColors(grating) ? GratingMotion.Still : (GratingMotion)grating.motion;
        gratingDisplay.StripeWidth = grating.stripeWidth;
        gratingDisplay.Speed = grating.motionSpeed;
        SetColors(grating, isSwapped: false);
    }

    void SetColors(GratingData grating, bool isSwapped)
    {
        gratingDisplay.First = isSwapped ? grating.color2 : grating.color1;
        gratingDisplay.Second = isSwapped ? grating.color1 : grating.color2;
    }

    /// <summary>Returns whether the grating swaps its colours. Despite their names, these two motions don't move it.</summary>
    static bool SwapsColors(GratingData grating) => grating.motion is MotionType.SlowTranslate or MotionType.DiagonalTranslate;
}
