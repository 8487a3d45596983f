namespace Whale.Shooters.EscapeShooter;

/// <summary>A frame just inside the edges of the screen. A star that reaches it has escaped.</summary>
public sealed class TcBoundary : Component
{
    const float Inset = 0.6f;

    protected override void OnCreate()
    {
        var corner = World.Pointer.ScreenToWorld(Screen.Size) - new Vector2(Inset);
        Node.Add(new EdgeCollider
        {
            Points = [corner, corner with { X = -corner.X }, -corner, corner with { Y = -corner.Y }, corner],
            IsTrigger = true,
        });
    }
}
