namespace Whale.Dichoptic.SwingingCannon;

/// <summary>A cannonball that flies straight until it hits a monster. If it misses, it stops at the edge of the window.</summary>
public sealed class MaBulletController : Component
{
    const float Inside = 0.3f, SeenSeconds = 0.9f;

    Action missed = () => { };

    public void Initialize(Vector2 velocity, Action missed)
    {
        this.missed = missed;
        Node.Get<Body2D>()!.Velocity = velocity;
    }

    protected override void OnUpdate()
    {
        if (VisibleArea.Window(World).Grown(-Inside).Contains(Node.Position2D)) return;
        (IsEnabled, Node.Get<Collider>()!.IsEnabled, Node.Get<Body2D>()!.Velocity) = (false, false, default);
        this.MarkWrong(Sounds.Knock);
        After(SeenSeconds, Node.Destroy);
        missed();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<MaMonsterController>() is not { } monster) return;
        Node.GetInParents<MaGameManager>()?.MonsterHit(monster);
        Node.Destroy();
    }
}
