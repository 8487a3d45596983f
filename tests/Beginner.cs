namespace Whale.Tests;

/// <summary>Plays as a beginner does: sees what is to be done, does it 0.7 s later, and is a little off.</summary>
sealed class Beginner(Play play)
{
    const float Reaction = 0.7f;

    /// <summary>Screen points by which most taps are off.</summary>
    const float Miss = 30;

    readonly Dice hand = new(1);

    /// <summary>Looks and taps, again and again, until it is over or the time is up. Returns how many seconds it took.</summary>
    /// <param name="look">What it wants to tap, if anything.</param>
    public float TapUntil(Func<bool> isOver, float seconds, Func<Vector2?> look)
    {
        var start = play.World.Time.Now;
        while (!isOver() && play.World.Time.Now - start < seconds)
        {
            var seen = look();
            play.Wait(Reaction);
            if (seen is { } point) play.Tap(point + new Vector2(hand.Normal(Miss), hand.Normal(Miss)));
        }
        return (float)(play.World.Time.Now - start);
    }
}
