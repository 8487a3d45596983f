using Whale.TapGames.Catching;

namespace Whale.TapGames.FruitCatch;

/// <summary>
/// Fruit falls on a beach, and a hungry little monster runs under it with its mouth open. There is no result page, because a round only
/// ends when the child leaves.
/// </summary>
public sealed class FruitCatchScene : GameScene
{
    static readonly string[] FruitEmojis = ["red-apple", "banana", "strawberry", "watermelon", "pineapple", "pear", "cherries"];

    protected override Scenery Scenery { get; } = Scenery.Beach with { HillRise = 110 };
    protected override SoundClip Music => Tunes.Playful;

    protected override void Build()
    {
        WorldPicture(Art.Emoji("palm-tree"), 4.6f).At(-7.1f, -0.9f);
        var whale = WorldPicture(Art.Emoji("spouting-whale"), 2.1f).At(7.2f, -1.3f);
        whale.MoveBy(new(0, 0.12f), 1.5f).Ease(Ease.InOut).PingPong().Repeat();

        var monster = Catcher.Make(Root, Props.Hungry, width: 2.5f);
        var game = Root.AddChild("Game").Add(new CfGameManager
        {
            catcher = monster,
            fruits = [.. FruitEmojis.Select(emoji => Item(emoji, isBomb: false))],
            bomb = Item("bomb", isBomb: true),
        });
        Pages(
            Panel("接水果",
                Drawing(new CatchDemo(), 900, 420),
                Text("带小怪兽去接水果，别接炸弹！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("red-apple"), "").At(Anchor.TopLeft),
                monster.leftButton = ControlButton(Icons.Left).At(Anchor.BottomLeft),
                monster.rightButton = ControlButton(Icons.Right).At(Anchor.BottomRight)),
            game.PausePanel = Popup("暂停", Row(
                Button(Icons.Again, "重新开始", Theme.Blue, game.Play),
                Button(Icons.Play, "继续", click: game.Resume))));
    }

    static Template Item(string emoji, bool isBomb) => new(emoji, node =>
    {
        // The fruit is in front of the monster, so that the child sees when it misses the mouth.
        node.AddPicture(Art.Emoji(emoji), 1.3f).Order = 2;
        node.Add(new CircleCollider { Radius = Catcher.ItemSize / 2, IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new CfFruit { isBomb = isBomb });
    });
}
