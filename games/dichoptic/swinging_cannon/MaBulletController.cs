namespace Whale.Dichoptic.SwingingCannon;

/// <summary>A cannonball that flies straight until it hits a monster. If it misses, it stops at the edge of the window.</summary>
public sealed class MaBulletController : Component
{
    /// <summary>A ball that misses stops this far from the edge of the window, so that the child sees it.</summary>
    const float EdgeDistance = 0.3f;

    /// <summary>Seconds for which a ball stays visible after it has missed.</summary>
    const float MissSeconds = 0.9f;

    Action onMiss = () => { };

    public void Initialize(Vector2 velocity, Action onMiss)
    {
        this.onMiss = onMiss;
        Node.Get<Body2D>()!.Velocity = velocity;
    }

    protected override void OnUpdate()
    {
        var flightArea = VisibleArea.Window(World).Grown(-EdgeDistance);
        if (!flightArea.Contains(Node.Position2D)) Miss();
    }

    void Miss()
    {
        IsEnabled = false;
        Node.Get<Collider>()!.IsEnabled = false;
        Node.Get<Body2D>()!.Velocity = default;
        this.MarkWrong(Sounds.Knock);
        Node.DestroyAfter(MissSeconds);
        onMiss();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<MaMonsterController>() is not { } monster) return;
        Node.GetInParents<MaGameManager>()?.MonsterHit(monster);
        Node.Destroy();
    }
}
