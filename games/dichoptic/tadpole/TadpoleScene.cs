namespace Whale.Dichoptic.Tadpole;

/// <summary>The child drags a tadpole to the frog that has the same mark on its belly.</summary>
public sealed class TadpoleScene : GameScene
{
    static readonly Scenery Pond = new(
        Color.Hex("#B4ECE4"), Color.Hex("#3BA6BE"), Color.Clear, Color.Clear, FloatingObjects.Bubbles, 110, new(5, 9));

    static readonly (float X, float Y, float Size)[] Plants =
        [(-7.1f, -1.3f, 2.8f), (-7, -4, 3.2f), (-3.7f, -3.7f, 2.8f), (3.7f, -3.8f, 2.8f), (7, -3.9f, 3.2f), (7.1f, -1.2f, 2.8f)];

    static readonly Template Tadpole = new("Tadpole", node =>
    {
        var tail = node.AddChild("Tail").At(0, -0.45f);
        tail.AddChild("Look").At(0, -0.7f).AddPicture(Props.Tail, 0.7f).Order = 2;
        node.AddChild("Look").AddPicture(Families.All[0][0].Tadpole, 1.6f).Order = 3;
        node.With(new Body2D { Type = BodyType.Kinematic }).With(new CircleCollider { Radius = 0.85f, IsTrigger = true });
        node.Add(new XxTadpoleController { tail = tail });
    });

    static readonly Template Frog = new("Frog", node =>
    {
        node.AddChild("Leaf").At(0, -1.35f).AddPicture(Props.Leaf, 3.7f);
        node.AddChild("Look").AddPicture(Families.All[0][0].Frog, 3.2f).Order = 1;
        node.With(new BoxCollider2D { Size = new(2.6f, 2.2f), IsTrigger = true });
        node.Add<XxFrogController>();
    });

    protected override Scenery Scenery => Pond;
    protected override SoundClip Music => Tunes.CalmSea;

    protected override void Build()
    {
        var game = Root.AddChild("Game").Add(new XxGameManager { tadpolePrefab = Tadpole, frogPrefab = Frog });
        game.flowers = Add(new Flowers { All = [.. Plants.Select(Plant)] });
        Pages(
            Panel("小蝌蚪找妈妈",
                Drawing(new LeadingDemo(), 1000, 460),
                Text("妈妈肚子上的花纹和小蝌蚪一样。带它去找妈妈！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.victoryPanel = Layer(Banner("找到妈妈了！").At(0, -400))));
    }

    /// <summary>Creates a leaf with a flower on it, and returns the flower.</summary>
    static Node Plant((float X, float Y, float Size) plant)
    {
        var leaf = WorldPicture(Props.Leaf, plant.Size).At(plant.X, plant.Y);
        leaf.MoveBy(new(0, 0.12f), 1.5f + plant.Size / 4).Ease(Ease.InOut).PingPong().Repeat();
        var flower = leaf.Node.AddChild("Flower").At(plant.Size * 0.05f, plant.Size * 0.2f);
        flower.AddPicture(Art.Emoji("lotus"), plant.Size * 0.55f);
        return flower;
    }
}
