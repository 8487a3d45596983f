namespace Whale.Kit.Showcase;

/// <summary>A game in which a basket catches falling apples. The player moves the basket with two buttons.</summary>
public sealed class CatchScene : GameScene
{
    protected override Scenery Scenery => Scenery.Meadow;

    protected override void Build()
    {
        var game = Add<CatchGame>();

        // With returns the picture, so that more can be added. Node.Add returns the new component, which is the basket.
        game.basket = WorldPicture(Art.Emoji("basket"), 2.2f).At(0, -3)
            .With(new Body2D { Type = BodyType.Kinematic })
            .With(new BoxCollider2D { IsTrigger = true })
            .Node.Add<Basket>();
        game.apple = new Template("Apple", node => node.AddPicture(Art.Emoji("red-apple"), 1.1f)
            .With(new CircleCollider { IsTrigger = true })
            .With(new Body2D { Type = BodyType.Kinematic, Velocity = new(0, -4) }));

        Pages(
            Panel("接苹果", Text("按住左右按钮，用篮子接住苹果。"), Button("开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("red-apple"), "0").At(Anchor.Top),
                game.livesText = Counter(Art.Emoji("red-heart"), "3").At(Anchor.TopRight),
                game.basket.leftButton = ControlButton(Icons.Left).At(Anchor.BottomLeft),
                game.basket.rightButton = ControlButton(Icons.Right).At(Anchor.BottomRight)),
            game.overPanel = Popup("游戏结束", game.resultText = Text(""), Button("再玩一次", click: game.Play)));
    }
}
