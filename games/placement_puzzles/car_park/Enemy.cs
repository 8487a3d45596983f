namespace Whale.PlacementPuzzles.CarPark;

/// <summary>A monster that hops to the castle. The first hit makes it smaller, and the second one defeats it.</summary>
public sealed class Enemy : Component
{
    /// <summary>Units per second.</summary>
    const float Speed = 1.1f;

    public required GameControl game;
    public required bool isOgre;

    Node look = null!;
    bool isHit;

    /// <summary>Whether the monster is inside the window, where cannons can shoot at it.</summary>
    public bool IsInSight => Node.Position2D.X < VisibleArea.Window(World).Max.X - 0.5f;

    protected override void OnStart()
    {
        look = Node.AddChild("Look");
        look.AddPicture(Art.Emoji(isOgre ? "ogre" : "alien-monster"), 1.25f).Order = 3;
        look.MoveBy(new(0, 0.25f), 0.3f).PingPong().Repeat();
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        Node.Position2D -= new Vector2(Speed * Time.Delta, 0);
        if (Node.Position2D.X > game.castle.GateX) return;
        game.castle.TakeDamage();
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Puff, width: 3);
        Node.Destroy();
    }

    public void TakeHit()
    {
        if (!isHit)
        {
            isHit = true;
            game.PlayQuietly(Sounds.Hit);
            look.ScaleTo(0.7f, 0.3f).Ease(Ease.OutBack);
            return;
        }
        game.PlayQuietly(Sounds.Pop);
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Confetti, width: 4);
        Node.Destroy();
    }
}
