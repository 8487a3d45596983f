namespace Whale.Shooters.CannonMonsters;

/// <summary>A sweet that flies in a straight line until a monster eats it.</summary>
public sealed class FbdBulletController : Component
{
    static readonly Template Sweet = new("Sweet", node =>
    {
        node.AddPicture(Art.Emoji("candy"), 0.8f).With(new CircleCollider { Radius = 0.32f, IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic, AngularVelocity = 200 });
        node.Add<FbdBulletController>();
    });

    FbdGameManager game = null!;

    public static void Fire(Node muzzle, Vector2 velocity)
    {
        var gameNode = muzzle.World.Find<FbdGameManager>()!.Node;
        var sweet = Sweet.Instantiate(gameNode, muzzle.Position);
        sweet.Get<Body2D>()!.Velocity = velocity;
        Burst.ShowAt(gameNode, muzzle.Position, BurstLook.Puff, width: 1.6f);
    }

    protected override void OnCreate()
    {
        game = Node.GetInParents<FbdGameManager>()!;
        this.OnLeaveView(Miss);
    }

    void Miss()
    {
        game.CountMiss();
        Node.Destroy();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<FbdMonsterController>() is not { } monster) return;
        Burst.ShowAt(game.Node, Node.Position, BurstLook.Stars, width: 4);
        Node.Destroy();
        game.CountHit(monster.Node);
        monster.TakeDamage();
    }
}
