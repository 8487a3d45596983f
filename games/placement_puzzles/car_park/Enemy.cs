namespace Whale.PlacementPuzzles.CarPark;

/// <summary>Hops to the castle.</summary>
public sealed class Enemy : Component
{
    /// <summary>Right of it nobody sees or hits them.</summary>
    const float Entry = 10.4f;

    public required GameControl game;
    public required float speed;
    public required int health;

    Node look = null!;

    public bool IsInSight => Node.Position2D.X < Entry;

    protected override void OnStart()
    {
        look = Node.AddChild("Look");
        look.Sprite(Art.Icon(health > 1 ? "ogre" : "alien-monster"), 1.25f).Order = 3;
        look.MoveBy(new(0, 0.25f), 0.3f).Swing().Repeat();
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        Node.Position2D -= new Vector2(speed * Time.Delta, 0);
        if (Node.Position2D.X > game.castle.Gate) return;
        game.castle.TakeDamage();
        Burst.At(Node.Parent!, Node.Position, BurstLook.Puff, width: 3);
        Node.Destroy();
    }

    public void TakeHit()
    {
        if (--health > 0)
        {
            Sound.Play(Sounds.Hit, GameControl.Volume);
            look.Pop(1.3f);
            return;
        }
        Sound.Play(Sounds.Pop, GameControl.Volume);
        Burst.At(Node.Parent!, Node.Position, BurstLook.Confetti, width: 4);
        Node.Destroy();
    }
}
