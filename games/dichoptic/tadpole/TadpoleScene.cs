namespace Whale.Dichoptic.Tadpole;

/// <summary>The child drags a tadpole to the frog that has the same mark on its belly.</summary>
public sealed class TadpoleScene : GameScene
{
    static readonly Scenery Pond = new(
        TopColor: Color.Hex("#B4ECE4"),
        BottomColor: Color.Hex("#3BA6BE"),
        FarHillColor: Color.Clear,
        NearHillColor: Color.Clear,
        FloatingObjects.Bubbles,
        FloatingObjectSize: 110,
        Drift: new(5, 9));

    /// <summary>Position and width of each leaf with a flower.</summary>
    static readonly (float X, float Y, float Width)[] FlowerLeaves =
    [
        (-7.1f, -1.3f, 2.8f), (-7, -4, 3.2f), (-3.7f, -3.7f, 2.8f),
        (3.7f, -3.8f, 2.8f), (7, -3.9f, 3.2f), (7.1f, -1.2f, 2.8f),
    ];

    /// <summary>The look of new animals, until <see cref="XxGameManager"/> gives them that of the current round.</summary>
    static FrogLook PlaceholderLook => SimilarFrogs.Groups[0][0];

    static readonly Template Tadpole = new("Tadpole", node =>
    {
        // The tail swings around its upper end.
        var tail = node.AddChild("Tail").At(0, -0.45f);
        var tailPicture = tail.AddChild("Look").At(0, -0.7f).AddPicture(Props.Tail, 0.7f);
        tailPicture.Order = 2;
        tailPicture.Node.Add(new BoxCollider2D { Size = tailPicture.Size, IsTrigger = true }); // Small children drag it by the tail.
        node.AddChild("Look").AddPicture(PlaceholderLook.Tadpole, 1.6f).Order = 3;
        node.Add(new CircleCollider { Radius = 0.85f, IsTrigger = true });
        node.Add(new XxTadpoleController { tail = tail });
    });

    static readonly Template Frog = new("Frog", node =>
    {
        node.AddChild("Leaf").At(0, -1.35f).AddPicture(Props.Leaf, 3.7f);
        node.AddChild("Look").AddPicture(PlaceholderLook.Frog, 3.2f).Order = 1;
        // Covers the frog and most of her leaf. With a larger radius, a tadpole that is dragged by its tail to a frog at the side would touch
        // the frog in the middle.
        node.Add(new CircleCollider { Offset = new(0, -0.4f), Radius = 1.75f, IsTrigger = true });
        node.Add<XxFrogController>();
    });

    protected override Scenery Scenery => Pond;
    protected override SoundClip Music => Tunes.CalmSea;

    protected override void Build()
    {
        var game = Root.AddChild("Game").Add(new XxGameManager { tadpolePrefab = Tadpole, frogPrefab = Frog });
        Node[] flowers = [.. FlowerLeaves.Select(leaf => AddFlowerOnLeaf(leaf.X, leaf.Y, leaf.Width))];
        game.flowers = Add(new Flowers { All = flowers }); // opens them one by one, as a reward
        Pages(
            Panel("小蝌蚪找妈妈",
                Drawing(new LeadingDemo(), 1000, 460),
                Text("妈妈肚子上的花纹和小蝌蚪一样。带它去找妈妈！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.victoryPanel = Layer(Banner("找到妈妈了！").At(0, -400))));
    }

    /// <summary>Creates a floating leaf with a flower on it, and returns the flower.</summary>
    /// <param name="width">Width of the leaf.</param>
    static Node AddFlowerOnLeaf(float x, float y, float width)
    {
        var leaf = WorldPicture(Props.Leaf, width).At(x, y);
        var riseSeconds = 1.5f + width / 4;
        leaf.MoveBy(new(0, 0.12f), riseSeconds).Ease(Ease.InOut).PingPong().Repeat();
        var flower = leaf.Node.AddChild("Flower").At(width * 0.05f, width * 0.2f);
        flower.AddPicture(Art.Emoji("lotus"), width * 0.55f);
        return flower;
    }
}
