using Whale.Frame;

namespace Whale.Tests.Frame;

static class TrainingSeconds
{
    /// <summary>Plays for this many seconds, and returns how many of them count as training.</summary>
    /// <param name="act">Called with the number of each second, for example to move the mouse.</param>
    public static int CountTraining(this Play play, int seconds, Action<int>? act = null)
    {
        var clock = new TrainingClock(play.World);
        var trainedSeconds = 0;
        for (var second = 0; second < seconds; second++)
        {
            act?.Invoke(second);
            for (var frame = 0; frame < play.UpdateRate; frame++)
            {
                play.Frames(1);
                if (clock.Advance()) trainedSeconds++;
            }
        }
        return trainedSeconds;
    }
}
