using Whale.TapGames.Catching;

namespace Whale.TapGames.CoinsStars;

/// <summary>
/// Coins and stars fall from the evening sky, and a treasure chest on a cloud catches them. There is no result page, because a round only
/// ends when the child leaves.
/// </summary>
public sealed class CoinsStarsScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Space with
    {
        TopColor = Color.Hex("#2A2370"),
        BottomColor = Color.Hex("#8A5BC8"),
        FarHillColor = Color.Hex("#6A48B0"),
        NearHillColor = Color.Hex("#4B3592"),
    };

    protected override SoundClip Music => Tunes.Lullaby;

    protected override void Build()
    {
        var moon = WorldPicture(Art.Emoji("crescent-moon"), 2.4f).At(-7.5f, 1.6f);
        moon.MoveBy(new(0, 0.25f), 2.5f).Ease(Ease.InOut).PingPong().Repeat();
        var planet = WorldPicture(Art.Emoji("ringed-planet"), 2.2f).At(7.5f, 0.8f);
        planet.MoveBy(new(0, -0.25f), 3).Ease(Ease.InOut).PingPong().Repeat();

        var chest = Catcher.Make(Root, Props.Chest, width: 3.4f);
        var game = Root.AddChild("Game").Add(new pxelGameManager
        {
            catcher = chest,
            coin = Item(pxelItemType.Coin, Art.Emoji("coin")),
            star = Item(pxelItemType.Star, Art.Emoji("star")),
        });
        Pages(
            Panel("接金币和星星",
                Drawing(new ChestDemo(), 900, 420),
                Text("带宝箱去接金币和星星！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("coin"), "").At(Anchor.TopLeft),
                chest.leftButton = ControlButton(Icons.Left).At(Anchor.BottomLeft),
                chest.rightButton = ControlButton(Icons.Right).At(Anchor.BottomRight)));
    }

    static Template Item(pxelItemType type, Art look) => new($"{type}", node =>
    {
        node.AddPicture(look, 1.4f);
        node.Add(new CircleCollider { Radius = Catcher.ItemSize / 2, IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new pxelFallingItem { ItemType = type });
    });
}
