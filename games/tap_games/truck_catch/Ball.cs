namespace Whale.TapGames.TruckCatch;

/// <summary>A ball in the pile.</summary>
public sealed class Ball : Component
{
    const float Top = 6;

    /// <summary>Largest distance from the funnel's middle at which a caught ball reappears.</summary>
    const float Spread = 2;

    /// <summary>Hides a caught ball above the funnel. Call <c>Node.Show()</c> to let the ball fall back into the funnel.</summary>
    public void WaitAbove()
    {
        Node.Hide();
        Node.Position2D = new(Random.Range(-Spread, Spread), Top);
        Node.Get<Body2D>()!.Velocity = default;
    }
}
