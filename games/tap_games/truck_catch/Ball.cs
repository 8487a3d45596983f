namespace Whale.TapGames.TruckCatch;

/// <summary>A ball in the pile.</summary>
public sealed class Ball : Component
{
    const float Top = 6;

    /// <summary>Largest horizontal distance from the middle of the funnel at which a caught ball falls back into it.</summary>
    const float Spread = 2;

    /// <summary>Hides a caught ball and moves it above the pile. When the node is shown again, the ball falls onto the pile.</summary>
    public void WaitAbove()
    {
        Node.Hide();
        Node.Position2D = new(Random.Range(-Spread, Spread), Top);
        Node.Get<Body2D>()!.Velocity = default;
    }
}
