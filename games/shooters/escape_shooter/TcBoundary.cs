namespace Whale.Shooters.EscapeShooter;

/// <summary>The goal of the stars: a frame just inside the edges of the screen.</summary>
public sealed class TcBoundary : Component
{
    const float Inset = 0.6f;

    protected override void OnCreate()
    {
        var corner = World.Pointer.ToWorld(Screen.Size) - new Vector2(Inset);
        Node.Add(new EdgeCollider
        {
            Points = [corner, corner with { X = -corner.X }, -corner, corner with { Y = -corner.Y }, corner],
            IsTrigger = true,
        });
    }
}
