namespace Whale.Shooters.Archer;

/// <summary>Templates of all objects that are created during the game.</summary>
public static class Templates
{
    public static readonly Template PlayerArrow = Arrow("Arrow", Props.PlayerArrow, isPlayerArrow: true);
    public static readonly Template EnemyArrow = Arrow("Enemy arrow", Props.EnemyArrow, isPlayerArrow: false);

    public static readonly Template PlainBalloon = new("Balloon", node =>
    {
        var look = node.World.Random.Pick(Props.Balloons);
        node.AddPicture(look, 1.6f).With(new CircleCollider { Radius = 0.85f, Offset = new(0, 0.2f), IsTrigger = true });
        node.Add<BwMeleeEnemy>();
    });

    public static readonly Template BalloonWithRaccoon = new("Raccoon", node =>
    {
        node.AddPicture(Props.Raccoon, 1.7f).With(new BoxCollider2D { IsTrigger = true });
        node.Add<BwRangedEnemy>();
    });

    static Template Arrow(string name, Art look, bool isPlayerArrow) => new(name, node =>
    {
        node.AddPicture(look, 1.3f).With(new BoxCollider2D { Size = new(1.2f, 0.25f), IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new BwArrow { isPlayerArrow = isPlayerArrow });
    });
}
