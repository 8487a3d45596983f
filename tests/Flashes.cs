namespace Whale.Tests;

/// <summary>
/// Counts the flashes of one place. More than three in a second can bring on a fit. A flash is a change to a lighter colour and back, or
/// the other way round.
/// </summary>
sealed class Flashes
{
    /// <summary>From which part of the way from black to white on a change counts.</summary>
    const double Least = 0.1;

    readonly Queue<double> changes = [];
    double? extreme;
    int way;

    /// <summary>Those of the last second.</summary>
    public float Now => changes.Count / 2f;

    /// <summary>The most in any second until now.</summary>
    public float Most { get; private set; }

    public void See(Color color, double now)
    {
        var light = Light(color.R) * 0.2126 + Light(color.G) * 0.7152 + Light(color.B) * 0.0722;
        extreme ??= light;
        var change = light - extreme.Value;
        if (Math.Sign(change) == way) extreme = light;
        else if (Math.Abs(change) >= Least)
        {
            (extreme, way) = (light, Math.Sign(change));
            changes.Enqueue(now);
        }
        while (changes.TryPeek(out var first) && first <= now - 1) changes.Dequeue();
        Most = MathF.Max(Most, Now);
    }

    /// <summary>How much light a screen sends for a share of a colour.</summary>
    static double Light(float share) => Math.Pow(share, 2.2);
}
