using Whale.Vision.RedBlue;

namespace Whale.Tests.Vision;

/// <summary>
/// Takes the two eye tests that come before some exercises. In each test, two pictures move apart until the child reports that they see
/// double. The eyes converge in the first test, and diverge in the second.
/// </summary>
static class EyeTestSteps
{
    /// <summary>Completes both tests, after which the exercise begins.</summary>
    /// <param name="convergeSeconds">Seconds for which the pictures move in the first test.</param>
    /// <param name="divergeSeconds">Seconds for which the pictures move in the second test.</param>
    public static Play CompleteEyeTests(this Play play, float convergeSeconds = 1, float divergeSeconds = 1)
    {
        play.CompleteEyeTest(convergeSeconds);
        play.CompleteEyeTest(divergeSeconds);
        return play.Wait(RangeTest.SecondsBeforeGame);
    }

    /// <summary>Completes the next test.</summary>
    /// <param name="movingSeconds">Seconds for which the pictures move. They rest before.</param>
    public static Play CompleteEyeTest(this Play play, float movingSeconds = 1)
    {
        const float firstFrame = 1 / 60f; // The frame in which the test starts already counts.
        play.StartEyeTest();
        play.Wait(RangeTest.FusionSeconds + movingSeconds - firstFrame);
        return play.ReportDoubleVision();
    }

    /// <summary>Starts the next test. Waits first, because the exercise ignores a tap right after another one.</summary>
    public static Play StartEyeTest(this Play play) => play.Wait(0.4f).Tap(play.Get<RangeTest>().StartButton);

    /// <summary>Presses the button for "I see two pictures", which ends the test.</summary>
    public static Play ReportDoubleVision(this Play play) => play.Tap(play.Get<RangeTest>().ConfirmButton);
}
