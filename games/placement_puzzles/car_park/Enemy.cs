namespace Whale.PlacementPuzzles.CarPark;

/// <summary>A monster that hops to the castle. Each hit makes it smaller, and the last one defeats it.</summary>
public sealed class Enemy : Component
{
    public required GameControl game;
    public required bool isOgre;

    Node look = null!;
    int hitCount;

    /// <summary>Number of hits that defeat the monster.</summary>
    int Health => isOgre ? game.m_EnemyType2Health : game.m_EnemyType1Health;

    /// <summary>Health that the castle loses when the monster reaches it.</summary>
    int HitPower => isOgre ? game.m_EnemyType2HitPower : game.m_EnemyType1HitPower;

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
        Node.Position2D -= new Vector2(game.m_EnemySpeed * Time.Delta, 0);
        if (Node.Position2D.X > game.castle.GateX) return;
        game.castle.TakeDamage(HitPower);
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Puff, width: 3);
        Node.Destroy();
    }

    public void TakeHit()
    {
        hitCount++;
        if (hitCount < Health)
        {
            game.PlayQuietly(Sounds.Hit);
            look.ScaleTo(MathF.Pow(0.7f, hitCount), 0.3f).Ease(Ease.OutBack);
            return;
        }
        game.PlayQuietly(Sounds.Pop);
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Confetti, width: 4);
        Node.Destroy();
    }
}
