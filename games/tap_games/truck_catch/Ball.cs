namespace Whale.TapGames.TruckCatch;

/// <summary>A ball in the pile.</summary>
public sealed class Ball : Component
{
    /// <summary>Vertical position above the funnel at which a caught ball reappears.</summary>
    const float Top = 6;

    /// <summary>Largest distance from the funnel's middle at which a caught ball reappears.</summary>
    const float MaxDistanceFromMiddle = 2;

    /// <summary>Hides a caught ball and moves it above the funnel. Call <c>Node.Show()</c> to let it fall back.</summary>
    public void HideAndMoveAboveFunnel()
    {
        Node.Hide();
        var x = Random.Range(-MaxDistanceFromMiddle, MaxDistanceFromMiddle);
        Node.Position2D = new(x, Top);
        Node.Get<Body2D>()!.Velocity = default;
    }
}
