namespace Whale.TapGames.TruckCatch;

/// <summary>A ball of the heap.</summary>
public sealed class Ball : Component
{
    const float Top = 6;

    /// <summary>Greatest distance from the middle at which a caught ball returns to the heap.</summary>
    const float Spread = 2;

    /// <summary>Hides a caught ball above the heap. When it is shown again, it falls back.</summary>
    public void WaitAbove()
    {
        Node.Hide();
        Node.Position2D = new(Random.Range(-Spread, Spread), Top);
        Node.Get<Body2D>()!.Velocity = default;
    }
}
