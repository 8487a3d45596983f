namespace Whale.TapGames.TruckCatch;

/// <summary>One of the heap.</summary>
public sealed class Ball : Component
{
    const float Top = 6;

    /// <summary>From the middle to each side.</summary>
    const float Spread = 2;

    /// <summary>It was caught, and falls onto the heap again when it is shown.</summary>
    public void WaitAbove()
    {
        Node.Hide();
        Node.Position2D = new(Random.Range(-Spread, Spread), Top);
        Node.Get<Body2D>()!.Velocity = default;
    }
}
